import type { LearningLibraryItem } from '../../packages/kv-api';
import { now } from '../clock/clock';
import { goTo } from '../routing/go-to';
import { markCollectionWorkoutCompleted } from '../workout-logs/collection-completions';
import { buildLearningLibraryLog } from '../workout-logs/log-builders';
import { saveLearningLibraryLog } from '../workout-logs/workout-log-store';
import { workoutRoute } from '../workouts/slugs';

/** What a lesson without a duration is logged with. */
const USUAL_MINUTES = 5;

/** Logs that the member read or opened a lesson, and ticks it off in its collection. */
export async function logLessonView(
  lesson: LearningLibraryItem,
  collectionSlug: string,
  member: Parameters<typeof saveLearningLibraryLog>[1],
): Promise<void> {
  // The editors type durations freely: "7", "7 min".
  const minutes = Number.parseInt(lesson.duration ?? '', 10) || USUAL_MINUTES;
  const log = await buildLearningLibraryLog(lesson, collectionSlug, new Date(now()), minutes);
  if ((await saveLearningLibraryLog(log, member)) === 'failed') return;
  await markCollectionWorkoutCompleted(collectionSlug, lesson.slug);
}

/** The page after a lesson's video. */
export const showEndLearningLibrary = (collectionSlug: string, contentSlug: string, contentTitle?: string) =>
  goTo(workoutRoute(collectionSlug, contentSlug, 'end-learning-library'), 'root', { contentTitle });
