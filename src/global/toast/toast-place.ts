import { mayAskBeforeBack } from '../routing/shown-page';
import { OPEN_OVERLAYS } from '../ui/dialog-access';

const BARS = {
  top: 'ion-header',
  bottom: 'ion-tab-bar, ion-footer, .footer-cta, kv-question .actions, kv-media-controls > *',
};
/** Often enough that nobody finds a button covered that has just slid in. */
const LOOK_EVERY_MS = 250;
/** So far a toast reaches from its edge. At a desk the buttons of a dialog begin there, and not at the edge itself. */
const TOAST_REACH_PX = 56;

/** A player, a dialog and the menu need the screen for themselves. */
const isScreenTaken = () =>
  mayAskBeforeBack() || document.querySelector(`${OPEN_OVERLAYS}, ion-menu.show-menu`) !== null;

/**
 * Lets a toast stand beside the bars and buttons at its edge of the screen, whatever page or dialog they belong to. An
 * offer outlasts many pages, and their bars come, grow and go at any time.
 */
export function keepPlace(toast: HTMLIonToastElement, isOffer: boolean): void {
  const { position = 'bottom' } = toast;
  const place = () => {
    toast.hidden = isOffer && isScreenTaken();
    if (toast.hidden || position === 'middle' || toast.matches('.kv-coaching')) return;
    const height = barHeight(position);
    toast.style.height = `calc(100% - ${height}px)`;
    toast.style.top = position === 'top' ? `${height}px` : '0';
    // The bars have spared the safe area already.
    if (height) toast.style.setProperty(`--ion-safe-area-${position}`, '0px');
    else toast.style.removeProperty(`--ion-safe-area-${position}`);
  };
  const watch = setInterval(() => (toast.hidden || toast.checkVisibility()) && place(), LOOK_EVERY_MS);
  toast.addEventListener('ionToastWillPresent', place);
  toast.addEventListener('ionToastDidDismiss', () => clearInterval(watch));
}

/** Bars can lie on one another, such as a page's button on the tabs. */
function barHeight(position: 'top' | 'bottom'): number {
  const isTop = position === 'top';
  let height = 0;
  while (height < window.innerHeight / 2) {
    const bar = (barAt(position, height + 1) ?? barAt(position, height + TOAST_REACH_PX))?.getBoundingClientRect();
    if (!bar?.height) break;
    const reach = Math.ceil(isTop ? bar.bottom : window.innerHeight - bar.top);
    // One that stands between two pixels can be found again just above its edge, and so for ever.
    if (reach <= height) break;
    height = reach;
  }
  return height < window.innerHeight / 2 ? height : 0;
}

function barAt(position: 'top' | 'bottom', distance: number) {
  const y = position === 'top' ? distance : window.innerHeight - distance;
  const under = document.elementsFromPoint(window.innerWidth / 2, y).find((element) => !element.closest('ion-toast'));
  return under?.closest(BARS[position]);
}
