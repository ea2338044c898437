/*
 * Defines every action that can be sent to the reducers, as types that the compiler can check. One
 * map holds the payload for each action name, an enum holds the names as runtime values, and
 * `Action` joins the two into a union told apart by `type`. A reducer that tests `type` thereby
 * learns which payload fields are there. A new action needs an entry in the map and a member of
 * the same name in the enum.
 */
import type { AuthClaims, AuthUser } from '../global/auth/auth-user';
import type { ExerciseFilters, WorkoutFilters } from '../global/catalogue/library-filters';
import type { ChallengeBanner } from '../global/challenges/challenge-banner';
import type { CustomWorkoutDoc, CustomWorkoutDraft } from '../global/custom-workouts/custom-workout';
import type { Favorite } from '../global/favorites/favorites';
import type { MusicPlaylist, MusicStation } from '../global/music/music-records';
import type { SyncProgress } from '../global/native/kavora-mobile';
import type { Assignment, Organization } from '../global/organizations/organization';
import type { CurrentAccountStatus } from '../global/purchases/account-status';
import type { PaymentPlan } from '../global/purchases/payment-plan';
import type { ReminderTime } from '../global/reminders/reminder-kinds';
import type { RouteDetail } from '../global/routing/route-detail';
import type { UserStats } from '../global/statistics/user-stats';
import type { StoredUserDoc, UserAccount, UserIntegrations } from '../global/user-doc/user-doc';
import type { ContentWorkout, ExerciseWithOptions } from '../packages/kv-api';
import type { MusicPlayerState } from './music-player';
import type { NotificationsPermission, PendingNotifications } from './notifications';
import type { WorkoutPlayerSliceState } from './workout-player';

/** What travels with each action, beside its type. */
interface ActionPayloads {
  // The member's account
  SIGN_IN: { user: AuthUser; claims?: AuthClaims; oAuthInitiated: string | null };
  /**
   * Carries nothing, though the auth reducer doesn't drop everything on it: `oAuthInitiated` from
   * the sign-in survives.
   */
  SIGN_OUT: NoPayload;
  SET_VERIFY_EMAIL_SENT: { verifyEmailSent: boolean };
  /**
   * The document may be absent. The user reducer still marks the user as loaded then, and
   * recommends `fitter` and `beginner`.
   */
  SET_USER_DOC: { userDoc?: StoredUserDoc };
  /**
   * Partial, so a sender may pass just the fields that it knows; a reader must expect any of them
   * to be absent.
   */
  SET_USER_ACCOUNT: { account: Partial<UserAccount> };
  SET_USER_INTEGRATIONS: { integrations: UserIntegrations };
  SET_USER_LOCALE: { locale: string };
  SET_USER_JUST_SIGNED_UP: NoPayload;
  SET_FAVORITES: { favorites: Favorite[] };
  /**
   * `sessionsBefore` may be left off, so a reader has to handle undefined before it calculates
   * with it.
   */
  INCREASE_SESSION_COUNT: { sessionsBefore?: number };
  GET_USER_STATS: NoPayload;
  SET_USER_STATS: { userStats: UserStats };
  USER_PROFILE_PHOTO_UPLOADING: { photo: string };
  USER_PROFILE_PHOTO_UPLOADED: NoPayload;

  // Access and purchases
  CHECKING_ACTIVE_SUBSCRIPTION: NoPayload;
  /**
   * Both the subscription and each field in it may be absent, so a reader has to check twice.
   */
  SET_SUBSCRIPTION: { subscription?: Partial<CurrentAccountStatus> };
  SET_SUBSCRIPTION_CANCELLED: NoPayload;
  SET_PAYMENT_SUCCESS: { purchasedProduct?: { title?: string } };
  SET_PAYMENT_PLANS: { paymentPlans: PaymentPlan[] };
  /**
   * `message` may be null but not left off: a sender that has no message must say so with an
   * explicit null. The same holds for the other coupon, referral and payment messages here.
   */
  SET_PAYMENT_ERROR: { message: string | null };
  SET_PAYMENT_PLAN_LOADING_ERROR: { message: string | null };
  SET_STRIPE_COUPON: { code: string | null };
  SET_COUPON_CODE_ERROR: { message: string | null };
  SET_COUPON_CODE_SUCCESS: { message: string | null };
  SET_REFERRAL_CODE_ERROR: { message: string | null };
  SET_REFERRAL_CODE_SUCCESS: { message: string | null };

