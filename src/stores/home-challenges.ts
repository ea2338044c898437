import { createStore } from '@stencil/store';
import type { StoredChallenge } from '../global/challenges/challenge';
import type { ChallengeBanner } from '../global/challenges/challenge-banner';
import { appStore } from './app-store';
import { type PersistedFields, persistStoreKeys } from './persisted-store';

interface HomeChallenges extends PersistedFields {
  homeBanner: ChallengeBanner | null;
  homeInvites: StoredChallenge[];
  /** By id, and null for one that the member doesn't get to see. */
  homeJoined: Record<string, StoredChallenge | null>;
}

const store = createStore<HomeChallenges>({
  homeBanner: null,
  homeInvites: [],
  homeJoined: {},
  persistedKeys: ['homeBanner', 'homeInvites', 'homeJoined'],
});

/**
 * The challenges that the home page showed last. They stand there from the first moment of the next start: if they came
 * with the cloud's answer, they would push down what is being read.
 */
export const homeChallenges: Readonly<HomeChallenges> = store.state;

persistStoreKeys(store);

/** What still arrives once the member has signed out leaves no trace. */
export function rememberHomeChallenges(known: Partial<Omit<HomeChallenges, 'persistedKeys'>>) {
  if (appStore.getState()?.auth.isAuthenticated) Object.assign(store.state, known);
}

/** Without what no card shows, which is most of the record and tells of others. */
export function cardOf({ description, hideChallengeInvite, lastTen, ...card }: StoredChallenge): StoredChallenge {
  return card;
}
