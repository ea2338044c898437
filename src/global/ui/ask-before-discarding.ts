import { fetchAhead } from '../routing/component-code';
import { findBackQuestion } from '../routing/shown-page';
import { translate } from '../translations/translate';
import { confirmAction } from './alert';
import { asDiscardQuestion } from './discard-question';

/** Searching changes nothing that could be lost, and an alert asks for little. */
const FIELDS = ':is(input:not([type="search"]), textarea, [contenteditable="true"]):not(.alert-input)';

const KEPT = 'data-keeps-typing';

/** What a field held before somebody typed into it. */
const before = new WeakMap<Element, string>();
const choices = new WeakMap<Element, () => boolean>();

const textOf = (field: Element) => (field as HTMLInputElement).value ?? field.textContent ?? '';

/** From now on it is known what is typed. */
export function noteTyping(): void {
  const note = (typing: InputEvent) => {
    const [field] = typing.composedPath();
    if (field instanceof Element && !before.has(field)) before.set(field, textOf(field));
  };
  document.addEventListener('beforeinput', note, { capture: true });
}

/**
 * For a page that stores what is typed by itself, whichever way it is left, and for a sign-in or a code, of which nothing
 * is to be stored: there is nothing to ask.
 */
export const keepTyping = (page: HTMLElement): boolean => page.toggleAttribute(KEPT, true);

/** For a page that keeps nothing unless it is saved: what was chosen there is asked for like what was typed. */
export function askBeforeDiscarding(page: HTMLElement, hasChanged: () => boolean): void {
  choices.set(page, hasChanged);
  // Without a network the question couldn't be asked, and the way back would do nothing.
  fetchAhead('ion-alert');
}

/** Whether anything was typed or chosen in there that would be lost with it. */
export const holdsUnsaved = (place: Element): boolean =>
  [place, ...place.querySelectorAll('.ion-page')].some((page) => choices.get(page)?.()) ||
  [...place.querySelectorAll(FIELDS)].some(
    (field) => before.has(field) && before.get(field) !== textOf(field) && !field.closest(`[${KEPT}]`),
  );

/** Whether the member would lose something if the application were loaded anew: a running workout, or an edit. */
export const isAnythingAtStake = (): boolean => !!findBackQuestion() || holdsUnsaved(document.body);

export function mayDiscard(): Promise<boolean> {
  const answer = confirmAction({
    header: translate('DISCARD_CHANGES'),
    message: translate('DISCARD_CHANGES_DESC'),
    confirm: translate('DISCARD'),
    isDestructive: true,
  });
  return asDiscardQuestion(answer);
}
