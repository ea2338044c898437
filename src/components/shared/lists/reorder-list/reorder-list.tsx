import type { ReorderEndEventDetail, ReorderMoveEventDetail } from '@ionic/core';
import { type FunctionalComponent, h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { presentActionSheet } from '../../../../global/ui/action-sheet';

interface ReorderListProps {
  disabled?: boolean;
  /** The page draws the rows in their new order. */
  onMove: (from: number, to: number) => void;
}

const KEY_STEPS: Record<string, number> = { ArrowUp: -1, ArrowDown: 1 };

/** A page that hasn't drawn the move by then has not taken it. */
const FRAMES_TO_DRAW = 60;

/** The rows are drawn anew some frames after a move: until then the place holds the neighbour's handle. */
function focusOnceMoved(handleInPlace: () => HTMLElement | undefined, label: string | null, frames = FRAMES_TO_DRAW) {
  requestAnimationFrame(() => {
    const handle = handleInPlace();
    const hasMoved = handle?.ariaLabel === label;
    // Handles that are named after their place never show the move.
    if (hasMoved || frames === FRAMES_TO_DRAW) handle?.focus();
    if (!hasMoved && frames > 0) focusOnceMoved(handleInPlace, label, frames - 1);
  });
}

/** Where a row stands after a key has moved it, for those who don't see it. A list may hold nothing but its rows. */
function sayPlace(group: Element, place: string) {
  const page = group.closest('.ion-page');
  const known = page?.querySelector(':scope > .kv-place');
  const status = known ?? Object.assign(document.createElement('span'), { className: 'kv-place kv-visually-hidden' });
  status.role = 'status';
  if (!known) page?.append(status);
  // A region is heard only when its text changes after it has come.
  setTimeout(() => (status.textContent = place));
}

/** Of the row that is held: one that was dragged away and back is not tapped. */
let hasLeftPlace = false;

const handlesOf = (group: Element) => [...group.querySelectorAll<HTMLElement>('ion-reorder')];

/** Rows that are moved by their handles: dragged, with the arrow keys, or after a tap. */
export const ReorderList: FunctionalComponent<ReorderListProps> = ({ disabled = false, onMove }, rows) => {
  const moveBy = (step: number, handle: HTMLElement, group: HTMLElement) => {
    const handles = () => handlesOf(group);
    const from = handles().indexOf(handle);
    const to = from + step;
    if (from < 0 || !handles()[to]) return false;
    focusOnceMoved(() => handles()[to], handles()[from].ariaLabel);
    onMove(from, to);
    sayPlace(group, translate('COUNT_OF_TOTAL', { count: to + 1, total: handles().length }));
    return true;
  };

  const pressed = (press: KeyboardEvent) => {
    const [handle, group] = [press.target as HTMLElement, press.currentTarget as HTMLElement];
    const step = KEY_STEPS[press.key];
    if (step) {
      if (moveBy(step, handle, group)) press.preventDefault();
    } else if (['Enter', ' '].includes(press.key) && handle.matches('ion-reorder')) {
      press.preventDefault();
      void offerMoves(handle, group);
    }
  };

  /** A drop in the same place is what the kit makes of a tap. */
  const offerMoves = async (handle: HTMLElement, group: HTMLElement) => {
    const handles = handlesOf(group);
    if (handles.length === 1) return;
    const step = await presentActionSheet<number>({
      buttons: [
        { text: translate('MOVE_UP'), icon: 'arrow-up', data: -1, disabled: handle === handles[0] },
        { text: translate('MOVE_DOWN'), icon: 'arrow-down', data: 1, disabled: handle === handles.at(-1) },
        { text: translate('CANCEL'), role: 'cancel' },
      ],
    });
    if (step) moveBy(step, handle, group);
  };

  const dragged = ({ detail: { from, to } }: CustomEvent<ReorderMoveEventDetail>) => {
    hasLeftPlace ||= from !== to;
  };

  const dropped = ({ detail: { from, to, complete }, target }: CustomEvent<ReorderEndEventDetail>) => {
    // The kit must not move elements behind the renderer's back.
    complete(false);
    const group = target as HTMLElement;
    if (from !== to) onMove(from, to);
    else if (!hasLeftPlace) void offerMoves(handlesOf(group)[from], group);
  };

  return (
    <ion-reorder-group
      disabled={disabled}
      onIonReorderStart={() => (hasLeftPlace = false)}
      onIonReorderMove={dragged}
      onIonReorderEnd={dropped}
      onKeyDown={pressed}
    >
      {rows}
    </ion-reorder-group>
  );
};

export const renderReorderHandle = (name: string) => (
  <ion-reorder slot="end" role="button" tabindex="0" aria-label={translate('MOVE_ITEM', { name })} />
);

/** The kit's button reads its label once, and a row may come to show another item: the label is the icon's. */
export const renderRemoveButton = (name: string, remove: () => void) => (
  <ion-button slot="start" size="default" fill="clear" color="danger" onClick={remove}>
    <ion-icon key={name} slot="icon-only" name="remove-circle" aria-label={translate('REMOVE_ITEM', { name })} />
  </ion-button>
);

/** A copy of the list with one item in another place. */
export function withItemMoved<Item>(list: readonly Item[], from: number, to: number): Item[] {
  const moved = [...list];
  moved.splice(to, 0, ...moved.splice(from, 1));
  return moved;
}
