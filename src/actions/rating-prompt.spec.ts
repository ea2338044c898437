/*
 * Runs the rating check against a small hand-made state and a fixed clock. Alerts aren't shown but
 * collected in `phone`, where the tests count them and press their buttons; the platform comes
 * from there too.
 */
import type { AlertButton, AlertOptions } from '@ionic/core';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { setClock } from '../global/clock/clock';
import { openPlayStoreReview, requestAppReview } from '../global/support-chat/app-review';
import { markEnjoyingWorkoutsAsked } from '../global/user-doc/user-doc-writes';
import type { RootState } from '../reducers/root-state';
import { checkIfPromptToRateKavora } from './rating-prompt';

/**
 * Hoisted, because Vitest moves the `vi.mock` calls above ordinary constants, and their factories
 * use this object.
 */
const phone = vi.hoisted(() => ({ platform: 'ios', alerts: [] as AlertOptions[] }));

vi.mock('@capacitor/core', () => ({ Capacitor: { getPlatform: () => phone.platform } }));
vi.mock('../global/ui/alert', () => ({ presentAlert: async (options: AlertOptions) => phone.alerts.push(options) }));
vi.mock('../global/support-chat/app-review', () => ({ openPlayStoreReview: vi.fn(), requestAppReview: vi.fn() }));
vi.mock('../global/support-chat/support-chat', () => ({}));
vi.mock('../global/translations/translate', () => ({ translate: (key: string) => key }));
vi.mock('../global/user-doc/user-doc-writes', () => ({ markEnjoyingWorkoutsAsked: vi.fn() }));

const DAY = 86_400_000;
/**
 * Day 1000 is far more than 125 days after 0, which is what a member without a date counts from.
 */
const NOW = 1000 * DAY;

beforeEach(() => {
  vi.clearAllMocks();
  phone.alerts = [];
  setClock(() => NOW);
});
afterEach(() => setClock());

function check({ logs = 5, askedDaysAgo = 0, globalModalShown = false, isAuthenticated = true }) {
  const meta = askedDaysAgo ? { lastEnjoyingWorkoutsAsked: NOW - askedDaysAgo * DAY } : undefined;
  const state = { ui: { globalModalShown }, auth: { isAuthenticated }, user: { meta } } as RootState;
  return checkIfPromptToRateKavora(Array(logs).fill({}))(vi.fn(), () => state, undefined);
}

/**
 * Presses a button of the newest alert, found by its key, since the mocked `translate` gives the
 * key back. A missing button does nothing, so the expectation that follows has to notice.
 */
const press = (text: string) =>
  (phone.alerts.at(-1)?.buttons as AlertButton[] | undefined)?.find((button) => button.text === text)?.handler?.({});

// At 5, 10 and 20 workouts the date of the last question doesn't matter; above 20, exactly 125
// days are too few and 126 enough.
it.each([
  [{ logs: 4 }, 0],
  [{ logs: 5, askedDaysAgo: 1 }, 1],
  [{ logs: 10 }, 1],
  [{ logs: 19 }, 0],
  [{ logs: 20 }, 1],
  [{ logs: 21 }, 1],
  [{ logs: 25, askedDaysAgo: 126 }, 1],
  [{ logs: 25, askedDaysAgo: 125 }, 0],
  [{ globalModalShown: true }, 0],
  [{ isAuthenticated: false }, 0],
])('%o is asked %i times', async (member, times) => {
  await check(member);
  expect(phone.alerts).toHaveLength(times);
  expect(markEnjoyingWorkoutsAsked).toHaveBeenCalledTimes(times);
});

it('a yes leads to the review: at once on an iPhone, after a second question on Android', async () => {
  await check({});
  // The platform is read at the press, not during the check, so it can still change here.
  phone.platform = 'android';
  press('YES');
  expect(openPlayStoreReview).not.toHaveBeenCalled();
  press('RATE_KAVORA_GOOGLE_PLAY');
  expect(openPlayStoreReview).toHaveBeenCalledOnce();

  await check({});
  phone.platform = 'ios';
  press('YES');
  expect(requestAppReview).toHaveBeenCalledOnce();
});
