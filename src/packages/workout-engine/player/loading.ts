import { lengthKind } from '../length-kind';
import type { WorkoutRecord } from '../records';
import { boundLength } from '../settings';
import { Workout } from '../workout';
import { getNeededFiles } from './needed-files';
import { emptyPlayerState } from './snapshot';
import type { WorkoutPlayer } from './workout-player';

/** Where a load stands: a later load, or the end of the workout, makes it worthless. */
type IsOvertaken = () => boolean;

/** Loads a workout record, or the workout of a slug, with its first files. A failure goes to `onLoadError`. */
export async function loadWorkout(
  player: WorkoutPlayer,
  workout: WorkoutRecord | string,
  collectionSlug: string,
  length: number | string | null | undefined,
): Promise<void> {
  // A cue that was paused would hold up those of the next workout for ever.
  if (player.playable && player.hasPlayedBefore) player.stopAudio();
  setDefaults(player);
  const load = Symbol('load');
  player.currentLoad = load;
  const isOvertaken = () => player.currentLoad !== load;
  try {
    getAllCooldownsAndWarmups(player);
    const record = typeof workout === 'string' ? await getWorkoutFromSlug(player, workout) : workout;
    if (isOvertaken()) return;
    const loaded = setupWorkout(player, record, collectionSlug);
    if (typeof workout === 'string') player.onWorkoutCallSuccess(loaded);

    const settings = player.workoutSettings;
    player.chosenLength = boundLength(length, lengthKind(loaded.timingStyle).unit);
    // Also when the length is the one the workout was made with: its first seconds were built before the total time was
    // known. And before the files are loaded, so that they are those of the exercises that will be played.
    player.renewLength(loaded);
    player.registerStateChange();

    await preload(player, isOvertaken);
    if (isOvertaken()) return;

    // The member's own settings may have arrived in the meantime.
    if (player.workoutSettings !== settings) player.updateWorkoutSettings(player.workoutSettings);
    player.isReady = true;
    player.estimatedTotalTime = player.estimateTotalTime();
    player.onReady(player, loaded.workoutLength);
    player.registerStateChange();
    if (player.beginsOnceLoaded && !player.preloadError) player.play();
  } catch (error) {
    console.error('get workout error', error);
    if (!isOvertaken()) player.onLoadError(typeof workout === 'string' ? workout : workout.slug);
  }
  if (!isOvertaken()) player.currentLoad = undefined;
}

function setDefaults(player: WorkoutPlayer) {
  player.stopPlaying();
  player.isReady = false;
  player.hasPlayedBefore = false;
  player.onBreak = false;
  player.preloadError = false;
  player.hasWorkoutEnded = false;
  player.hasWorkoutLogSaved = false;
  player.workoutLogIsSaving = false;
  player.totalTime = 0;
  player.totalTimeCompleted = 0;
  player.totalTimeEstimate = 0;
  player.percentageCompleted = 0;
  player.percentageLeft = 100;
  player.workoutPlayerState = emptyPlayerState();
}

/** The pools that warm-ups and cool-downs are drawn from, and the two kinds of break. */
function getAllCooldownsAndWarmups(player: WorkoutPlayer) {
  const exercises = player.api?.exercises;
  if (!exercises) throw new Error('The content client is required to load a workout');
  const all = exercises.get();
  player.cooldownExercises = all.filter(({ isCooldown }) => isCooldown);
  player.warmupExercises = all.filter(({ isWarmup }) => isWarmup);
  player.regularBreak = exercises.get('break');
  player.kidsBreak = exercises.get('rest-break-kids');
}

async function getWorkoutFromSlug(player: WorkoutPlayer, slug: string): Promise<WorkoutRecord> {
  try {
    const record = await player.api?.getKavoraWorkout(slug);
    if (!record) throw new Error(`no workout for slug: ${slug}`);
    return record;
  } catch (error) {
    console.error('Augh, there was an error!', error);
    throw error;
  }
}

function setupWorkout(player: WorkoutPlayer, record: WorkoutRecord, collectionSlug: string): Workout {
  const { regularBreak, kidsBreak, cooldownExercises, warmupExercises } = player;
  if (!regularBreak) throw new Error('The content has no rest break');
  const workout = new Workout(
    record,
    collectionSlug,
    player.workoutSettings,
    player.config,
    kidsBreak ?? regularBreak,
    regularBreak,
    cooldownExercises,
    warmupExercises,
  );
  // What is left of the workout before: its last words, or everything when it was merely opened.
  player.workout?.assets.releaseObjectURLs();
  player.workout = workout;
  player.playable = workout;
  workout.assets.queue.getNeeded = () => getNeededFiles(player, workout);
  workout.assets.queue.onEmpty = () => {
    // While it plays each second reports by itself, and between two of them the next one would be shown too early.
    if (!player.isPlaying) player.registerStateChange();
  };
  player.totalTime = player.calculateTotalWorkoutTime();
  return workout;
}

async function preload(player: WorkoutPlayer, isOvertaken: IsOvertaken) {
  try {
    await player.preloadAssets();
  } catch (error) {
    if (isOvertaken()) return;
    console.error('preload assets error', error);
    player.preloadError = true;
    player.registerStateChange();
  }
}
