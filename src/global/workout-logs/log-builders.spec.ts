/*
 * Compares the whole log that each maker writes with an expected one. The expected logs are put
 * together in layers, as the makers do it: what every log says, what exercise adds, and what the
 * kind itself sets, where a later spread wins over an earlier one. Time zone, clock, device and
 * application version are fixed, so that the results don't depend on the machine.
 */
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest';
import type { ContentMeditation, LearningLibraryItem } from '../../packages/kv-api';
import { setClock } from '../clock/clock';
import type { UserDoc } from '../user-doc/user-doc';
import {
  buildActivityLog,
  buildAssessmentLog,
  buildLearningLibraryLog,
  buildMeditationLog,
  buildStudioLog,
} from './log-builders';

// Without a database newDocumentId gives null, which is why the meditation and the lesson expect
// id: null.
vi.mock('../cloud/firebase', () => ({ firestoreDb: undefined }));
vi.mock('../environment/device', () => ({ getDeviceModel: async () => 'Pixel-16' }));
vi.mock('../environment/environment', () => ({ appVersionWithBuild: '9.1 (7)', platform: 'web' }));

/**
 * 23:30 in UTC is 19:30 in New York, four hours behind in June, so a mix-up of createdOn and
 * utcCreated would show.
 */
const MOMENT = new Date('2026-06-01T23:30:00Z');

beforeAll(() => void vi.stubEnv('TZ', 'America/New_York'));
afterAll(() => void vi.unstubAllEnvs());
afterEach(() => setClock());

/** For what is written up as it ends. The others are given their moment, whatever the clock says. */
function endingNow<Log>(build: () => Log): Log {
  // Set before the maker is called, because it reads today() at once, ahead of its first wait.
  setClock(() => +MOMENT);
  return build();
}

/**
 * The keys of challenges are what ends up in challengeIds.
 */
const user = { challenges: { 'step-up': {} } } as unknown as Pick<UserDoc, 'challenges'>;
const played = { name: 'Rise', slug: 'rise', calories: 90, minutesCompleted: 12 };
const meditation = { name: 'Rise', slug: 'rise', category: 'calm', activityKey: 'meditating', activityWeight: 3 };
/**
 * Spread over the exercise fields by buildActivityLog, so its shouldSaveToHealth: false replaces
 * the default true. The empty note is stored as null.
 */
const activity = {
  activityKey: 'walking',
  name: 'With the dog',
  timestampMillis: +MOMENT,
  minutesCompleted: 12,
  calories: 90,
  note: '',
  shouldSaveToHealth: false,
};

const everyLog = {
  appVersion: '9.1 (7)',
  platform: 'web',
  deviceType: 'Pixel-16',
  createdOn: '2026-06-01 19:30:00',
  utcCreated: '2026-06-01 23:30:00',
  timestampMillis: +MOMENT,
  minutesCompleted: 12,
  assignmentIds: [],
};
/**
 * Used for all but the lesson, which has no health fields. The meditation replaces the 90 calories
 * with 48, worked out from weight, activity weight and time, and its 720 seconds become the 12
 * minutes.
 */
const exercise = {
  ...everyLog,
  heartRate: '',
  calories: 90,
  shouldSaveToHealth: true,
  savedToHealth: false,
  savedToHealthIntegrations: [],
  externalUuid: null,
};
/**
 * What buildPlayedLog sets for both the assessment and the class; they then differ in collection,
 * type and logType.
 */
const joined = { activityKey: 'interval_training', connectedApps: '[]', category: null, challengeIds: ['step-up'] };
const content = { name: 'Rise', slug: 'rise' };

it.each([
  [
    'an assessment',
    () => endingNow(() => buildAssessmentLog(played, user)),
    { ...exercise, ...joined, ...content, collectionSlug: 'assessments', type: 'cardio', logType: 'assessment' },
  ],
  [
    'a class',
    () => endingNow(() => buildStudioLog({ ...played, collectionSlug: 'dawn', type: 'yoga' }, user)),
    { ...exercise, ...joined, ...content, collectionSlug: 'dawn', type: 'yoga', logType: 'studio' },
  ],
  [
    'a meditation',
    () => buildMeditationLog(meditation as ContentMeditation, 'dawn', MOMENT, 720, 176, 'strava'),
    {
      ...exercise,
      ...content,
      id: null,
      activityKey: 'meditating',
      calories: 48,
      category: 'calm',
      collectionSlug: 'dawn',
      connectedApps: 'strava',
      type: 'meditation',
      logType: 'kvworkout',
    },
  ],
  [
    'a lesson',
    () => buildLearningLibraryLog({ ...content, category: 'sleep' } as LearningLibraryItem, 'dawn', MOMENT, 12),
    { ...everyLog, ...content, id: null, category: 'sleep', collectionSlug: 'dawn', type: 'sleep', logType: 'content' },
  ],
  [
    'an activity outside the application',
    () => buildActivityLog(activity, 'strava', user),
    {
      ...exercise,
      activityKey: 'walking',
      name: 'With the dog',
      note: null,
      slug: null,
      category: null,
      collectionSlug: null,
      connectedApps: 'strava',
      challengeIds: ['step-up'],
      shouldSaveToHealth: false,
      type: 'external-activity',
      logType: 'external-activity',
    },
  ],
])('writes up %s', async (_name, build, log) => {
  // Compares all fields, so one that a maker adds must be added to the layer above that it belongs
  // to.
  expect(await build()).toEqual(log);
});