  // The workout that is loaded
  LOAD_WORKOUT: { collectionSlug: string; workoutSlug: string };
  KV_WORKOUT_READY: { workoutPlayerState: Partial<WorkoutPlayerSliceState> };
  /**
   * Has the same payload as `KV_WORKOUT_READY`; only the type tells a workout that has become
   * ready from a later change to the player's state.
   */
  UPDATE_WORKOUT_PLAYER: { workoutPlayerState: Partial<WorkoutPlayerSliceState> };
  SKIP_EXERCISE: NoPayload;
  PREVIOUS_EXERCISE: NoPayload;
  /**
   * Carries no index, so a reader can't learn the place in the playlist from this action.
   */
  PLAY_EXERCISE_INDEX: NoPayload;
  PAUSE_WORKOUT: NoPayload;
  CANCEL_WORKOUT: NoPayload;
  END_WORKOUT: NoPayload;
  /**
   * The payload holds the state that is wanted, so the sender decides between shown and hidden. It
   * isn't a bare request to flip the current state.
   */
  TOGGLE_SHOW_PLAYLIST: { showPlaylist: boolean };
  TOGGLE_SHOW_PREVIEW_PANEL: { showPreviewPanel: boolean };

  // The libraries and the member's own workouts
  SET_WORKOUT_FILTERS: { filters: WorkoutFilters };
  /**
   * The term must be given, if only as null, while the text for display may be left off. A reader
   * can't count on having both.
   */
  SEARCH_WORKOUTS: { searchTerm: string | null; searchDisplayValue?: string };
  CLEAR_WORKOUT_FILTERS: NoPayload;
  SET_EXERCISE_FILTERS: { filters: ExerciseFilters };
  SEARCH_EXERCISES: { searchTerm: string | null; searchDisplayValue?: string };
  CLEAR_EXERCISE_FILTERS: NoPayload;
  SET_EDIT_WORKOUT: { editWorkout: Partial<CustomWorkoutDraft> };
  SET_EDIT_WORKOUT_CATEGORY: { category: string };
  EDIT_WORKOUT_ADD_EXERCISES: { slugs: string[] };
  EDIT_HYDRATED_WORKOUT: { workout: ContentWorkout };
  /**
   * The exercise is named by its place, not by its slug. Removing one moves those behind it, so an
   * index taken before a removal may point to another exercise afterwards.
   */
  REMOVE_EDIT_WORKOUT_EXERCISE: { index: number };
  SET_EDIT_WORKOUT_ADVANCED_TIMING: { advancedTiming: boolean };
  /**
   * Changes the options of one exercise at its place, whereas the action above carries a single
   * flag and no place.
   */
  SET_EDIT_WORKOUT_ADVANCED_TIMING_AT_INDEX: { exerciseWithOptions: Partial<ExerciseWithOptions>; index: number };
  RESET_EDIT_WORKOUT_STATE: NoPayload;
  SET_CUSTOM_EDIT_WORKOUTS: { customWorkouts: CustomWorkoutDoc[] };
  SET_SELECTED_PLAN_SLUG: { slug: string };

  // Settings of the device
  SET_VOLUME: { volume: number };
  SET_MUTE: { muted: boolean };
  SET_AUDIO_DUCKING: { duckBackgroundAudio: boolean };
  SET_VOICE_COMMANDS: { voiceCommandsEnabled: boolean };
  DISMISS_PT_DISCLAIMER: NoPayload;
  DISMISS_MSK_DISCLAIMER: NoPayload;
  INCREASE_LAUNCH_COUNT: NoPayload;
  SET_MY_KAVORA: { myKavora: string };

