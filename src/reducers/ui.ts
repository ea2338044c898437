/*
 * Keeps what screens need to know about their surroundings: the last route change, a modal that
 * stands alone, the connection and whether the page is embedded.
 */
import { isInIframe } from '../global/cloud/is-in-iframe';
import { type Action, ActionType } from './action-types';

export interface UiState {
  fromRoute: string | null;
  toRoute: string | null;
  /** A modal that must stand alone is open. */
  globalModalShown: boolean;
  online: boolean;
  /** The page runs inside another page. */
  isInIframe: boolean;
}

/**
 * Built by a function, so isInIframe() is asked whenever the state starts afresh, not once on
 * import.
 */
export const initialUiState = (): UiState => ({
  fromRoute: null,
  toRoute: null,
  globalModalShown: false,
  online: true,
  isInIframe: isInIframe(),
});

export function uiReducer(state = initialUiState(), action: Action): UiState {
  switch (action.type) {
    case ActionType.SET_ROUTE_DETAIL:
      // Both ends are replaced together, so they belong to the same route change.
      return { ...state, fromRoute: action.routeDetail.from, toRoute: action.routeDetail.to };
    case ActionType.GLOBAL_MODAL_SHOWN:
      return { ...state, globalModalShown: action.globalModalShown };
    case ActionType.TOGGLE_ONLINE:
      return { ...state, online: action.online };
    case ActionType.SIGN_OUT:
      return initialUiState();
    default:
      return state;
  }
}
