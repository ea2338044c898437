/*
 * Builds the Redux store in two steps: first the small stores are filled from the device, then
 * their banner is merged into the stored state that the reducers start from.
 */
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { showsToday } from '../global/challenges/challenge-banner';
import { sessionRecorderMiddleware } from '../global/environment/session-recorder';
import { rootReducer } from '../reducers';
import type { AppStore } from './app-store';
import { healthIntegrationsStore } from './health-integrations';
import { homeChallenges } from './home-challenges';
import type { StoredState } from './persisted-state';
import { loadPersistedStoreKeys } from './persisted-store';
import { recordedAction, recordedState } from './recorded-session';

/** Makes the store from what the device has kept. What small stores keep is back before anything reads them. */
export async function configureAppStore(storedState?: StoredState): Promise<AppStore> {
  // Must be finished before the next line, which copies the banner out of its store.
  await Promise.all([healthIntegrationsStore, homeChallenges].map(loadPersistedStoreKeys));
  const { homeBanner } = homeChallenges;
  // A banner that shows today replaces a stored one. Thunk stands first, so the recorder gets
  // plain actions and no functions.
  return createStore(
    rootReducer,
    homeBanner && showsToday(homeBanner) ? { ...storedState, challengeBanner: homeBanner } : storedState,
    applyMiddleware(
      thunk,
      sessionRecorderMiddleware({ stateSanitizer: recordedState, actionSanitizer: recordedAction }),
    ),
  );
}
