/** The part of a component that a test knows to be there. */
export const find = (root: Element, selector: string) => root.querySelector(selector) as HTMLElement;

export const isShown = (root: Element, selector: string) =>
  root.querySelector(selector)?.checkVisibility({ visibilityProperty: true }) ?? false;
