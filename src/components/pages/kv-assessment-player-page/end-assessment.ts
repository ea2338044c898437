import { trackEvent } from '../../../global/analytics/analytics';
import type { AssessmentEnd } from '../../../global/assessments/assessment-logs';
import { saveAssessmentLog } from '../../../global/assessments/save-assessment-log';
import { now } from '../../../global/clock/clock';
import { getEmbeddingPageUrl } from '../../../global/routing/address';
import { goTo } from '../../../global/routing/go-to';
import { keepWorkoutLog } from '../../../global/workout-logs/keep-workout-log';
import { buildAssessmentLog } from '../../../global/workout-logs/log-builders';
import type { WorkoutLog } from '../../../global/workout-logs/workout-log';
import { workoutRoute } from '../../../global/workouts/slugs';
import { appStore } from '../../../stores/app-store';

const MINUTES_TO_COMPLETE = 2;

export const analyticsOf = (slug: string, name?: string) => ({
  workout_slug: slug,
  name,
  collection_slug: 'assessments',
  url: getEmbeddingPageUrl(),
});

interface Ending {
  assessmentName?: string;
  /** Both are absent after an early end. */
  assessmentResult?: AssessmentEnd;
  workoutLog?: WorkoutLog;
}

/** In the player's place, so that going back doesn't begin the assessment again. */
export const showEndPage = (slug: string, ending: Ending) =>
  goTo(workoutRoute('assessments', slug, 'end-workout', 0, ending.workoutLog?.minutesCompleted ?? 0), 'root', {
    ...ending,
  });

/** Keeps both logs of an assessment that was played to its end, and shows its results without waiting for the cloud. */
export async function finishAssessment(assessmentResult: AssessmentEnd, name: string) {
  const { assessmentSlug: slug, results, totalTime } = assessmentResult;
  void saveAssessmentLog(assessmentResult, now());

  const minutesCompleted = Math.round(totalTime / 60);
  const workoutLog = await buildAssessmentLog({ calories: 0, minutesCompleted, slug, name }, appStore.getState()?.user);
  void keepWorkoutLog(workoutLog);
  if (minutesCompleted >= MINUTES_TO_COMPLETE) {
    void trackEvent('assessment_completed', {
      ...analyticsOf(slug, name),
      result: results,
      minutes_completed: minutesCompleted,
      id: workoutLog.id,
    });
  }
  await showEndPage(slug, { assessmentName: name, assessmentResult, workoutLog });
}
