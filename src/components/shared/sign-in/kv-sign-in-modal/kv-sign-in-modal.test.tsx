/*
 * Checks that both sign-in modals close the ion-modal around them, by the button and by a sign-in
 * in the store. Each test sets a new store, renders a modal inside an ion-modal and counts calls
 * of a mocked dismiss.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { legacy_createStore as createStore } from 'redux';
import { afterEach, vi } from 'vitest';
import { rootReducer } from '../../../../reducers';
import { ActionType } from '../../../../reducers/action-types';
import { initialAuthState } from '../../../../reducers/auth';
import { type AppStore, appStore } from '../../../../stores/app-store';
import '../kv-login-modal/kv-login-modal';
import './kv-sign-in-modal';

const signIn = () =>
  appStore.getStore()!.dispatch({ type: ActionType.SIGN_IN, user: initialAuthState().user, oAuthInitiated: null });

afterEach(() => vi.useRealTimers());

// The tag name arrives as a string; the capital in Modal makes JSX read it as a variable, not as a
// literal tag.
describe.each(['kv-sign-in-modal', 'kv-login-modal'])('%s', (Modal) => {
  async function open() {
    const dismiss = vi.fn();
    const { root, waitForChanges } = await render(
      <ion-modal>
        <Modal />
      </ion-modal>,
      { waitForReady: false },
    );
    // The mock closes nothing, so the modal stays mounted after the button and can still react to
    // the sign-in: hence one call, then two.
    Object.assign(root, { dismiss });
    await waitForChanges();
    return { dismiss, root };
  }

  it('closes the modal that holds it, by its button and with the sign-in', async () => {
    appStore.setStore(createStore(rootReducer) as unknown as AppStore);
    const { dismiss, root } = await open();
    root.querySelector<HTMLElement>('ion-header ion-button')?.click();
    expect(dismiss).toHaveBeenCalledTimes(1);
    signIn();
    expect(dismiss).toHaveBeenCalledTimes(2);
  });
});

it('a sign-in for somebody who is signed in closes once it stands', async () => {
  appStore.setStore(createStore(rootReducer) as unknown as AppStore);
  signIn();
  // Faked before the render, so that a timeout set while the modal loads is already on the fake
  // clock.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const { root } = await render(
    <ion-modal>
      <kv-login-modal />
    </ion-modal>,
    { waitForReady: false },
  );
  const dismiss = vi.fn();
  Object.assign(root, { dismiss });
  // Each try moves the fake clock on by a second, until dismiss has been called.
  await vi.waitFor(() => {
    vi.advanceTimersByTime(1000);
    expect(dismiss).toHaveBeenCalled();
  }, 10_000);
});
