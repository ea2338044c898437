import { focusShownPage, shownPage } from '../routing/shown-page';
import { OPEN_OVERLAYS } from './dialog-access';
import { findControls, takeFocus } from './take-focus';

/** Time for whoever knows better where to go on, and for what is only being drawn anew. */
const PATIENCE_MS = 250;

interface Place {
  control: HTMLElement;
  /** What holds it, the innermost first. */
  holders: HTMLElement[];
  /** All controls of the page or overlay, in reading order. */
  order: HTMLElement[];
  /** Something lay over the page since, or the control couldn't be used for a while: it gets the focus back. */
  isInterrupted?: boolean;
}

/** By page and overlay. */
const places = new WeakMap<Element, Place>();
let latest: Place | undefined;
let usesKeys = false;
let look: ReturnType<typeof setTimeout> | undefined;

/**
 * Whoever uses the keyboard goes on where they were when their control goes, as a deleted row does, or is switched off
 * while it works. The browser would drop the focus, and say nothing.
 */
export function keepPlace(): void {
  document.addEventListener('keydown', () => (usesKeys = true), { capture: true });
  document.addEventListener('pointerdown', () => (usesKeys = false), { capture: true });
  document.addEventListener('focusin', notePlace);
  new MutationObserver(() => {
    // The browser takes the focus away a moment later.
    if (latest && isOff(latest.control)) latest.isInterrupted = true;
    if (usesKeys && hasLostFocus()) look ??= setTimeout(goOn, PATIENCE_MS);
  }).observe(document.body, { childList: true, subtree: true, attributeFilter: ['class', 'disabled', 'hidden'] });
}

const hasLostFocus = () => document.activeElement === document.body;

/** The page and what lies over it, the topmost last. */
const stages = () => [shownPage(), ...document.querySelectorAll<HTMLElement>(OPEN_OVERLAYS)];

const stage = () => stages().at(-1);

function notePlace() {
  const around = stage();
  const control = document.activeElement as HTMLElement;
  for (const covered of stages()) {
    const place = covered && covered !== around && places.get(covered);
    if (place) place.isInterrupted = true;
  }
  if (!around?.contains(control) || control === around) return;
  const holders: HTMLElement[] = [];
  for (let holder = control.parentElement; holder && holder !== around; holder = holder.parentElement)
    holders.push(holder);
  latest = { control, holders, order: findControls(around) };
  places.set(around, latest);
}

/** Also while it has faded, as a player's controls do when nobody touches them. */
const isThere = (control: HTMLElement) => control.isConnected && control.checkVisibility();

const isOff = (control: HTMLElement) => control.matches(':disabled, .button-disabled, .item-disabled');

function goOn() {
  look = undefined;
  const around = stage();
  const place = around && places.get(around);
  if (!place || !around.checkVisibility() || !hasLostFocus()) return;
  const { control, holders, order } = place;
  if (isThere(control)) {
    if (place.isInterrupted && !isOff(control)) takeFocus(control);
    return;
  }
  // The next row of the same list, and nothing further away: another press of Enter may follow.
  const holder = holders.find(isThere);
  const at = order.indexOf(control);
  const next = [...order.slice(at + 1), ...order.slice(0, Math.max(at, 0)).reverse()].find(
    (other) => holder?.contains(other) && isThere(other) && !isOff(other),
  );
  if (next) takeFocus(next);
  else if (around === shownPage()) focusShownPage();
  else around.focus();
}
