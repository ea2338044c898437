import { isTypingKept, mayDiscard } from '../../../global/ui/ask-before-discarding';
import { OPEN_OVERLAYS } from '../../../global/ui/dialog-access';

/** Searching changes nothing that could be lost. */
const FIELDS = ':is(input:not([type="search"]), textarea, [contenteditable="true"])';

/** What a field held before somebody typed into it. */
const before = new WeakMap<Element, string>();

const textOf = (field: Element) => (field as HTMLInputElement).value ?? field.textContent ?? '';

const noteTyping = (typing: InputEvent) => {
  const [field] = typing.composedPath();
  if (field instanceof Element && !before.has(field)) before.set(field, textOf(field));
};

const holdsTyping = (dialog: Element) =>
  [...dialog.querySelectorAll(FIELDS)].some(
    (field) => before.has(field) && before.get(field) !== textOf(field) && !isTypingKept(field),
  );

/**
 * Lets the Escape key close every dialog, also those that a tap beside them leaves open. What would be lost is asked for
 * first, with such a tap too: by the dialog's own page (`askBeforeDiscarding`), else wherever something was typed.
 */
export function closeDialogsByEscape(): void {
  document.addEventListener('beforeinput', noteTyping, { capture: true });
  // Ahead of the UI kit, which closes some dialogs at once, and of pages that have keys of their own.
  window.addEventListener('keydown', pressEscape, { capture: true });
  window.addEventListener('ionBackdropTap', tapBeside, { capture: true });
}

type Dialog = HTMLIonModalElement | HTMLIonPopoverElement;

/** The kit closes the popovers that a tap beside them closes too. */
const isOurs = (overlay?: HTMLElement): overlay is Dialog =>
  overlay?.matches('ion-modal') || (overlay?.matches('ion-popover') && !(overlay as Dialog).backdropDismiss) || false;

function pressEscape(press: KeyboardEvent) {
  const overlay = [...document.querySelectorAll<HTMLElement>(OPEN_OVERLAYS)].at(-1);
  if (press.key !== 'Escape' || press.isComposing || !isOurs(overlay)) return;
  press.stopImmediatePropagation();
  press.preventDefault();
  if (!press.repeat) void closeDialog(overlay);
}

/** The kit would close the dialog at once. It sends this only where a tap beside closes it. */
function tapBeside(tap: Event) {
  const dialog = tap.target as HTMLElement;
  if (!dialog.matches('ion-modal')) return;
  tap.stopImmediatePropagation();
  void closeDialog(dialog as HTMLIonModalElement);
}

async function closeDialog(dialog: Dialog) {
  // There is no way past the request to confirm an address.
  if (dialog.querySelector('ion-nav')?.root === 'kv-confirm-required-page') return;
  // The pages of a stack, the shown one first: each may have something to lose.
  for (const page of [...dialog.querySelectorAll('.ion-page')].reverse()) {
    if (!page.dispatchEvent(new CustomEvent('kvBack', { cancelable: true }))) return;
  }
  if (!holdsTyping(dialog) || (await mayDiscard())) await dialog.dismiss(undefined, 'cancel');
}
