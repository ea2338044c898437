import type { RadioGroupChangeEventDetail } from '@ionic/core';

/**
 * The handlers of a radio group in a popover that closes with the choice. Arrow keys only move along: otherwise the
 * keyboard would never get past the next row. A tap, Enter or the space bar picks.
 */
export const onPicked = <Value>(pick: (value: Value) => void, moved?: (value: Value) => void) => ({
  onIonChange({ detail: { event, value } }: CustomEvent<RadioGroupChangeEventDetail<Value>>) {
    moved?.(value);
    if (!(event instanceof KeyboardEvent)) pick(value);
  },
  onKeyDown({ key, target }: KeyboardEvent) {
    const radio = (target as Element).closest('ion-radio');
    if (radio && (key === 'Enter' || key === ' ')) pick(radio.value);
  },
});
