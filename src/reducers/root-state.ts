/*
 * Names the slices of the shared state and gives each its type, so that reducers and screens agree
 * on the keys. The imports are type-only and vanish at run time, so they can't create a load cycle
 * with the reducer modules. One action may change several slices: SET_ROUTE_DETAIL, for example,
 * is handled for both ui and subscription.
 */
import type { AuthState } from './auth';
import type { ChallengeBannerState } from './challenge-banner';
import type { CustomWorkoutsState } from './custom-workouts';
import type { DeployUpdateState } from './deploy-update';
import type { EditWorkoutState } from './edit-workout';
import type { ExercisesState } from './exercises';
import type { ExperimentsState } from './experiments';
import type { FileSyncState } from './file-sync';
import type { HealthState } from './health';
import type { LocalSettingsState } from './local-settings';
import type { MusicPlayerState } from './music-player';
import type { NotificationsState } from './notifications';
import type { PhotoState } from './photo';
import type { PlansState } from './plans';
import type { PortalState } from './portal';
import type { PurchaseState } from './purchase';
import type { SubscriptionState } from './subscription';
import type { UiState } from './ui';
import type { UserState } from './user';
import type { UserAssignmentsState } from './user-assignments';
import type { WorkoutPlayerSliceState } from './workout-player';
import type { WorkoutsState } from './workouts';

/** Everything that screens share. */
export interface RootState {
  auth: AuthState;
  challengeBanner: ChallengeBannerState;
  customWorkouts: CustomWorkoutsState;
  deployUpdate: DeployUpdateState;
  editWorkout: EditWorkoutState;
  exercises: ExercisesState;
  experiments: ExperimentsState;
  fileSync: FileSyncState;
  health: HealthState;
  localSettings: LocalSettingsState;
  musicPlayer: MusicPlayerState;
  notifications: NotificationsState;
  photo: PhotoState;
  plans: PlansState;
  portal: PortalState;
  /**
   * Keeps its contents on SIGN_OUT, unlike subscription.
   */
  purchase: PurchaseState;
  /**
   * Reads the same SET_USER_DOC that fills user, and notes the sign-in itself as isAuthenticated,
   * because its reducer is handed no other slice.
   */
  subscription: SubscriptionState;
  ui: UiState;
  user: UserState;
  /**
   * Starts afresh on END_WORKOUT, not on SIGN_OUT.
   */
  workoutPlayer: WorkoutPlayerSliceState;
  workouts: WorkoutsState;
  userAssignments: UserAssignmentsState;
}
