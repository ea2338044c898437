import { combineReducers, type Reducer } from 'redux';
import type { Action } from './action-types';
import { authReducer } from './auth';
import { challengeBannerReducer } from './challenge-banner';
import { customWorkoutsReducer } from './custom-workouts';
import { deployUpdateReducer } from './deploy-update';
import { editWorkoutReducer } from './edit-workout';
import { exercisesReducer } from './exercises';
import { experimentsReducer } from './experiments';
import { fileSyncReducer } from './file-sync';
import { healthReducer } from './health';
import { localSettingsReducer } from './local-settings';
import { musicPlayerReducer } from './music-player';
import { notificationsReducer } from './notifications';
import { photoReducer } from './photo';
import { plansReducer } from './plans';
import { portalReducer } from './portal';
import { purchaseReducer } from './purchase';
import type { RootState } from './root-state';
import { subscriptionReducer } from './subscription';
import { uiReducer } from './ui';
import { userReducer } from './user';
import { userAssignmentsReducer } from './user-assignments';
import { workoutPlayerReducer } from './workout-player';
import { workoutsReducer } from './workouts';

/** Slices that are missing from a stored state begin anew. */
export const rootReducer = combineReducers({
  auth: authReducer,
  challengeBanner: challengeBannerReducer,
  customWorkouts: customWorkoutsReducer,
  deployUpdate: deployUpdateReducer,
  editWorkout: editWorkoutReducer,
  exercises: exercisesReducer,
  experiments: experimentsReducer,
  fileSync: fileSyncReducer,
  health: healthReducer,
  localSettings: localSettingsReducer,
  musicPlayer: musicPlayerReducer,
  notifications: notificationsReducer,
  photo: photoReducer,
  plans: plansReducer,
  portal: portalReducer,
  purchase: purchaseReducer,
  subscription: subscriptionReducer,
  ui: uiReducer,
  user: userReducer,
  workoutPlayer: workoutPlayerReducer,
  workouts: workoutsReducer,
  userAssignments: userAssignmentsReducer,
}) as Reducer<RootState, Action, Partial<RootState>>;
