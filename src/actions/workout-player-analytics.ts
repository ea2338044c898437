/*
 * Reports the start and end of workouts to the analytics services, and a member's activity to the
 * partner. Workout events are built from the player's data or the finished log. Partner events
 * depend on the signed-in member in the store and on a partner id, and they go through a cloud
 * function.
 */
import { AnalyticsEvent, logFirebaseEvent, trackEvent } from '../global/analytics/analytics';
import { now } from '../global/clock/clock';
import { callCloudFunction } from '../global/cloud/call-cloud-function';
import { firestoreDb } from '../global/cloud/firebase';
import { kvApi } from '../global/content/content-client';
import { getEmbeddingPageUrl } from '../global/routing/address';
import { trackSupportEvent } from '../global/support-chat/support-chat';
import type { UserDoc } from '../global/user-doc/user-doc';
import { MINUTES_THAT_COUNT, type WorkoutLog } from '../global/workout-logs/workout-log';
import { formatClock } from '../global/workouts/durations';
import type { WorkoutPlayer } from '../packages/workout-engine';
import { appStore } from '../stores/app-store';
import { currentPlayer } from './workout-player-instance';

export function trackWorkoutStarted(player: WorkoutPlayer): void {
  const { workout, totalTime } = player;
  const details = {
    workout_slug: workout?.slug,
    collection_slug: workout?.collectionSlug,
    category: workout?.category,
    total_time: formatClock(totalTime),
    url: getEmbeddingPageUrl(),
  };
  trackSupportEvent('workout_started', details);
  void trackEvent(AnalyticsEvent.workout_started, details);
  // Without a loaded workout the events above still go out, with undefined slugs, but here there
  // is nothing to count for.
  if (workout) kvApi.analytics?.workout.start(workout.slug, totalTime);
}

export function trackWorkoutEnded(log: WorkoutLog): void {
  const minutes = log.minutesCompleted ?? 0;
  // Short sessions stay out of these two counts: the player's spec has 2 minutes pass and 1 fall
  // short. The event below is sent for every log.
  if (minutes >= MINUTES_THAT_COUNT) {
    kvApi.analytics?.workout.end(log.slug ?? '', minutes);
    logFirebaseEvent('kv_fa_workout_end', { slug: log.slug, minutes_completed: minutes });
  }
  // The category is read from the current player, so this has to run before another workout is
  // loaded.
  void trackEvent(AnalyticsEvent.workout_ended, {
    workout_slug: log.slug,
    collection_slug: log.collectionSlug,
    category: currentPlayer()?.workout?.category,
    minutes_completed: log.minutesCompleted,
    type: log.type,
    id: log.id,
    url: getEmbeddingPageUrl(),
  });
}

export const getGymPassId = (user: Pick<UserDoc, 'account'>): string | null => user.account?.gymPassId ?? null;

/** Tells the partner that its member used the application; nothing for anyone else. */
export async function trackWellhubEvent(
  gymPassId: string | null | undefined,
  eventType: 'signin' | 'signup' | 'video',
): Promise<void> {
  const { uid, email } = appStore.getState()?.auth.user ?? {};
  if (!uid || !firestoreDb || !gymPassId) return;
  try {
    await callCloudFunction('wellhubAnalytics', {
      user_id: uid,
      gpw_id: gymPassId,
      timestamp: now(),
      event_type: eventType,
      email,
    });
  } catch (error) {
    // receiveUserDoc doesn't await this, so a failure is logged here instead of becoming an
    // unhandled rejection.
    console.error('error with wellhub event', error);
  }
}
