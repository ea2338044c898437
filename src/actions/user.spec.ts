/*
 * Checks that setUserLocale reloads the page only after the account was written. The locale
 * changes in the store first, so a failed write has to bring the former one back.
 */
import { expect, it, vi } from 'vitest';
import { initialUserState } from '../reducers/user';
import { startTestStore } from '../stores/testing/test-store';
import { setUserLocale } from './user';

const updateUserAccountDoc = vi.hoisted(() => vi.fn());

vi.mock('../global/user-doc/user-doc-writes', () => ({ updateUserAccountDoc }));
// setUserLocale decides on the reload by what the covered work returns, so the result has to be
// passed through.
vi.mock('../global/ui/loading', () => ({ whileLoading: (work: () => unknown) => work() }));
vi.mock('../global/content/content-client', () => ({ kvApi: { changeLanguage: vi.fn() } }));
vi.mock('../global/support-chat/support-chat', () => ({}));
vi.mock('../global/analytics/analytics', () => ({}));

it.each([
  ['written', 1, 'fr'],
  // A reload would take along the toast that says so.
  ['failed', 0, 'en'],
])('a language whose write has %s reloads the page %d times', async (outcome, reloads, locale) => {
  const reload = vi.fn();
  updateUserAccountDoc.mockResolvedValue(outcome);
  const { dispatch, getState } = startTestStore({ user: { account: { ...initialUserState().account, locale: 'en' } } });
  // Only location.reload is needed of the window.
  vi.stubGlobal('window', { location: { reload } });
  await dispatch(setUserLocale('fr'));
  vi.unstubAllGlobals();
  expect(reload).toHaveBeenCalledTimes(reloads);
  expect(getState().user.account.locale).toBe(locale);
});
