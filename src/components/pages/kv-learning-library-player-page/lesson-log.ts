/*
 * Tells whether a lesson already has a log for the current day, and turns a viewing into a log and
 * an analytics event. The caller states in `isLoggedToday` whether the day has its log;
 * `logLesson` relies on that and doesn't look it up.
 */
import { isSameDay } from 'date-fns';
import { trackEvent } from '../../../global/analytics/analytics';
import { today } from '../../../global/clock/clock';
import { getEmbeddingPageUrl } from '../../../global/routing/address';
import { buildLearningLibraryLog } from '../../../global/workout-logs/log-builders';
import { MINUTES_THAT_COUNT } from '../../../global/workout-logs/workout-log';
import { getLatestLogForSlug, saveLearningLibraryLog } from '../../../global/workout-logs/workout-log-store';
import { secondsToHalfMinutes } from '../../../global/workouts/calories';
import type { LearningLibraryItem } from '../../../packages/kv-api';
import { appStore } from '../../../stores/app-store';

export async function isLessonLoggedToday(slug: string): Promise<boolean> {
  const [latest] = await getLatestLogForSlug(slug, 'learningLibraryLogs');
  // No log, or one without a timestamp, counts as not logged. Calendar days are compared, not 24
  // hours: a log from 23:50 no longer counts at 00:10.
  return !!latest?.timestampMillis && isSameDay(latest.timestampMillis, today());
}

interface Viewing {
  collectionSlug: string;
  seconds: number;
  /** A lesson has one log a day. */
  isLoggedToday: boolean;
}

/** The log says that the lesson was seen, not that somebody trained: it has no least length. */
export async function logLesson(lesson: LearningLibraryItem, { collectionSlug, seconds, isLoggedToday }: Viewing) {
  const minutes = secondsToHalfMinutes(seconds);
  const log = await buildLearningLibraryLog(lesson, collectionSlug, today(), minutes);
  // The log is built even when it isn't saved, since the event below takes its `type` and `id`.
  // Nothing waits for the saving.
  if (!isLoggedToday) void saveLearningLibraryLog(log, appStore.getState()?.user);
  // A shorter viewing may still have been saved above; it just sends no event.
  if (minutes < MINUTES_THAT_COUNT) return;
  void trackEvent('content_ended', {
    content_slug: lesson.slug,
    collection_slug: collectionSlug,
    category: lesson.category,
    minutes_completed: minutes,
    type: log.type,
    url: getEmbeddingPageUrl(),
    id: log.id,
  });
}
