/*
 * Collects remote configuration values one key at a time in a flat record, and forgets them at
 * sign-out.
 */
import type { PaywallAd } from '../global/paywall/paywall-ad';
import { type Action, ActionType } from './action-types';

/** Values of the remote configuration by key. */
export interface ExperimentsState {
  kavoraAd: PaywallAd | null;
  /**
   * Values are unknown, so a reader must check the type before use.
   */
  [key: string]: unknown;
}

export const initialExperimentsState = (): ExperimentsState => ({ kavoraAd: null });

export function experimentsReducer(state = initialExperimentsState(), action: Action): ExperimentsState {
  switch (action.type) {
    case ActionType.SET_REMOTE_CONFIG_KEY:
      // A repeated key takes the latest value, and kavoraAd is filled the same way.
      return { ...state, [action.key]: action.value };
    case ActionType.SIGN_OUT:
      return initialExperimentsState();
    default:
      return state;
  }
}
