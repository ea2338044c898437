/*
 * Loads the advertisement under trial from the remote configuration, puts it into the store and
 * reports its id as a user property.
 */
import type { Thunk } from '../../../actions/thunk';
import { identifyUserProperties } from '../../../global/analytics/analytics';
import { getRemoteConfigValue } from '../../../global/cloud/remote-config';
import { type Action, ActionType } from '../../../reducers/action-types';

const setRemoteConfigKey = (key: string, value: unknown): Action => ({
  type: ActionType.SET_REMOTE_CONFIG_KEY,
  key,
  value,
});

/** Reads what is being tried out with this member. */
export const initExperiments = (): Thunk<Promise<void>> => (dispatch) => dispatch(loadAdExperiment());

/** The advertisement that the paywall shows. */
const loadAdExperiment = (): Thunk<Promise<void>> => async (dispatch) => {
  try {
    const text = await getRemoteConfigValue('kavoraAd', 'string');
    // Without a text the store stays untouched and nothing is parsed.
    if (!text) return;
    const ad: { id?: string | number } | null = JSON.parse(text);
    dispatch(setRemoteConfigKey('kavoraAd', ad));
    // An advertisement without an id is stored but not reported. Ids may be numbers, so 7 is sent
    // as '7'.
    if (ad?.id) identifyUserProperties({ experiment_1_ad: String(ad.id) });
  } catch (error) {
    // Failed loading and malformed JSON both end here, so the caller's promise still resolves.
    console.error('advertisement not read', error);
  }
};
