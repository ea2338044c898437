/** Fourteen months of somebody who trains two or three times a week, with a log of every kind. */
import { randomUUID } from 'node:crypto';
import type { AssessmentLog } from '../../src/global/assessments/assessment-logs';
import { EXTERNAL_ACTIVITY_TYPES } from '../../src/global/outside-activities/external-activities';
import { integerRange } from '../../src/global/utils/lists';
import type { LearningLibraryLog, WorkoutLog, WorkoutLogType } from '../../src/global/workout-logs/workout-log';
import type { ContentDataType } from '../../src/packages/kv-api/records';
import type { StoredContentItem } from '../published-content/content-list';
import { caloriesOf, logStamp, sampleStepLogs, sampleWorkoutLog } from './sample-logs';

export const HISTORY_DAYS = 425;

/** Three weeks without a workout, so many days ago. The streak has lasted since. */
const HOLIDAY = { from: 146, to: 126 };

export interface SampleCatalogue {
  itemsOf(dataType: ContentDataType): StoredContentItem[];
}

/** Something to do, which gives its log once it has a day and a length. */
type Activity = (daysAgo: number, minutes: number) => WorkoutLog;

const activity =
  (fields: WorkoutLog & { name: string }): Activity =>
  (daysAgo, minutes) => {
    const { name, slug = fields.activityKey, category = fields.type } = fields;
    const played = { name, slug: String(slug), category: String(category), collectionSlug: String(category) };
    return { ...sampleWorkoutLog({ ...played, daysAgo, minutes }), ...fields };
  };

const outside =
  (activityKey: string, name: string): Activity =>
  (daysAgo, minutes) => ({
    ...activity({ name, activityKey, type: 'external-activity', logType: 'external-activity' })(daysAgo, minutes),
    calories: caloriesOf(EXTERNAL_ACTIVITY_TYPES[activityKey].activityIntensity, minutes),
    slug: null,
    collectionSlug: null,
    shouldSaveToHealth: false,
  });

/** Its id can't be guessed, like that of any import: an id opens a shared log. */
const imported =
  (logType: WorkoutLogType, activityKey: string, name: string): Activity =>
  (daysAgo, minutes) => ({
    ...outside(activityKey, name)(daysAgo, minutes),
    id: randomUUID(),
    externalUuid: randomUUID(),
    logType,
  });

/** The logs of a member of an organisation who has made the given custom workout. */
export function sampleHistory(catalogue: SampleCatalogue, orgId: string, custom: { slug: string; name: string }) {
  /** What has gone from the sample content keeps its slug for a name. */
  const content = (dataType: ContentDataType, slug: string) => {
    const found = catalogue.itemsOf(dataType).find(({ document }) => document.slug === slug)?.document;
    return { slug, name: String(found?.name ?? slug), type: String(found?.category ?? 'strength') };
  };
  const workout = (slug: string, fields?: WorkoutLog) => activity({ ...content('workouts', slug), ...fields });
  const studio = (slug: string, collectionSlug: string) =>
    activity({ ...content('studioWorkouts', slug), collectionSlug, logType: 'studio' });
  const meditation = (slug: string) =>
    activity({
      ...content('meditations', slug),
      type: 'meditation',
      activityKey: 'meditation',
      collectionSlug: 'mindfulness-and-meditations',
      calories: caloriesOf(1, 3),
    });

  const routine: [Activity, minutes: number][] = [
    [workout('upper-body-dumbbells'), 20],
    [outside('walking', 'Walking'), 45],
    [workout('morning-yoga-flow'), 15],
    [studio('strong-start-with-bram', 'studio-strength'), 25],
    [imported('apple-health', 'running.jogging', 'Running'), 32],
    [workout('hiit-tabata-burn'), 12],
    [activity({ ...custom, type: 'custom', category: 'strength', collectionSlug: null }), 10],
    [meditation('body-scan'), 3],
    [workout('upper-body-dumbbells'), 30],
    [imported('strava', 'biking.road', 'Ride Along the River'), 68],
    [workout('evening-stretch'), 7],
    [workout('leaner-beginner-light-on-your-feet', { type: 'plan', category: 'cardio', collectionSlug: null }), 15],
    [studio('sunrise-yoga-class', 'studio-yoga-and-mobility'), 20],
    [workout('kettlebell-power'), 30],
    [imported('fitbit', 'swimming', 'Swimming'), 35],
  ];
  const routineLogs = trainingDays().map((daysAgo, index) => {
    const [perform, minutes] = routine[index % routine.length];
    return perform(daysAgo, minutes);
  });

  const assessment = content('assessments', 'beginner-fitness-assessment');
  const assess = activity({ ...assessment, type: 'cardio', logType: 'assessment', collectionSlug: 'assessments' });
  const workoutLogs = [
    workout('full-body-strength-beginner')(0, 12),
    workout('morning-yoga-flow')(1, 20),
    workout('upper-body-dumbbells', { note: 'Went up to the 8 kg dumbbells. The last round was hard!' })(3, 20),
    outside('hiking', 'Hike to the Old Mill')(4, 95),
    workout('low-impact-cardio')(6, 15),
    imported('apple-health', 'running.jogging', 'Running')(8, 28),
    workout('strong-legs-with-loop')(9, 30),
    assess(12, 3),
    workout('quick-core-boost')(15, 7),
    // Of content that has been removed.
    workout('summer-shape-up', { name: 'Summer Shape-Up' })(19, 20),
    assess(75, 3),
    ...routineLogs,
  ];

  const read = (slug: string, daysAgo: number, minutesCompleted: number): LearningLibraryLog => ({
    ...content('learningLibrary', slug),
    ...logStamp(daysAgo),
    id: `sample-${slug}`,
    logType: 'content',
    collectionSlug: 'nutrition-and-wellness',
    minutesCompleted,
    orgId,
  });
  const counted = (daysAgo: number, reps: Record<string, number>): AssessmentLog => ({
    ...logStamp(daysAgo),
    slug: assessment.slug,
    name: assessment.name,
    results: Object.entries(reps).map(([exerciseSlug, reps]) => ({ exerciseSlug, reps, totalTime: 60 })),
  });

  return {
    workoutLogs: workoutLogs.map((log) => ({ ...log, orgId })),
    learningLibraryLogs: [read('build-a-balanced-plate', 5, 2), read('drinking-enough-water', 33, 3)],
    assessmentLogs: [
      counted(12, { squat: 27, 'push-up': 14, 'running-in-place': 131 }),
      counted(75, { squat: 22, 'push-up': 11, 'running-in-place': 124 }),
    ],
    stepLogs: sampleStepLogs(400),
  };
}

/** So many days ago: twice a week, now and then three times, up to the last weeks, which are written out. */
const trainingDays = () =>
  integerRange(17, HISTORY_DAYS)
    .filter((daysAgo) => [0, 3].includes(daysAgo % 7) || daysAgo % 42 === 1)
    .filter((daysAgo) => daysAgo > HOLIDAY.from || daysAgo < HOLIDAY.to);
