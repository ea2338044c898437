import { translate } from '../../../../global/translations/translate';

const fieldName = (field: string) =>
  new Intl.DisplayNames(document.documentElement.lang || 'en', { type: 'dateTimeField' }).of(field);

/** By the kit's own names, which are English in every language. */
const NAMES: Record<string, () => string | undefined> = {
  'Previous month': () => translate('PREVIOUS'),
  'Next month': () => translate('NEXT'),
  // Without a name of their own these say the month that is written on them.
  'Show year picker': () => undefined,
  'Hide year picker': () => undefined,
  'Select a date': () => translate('DATE'),
  'Select a day': () => fieldName('day'),
  'Select a month': () => fieldName('month'),
  'Select a year': () => fieldName('year'),
  'Select an hour': () => fieldName('hour'),
  'Select a minute': () => fieldName('minute'),
  'Select a day period': () => fieldName('dayPeriod'),
};

/** Lets a screen reader hear a date picker in the member's language. Returns the function that stops it. */
export function nameParts(picker: HTMLElement): () => void {
  const root = picker.shadowRoot;
  if (!root) return () => {};
  const name = () => {
    for (const part of root.querySelectorAll('[aria-label]')) {
      const find = NAMES[part.getAttribute('aria-label') ?? ''];
      if (!find) continue;
      const own = find();
      if (own) part.setAttribute('aria-label', own);
      else part.removeAttribute('aria-label');
    }
    // By it the kit finds where the focus can go on from a wheel.
    for (const wheel of root.querySelectorAll('ion-picker-column')) wheel.classList.add('ion-focusable');
  };
  const changes = new MutationObserver(name);
  changes.observe(root, { childList: true, subtree: true, attributeFilter: ['aria-label'] });
  name();
  return () => changes.disconnect();
}
