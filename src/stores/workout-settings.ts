import { createStore } from '@stencil/store';
import { WORKOUT_SETTINGS_FORM_DEFAULTS, type WorkoutSettings } from '../packages/workout-engine';

/** The member's workout settings as last stored, beginning with those that the settings form shows without any. */
export const workoutSettingsStore = createStore<{ workoutSettings: Partial<WorkoutSettings> }>({
  workoutSettings: { ...WORKOUT_SETTINGS_FORM_DEFAULTS },
}).state;
