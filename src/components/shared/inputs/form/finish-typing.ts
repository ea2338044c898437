/** Some fields report when they are left, which a tap on a touch screen doesn't do by itself. */
export function finishTyping() {
  if (document.activeElement?.matches('input, textarea')) (document.activeElement as HTMLElement).blur();
}
