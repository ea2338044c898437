/*
 * Fires Escape and backdrop taps at pretended dialogs and watches whether they are dismissed or a
 * question comes first. The alert module is mocked, so the answer is set by the test, and
 * `dismiss` is a spy put on the plain element. Closing happens after a promise, hence the waiting
 * before each positive check.
 */
import { expect, it, vi } from 'vitest';
import { confirmAction } from '../../../global/ui/alert';
import { keepTyping } from '../../../global/ui/ask-before-discarding';
import { closeDialogsByEscape } from './escape-key';

vi.mock('../../../global/ui/alert');

it('Escape closes the date picker, which a tap beside it leaves open', async () => {
  document.body.innerHTML = '<ion-popover></ion-popover>';
  const dismiss = vi.fn();
  // With `backdropDismiss` false the popover counts as one that Escape has to close here;
  // otherwise the key would be left to the UI kit.
  Object.assign(document.querySelector('ion-popover')!, { dismiss, backdropDismiss: false });
  closeDialogsByEscape();
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  await vi.waitFor(() => expect(dismiss).toHaveBeenCalledOnce());
});

const PRESSES: Record<string, (field: Element) => void> = {
  Escape: (field) => field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true })),
  'A tap beside': (field) => field.closest('ion-modal')!.dispatchEvent(new Event('ionBackdropTap', { bubbles: true })),
};

it.each(Object.keys(PRESSES))(
  '%s asks before it closes a dialog in which something was typed, unless its page keeps that',
  async (way) => {
    vi.mocked(confirmAction).mockReset();
    vi.mocked(confirmAction).mockResolvedValue(false);
    document.body.innerHTML = '<ion-modal><div class="ion-page"><input></div></ion-modal>';
    const field = document.querySelector('input')!;
    const dismiss = vi.fn();
    Object.assign(document.querySelector('ion-modal')!, { dismiss });
    // Calling this again for each test adds nothing: the browser ignores a listener already
    // registered with the same function and capture setting.
    closeDialogsByEscape();
    const press = () => PRESSES[way](field);

    // Has to come before the value changes, because the handler stores the field's text at this
    // moment and later compares it with what the field holds.
    field.dispatchEvent(new InputEvent('beforeinput', { bubbles: true, composed: true }));
    field.value = 'Spring';
    press();
    await vi.waitFor(() => expect(confirmAction).toHaveBeenCalledOnce());
    expect(dismiss).not.toHaveBeenCalled();

    // The changed text is still there, but the page now keeps it, so the dialog closes and the
    // count of questions stays at one.
    keepTyping(document.querySelector('.ion-page')!);
    press();
    await vi.waitFor(() => expect(dismiss).toHaveBeenCalledOnce());
    expect(confirmAction).toHaveBeenCalledOnce();
  },
);
