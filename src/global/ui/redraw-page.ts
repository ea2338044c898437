import { forceUpdate } from '@stencil/core';

/** Draws every component anew, for what no state of theirs tells of, such as the texts of another language. */
export function redrawPage(): void {
  for (const element of document.querySelectorAll('*')) if (element.localName.startsWith('kv-')) forceUpdate(element);
}
