const FOCUSABLE = [
  'a[href]',
  'button',
  'input:not([type="hidden"])',
  'select',
  'textarea',
  '[tabindex]',
  '.ion-focusable',
]
  .map((kind) => `${kind}:not([disabled], [tabindex^="-"])`)
  .join();

export const findControls = (inside: Element) => [...inside.querySelectorAll<HTMLElement>(FOCUSABLE)];

/** The kit's controls hold the element that can be focused in their shadow. Says whether it went well. */
export function takeFocus(control: HTMLElement): boolean {
  const inner = control.shadowRoot?.querySelector<HTMLElement>(FOCUSABLE) ?? control;
  inner.focus();
  return document.activeElement === control;
}