  // Music
  MUSIC_INIT: NoPayload;
  MUSIC_PLAY: NoPayload;
  MUSIC_PAUSE: NoPayload;
  MUSIC_STOP: NoPayload;
  MUSIC_SKIP: NoPayload;
  /**
   * The field is `musicVolume`, not `volume` as in `SET_VOLUME`, so the two payloads can't be
   * exchanged for each other.
   */
  MUSIC_VOLUME: { musicVolume: number };
  MUSIC_CHANGE_STATION: { stationId: string };
  MUSIC_UPDATE_STATE: { musicPlayerState: Partial<MusicPlayerState> };
  MUSIC_SET_FEEDFM_STATIONS: { stations: MusicStation[] };
  /**
   * The list may be absent, unlike that of the stations above, so a reader must tell undefined
   * from an empty list.
   */
  SET_MUSIC_PLAYLISTS: { musicPlaylists?: MusicPlaylist[] };

  // Reminders and messages
  SET_PENDING_NOTIFICATIONS: { pendingNotifications?: PendingNotifications };
  SET_INACTIVE_DAYS: { days: number };
  SET_NOTIFICATIONS_ENABLED: { notificationsEnabled: boolean };
  SET_NOTIFICATIONS_PERMISSION: { notificationsPermission: NotificationsPermission };
  SET_INACTIVE_REMINDER_TIME: { inactiveReminderTime: ReminderTime };
  SET_DAILY_REMINDER_TIME: { dailyReminderTime: ReminderTime };
  /**
   * Takes a `ReminderTime` like the two actions above, although its name speaks of a date.
   */
  SET_NEXT_WORKOUT_REMINDER_DATE: { nextWorkoutReminderDate: ReminderTime };
  TOGGLE_MOTIVATIONAL_MESSAGES: { motivationalMessages: boolean };
  TOGGLE_PRODUCT_ANNOUNCEMENTS: { productAnnouncements: boolean };
  PUSH_NOTIFICATIONS_PROMPT_SEEN: NoPayload;
  CANCEL_NOTIFICATION_BY_ID: { id: number };

  // Organisations and their classes
  SET_ORG: { org: Partial<Organization> & Pick<Organization, 'id'>; error: unknown };
  SET_ORG_ASSIGNMENTS: { assignments: Assignment[] };
  /**
   * Needs a complete assignment: the payload isn't partial, so a sender can't pass the changed
   * fields alone.
   */
  UPDATE_ASSIGNMENT: { updatedAssignment: Assignment };
  /**
   * Carries the list itself, while `GET_USER_STATS` carries nothing and leaves the numbers to
   * `SET_USER_STATS`.
   */
  GET_USER_ASSIGNMENTS: { userAssignments: Assignment[] };
  /** Without a list when it couldn't be had. */
  GET_USER_ASSIGNMENT_DATA: { userAssignments?: Assignment[] };
  /**
   * The members are `unknown`, so the compiler makes a reader narrow or cast each one before using
   * its fields.
   */
  SET_ASSIGNED_MEMBERS: { assignedMembers: unknown[] };

