import { kvApi } from '../content/content-client';
import { pushPage } from '../routing/go-to';
import { shownPage } from '../routing/shown-page';
import { showErrorToast } from '../toast/toast';

/** Plays a workout as it is stored now, published or not, over the page that is shown. Says so when it can't. */
export async function playFirestoreWorkout(id: string): Promise<void> {
  const page = shownPage();
  const workout = await kvApi.firestoreWorkout.get(id).catch((error) => console.error('workout not read', error));
  if (!workout) return showErrorToast('This workout could not be loaded.');
  const props = { workoutSlug: workout.slug, collectionSlug: 'sample', workoutObject: workout };
  if (page) await pushPage(page, 'kv-workout-player-page', props);
}
