import { getBreakLength, getExerciseLength, getOpeningLength } from './lengths';
import { findAgain, startOfRound } from './place';
import type { WorkoutSettings } from './records';
import type { Workout } from './workout';

/**
 * Applies what the member has changed in the middle of a workout, and returns all settings. The member stays at the
 * same moment of the same exercise. One whose length has changed begins again, and so does a round in another order.
 */
export function changeWorkoutSettings(workout: Workout, changes: Partial<WorkoutSettings>) {
  const settings = { ...workout.workoutSettings, ...changes };
  // The second voice speaks English only.
  if (settings.trainerVoice === 'orvik' && !workout.config.isEnglish) {
    settings.trainerVoice = 'lumi';
  }
  settings.poseLength = workout.ownPoseLength ?? settings.poseLength;
  const hasOtherVoice = settings.trainerVoice !== workout.workoutSettings.trainerVoice;
  const before = describePlace(workout);

  workout.workoutSettings = settings;
  workout.assets.workoutSettings = settings;
  workout.log.workoutSettings = settings;
  if (hasOtherVoice) {
    for (const item of [...before.items, ...workout.staticWarmups, ...workout.staticCooldowns, workout.break]) {
      item.locateMedia();
    }
  }

  const isSameItem = renewPlaylist(workout, before);
  const now = describePlace(workout);
  const isSameMoment = (isSameItem || workout.onBreak) && now.length === before.length;
  // The transition may have become longer or shorter. A rest break has none.
  const shift = workout.onBreak ? 0 : getOpeningLength(workout, now.index) - before.leadInSeconds;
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
  return {
    items: workout.getExercises(),
    index,
    leadInSeconds: workout.getExercise(index).leadInSeconds,
    length: workout.onBreak ? getBreakLength(workout, index) : getExerciseLength(workout, index),
    isShuffled: workout.shouldShuffle,
  };
}

/** Makes the playlist by the new settings and moves the member along. Says whether they are at the same item. */
function renewPlaylist(workout: Workout, { items, index, isShuffled }: ReturnType<typeof describePlace>): boolean {
  const { isWorkoutCooldown, currentCircuit: round = 1 } = items[index];
  if (isWorkoutCooldown) {
    // Who cools down finishes that, whatever the settings say about the next workout.
    workout.exercises = items;
    workout.shuffledExercises = items;
    return true;
  }
  workout.createExerciseSequence();
  const now = workout.getExercises();
  const warmsUpFirst = round === 1 && now[0].isWorkoutWarmupExercise && !items[0].isWorkoutWarmupExercise;
  const hasOtherOrder = workout.shouldShuffle !== isShuffled && !workout.isYogaSequence;
  const sameItem = hasOtherOrder || warmsUpFirst ? undefined : findAgain(items, index, now);
  workout.currentExerciseIndex = sameItem ?? startOfRound(now, round);
  return sameItem !== undefined;
}
