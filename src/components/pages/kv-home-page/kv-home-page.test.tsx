/*
 * Runs the home page against a real store, with the content, the clock, the start prompts and the
 * listener for invitations replaced. Tests drive it the way the app does: dispatch and receive
 * change the store, publish swaps the content and announces it, and the page redraws by itself.
 * Since redrawing is asynchronous, expectations about the changed page are polled, while those
 * about calls to the listener are checked at once.
 */
import { afterEach, beforeEach, describe, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import type { StoredChallenge } from '../../../global/challenges/challenge';
import { listenOrgChallengeInvites } from '../../../global/challenges/challenge-documents';
import { setClock } from '../../../global/clock/clock';
import { setKvApi } from '../../../global/content/content-client';
import type { StoredUserDoc } from '../../../global/user-doc/user-doc';
import type { KvApi } from '../../../packages/kv-api';
import { type Action, ActionType } from '../../../reducers/action-types';
import { initialAuthState } from '../../../reducers/auth';
import { initialChallengeBannerState } from '../../../reducers/challenge-banner';
import { appStore } from '../../../stores/app-store';
import { configureAppStore } from '../../../stores/configure-app-store';
import { homeChallenges, rememberHomeChallenges } from '../../../stores/home-challenges';
import '../../shared/recommendations/kv-recommended-card/kv-recommended-card';
import './kv-home-page';

// The mock returns nothing by default, so a test that cares about stopping has to supply its own
// implementation.
vi.mock('../../../global/challenges/challenge-documents', () => ({ listenOrgChallengeInvites: vi.fn() }));
vi.mock('../../../global/cloud/is-in-iframe', () => ({ isInIframe: () => false }));
// Each prompt is an action creator whose thunk does nothing: the outer function is called with the
// page's arguments, the inner one by the store.
vi.mock('../../../actions/start-prompts', () => {
  const noPrompt = () => () => {};
  return {
    checkForNewFeatures: noPrompt,
    checkIfPromptToVerifyEmail: noPrompt,
    checkOnboarding: noPrompt,
    checkShowYearInReview: noPrompt,
  };
});

/**
 * Months count from zero, so this is noon on 10 May 2030, local time.
 */
const NOW = new Date(2030, 4, 10, 12).getTime();

const dispatch = (action: Action) => appStore.getStore()!.dispatch(action);
const receive = (userDoc: StoredUserDoc) => dispatch({ type: ActionType.SET_USER_DOC, userDoc });

/**
 * The content has to be set before the event goes out, because the page reads the collections
 * again as soon as it hears it.
 */
function publish(collections: object[]) {
  setKvApi({ language: 'en', collections: { get: () => collections } } as KvApi);
  window.dispatchEvent(new CustomEvent('kvApiDataRefresh'));
}

// Each test begins with empty content and a member who is signed in but whose record hasn't
// arrived. That gap between signing in and the record is what several tests rely on.
beforeEach(async () => {
  setClock(() => NOW);
  publish([]);
  appStore.setStore(await configureAppStore());
  dispatch({ type: ActionType.SIGN_IN, user: { ...initialAuthState().user, uid: 'ada' }, oAuthInitiated: null });
});
// Called without an argument, this takes back the fixed clock.
afterEach(() => setClock());

async function openHome() {
  const { root } = await render(<kv-home-page />);
  // Returns a function instead of the list, so that expect.poll can read the links afresh at each
  // try.
  const links = (within: string) => () =>
    [...root.querySelectorAll(`${within} a`)].map((link) => link.getAttribute('href'));
  return { root, links };
}

describe('kv-home-page', () => {
  it('asks for invitations once the organisation is known, and again only when the member joins something', async () => {
    const stop = vi.fn();
    // Only a known organisation gives something to stop, so the calls of stop count just the
    // subscriptions made for "acme".
    const listen = vi.mocked(listenOrgChallengeInvites).mockImplementation((orgId) => (orgId ? stop : undefined));
    const { root } = await openHome();
    // Forgets the calls made while the page was mounted but keeps the implementation above.
    listen.mockClear();

    receive({ account: { orgId: 'acme' }, challenges: {} });
    // A changed locale gives a new user object with the same organisation and challenges, which
    // must not start a second subscription.
    receive({ account: { orgId: 'acme', locale: 'de' }, challenges: {} });
    expect(listen).toHaveBeenCalledExactlyOnceWith('acme', {}, expect.anything());
    receive({ account: { orgId: 'acme' }, challenges: { spring: {} } });
    expect(listen).toHaveBeenLastCalledWith('acme', { spring: {} }, expect.anything());
    // Joining "spring" replaced the first subscription; removing the page below ends the second.
    expect(stop).toHaveBeenCalledTimes(1);
    root.remove();
    expect(stop).toHaveBeenCalledTimes(2);
  });

  it('shows remembered invitations until the record tells of no organisation', async () => {
    // Has to come before the page is opened, because the page takes the remembered invitations as
    // the initial value of its field.
    rememberHomeChallenges({ homeInvites: [{ id: 'spring' } as StoredChallenge] });
    const { root } = await openHome();
    const invites = () => root.querySelector('kv-challenge-collections')?.challengeInvites;
    expect(invites()).toHaveLength(1);
    // An account without an organisation is a definite answer, unlike the missing record before
    // it, so the invitations go from the page and from memory.
    receive({ account: {} });
    await expect.poll(invites).toEqual([]);
    expect(homeChallenges.homeInvites).toEqual([]);
  });

  it('leaves out what the content lacks, and marks the tiles that hold something new', async () => {
    // The pinned collection is in no content. The previous sign-in lies one second back, which is
    // the limit for what counts as new further down.
    receive({
      account: { homeDisplayCardChoice: 'pinned-collection', pinnedCollection: 'removed' },
      meta: { releaseData: { previousSignInTimestamp: NOW - 1000, currentSignInTimestamp: NOW } },
    });
    const { root, links } = await openHome();
    expect(links('.pair')()).toEqual(['/assessments']);
    // The member can still choose another card.
    expect(root.querySelector('kv-recommended-card .card-menu')).not.toBeNull();

    // The yoga release falls exactly on the previous sign-in, at NOW - 1000, and still counts as
    // new; cardio is one millisecond older and doesn't. The undefined entry stands for a workout
    // the content lacks, and must not break the search for the latest release.
    publish([
      { slug: 'kids-workouts', name: 'Kids' },
      { slug: 'yoga', collection: [undefined, { releaseTimestamp: NOW - 1000 }] },
      { slug: 'cardio', collection: [{ releaseTimestamp: NOW - 1001 }] },
    ]);
    await expect.poll(links('.pair')).toEqual(['/collections/kids-workouts', '/assessments']);
    expect(links('li:has(.kv-new-badge)')()).toEqual(['/collections/yoga']);
  });

  // Before the record arrives a card is there but offers no next step; an empty record is enough
  // to know that there is no plan.
  it('offers a plan only to whom it knows to have none', async () => {
    const { root } = await openHome();
    const card = () => root.querySelector('kv-recommended-card .next-step');
    expect(root.querySelector('kv-recommended-card')).not.toBeNull();
    expect(card()).toBeNull();
    receive({});
    await expect.poll(card).not.toBeNull();
  });

  it('shows the banner of a challenge until the member has joined one of its options', async () => {
    const { root, links } = await openHome();
    // The challenge starts the day after the fixed clock's date, so there is still time to join.
    const challengeBanner = {
      ...initialChallengeBannerState(),
      id: 'summer',
      challengeStartDate: '2030-05-11',
      challengeOptions: [{ challengeId: 'walk' }],
    };
    dispatch({ type: ActionType.SET_ACTIVE_CHALLENGE_BANNER, challengeBanner });
    await expect.poll(links('.join-banner')).toEqual(['/choose-challenge/summer']);
    expect(root.textContent).toContain('DAYS_LEFT_TO_JOIN');
    // The joined id matches an option of the banner, not the banner's own id "summer".
    receive({ challenges: { walk: {} } });
    await expect.poll(links('.join-banner')).toEqual([]);
  });

  it('recommends from the first answer on', async () => {
    const { root } = await openHome();
    const row = () => root.querySelector('kv-recommended-workouts, kv-get-more-recommendations')?.localName;
    // Polled because this row belongs to the further rows, which come only after the first paint.
    await expect.poll(row).toBe('kv-get-more-recommendations');
    receive({ profile: { injuryArea: ['neck'] } });
    await expect.poll(row).toBe('kv-recommended-workouts');
  });
});
