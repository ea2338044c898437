import { getOpeningLength } from './lengths';
import type { WorkoutSettings } from './records';
import type { Workout } from './workout';

/**
 * Applies what the member has changed in the middle of a workout, and returns all settings. The member stays at the
 * same moment, unless the change makes another workout of it.
 */
export function changeWorkoutSettings(workout: Workout, changes: Partial<WorkoutSettings>) {
  const before = workout.workoutSettings;
  const settings = { ...before, ...changes };
  // The second voice speaks English only.
  if (settings.trainerVoice === 'orvik' && !workout.config.isEnglish) {
    settings.trainerVoice = 'lumi';
  }
  const hasChanged = (key: keyof WorkoutSettings) => settings[key] !== before[key];
  const hasOtherOrder = hasChanged('shouldPerformWarmUp') || hasChanged('shouldShuffleExercises');
  const { leadInSeconds, secondsList } = workout.getExercise(workout.currentExerciseIndex);
  const wasPlayable = !!secondsList?.[workout.currentExerciseSecond];

  workout.workoutSettings = settings;
  workout.assets.workoutSettings = settings;
  workout.log.workoutSettings = settings;
  if (hasChanged('trainerVoice')) {
    for (const item of [...workout.staticWarmups, ...workout.staticCooldowns, workout.break]) {
      item.locateMedia();
    }
  }
  workout.createExerciseSequence();

  const keepsOrder = workout.isPlan || workout.isYogaSequence || workout.cooldownsStarted;
  const index = hasOtherOrder && !keepsOrder ? 0 : workout.currentExerciseIndex;
  workout.currentExerciseIndex = Math.min(index, workout.getExercises().length - 1);

  // The transition may have become longer or shorter.
  const shift = getOpeningLength(workout, workout.currentExerciseIndex) - leadInSeconds;
  const isSameMoment = wasPlayable && !hasOtherOrder && !hasChanged('exerciseLength');
  workout.currentExerciseSecond = isSameMoment ? Math.max(0, workout.currentExerciseSecond + shift) : 0;

  workout.buildCurrentSeconds();
  if (hasChanged('trainerVoice')) {
    workout.assets.preloadDefaults();
    workout.getExercise(workout.currentExerciseIndex).preloadAssetsAsync();
    workout.getExercise(workout.nextIndex()).preloadAssetsAsync();
  }
  return settings;
}
