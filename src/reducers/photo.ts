/*
 * Keeps a single photo for the end of a workout; a new one replaces it, and a sign-out drops it so
 * that it does not pass to the next member.
 */
import { type Action, ActionType } from './action-types';

export interface PhotoState {
  /** A JPEG data URL. */
  endWorkoutPhoto: string | null;
}

export const initialPhotoState = (): PhotoState => ({ endWorkoutPhoto: null });

export function photoReducer(state = initialPhotoState(), action: Action): PhotoState {
  switch (action.type) {
    case ActionType.SET_PHOTO_END_WORKOUT:
      return { ...state, endWorkoutPhoto: action.photo };
    case ActionType.SIGN_OUT:
      return initialPhotoState();
    default:
      return state;
  }
}
