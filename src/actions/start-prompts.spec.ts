/*
 * Runs the checks of the home page against a state in which everything is due but for what a case
 * changes. Thunks that a check dispatches aren't run: the mere call of `dispatch` counts as a
 * prompt, so no modal or toast opens. The onboarding check is judged by `goTo` and the saved date
 * instead.
 */
import { afterAll, beforeEach, expect, it, vi } from 'vitest';
import { setClock } from '../global/clock/clock';
import { goTo } from '../global/routing/go-to';
import { getFeatureAnnouncements, markFeatureAnnouncementsSeen } from '../global/user-doc/feature-announcements';
import { updateUserAccountDoc } from '../global/user-doc/user-doc-writes';
import type { RootState } from '../reducers/root-state';
import { getPreference } from '../stores/preferences';
import { recentWorkoutLogsStore } from '../stores/recent-workout-logs';
import {
  checkForNewFeatures,
  checkIfPromptToVerifyEmail,
  checkOnboarding,
  checkShowYearInReview,
} from './start-prompts';

vi.mock('@ionic/core', () => ({}));
vi.mock('../global/routing/go-to');
vi.mock('../global/user-doc/feature-announcements');
vi.mock('../global/user-doc/user-doc-writes');
vi.mock('../stores/preferences');

/**
 * Months count from 0, so this is 1 December at midnight, and one millisecond less is still
 * November.
 */
const NOW = new Date(2030, 11, 1).getTime();
const WEEK = 7 * 24 * 60 * 60 * 1000;
const page = { pathname: '/' };

beforeEach(() => {
  // Resets rather than clears, so that answers given to a mock in one test don't reach the next.
  vi.resetAllMocks();
  // Holds `page` itself, not a copy: a test moves the member by changing its `pathname`.
  vi.stubGlobal('window', Object.assign(new EventTarget(), { location: page }));
  setClock(() => NOW);
});
afterAll(() => {
  setClock();
  vi.unstubAllGlobals();
});

/** Runs a check for a member to whom everything is due, but for the given slices. Answers whether it showed something. */
async function prompts(check: typeof checkOnboarding, slices: object = {}): Promise<boolean> {
  // A given slice replaces the whole default one. With `{ isAuthenticated: true }` as `auth`,
  // `shouldShowVerifyEmail` is gone, which is how that case gets a confirmed address.
  const state = {
    ui: { globalModalShown: false },
    auth: { isAuthenticated: true, shouldShowVerifyEmail: true },
    localSettings: { launchCount: 4 },
    subscription: {},
    user: { userLoaded: true },
    ...slices,
  };
  const dispatch = vi.fn();
  await check()(dispatch, () => state as RootState, undefined);
  // `checkOnboarding` never dispatches, so for it this is false even when it leads to a question.
  return dispatch.mock.calls.length > 0;
}

it.each<[string, boolean, object, number?]>([
  ['never asked', true, {}],
  ['asked over a week ago', true, {}, NOW - WEEK - 1],
  ['asked a week ago', false, {}, NOW - WEEK],
  ['at the third launch', false, { localSettings: { launchCount: 3 } }],
  ['of the youth programme', false, { subscription: { source: 'kavora-youth' } }],
  ['with a confirmed address', false, { auth: { isAuthenticated: true } }],
  ['behind another prompt', false, { ui: { globalModalShown: true } }],
])('a member %s is asked to confirm the address: %s', async (_, expected, slices, askedAt) => {
  vi.mocked(getPreference).mockResolvedValue(askedAt?.toString());
  expect(await prompts(checkIfPromptToVerifyEmail, slices)).toBe(expected);
});

// Calendar years are compared, not the time between: in 2030 a mark of 2029 lets the review come,
// one of 2030 doesn't.
it.each<[string, boolean, { logs?: number; at?: number; user?: object }]>([
  ['a year after the last', true, { user: { userLoaded: true, meta: { lastShareYearInReviewAsked: 2029 } } }],
  ['twice in a year', false, { user: { userLoaded: true, meta: { lastShareYearInReviewAsked: 2030 } } }],
  ['in November', false, { at: NOW - 1 }],
  ['for four workouts', false, { logs: 4 }],
  ['before the member’s document', false, { user: { userLoaded: false } }],
])('the year in review comes %s: %s', async (_, expected, { logs = 5, at = NOW, user = { userLoaded: true } }) => {
  setClock(() => at);
  // The store is the real one and `beforeEach` leaves it alone, so a test that depends on its
  // length sets it.
  recentWorkoutLogsStore.recent = Array(logs).fill({});
  expect(await prompts(checkShowYearInReview, { user })).toBe(expected);
});

it('tells news to members, and counts them as seen for who has just signed up', async () => {
  vi.mocked(getFeatureAnnouncements).mockResolvedValue([{ id: 'news' }]);
  expect(await prompts(checkForNewFeatures)).toBe(true);
  // The marking is handed over along with the modal, which the mocked `dispatch` doesn't open.
  expect(markFeatureAnnouncementsSeen).not.toHaveBeenCalled();
  expect(await prompts(checkForNewFeatures, { user: { userJustSignedUp: true } })).toBe(false);
  expect(markFeatureAnnouncementsSeen).toHaveBeenCalledOnce();
});

it('leaves a member alone who has gone on from the home page meanwhile', async () => {
  recentWorkoutLogsStore.recent = Array(5).fill({});
  vi.mocked(getFeatureAnnouncements).mockResolvedValue([{ id: 'news' }]);
  // Neither `/` nor below `/onboarding/`, so the member counts as gone. With five logs and news to
  // tell, the address alone holds the first two checks back.
  page.pathname = '/collections/yoga/sun/player/20';
  const answers = [checkForNewFeatures, checkShowYearInReview, checkOnboarding].map((check) => prompts(check));
  expect(await Promise.all(answers)).toEqual([false, false, false]);
  expect(goTo).not.toHaveBeenCalled();
  page.pathname = '/';
});

const chosen = { onboardingChoice: 'build-muscle' };

// The next date is set before the check looks for an open question, so the third member, who has
// none left, is postponed too. The fourth isn't due yet, so nothing is written.
it.each<[object, object, string[], boolean]>([
  [{}, {}, ['/onboarding/primary'], true],
  [{ ...chosen, nextOnboardingPrompt: NOW - 1 }, { workoutInterest: ['yoga'] }, ['/onboarding/interest'], true],
  [chosen, { workoutInterest: ['yoga'], injuryArea: ['none'] }, [], true],
  [{ nextOnboardingPrompt: NOW + 1 }, {}, [], false],
])('a member with %j and %j is taken to %j', async (account, profile, steps, isPostponed) => {
  await prompts(checkOnboarding, { user: { account, profile } });
  expect(vi.mocked(goTo).mock.calls.flat()).toEqual(steps);
  expect(vi.mocked(updateUserAccountDoc).mock.calls.map(([fields]) => fields)).toEqual(
    isPostponed ? [{ nextOnboardingPrompt: NOW + WEEK }] : [],
  );
});
