import type { BackObstacle } from '../../../global/routing/router';
import { findBackQuestion } from '../../../global/routing/shown-page';
import { holdsUnsaved, mayDiscard, noteTyping } from '../../../global/ui/ask-before-discarding';
import { OPEN_OVERLAYS } from '../../../global/ui/dialog-access';

type Dialog = HTMLIonModalElement | HTMLIonPopoverElement;

/** Whatever was opened last lies last in the document. */
const topmost = (overlays: string) => [...document.querySelectorAll<Dialog>(overlays)].at(-1);

/**
 * The one way out of a dialog: "back" closes one page of its stack, and the dialog with the last one, "escape" all of it.
 * What would be lost is asked for first. A page whose cancel does more than close listens for `kvBack` and prevents its
 * default.
 */
async function leaveDialog(dialog: Dialog, by: 'back' | 'escape'): Promise<void> {
  const stack = dialog.querySelector('ion-nav');
  const isStep = by === 'back' && !!stack && (await stack.canGoBack());
  // There is no way past the request to confirm an address.
  if (stack?.root === 'kv-confirm-required-page' && !isStep) return;
  const pages = [...dialog.querySelectorAll('.ion-page')].reverse();
  const left = isStep ? pages.slice(0, 1) : pages;
  for (const page of left) {
    if (!page.dispatchEvent(new CustomEvent('kvBack', { cancelable: true }))) return;
  }
  const places = isStep ? left : [dialog];
  if (places.some(holdsUnsaved) && !(await mayDiscard())) return;
  if (isStep) await stack.pop({ skipIfBusy: true });
  else await dialog.dismiss(undefined, 'cancel');
}

/** The second half of a double press, which would answer the question that the first one has raised. */
const DOUBLE_PRESS_MS = 500;

let pressedAt = Number.NEGATIVE_INFINITY;

const isSecondHalf = () => performance.now() - pressedAt < DOUBLE_PRESS_MS;

/** As long as nobody has answered, the next press may be such a second half. */
async function press(effect: () => unknown) {
  pressedAt = performance.now();
  try {
    await effect();
  } finally {
    pressedAt = Number.NEGATIVE_INFINITY;
  }
}

/**
 * The one rule for the browser's and Android's back button: first the overlay on top, then the menu, then what the page
 * itself asks before it is left.
 */
export const findBackObstacle: BackObstacle = () => {
  if (isSecondHalf()) return () => {};
  // Who waits for something may leave.
  const overlay = topmost(`${OPEN_OVERLAYS}:not(ion-loading)`);
  if (overlay) return () => press(() => leaveDialog(overlay, 'back'));
  const menu = document.querySelector<HTMLIonMenuElement>('ion-menu.show-menu');
  if (menu) return () => menu.close();
  const ask = findBackQuestion();
  return ask && (() => press(ask));
};

/** Lets the Escape key close every dialog, also those that a tap beside them leaves open. */
export function closeDialogsByEscape(): void {
  noteTyping();
  // Ahead of the UI kit, which closes some dialogs at once, and of pages that have keys of their own.
  window.addEventListener('keydown', pressEscape, { capture: true });
  window.addEventListener('ionBackdropTap', tapBeside, { capture: true });
}

/** The kit closes the popovers that a tap beside them closes too. */
const isOurs = (overlay?: Dialog): overlay is Dialog =>
  overlay?.matches('ion-modal') || (overlay?.matches('ion-popover') && !overlay.backdropDismiss) || false;

function pressEscape(key: KeyboardEvent) {
  // A text editor's field for a link, and its open lists, close by themselves.
  if ((key.target as Element).closest?.('.ql-tooltip input, .ql-expanded')) return;
  const overlay = topmost(OPEN_OVERLAYS);
  if (key.key !== 'Escape' || key.isComposing || !(isOurs(overlay) || (overlay && isSecondHalf()))) return;
  key.stopImmediatePropagation();
  key.preventDefault();
  if (!key.repeat && !isSecondHalf()) void press(() => leaveDialog(overlay, 'escape'));
}

/** The kit would close the dialog at once. It sends this only where a tap beside closes it. */
function tapBeside(tap: Event) {
  const dialog = tap.target as Dialog;
  if (!dialog.matches('ion-modal') && !isSecondHalf()) return;
  tap.stopImmediatePropagation();
  if (!isSecondHalf()) void press(() => leaveDialog(dialog, 'escape'));
}
