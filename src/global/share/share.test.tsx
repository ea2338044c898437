/*
 * Drives the sharing functions through real Ionic overlays in a browser and fakes what lies at
 * their edges: the share plugin, toasts, alerts and both trackers. The clipboard's writeText is a
 * spy too, set up afresh before each test. Phrases without an entry come back as their keys, which
 * is why buttons are found by names such as COPY and EMAIL_FRIEND.
 */
import { Capacitor } from '@capacitor/core';
import { modalController } from '@ionic/core';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '../../components/shared/sharing/kv-google-classroom-share-modal/kv-google-classroom-share-modal';
import { startUiKit } from '../../components/shared/testing/ui-kit';
import { deployment } from '../deployment/deployment';
import { phraseStore } from '../translations/translate';
import { copyToClipboard } from './copy-to-clipboard';
import { shareLink } from './share-link';

const { share, showAlert, showToast, trackEvent, trackSupportEvent } = vi.hoisted(() => ({
  share: vi.fn(),
  showAlert: vi.fn(),
  showToast: vi.fn(),
  trackEvent: vi.fn(),
  trackSupportEvent: vi.fn(),
}));
vi.mock('@capacitor/share', () => ({ Share: { share } }));
vi.mock('../analytics/analytics', () => ({ trackEvent, AnalyticsEvent: { attemped_to_share: 'attemped_to_share' } }));
vi.mock('../support-chat/support-chat', () => ({ trackSupportEvent }));
vi.mock('../toast/toast', () => ({ showToast }));
vi.mock('../ui/alert', () => ({ showAlert }));

startUiKit();
// Gives this phrase a slot for the text, so that the tests can see the link arrive in the alert.
phraseStore.extend({ COPY_FAILED: 'Failed to copy to clipboard: %{text}' });

const url = 'https://app.kavora.example/x?a=1&b=2';
const writeText = vi.fn();

beforeEach(() => {
  // The reset comes first, as it would also undo the spy's implementation. After it writeText
  // returns undefined, which counts as a successful copy until a test makes it reject.
  vi.resetAllMocks();
  vi.spyOn(navigator.clipboard, 'writeText').mockImplementation(writeText);
});

afterEach(() => {
  vi.restoreAllMocks();
  // Tests put share on navigator by plain assignment, which restoring mocks doesn't undo. Left
  // there, it could change the path that later tests take.
  Reflect.deleteProperty(navigator, 'share');
});

describe('shareLink', () => {
  const options = { shareTitle: 'Push & pull', shareText: 'Try #1?', url };

  // Waits until the sheet has left the page, so that a second call in the same test can't hit the
  // buttons of the first.
  async function choose(entry: string) {
    await shareLink(options);
    await page.getByRole('button', { name: entry }).click();
    await expect.poll(() => document.querySelector('ion-action-sheet')).toBeNull();
  }

  it.each([
    ['SHARE_ON', 'facebook', { u: url }],
    ['EMAIL_FRIEND', 'email', { subject: 'Push & pull', body: `Try #1? ${url}` }],
  ])('hands title and link whole to %s', async (entry, method, parts) => {
    // Keeps a real window from opening; the address is read from the recorded call.
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    await choose(entry);
    // When parsed back, an unencoded & would split the title and an unencoded # would cut the body
    // short.
    expect(Object.fromEntries(new URL(String(open.mock.calls[0][0])).searchParams)).toEqual(parts);
    expect(trackEvent).toHaveBeenCalledExactlyOnceWith('attemped_to_share', { method, url });
    expect(trackSupportEvent).toHaveBeenCalledExactlyOnceWith(`attemped_to_share_on_${method}`);
  });

  it('copies the bare link in silence, and shows it when that is refused', async () => {
    await choose('COPY');
    expect(writeText).toHaveBeenCalledExactlyOnceWith(url);
    expect(showToast).not.toHaveBeenCalled();

    writeText.mockRejectedValue(new Error('refused'));
    await choose('COPY');
    expect(showAlert).toHaveBeenCalledExactlyOnceWith(`Failed to copy to clipboard: ${url}`);
  });

  it('offers the classroom’s button in a modal that a phone can close again', async () => {
    vi.spyOn(deployment, 'googleClassroomScriptUrl', 'get').mockReturnValue('data:text/javascript,');
    await choose('SHARE_WITH_CLASSROOM');
    await expect.poll(() => document.querySelector('.g-sharetoclassroom')?.getAttribute('data-url')).toBe(url);
    // Near the corner lies the backdrop, not the content, and a tap there closes the modal because
    // of backdropDismiss.
    await userEvent.click(document.querySelector('ion-modal') as Element, { position: { x: 5, y: 5 } });
    await expect.poll(() => modalController.getTop()).toBeUndefined();
  });

  // Each case meets one of the two conditions for the phone's sheet and lacks the other.
  it.each([
    ['a browser that could share by itself', false, true],
    ['a phone that can’t', true, false],
  ])('shows its own sheet in %s', async (_place, isNative, canShare) => {
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isNative);
    if (canShare) Object.assign(navigator, { share: vi.fn() });
    await choose('CANCEL');
    expect(share).not.toHaveBeenCalled();
  });

  it('leaves it to a phone that can', async () => {
    vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
    Object.assign(navigator, { share: vi.fn() });
    await shareLink({ shareTitle: 'Push', url });
    // No shareText was given, so the text begins with the space that would have followed it.
    expect(share).toHaveBeenCalledExactlyOnceWith({ dialogTitle: 'Kavora', title: 'Push', text: ` ${url}`, url });
    expect(document.querySelector('ion-action-sheet')).toBeNull();
  });
});

describe('copyToClipboard', () => {
  it('says that it copied', async () => {
    expect(await copyToClipboard({ text: url, successMessage: 'Copied' })).toBe(true);
    expect(showToast).toHaveBeenCalledWith(expect.objectContaining({ message: 'Copied' }));
  });

  it('shows the text when the browser refuses', async () => {
    writeText.mockRejectedValue(new Error('refused'));
    expect(await copyToClipboard({ text: url })).toBe(false);
    expect(showAlert).toHaveBeenCalledWith(`Failed to copy to clipboard: ${url}`);
  });

  it('shows the text where there is no clipboard', async () => {
    // With the getter replaced, the check for writeText fails before any copy is tried.
    vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined as never);
    expect(await copyToClipboard({ text: url })).toBe(false);
    expect(showAlert).toHaveBeenCalledWith(`COPY_THIS_TEXT: ${url}`);
  });
});
