import { within } from '../../kv-api/patience';
import { PATIENCE } from '../assets/load-queue';
import type { Workout } from '../workout';
import { WorkoutExercise } from '../workout-exercise';
import { canBegin } from './needed-files';

/** So often is asked whether the first files have arrived, in milliseconds. */
const STEP = 100;

/** Loads what the first seconds need. Fails when a file of the current item or of a warm-up can't be had. */
export async function preloadFirstAssets(workout: Workout, item: WorkoutExercise, online: boolean): Promise<void> {
  const { assets } = workout;
  const loading = Promise.all([
    assets.preloadDefaults(),
    item.preloadAssets(),
    online ? preloadWarmupsAndPreviews(workout) : preloadLater(preloadAllAssets(workout)),
  ]).then(() => true);
  preloadLater(loading);
  // A slow line is waited for. A file that gets no answer holds nobody up: it plays from its remote address.
  const { queue } = assets;
  let { arrivals } = queue;
  for (let silence = 0; silence < PATIENCE && !(online && canBegin(item)); silence += STEP) {
    if (await within(STEP, loading)) return;
    if (queue.arrivals > arrivals) silence = 0;
    arrivals = queue.arrivals;
  }
}

async function preloadWarmupsAndPreviews(workout: Workout) {
  // First what the first exercise waits for: the warm-ups may be switched off, and then travel last.
  preloadLater(Promise.all(workout.exercises.map((item) => item.preloadNextExerciseAssets())));
  for (const warmup of workout.staticWarmups) await warmup.preloadAssets();
}

/** Loads every file of the workout. */
export async function preloadAllAssets(workout: Workout): Promise<void> {
  const warmupsAndCooldowns = [...workout.staticWarmups, ...workout.staticCooldowns].map(
    // The lists may be rebuilt while their files are on the way.
    (item) => new WorkoutExercise(item, workout),
  );
  await Promise.all([
    workout.assets.preloadDefaults(),
    ...[...warmupsAndCooldowns, ...workout.exercises].map((item) => item.preloadAssets()),
  ]);
}

/** A file that fails here is played from its remote address. */
function preloadLater(loading: Promise<unknown>): void {
  loading.catch((error) => console.debug('some files will be loaded when needed', error));
}
