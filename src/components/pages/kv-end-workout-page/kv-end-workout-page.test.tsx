/*
 * Renders the end page against a real store that is built anew for each test, with the date picker
 * and paywall mocked and the toast spied on. The tests set the scene by dispatching actions,
 * setting the state of a log's save or filling the recent logs. They then read the rendered page,
 * the session total and the calls of the mocks. Texts are looked for by their phrase keys.
 */
import { beforeEach, describe, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { type AssessmentLog, assessmentLogsStore } from '../../../global/assessments/assessment-logs';
import { setKvApi } from '../../../global/content/content-client';
import { showSubscribeModal } from '../../../global/paywall/paywall';
import { showToast } from '../../../global/toast/toast';
import { phraseStore } from '../../../global/translations/translate';
import { pickDate } from '../../../global/ui/date-popover';
import { type LogSave, setLogSave } from '../../../global/workout-logs/log-saves';
import type { KvApi } from '../../../packages/kv-api';
import { type Action, ActionType } from '../../../reducers/action-types';
import { initialAuthState } from '../../../reducers/auth';
import { initialUiState } from '../../../reducers/ui';
import { appStore } from '../../../stores/app-store';
import { configureAppStore } from '../../../stores/configure-app-store';
import { recentWorkoutLogsStore } from '../../../stores/recent-workout-logs';
import './kv-end-workout-page';

vi.mock('../../../global/ui/date-popover', () => ({ pickDate: vi.fn() }));
// With the spy option the module keeps its real code and merely records calls. The setup before
// each test then replaces showToast's result, so no real toast opens.
vi.mock('../../../global/toast/toast', { spy: true });
vi.mock('../../../global/paywall/paywall', () => ({ showSubscribeModal: vi.fn() }));

const INVITE = '[aria-label=INVITE_COMPANION]';
/**
 * These figures equal the ones that open() passes by default, so a recent log made from them
 * describes the same workout as the page.
 */
const FIGURES = { collectionSlug: 'abs', slug: 'core', minutesCompleted: 5, calories: 40 };

const dispatch = (action: Action) => appStore.getStore()!.dispatch(action);
const signIn = () =>
  dispatch({ type: ActionType.SIGN_IN, user: { ...initialAuthState().user, uid: 'ada' }, oAuthInitiated: null });
const sessions = () => appStore.getState()?.user.allTimeStats.totalSessions ?? 0;

/** The tests themselves run inside a frame, so the store is told. */
const startStore = async (ui: { isInIframe: boolean }) =>
  appStore.setStore(await configureAppStore({ ui: { ...initialUiState(), ...ui } } as object));

beforeEach(async () => {
  // Without this, calls from earlier tests would add to the counts that later ones expect.
  vi.clearAllMocks();
  vi.mocked(showToast).mockResolvedValue();
  // Any plain slug finds Core Crusher, while fetching a custom workout is rejected, which gives
  // the failed lookup that one test below needs.
  setKvApi({
    search: (slug: string) => ({ slug, name: 'Core Crusher' }),
    customWorkout: { get: () => Promise.reject(new Error('offline')) },
    assessmentExercises: { get: (slug: string) => ({ name: slug }) },
  } as unknown as KvApi);
  // The recent logs live in a store of their own, so building a new app store would not empty
  // them.
  recentWorkoutLogsStore.recent = [];
  await startStore({ isInIframe: false });
});

/**
 * Props that a test passes come after the default figures and so override them. The helpers query
 * the page at each call and can be used again after a change.
 */
async function open(props: Partial<HTMLKvEndWorkoutPageElement> = {}) {
  const figures = { collectionSlug: 'abs', workoutSlug: 'core', minutesCompleted: 5, caloriesBurned: 40 };
  const { root, waitForChanges } = await render(<kv-end-workout-page {...figures} {...(props as object)} />);
  const has = (selector: string) => root.querySelector(selector) !== null;
  const shows = (text: string) => !!root.textContent?.includes(text);
  return { root, has, shows, waitForChanges };
}

describe('a member', () => {
  // The outer setup runs before this one, so the sign-in lands in the new store.
  beforeEach(() => void signIn());

  it.each([
    { minutesCompleted: 0, line: 'JUST_VISITING', hasMinutes: false },
    { minutesCompleted: 0.5, line: 'I_JUST_COMPLETED', hasMinutes: true },
  ])('ends after $minutesCompleted minutes, which leave no log', async ({ minutesCompleted, line, hasMinutes }) => {
    // No save is registered under this id, so there is nothing to count, announce or invite to,
    // whatever the minutes. Half a minute is already enough for the congratulation.
    const { has, shows } = await open({ minutesCompleted, workoutLog: { id: 'too-short' } });
    expect([shows(line), shows('🎉'), shows('SMART_MIN')]).toEqual([true, hasMinutes, hasMinutes]);
    expect([has('.end-saving'), has(INVITE), sessions()]).toEqual([false, false, 0]);
    expect(showToast).not.toHaveBeenCalled();
  });

  it.each<[LogSave['state'], string, number]>([
    ['pending', 'LOG_PENDING', 1],
    ['failed', 'LOG_NOT_SAVED', 0],
  ])('is not told that a log is saved which is %s', async (state, notice, counted) => {
    // A pending save counts as a session but is not announced, while a failed one does neither.
    setLogSave('new', { state, sessionsBefore: 0 });
    const { has, shows } = await open({ workoutLog: { id: 'new' } });
    expect([shows(notice), has(INVITE), sessions()]).toEqual([true, false, counted]);
    expect(showToast).not.toHaveBeenCalled();
  });

  it('is told once that the log is saved, and counts it once when the backend was quicker', async () => {
    // The total was 8 before this workout, and the user document already says 9 when the page
    // opens. Counting must leave it at 9; adding one blindly would give 10.
    setLogSave('new', { state: 'saving', sessionsBefore: 8 });
    dispatch({ type: ActionType.SET_USER_DOC, userDoc: { allTimeStats: { totalSessions: 9 } } });
    const { has, shows, waitForChanges } = await open({ workoutLog: { id: 'new' } });
    expect(shows('SAVING_WORKOUT_LOG')).toBe(true);

    setLogSave('new', { state: 'written', sessionsBefore: 8 });
    await waitForChanges();
    // Changing the recent logs once the save is written gives the page a reason to render again,
    // which must not bring a second toast.
    recentWorkoutLogsStore.recent = [{ timestampMillis: Date.now() }];
    await waitForChanges();
    expect([has('.end-saving'), has(INVITE), sessions()]).toEqual([false, true, 9]);
    expect(showToast).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ message: 'ADDED_TO_KAVORA' }));
  });

  it.each([
    ['a minute', 60_000, true],
    ['nine days', 9 * 86_400_000, false],
  ])('who opens the address %s after an equal workout has not done another', async (_, age, canInvite) => {
    // No log is passed to open(), so the page searches for an equal one by its figures. The log of
    // 60,000 ms ago is accepted and allows an invitation; the one of nine days, 777,600,000 ms, is
    // too old. Neither adds a session.
    recentWorkoutLogsStore.recent = [{ ...FIGURES, id: 'saved', timestampMillis: Date.now() - age }];
    const { has } = await open();
    expect([has(INVITE), has('.end-saving'), sessions()]).toEqual([canInvite, false, 0]);
    expect(showToast).not.toHaveBeenCalled();
  });

  it('sees calories, but not after a workout for children', async () => {
    expect((await open()).has('.calories')).toBe(true);
    expect((await open({ collectionSlug: 'kids-workouts' })).has('.calories')).toBe(false);
  });

  it('keeps the page when the workout can’t be looked up', async () => {
    // The title falls back to the passed name. The picture is fetched only after the failed
    // lookup, hence the polling.
    const { has, shows } = await open({ workoutSlug: '-mine', name: 'My own' });
    await expect.poll(() => has('.end-picture img')).toBe(true);
    expect([shows('My own'), shows('GO_TO_MY_KAVORA')]).toEqual([true, true]);
  });

  it('whose free workouts run out is offered a subscription, once it is known that they have none', async () => {
    // At the first opening the subscription is not yet known, so no offer may appear. The page
    // reads the subscription as it loads, which is why it is opened a second time after the status
    // is set.
    dispatch({ type: ActionType.SET_ROUTE_DETAIL, routeDetail: { from: '/player', to: '/end-workout' } });
    await open();
    expect(showSubscribeModal).not.toHaveBeenCalled();

    dispatch({ type: ActionType.SET_SUBSCRIPTION, subscription: { subscription_status: 'none' } });
    await open();
    expect(showSubscribeModal).toHaveBeenCalledOnce();
  });

  it('gets no picker for a reminder that the phone would not show', async () => {
    dispatch({ type: ActionType.SET_NOTIFICATIONS_ENABLED, notificationsEnabled: true });
    const { root, waitForChanges } = await open();
    // The expected call counts build on each other: 0 after denied, then 1 after granted. In the
    // reverse order the call made under granted would still be counted under denied.
    for (const notificationsPermission of ['denied', 'granted'] as const) {
      dispatch({ type: ActionType.SET_NOTIFICATIONS_PERMISSION, notificationsPermission });
      root.querySelector<HTMLElement>('.end-actions > :last-child')?.click();
      await waitForChanges();
      expect(pickDate).toHaveBeenCalledTimes(notificationsPermission === 'granted' ? 1 : 0);
    }
  });

  it('sees an assessment against their bests', async () => {
    const results = (reps: Record<string, number>) =>
      Object.entries(reps).map(([exerciseSlug, count]) => ({ exerciseSlug, reps: count, totalTime: 30 }));
    const today = results({ squat: 20, lunge: 8, plank: 0, jump: 5 });
    // The bests come from these logs, one of which has no results. Squat's 20 beats 15 and is new,
    // lunge's 8 stays below 12, and plank's 0 is no new best. Jump is left out by the slice, so it
    // has no best to show.
    const logs = [{ results: today.slice(0, 3) }, {}, { results: results({ squat: 15, lunge: 12 }) }];
    assessmentLogsStore.assessmentLogs = logs as AssessmentLog[];
    // The minutes are 0, yet the page must still say completed, since an assessment is not judged
    // by them.
    const assessmentResult = { assessmentSlug: 'check', totalTime: 15, results: today };
    const { root, shows } = await open({ assessmentName: 'Check', assessmentResult, minutesCompleted: 0 });
    expect([...root.querySelectorAll('li')].map((row) => row.textContent)).toEqual([
      'squat20PERSONAL_BEST_NEW20',
      'lunge8PERSONAL_BEST12',
      'plank0PERSONAL_BEST0',
      'jump5',
    ]);
    expect([shows('Check'), shows('I_JUST_COMPLETED'), shows('WHATS_NEXT')]).toEqual([true, true, true]);
  });
});

// This test stands outside the member group, so nobody is signed in.
it('a visitor is asked to sign up, in markup that can run nothing', async () => {
  // The phrase carries a click handler and a script; only the bare strong element may be left.
  phraseStore.extend({ END_WORKOUT_SIGN_UP_PROMPT: '<strong onclick="steal()">Join</strong><script>steal()</script>' });
  const { root, has } = await open({ workoutLog: { id: 'never-saved' } });
  expect(root.querySelector('.end-actions p')?.innerHTML).toBe('<strong>Join</strong>');
  expect([has('kv-favorite-button'), has('.calories'), has('[href="/onboarding/profile"]')]).toEqual([
    false,
    false,
    true,
  ]);
  expect(showToast).not.toHaveBeenCalled();
});

it('inside another page there is no camera, no weekly goal and no way to sign in', async () => {
  // Replaces the store from the setup before the page opens, so that its first render already
  // knows of the frame.
  await startStore({ isInIframe: true });
  const { root } = await open();
  expect(root.querySelector('[aria-label=TAKE_PHOTO], kv-weekly-goal, .end-actions ion-button')).toBeNull();
});
