import type { Locator } from 'playwright';

/** Types into a field found by its label. Until the UI kit's field has loaded, the label is on its shell, which takes no text. */
export const fillIn = (labelled: Locator, text: string) =>
  labelled.and(labelled.page().locator('input, textarea, [contenteditable]')).fill(text);
