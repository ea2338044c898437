/*
 * Turns a yes or no into notification settings and then leads to the recommended plan. A yes
 * switches on the motivational messages and then the product announcements; both answers mark the
 * prompt as seen. The page maps actions but no state, so it has no subscription to release.
 */
import { Component, h } from '@stencil/core';
import {
  pushNotificationsPromptSeen,
  toggleMotivationalMessages,
  toggleProductAnnouncements,
} from '../../../actions/notifications';
import { goToRecommendedPlan } from '../../../global/onboarding/flow';
import { translate } from '../../../global/translations/translate';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderChoices } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** Asks whether notifications are welcome. */
@Component({ tag: 'kv-recommendation-push-page' })
export class KvRecommendationPushPage {
  /**
   * These three share their names with the imported action creators. The calls must go through
   * this, since the bound versions are the ones that dispatch.
   */
  toggleMotivationalMessages!: Dispatched<typeof toggleMotivationalMessages>;
  toggleProductAnnouncements!: Dispatched<typeof toggleProductAnnouncements>;
  pushNotificationsPromptSeen!: Dispatched<typeof pushNotificationsPromptSeen>;

  connectedCallback() {
    appStore.mapDispatchToProps(this, {
      toggleMotivationalMessages,
      toggleProductAnnouncements,
      pushNotificationsPromptSeen,
    });
  }

  /**
   * A no skips both switches and goes straight to marking the prompt.
   */
  private answer = async (answer: string) => {
    if (answer === 'yes') {
      // The first asks the phone for permission, so the second need not.
      await this.toggleMotivationalMessages(true);
      void this.toggleProductAnnouncements(true);
    }
    // Reached after either answer. It is not awaited, so the move does not wait for it.
    void this.pushNotificationsPromptSeen();
    await goToRecommendedPlan(true);
  };

  render() {
    return (
      <kv-question
        question={translate('CAN_WE_SEND_NOTIFICATIONS')}
        picture="/assets/img/onboarding/age-{gender}.jpg"
        progress={5 / 6}
        backHref="/onboarding/weight"
        viewedEvent="viewed_rec_push_page"
      >
        {renderChoices({ yes: translate('TURN_ON_PUSH'), no: translate('NO_THANKS') }, this.answer)}
      </kv-question>
    );
  }
}
