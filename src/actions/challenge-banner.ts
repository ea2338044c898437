import { findActiveChallengeBanner } from '../global/challenges/active-banner';
import { UnknownOffline } from '../global/cloud/listen-to';
import { whenBack } from '../global/cloud/read';
import { accountEnvironment } from '../global/environment/environment';
import { ActionType } from '../reducers/action-types';
import { rememberHomeChallenges } from '../stores/home-challenges';
import type { Thunk } from './thunk';

/** Reads which challenge the member is invited to. */
export const getActiveChallengeBanner = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  try {
    const environment = accountEnvironment(getState());
    const challengeBanner = await findActiveChallengeBanner(environment);
    // The member's document may have named another one meanwhile, whose banner is read by itself.
    if (environment !== accountEnvironment(getState())) return;
    dispatch({ type: ActionType.SET_ACTIVE_CHALLENGE_BANNER, challengeBanner });
    rememberHomeChallenges({ homeBanner: challengeBanner ?? null });
  } catch (error) {
    console.error('challenge banner not read', error);
    // Until then the one that the device remembers stands there, which may be gone.
    if (error instanceof UnknownOffline) whenBack(error, () => dispatch(getActiveChallengeBanner()));
  }
};
