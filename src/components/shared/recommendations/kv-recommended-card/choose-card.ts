/*
 * Offers the choices for the home page's card in an action sheet and writes the chosen one to the
 * member's account document. Two answers save at once, one first opens the list of collections,
 * and one saves and then moves on to the questionnaire. Nothing is returned to the caller.
 */
import { QUESTIONNAIRE_ROUTE } from '../../../../global/recommendations/recommended-card';
import { goTo } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';
import { presentActionSheet } from '../../../../global/ui/action-sheet';
import { presentModal } from '../../../../global/ui/modals';
import type { UserAccount } from '../../../../global/user-doc/user-doc';
import { updateUserAccountDoc } from '../../../../global/user-doc/user-doc-writes';
import type { ContentCollection } from '../../../../packages/kv-api';

/** Asks what the card is to show. The answer reaches the card by way of the member's document. */
export async function chooseCard(): Promise<void> {
  await presentActionSheet({
    header: translate('CHANGE_DYNAMIC_COLLECTION'),
    cssClass: 'left-align',
    buttons: [
      {
        text: translate('MY_PLAN'),
        icon: '/assets/icons/plan.svg',
        handler: () => save({ homeDisplayCardChoice: 'my-plan' }),
      },
      {
        text: translate('WORKOUT_OF_THE_DAY'),
        icon: 'today-outline',
        // This answer sets two fields in one write, so the onboarding choice agrees with the card.
        handler: () => save({ homeDisplayCardChoice: 'daily-workouts', onboardingChoice: 'daily-workouts' }),
      },
      // Not awaited: the sheet would stay open behind the list.
      { text: translate('CHOOSE_COLLECTION'), icon: 'file-tray-stacked-outline', handler: () => void pinCollection() },
      { text: translate('GIVE_RECOMMENDED_PLAN'), icon: 'person-circle-outline', handler: askForRecommendation },
      { text: translate('CANCEL'), icon: 'close', role: 'cancel' },
    ],
  });
}

/**
 * Returns nothing rather than the promise, since Ionic waits for a handler's promise before it
 * closes the sheet.
 */
function save(choice: Partial<UserAccount>) {
  void updateUserAccountDoc(choice);
}

async function pinCollection() {
  // Leaving the list without a choice gives no collection, and the former card then stays as it
  // was. A collection without a slug is stored as null.
  const collection = await presentModal<ContentCollection>('kv-collection-list');
  if (collection) save({ homeDisplayCardChoice: 'pinned-collection', pinnedCollection: collection.slug ?? null });
}

function askForRecommendation() {
  // The page changes without waiting for this write to finish.
  save({ homeDisplayCardChoice: 'other-recommendation' });
  goTo(QUESTIONNAIRE_ROUTE);
}
