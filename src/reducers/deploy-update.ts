/*
 * Tracks the progress of a content update and whether one is waiting. It does not react to a
 * sign-out, since the update concerns the app and not the member.
 */
import { type Action, ActionType } from './action-types';

export interface DeployUpdateState {
  deployProgress: number;
  /** Other content than the one running waits for a reload. */
  updateAvailable: boolean;
}

export const initialDeployUpdateState = (): DeployUpdateState => ({ deployProgress: 0, updateAvailable: false });

export function deployUpdateReducer(state = initialDeployUpdateState(), action: Action): DeployUpdateState {
  switch (action.type) {
    case ActionType.SET_DEPLOY_STATUS:
      // Download and extraction weigh half each: 100 downloaded with 0 extracted gives 50.
      return { ...state, deployProgress: (action.downloadingProgress + action.extractingProgress) / 2 };
    case ActionType.UPDATE_AVAILABLE:
      return { ...state, updateAvailable: action.updateAvailable };
    default:
      return state;
  }
}
