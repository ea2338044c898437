import type { BackObstacle } from '../../../global/routing/router';
import { findBackQuestion, shownPage } from '../../../global/routing/shown-page';

type Overlay = HTMLIonModalElement | HTMLIonAlertElement;

const OPEN_OVERLAYS = ':is(ion-modal, ion-alert, ion-popover, ion-action-sheet):not(.overlay-hidden)';

/** The second half of a double press, which would close the question that the first one has raised. */
const DOUBLE_PRESS_MS = 500;

let askedAt = Number.NEGATIVE_INFINITY;
let askedOn: HTMLElement | undefined;

/**
 * The one rule for the browser's and Android's back button: first the overlay on top, then the menu, then what the page
 * itself asks before it is left.
 */
export const findBackObstacle: BackObstacle = () => {
  if (performance.now() - askedAt < DOUBLE_PRESS_MS && shownPage() === askedOn) return () => {};
  // Whatever was opened last lies last in the document.
  const overlay = [...document.querySelectorAll<Overlay>(OPEN_OVERLAYS)].at(-1);
  if (overlay) return () => goBackIn(overlay);
  const menu = document.querySelector<HTMLIonMenuElement>('ion-menu.show-menu');
  if (menu) return () => menu.close();
  const ask = findBackQuestion();
  return (
    ask &&
    (() => {
      askedAt = performance.now();
      askedOn = shownPage();
      return ask();
    })
  );
};

/**
 * Goes back on the overlay's own stack, or else closes it. A page whose cancel does more than close listens for
 * `kvBack` and prevents its default.
 */
async function goBackIn(overlay: Overlay) {
  const page = overlay.querySelector('ion-nav > .ion-page:not(.ion-page-hidden)') ?? overlay.querySelector('.ion-page');
  if (page?.dispatchEvent(new CustomEvent('kvBack', { cancelable: true })) === false) return;
  const stack = overlay.querySelector('ion-nav');
  if (stack && (await stack.canGoBack())) await stack.pop({ skipIfBusy: true });
  // There is no way past the request to confirm an address.
  else if (stack?.root !== 'kv-confirm-required-page') await overlay.dismiss(undefined, 'cancel');
}
