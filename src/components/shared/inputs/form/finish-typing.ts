/**
 * Some fields report when they are left, which a tap on a touch screen doesn't do by itself. False while a field of the
 * given page holds something that can't be taken: it gets the focus, and says why.
 */
export function finishTyping(page?: Element | null): boolean {
  if (document.activeElement?.matches('input, textarea')) (document.activeElement as HTMLElement).blur();
  const field = [...(page?.querySelectorAll('ion-input') ?? [])].find(({ errorText }) => errorText);
  void field?.setFocus();
  return !field;
}

/** The same for a button's page. */
export const finishTypingAround = ({ target }: Event): boolean =>
  finishTyping((target as Element).closest('.ion-page'));
