import { OPEN_OVERLAYS } from '../../../../global/ui/dialog-access';

/** Where keys write or choose something. */
const FIELDS = 'input, textarea, select, [contenteditable], [role="radio"], [role="tab"], ion-picker';

/** What the space bar presses. */
const BUTTONS = 'button, [role="button"], [role="switch"], [role="checkbox"]';

/** A key acts once: when it already means something where it is pressed, the player leaves it alone. */
export function isPlayerShortcut(press: KeyboardEvent): boolean {
  if (press.repeat || press.altKey || press.ctrlKey || press.metaKey || press.defaultPrevented) return false;
  // A question has all keys. Other dialogs leave the player those that they don't use themselves, and Escape closes them.
  if (document.querySelector(press.key === 'Escape' ? OPEN_OVERLAYS : 'ion-alert:not(.overlay-hidden)')) return false;
  // The path leads into the UI kit's elements, where the real fields and buttons are.
  const isWithin = (selector: string) =>
    press.composedPath().some((target) => target instanceof Element && target.matches(selector));
  if (press.key.startsWith('Arrow') && isWithin('[role="slider"]')) return false;
  return !isWithin(FIELDS) && !(press.key === ' ' && isWithin(BUTTONS));
}

/** The clip, its veil and the ring are one large play button. The exercise preview has a clip too, outside `kv-video`. */
export const togglesPlay = ({ target }: MouseEvent): boolean =>
  target instanceof Element && !!target.closest('kv-workout-player-page :is(kv-video, #kv-progress-arc)');
