/*
 * Follows the member's name from before a store is set, through a store without a name, to a
 * loaded user document.
 */
import { expect, it, vi } from 'vitest';
import { ActionType } from '../reducers/action-types';
import { appStore, getUserFullName } from './app-store';
import { configureAppStore } from './configure-app-store';

vi.mock('./preferences', () => ({ getPreference: async () => undefined }));

it('the store knows the name of the member', async () => {
  const store = await configureAppStore();
  expect(getUserFullName()).toBe('');
  appStore.setStore(store);
  expect(getUserFullName()).toBe('');
  store.dispatch({ type: ActionType.SET_USER_DOC, userDoc: { profile: { firstName: 'Ada' } } });
  // The blank stays although the last name is missing.
  expect(getUserFullName()).toBe('Ada ');
});
