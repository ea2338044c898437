export const getThemeTextColor = (): string =>
  getComputedStyle(document.body).getPropertyValue('--ion-text-color').replace(' ', '');

/** Lets widgets that depend on the layout measure it again. */
export function dispatchResizeEvent() {
  window.dispatchEvent(new Event('resize'));
}