  // The application itself
  SYNC_FILES_STARTED: NoPayload;
  SYNC_FILES_STATUS: { downloadProgress: SyncProgress };
  /**
   * `unknown`, since anything can be thrown in JavaScript; a reader has to check for an `Error`
   * before it reads a message.
   */
  SYNC_FILES_ERROR: { error: unknown };
  SYNC_FILES_COMPLETED: NoPayload;
  CHECK_FOR_UPDATE: NoPayload;
  /**
   * Both numbers are required, so a sender that reports on one step must still give a value for
   * the other.
   */
  SET_DEPLOY_STATUS: { downloadingProgress: number; extractingProgress: number };
  UPDATE_AVAILABLE: { updateAvailable: boolean };
  GLOBAL_MODAL_SHOWN: { globalModalShown: boolean };
  TOGGLE_ONLINE: { online: boolean };
  SET_ROUTE_DETAIL: { routeDetail: RouteDetail };
  SET_PHOTO_END_WORKOUT: { photo: string | null };
  /**
   * One action serves any key, and so the value can't be typed more closely than `unknown`.
   * Whoever reads the value has to check its kind.
   */
  SET_REMOTE_CONFIG_KEY: { key: string; value: unknown };
  SET_ACTIVE_CHALLENGE_BANNER: { challengeBanner?: ChallengeBanner };
}

/**
 * An object type without required fields: joined to `{ type }` it adds nothing. `Record<string,
 * never>` wouldn't do here, because it would refuse the `type` field too, and no such action could
 * be created.
 */
type NoPayload = Record<never, never>;

