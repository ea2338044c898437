/*
 * Exercises the sign-in form through its rendered page, with the account functions and provider
 * windows replaced by mocks. A helper renders the widget and returns small actions for typing,
 * pressing and submitting; the tests then look at the fields, the message areas and the calls that
 * the mocks received. Texts are compared by their translation keys.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { beforeEach, vi } from 'vitest';
import { createAccount, requestPasswordReset, signInWithEmail } from '../../../../global/auth/email-accounts';
import { signInInWindow } from '../../../../global/auth/sign-in-providers';
import { isInIframe } from '../../../../global/cloud/is-in-iframe';
import './kv-firebase-ui-wrapper';

// Not framed by default, so that the form is rendered; a single test changes that for itself.
vi.mock('../../../../global/cloud/is-in-iframe', () => ({ isInIframe: vi.fn(() => false) }));
// Each call succeeds without signing anybody in, so a widget stays in the state that follows a
// success. With a minimum of 6, "secret" is just long enough and "short" is one letter too few.
vi.mock('../../../../global/auth/email-accounts', () => ({
  createAccount: vi.fn(async () => {}),
  requestPasswordReset: vi.fn(async () => {}),
  signInWithEmail: vi.fn(async () => {}),
  MIN_PASSWORD_LENGTH: 6,
}));
// Keeps the real list of providers, because the buttons are drawn from it, and replaces only what
// would touch a window.
vi.mock(import('../../../../global/auth/sign-in-providers'), async (original) => ({
  ...(await original()),
  prepareSignInWindows: vi.fn(),
  signInInWindow: vi.fn(async () => {}),
}));

/**
 * An error that carries a code beside its message, which is what the texts for refusals are chosen
 * by.
 */
const refusal = (code: string) => Object.assign(new Error(code), { code });

async function showWidget(showSignUp = false, email?: string) {
  const { root, waitForChanges } = await render(<kv-firebase-ui-wrapper showSignUp={showSignUp} email={email} />);
  // Despite its type this gives null for an element that isn't there, and one test relies on that.
  const find = <Found extends HTMLElement>(selector: string) => root.querySelector<Found>(selector)!;
  const buttonWith = (text: string) =>
    [...root.querySelectorAll<HTMLElement>('ion-button')].find((button) => button.textContent?.includes(text))!;
  return {
    root: root as HTMLKvFirebaseUiWrapperElement,
    find,
    // Setting the values without input events is enough, since the component reads its form only
    // when it is submitted.
    type(fields: Record<string, string>) {
      for (const [name, value] of Object.entries(fields)) find<HTMLInputElement>(`input[name=${name}]`).value = value;
    },
    async press(text: string) {
      buttonWith(text).click();
      await waitForChanges();
    },
    async submit() {
      // Unlike submit(), this fires the submit event that the component listens to.
      find<HTMLFormElement>('form').requestSubmit();
      // Lets the mocked promises and the code that awaits them finish first, so that the wait for
      // changes sees their result.
      await new Promise((resolve) => setTimeout(resolve));
      await waitForChanges();
    },
    waitForChanges,
  };
}

// Forgets the calls of the test before, which the assertions on call counts depend on.
beforeEach(() => vi.clearAllMocks());

describe('kv-firebase-ui-wrapper', () => {
  it("leads out of another site's frame, where nobody can be signed in", async () => {
    // Holds for one call only, which is one render.
    vi.mocked(isInIframe).mockReturnValueOnce(true);
    const { find } = await showWidget();
    expect(find('ion-button').getAttribute('target')).toBe('_blank');
    expect(find('input')).toBeNull();
  });

  it('keeps the address through a refusal and every mode, and the password through none', async () => {
    vi.mocked(signInWithEmail).mockRejectedValueOnce(refusal('auth/wrong-password'));
    const { find, press, submit, type } = await showWidget(false, 'invited@example.com');
    expect(find<HTMLInputElement>('input[name=email]').value).toBe('invited@example.com');
    type({ email: 'anna@example.com', password: 'wrong' });
    await submit();
    expect(find('[role=alert]')).toHaveTextContent('WRONG_EMAIL_OR_PASSWORD');

    await press('CREATE_ACCOUNT');
    expect(find('[role=alert]')).toHaveTextContent('');
    // The address is already filled in, so the name is the first empty field and gets the focus.
    expect(document.activeElement).toBe(find('input[name=name]'));
    expect(find<HTMLInputElement>('input[name=password]').value).toBe('');
    await press('ALREADY_MEMBER');
    await press('FORGOT_PASSWORD');
    expect(find<HTMLInputElement>('input[name=email]').value).toBe('anna@example.com');

    await submit();
    expect(requestPasswordReset).toHaveBeenCalledWith('anna@example.com');
    expect(find('[role=status]')).toHaveTextContent('RESET_LINK_SENT');
  });

  it.each([
    ['INVALID_EMAIL', { name: 'Anna', email: 'anna', password: 'secret' }],
    ['PASSWORD_TOO_SHORT', { name: 'Anna', email: 'anna@example.com', password: 'short' }],
    ['NAME_MISSING', { name: ' ', email: 'anna@example.com', password: 'secret' }],
  ])('says %s before it asks anybody', async (text, fields) => {
    const { find, submit, type } = await showWidget(true);
    type(fields);
    await submit();
    expect(find('[role=alert]')).toHaveTextContent(text);
    expect(createAccount).not.toHaveBeenCalled();
  });

  it('creates one account however often it is pressed, and starts afresh when told to', async () => {
    const { find, root, submit, type, waitForChanges } = await showWidget(true);
    // The spaces tell the fields apart: those around the address are cut off, those in the
    // password belong to it.
    type({ name: 'Anna Smith', email: ' anna@example.com ', password: ' secret ' });
    await submit();
    // The first submission succeeded and left the form busy, so this one is dropped.
    await submit();
    expect(vi.mocked(createAccount).mock.calls).toEqual([
      [{ name: 'Anna Smith', email: 'anna@example.com', password: ' secret ' }],
    ]);

    await root.reset();
    await waitForChanges();
    expect(find<HTMLInputElement>('input[name=email]').value).toBe('');
    expect(find('form').getAttribute('aria-busy')).toBe('false');
  });

  it('opens one window of a provider within a double tap, and takes its closing for an answer', async () => {
    vi.mocked(signInInWindow).mockRejectedValueOnce(refusal('auth/popup-closed-by-user'));
    const { find, root, waitForChanges } = await showWidget(true);
    const google = root.querySelector<HTMLElement>('.provider.google')!;
    expect(google).toHaveTextContent('SIGN_UP_WITH_PROVIDER');
    // A double tap arrives as two clicks that count 1 and 2; the second must be ignored.
    for (const detail of [1, 2]) google.dispatchEvent(new MouseEvent('click', { detail }));
    // Checked before anything is awaited: the window has to open within the tap itself.
    expect(signInInWindow).toHaveBeenCalledOnce();
    await waitForChanges();
    expect(find('[role=alert]')).toHaveTextContent('');
  });
});
