import { fetchAhead } from '../routing/component-code';
import { translate } from '../translations/translate';
import { confirmAction } from './alert';
import { asDiscardQuestion } from './discard-question';
import { closeModal } from './modals';

export function mayDiscard(): Promise<boolean> {
  const answer = confirmAction({
    header: translate('DISCARD_CHANGES'),
    message: translate('DISCARD_CHANGES_DESC'),
    confirm: translate('DISCARD'),
    isDestructive: true,
  });
  return asDiscardQuestion(answer);
}

const KEPT = 'data-keeps-typing';

/** For a page that stores what is typed by itself, whichever way it is left: there is nothing to ask. */
export const keepTyping = (page: HTMLElement): boolean => page.toggleAttribute(KEPT, true);

export const isTypingKept = (field: Element): boolean => field.closest(`[${KEPT}]`) !== null;

/**
 * For a dialog that keeps nothing unless it is saved: a back button, or the Escape key, asks before it
 * throws away what was chosen.
 */
export function askBeforeDiscarding(page: HTMLElement, hasChanged: () => boolean): void {
  page.addEventListener('kvBack', async (press) => {
    if (!hasChanged()) return;
    press.preventDefault();
    if (await mayDiscard()) await closeModal(page);
  });
  // Without a network the question couldn't be asked, and the button would do nothing.
  fetchAhead('ion-alert');
}