/** The names of the actions; each value is its own name. */
export enum ActionType {
  /**
   * Senders must write `ActionType.SIGN_IN`: TypeScript doesn't accept the bare string `'SIGN_IN'`
   * for a string enum. At runtime the value is that string, so it is readable wherever an action
   * is logged. The values have to stay distinct, since reducers tell actions apart by them.
   */
  SIGN_IN = 'SIGN_IN',
  SIGN_OUT = 'SIGN_OUT',
  SET_VERIFY_EMAIL_SENT = 'SET_VERIFY_EMAIL_SENT',
  SET_USER_DOC = 'SET_USER_DOC',
  SET_USER_ACCOUNT = 'SET_USER_ACCOUNT',
  SET_USER_INTEGRATIONS = 'SET_USER_INTEGRATIONS',
  SET_USER_LOCALE = 'SET_USER_LOCALE',
  SET_USER_JUST_SIGNED_UP = 'SET_USER_JUST_SIGNED_UP',
  SET_FAVORITES = 'SET_FAVORITES',
  INCREASE_SESSION_COUNT = 'INCREASE_SESSION_COUNT',
  GET_USER_STATS = 'GET_USER_STATS',
  SET_USER_STATS = 'SET_USER_STATS',
  USER_PROFILE_PHOTO_UPLOADING = 'USER_PROFILE_PHOTO_UPLOADING',
  USER_PROFILE_PHOTO_UPLOADED = 'USER_PROFILE_PHOTO_UPLOADED',
  CHECKING_ACTIVE_SUBSCRIPTION = 'CHECKING_ACTIVE_SUBSCRIPTION',
  SET_SUBSCRIPTION = 'SET_SUBSCRIPTION',
  SET_SUBSCRIPTION_CANCELLED = 'SET_SUBSCRIPTION_CANCELLED',
  SET_PAYMENT_SUCCESS = 'SET_PAYMENT_SUCCESS',
  SET_PAYMENT_PLANS = 'SET_PAYMENT_PLANS',
  SET_PAYMENT_ERROR = 'SET_PAYMENT_ERROR',
  SET_PAYMENT_PLAN_LOADING_ERROR = 'SET_PAYMENT_PLAN_LOADING_ERROR',
  SET_STRIPE_COUPON = 'SET_STRIPE_COUPON',
  SET_COUPON_CODE_ERROR = 'SET_COUPON_CODE_ERROR',
  SET_COUPON_CODE_SUCCESS = 'SET_COUPON_CODE_SUCCESS',
  SET_REFERRAL_CODE_ERROR = 'SET_REFERRAL_CODE_ERROR',
  SET_REFERRAL_CODE_SUCCESS = 'SET_REFERRAL_CODE_SUCCESS',
  /**
   * The members stand in the order of the payload map, which makes the two lists easy to compare.
   * Nothing depends on that order, as each value is written out.
   */
  LOAD_WORKOUT = 'LOAD_WORKOUT',
  KV_WORKOUT_READY = 'KV_WORKOUT_READY',
  UPDATE_WORKOUT_PLAYER = 'UPDATE_WORKOUT_PLAYER',
  SKIP_EXERCISE = 'SKIP_EXERCISE',
  PREVIOUS_EXERCISE = 'PREVIOUS_EXERCISE',
  PLAY_EXERCISE_INDEX = 'PLAY_EXERCISE_INDEX',
  PAUSE_WORKOUT = 'PAUSE_WORKOUT',
  CANCEL_WORKOUT = 'CANCEL_WORKOUT',
  END_WORKOUT = 'END_WORKOUT',
  TOGGLE_SHOW_PLAYLIST = 'TOGGLE_SHOW_PLAYLIST',
  TOGGLE_SHOW_PREVIEW_PANEL = 'TOGGLE_SHOW_PREVIEW_PANEL',
  SET_WORKOUT_FILTERS = 'SET_WORKOUT_FILTERS',
  SEARCH_WORKOUTS = 'SEARCH_WORKOUTS',
  CLEAR_WORKOUT_FILTERS = 'CLEAR_WORKOUT_FILTERS',
  SET_EXERCISE_FILTERS = 'SET_EXERCISE_FILTERS',
  SEARCH_EXERCISES = 'SEARCH_EXERCISES',
  CLEAR_EXERCISE_FILTERS = 'CLEAR_EXERCISE_FILTERS',
  SET_EDIT_WORKOUT = 'SET_EDIT_WORKOUT',
  SET_EDIT_WORKOUT_CATEGORY = 'SET_EDIT_WORKOUT_CATEGORY',
  EDIT_WORKOUT_ADD_EXERCISES = 'EDIT_WORKOUT_ADD_EXERCISES',
  EDIT_HYDRATED_WORKOUT = 'EDIT_HYDRATED_WORKOUT',
  REMOVE_EDIT_WORKOUT_EXERCISE = 'REMOVE_EDIT_WORKOUT_EXERCISE',
  SET_EDIT_WORKOUT_ADVANCED_TIMING = 'SET_EDIT_WORKOUT_ADVANCED_TIMING',
  SET_EDIT_WORKOUT_ADVANCED_TIMING_AT_INDEX = 'SET_EDIT_WORKOUT_ADVANCED_TIMING_AT_INDEX',
  RESET_EDIT_WORKOUT_STATE = 'RESET_EDIT_WORKOUT_STATE',
  SET_CUSTOM_EDIT_WORKOUTS = 'SET_CUSTOM_EDIT_WORKOUTS',
  SET_SELECTED_PLAN_SLUG = 'SET_SELECTED_PLAN_SLUG',
  SET_VOLUME = 'SET_VOLUME',
  SET_MUTE = 'SET_MUTE',
  SET_AUDIO_DUCKING = 'SET_AUDIO_DUCKING',
  SET_VOICE_COMMANDS = 'SET_VOICE_COMMANDS',
  DISMISS_PT_DISCLAIMER = 'DISMISS_PT_DISCLAIMER',
  DISMISS_MSK_DISCLAIMER = 'DISMISS_MSK_DISCLAIMER',
  INCREASE_LAUNCH_COUNT = 'INCREASE_LAUNCH_COUNT',
  SET_MY_KAVORA = 'SET_MY_KAVORA',
  MUSIC_INIT = 'MUSIC_INIT',
  MUSIC_PLAY = 'MUSIC_PLAY',
  MUSIC_PAUSE = 'MUSIC_PAUSE',
  MUSIC_STOP = 'MUSIC_STOP',
  MUSIC_SKIP = 'MUSIC_SKIP',
  MUSIC_VOLUME = 'MUSIC_VOLUME',
  MUSIC_CHANGE_STATION = 'MUSIC_CHANGE_STATION',
  MUSIC_UPDATE_STATE = 'MUSIC_UPDATE_STATE',
  MUSIC_SET_FEEDFM_STATIONS = 'MUSIC_SET_FEEDFM_STATIONS',
  SET_MUSIC_PLAYLISTS = 'SET_MUSIC_PLAYLISTS',
  SET_PENDING_NOTIFICATIONS = 'SET_PENDING_NOTIFICATIONS',
  SET_INACTIVE_DAYS = 'SET_INACTIVE_DAYS',
  SET_NOTIFICATIONS_ENABLED = 'SET_NOTIFICATIONS_ENABLED',
  SET_NOTIFICATIONS_PERMISSION = 'SET_NOTIFICATIONS_PERMISSION',
  SET_INACTIVE_REMINDER_TIME = 'SET_INACTIVE_REMINDER_TIME',
  SET_DAILY_REMINDER_TIME = 'SET_DAILY_REMINDER_TIME',
  SET_NEXT_WORKOUT_REMINDER_DATE = 'SET_NEXT_WORKOUT_REMINDER_DATE',
  TOGGLE_MOTIVATIONAL_MESSAGES = 'TOGGLE_MOTIVATIONAL_MESSAGES',
  TOGGLE_PRODUCT_ANNOUNCEMENTS = 'TOGGLE_PRODUCT_ANNOUNCEMENTS',
  PUSH_NOTIFICATIONS_PROMPT_SEEN = 'PUSH_NOTIFICATIONS_PROMPT_SEEN',
  CANCEL_NOTIFICATION_BY_ID = 'CANCEL_NOTIFICATION_BY_ID',
  SET_ORG = 'SET_ORG',
  SET_ORG_ASSIGNMENTS = 'SET_ORG_ASSIGNMENTS',
  UPDATE_ASSIGNMENT = 'UPDATE_ASSIGNMENT',
  GET_USER_ASSIGNMENTS = 'GET_USER_ASSIGNMENTS',
  GET_USER_ASSIGNMENT_DATA = 'GET_USER_ASSIGNMENT_DATA',
  SET_ASSIGNED_MEMBERS = 'SET_ASSIGNED_MEMBERS',
  SYNC_FILES_STARTED = 'SYNC_FILES_STARTED',
  SYNC_FILES_STATUS = 'SYNC_FILES_STATUS',
  SYNC_FILES_ERROR = 'SYNC_FILES_ERROR',
  SYNC_FILES_COMPLETED = 'SYNC_FILES_COMPLETED',
  CHECK_FOR_UPDATE = 'CHECK_FOR_UPDATE',
  SET_DEPLOY_STATUS = 'SET_DEPLOY_STATUS',
  UPDATE_AVAILABLE = 'UPDATE_AVAILABLE',
  GLOBAL_MODAL_SHOWN = 'GLOBAL_MODAL_SHOWN',
  TOGGLE_ONLINE = 'TOGGLE_ONLINE',
  SET_ROUTE_DETAIL = 'SET_ROUTE_DETAIL',
  SET_PHOTO_END_WORKOUT = 'SET_PHOTO_END_WORKOUT',
  SET_REMOTE_CONFIG_KEY = 'SET_REMOTE_CONFIG_KEY',
  SET_ACTIVE_CHALLENGE_BANNER = 'SET_ACTIVE_CHALLENGE_BANNER',
}

/** The action of one type: `Action<ActionType.SET_VOLUME>` carries a `volume`. */
export type Action<Type extends ActionType = ActionType> = {
  /**
   * Builds one object type for each name, and the index behind the braces turns that map into a
   * union. For `SET_MUTE` the piece is `{ type: ActionType.SET_MUTE } & { muted: boolean }`. The
   * last intersection keeps the pieces whose `type` fits the parameter; the others become `never`
   * and drop out. A name in the map without an enum member fails to compile here, while an enum
   * member without a payload entry compiles, but its `Action` is `never`, so no such action can be
   * created.
   */
  [Name in keyof ActionPayloads]: { type: (typeof ActionType)[Name] } & ActionPayloads[Name];
}[keyof ActionPayloads] & { type: Type };
