/*
 * Sends analytics when a meditation starts and, when it ends, builds one log that storage,
 * analytics and the end page all use. The log has to be built first, because the later steps read
 * their values from it. Saving and tracking are started without being awaited, so the caller waits
 * for the building of the log and for the navigation.
 */
import { trackEvent } from '../../../global/analytics/analytics';
import { today } from '../../../global/clock/clock';
import { connectedIntegrationsText } from '../../../global/integrations/connected-integrations';
import { getEmbeddingPageUrl } from '../../../global/routing/address';
import { goTo } from '../../../global/routing/go-to';
import { trackSupportEvent } from '../../../global/support-chat/support-chat';
import { isLogKept, keepWorkoutLog } from '../../../global/workout-logs/keep-workout-log';
import { buildMeditationLog } from '../../../global/workout-logs/log-builders';
import { MINUTES_THAT_COUNT, type WorkoutLog } from '../../../global/workout-logs/workout-log';
import { workoutRoute } from '../../../global/workouts/slugs';
import type { ContentMeditation } from '../../../packages/kv-api';
import { appStore } from '../../../stores/app-store';

export function trackMeditationStarted({ slug, duration }: ContentMeditation, seriesName: string): void {
  const details = {
    workout_slug: slug,
    collection_slug: seriesName,
    category: 'meditation',
    total_time: duration,
    url: getEmbeddingPageUrl(),
  };
  trackSupportEvent('meditation_started', details);
  void trackEvent('meditation_started', details);
}

/** Keeps what was listened to and opens the end page, which doesn't wait for the cloud. */
export async function endAndLogMeditation(meditation: ContentMeditation, collectionSlug: string, seconds: number) {
  // The weight and the connected apps are read from one state before the first await, so both
  // describe the same moment.
  const state = appStore.getState()!;
  const weightInLbs = state.user.profile?.weightInLbs ?? undefined;
  const connectedApps = connectedIntegrationsText(state);
  const log = await buildMeditationLog(meditation, collectionSlug, today(), seconds, weightInLbs, connectedApps);
  void keepWorkoutLog(log);
  // Missing minutes compare as 0, and the limit is inclusive: a log of exactly MINUTES_THAT_COUNT
  // minutes is reported.
  if ((log.minutesCompleted ?? 0) >= MINUTES_THAT_COUNT) trackMeditationEnded(log);
  await navigateToEndMeditation(log);
}

const trackMeditationEnded = (log: WorkoutLog) =>
  void trackEvent('workout_ended', {
    workout_slug: log.slug,
    collection_slug: log.collectionSlug,
    category: log.category,
    minutes_completed: log.minutesCompleted,
    type: log.type,
    url: getEmbeddingPageUrl(),
    id: log.id,
  });

/**
 * The log's type lets both slugs be missing, but the route is built from them, so the log passed
 * in must have them.
 */
const navigateToEndMeditation = ({ id, slug, name, collectionSlug, minutesCompleted }: WorkoutLog) =>
  goTo(workoutRoute(collectionSlug!, slug!, 'end-meditation'), 'root', {
    name,
    minutesCompleted,
    // Every log has an id, but nobody can be invited to one that isn't stored.
    meditationId: isLogKept(minutesCompleted) ? id : undefined,
  });
