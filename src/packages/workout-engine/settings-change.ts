import { getExerciseLength, getOpeningLength } from './lengths';
import type { WorkoutSettings } from './records';
import type { Workout } from './workout';
import type { WorkoutExercise } from './workout-exercise';

/**
 * Applies what the member has changed in the middle of a workout, and returns all settings. The member stays at the
 * same moment of the same exercise, and one whose length has changed begins again. Whoever wants other warm-ups or
 * another order is led to the first item.
 */
export function changeWorkoutSettings(workout: Workout, changes: Partial<WorkoutSettings>) {
  const settings = { ...workout.workoutSettings, ...changes };
  // The second voice speaks English only.
  if (settings.trainerVoice === 'orvik' && !workout.config.isEnglish) {
    settings.trainerVoice = 'lumi';
  }
  settings.poseLength = workout.ownPoseLength ?? settings.poseLength;
  const isOther = (name: keyof WorkoutSettings) => settings[name] !== workout.workoutSettings[name];
  const hasOtherVoice = isOther('trainerVoice');
  const hasOtherList = isOther('shouldPerformWarmUp') || isOther('shouldShuffleExercises');
  const before = describePlace(workout);

  workout.workoutSettings = settings;
  workout.assets.workoutSettings = settings;
  workout.log.workoutSettings = settings;
  if (hasOtherVoice) {
    for (const item of [...before.items, ...workout.staticWarmups, ...workout.staticCooldowns, workout.break]) {
      item.locateMedia();
    }
  }

  renewPlaylist(workout, before, hasOtherList && !workout.isPlan && !workout.isYogaSequence);
  const now = describePlace(workout);
  const isSameMoment = !hasOtherList && now.slug === before.slug && now.length === before.length;
  // The transition may have become longer or shorter.
  const shift = getOpeningLength(workout, now.index) - before.leadInSeconds;
  workout.currentExerciseSecond = isSameMoment ? Math.max(0, workout.currentExerciseSecond + shift) : 0;
  workout.buildCurrentSeconds();

  if (hasOtherVoice) {
    workout.assets.preloadDefaults();
    workout.getExercise(now.index).preloadAssetsAsync();
    workout.getExercise(workout.nextIndex()).preloadAssetsAsync();
  }
  return settings;
}

function describePlace(workout: Workout) {
  const index = workout.currentExerciseIndex;
  const { slug, leadInSeconds } = workout.getExercise(index);
  return { items: workout.getExercises(), index, slug, leadInSeconds, length: getExerciseLength(workout, index) };
}

/** Makes the playlist by the new settings, and leads the member to its first item or to their own. */
function renewPlaylist(workout: Workout, { items, index }: ReturnType<typeof describePlace>, beginsAgain: boolean) {
  if (items[index].isWorkoutCooldown) {
    // Who cools down finishes that, whatever the settings say about the next workout.
    workout.exercises = items;
    workout.shuffledExercises = items;
    return;
  }
  workout.createExerciseSequence();
  if (beginsAgain) workout.onBreak = false;
  workout.currentExerciseIndex = beginsAgain ? 0 : findAgain(items, index, workout.getExercises());
}

/**
 * Where an item of the former list stands now. Between rounds rest breaks may have come or gone, so the items of its
 * round are counted from the round's end.
 */
function findAgain(before: WorkoutExercise[], index: number, now: WorkoutExercise[]): number {
  const round = before[index].currentCircuit;
  const placesInRound = (items: WorkoutExercise[]) =>
    items.flatMap((item, place) => (item.currentCircuit === round && !item.isWorkoutCooldown ? [place] : []));
  const former = placesInRound(before);
  const present = placesInRound(now);
  return present.at(former.indexOf(index) - former.length) ?? present[0];
}
