/** Firefox has them as properties from 119 on. */
const ATTRIBUTES = {
  role: 'role',
  ariaLabel: 'aria-label',
  ariaHidden: 'aria-hidden',
  ariaMultiLine: 'aria-multiline',
};

/** What the oldest browsers lack of an element's methods and properties. */
export function addMissingMethods(elements = Element.prototype): void {
  // Safari has it from 17.4 on.
  elements.checkVisibility ??= function (this: Element, options?: CheckVisibilityOptions) {
    if (!this.getClientRects().length) return false;
    return !options?.visibilityProperty || getComputedStyle(this).visibility === 'visible';
  };
  for (const [property, attribute] of Object.entries(ATTRIBUTES)) {
    if (property in elements) continue;
    Object.defineProperty(elements, property, {
      get(this: Element) {
        return this.getAttribute(attribute);
      },
      set(this: Element, value?: string | null) {
        if (value == null) this.removeAttribute(attribute);
        else this.setAttribute(attribute, value);
      },
    });
  }
}
