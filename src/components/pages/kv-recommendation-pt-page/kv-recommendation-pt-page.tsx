/*
 * Offers four stages of recovery and leads on to the physical therapy collection, through the
 * paywall when the store asks for it. The stage is not saved to the profile; it goes into the
 * report alone.
 */
import { Component, h } from '@stencil/core';
import { reportAnswer } from '../../../global/onboarding/flow';
import { showSubscribeModal } from '../../../global/paywall/paywall';
import { goTo } from '../../../global/routing/go-to';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';
import { renderChoices } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** Asks how far a recovery has come, for the analytics alone, and opens the physical therapy. */
@Component({ tag: 'kv-recommendation-pt-page' })
export class KvRecommendationPtPage {
  /**
   * The opening is wrapped in a function so that the subscribe modal can be given it as its
   * callback. The report follows in both cases and waits for neither the modal nor the move.
   */
  private selectStage = (stage: string) => {
    const open = () => void goTo('/collections/physical-therapy');
    // Without a store state there is no paywall, and the collection opens directly.
    if (appStore.getState()?.subscription.shouldShowPaywall) void showSubscribeModal(open);
    else open();
    reportAnswer(true, 'pt', { pt_recovery_stage: stage });
  };

  render() {
    // The keys are sent as the value of pt_recovery_stage, while the labels are for display.
    const stages = {
      'actively-pt': translate('PT_WITH_PRO'),
      'previously-pt': translate('PT_PREVIOUSLY_WITH_PRO'),
      'pt-or-doctor': translate('I_AM_DOC'),
      'pt-other': translate('OTHER'),
    };
    return (
      <kv-question
        question={translate('WHAT_STAGE_RECOVERY')}
        picture="/assets/img/onboarding/help-{gender}.jpg"
        backHref="/onboarding/profile"
      >
        {renderChoices(stages, this.selectStage)}
      </kv-question>
    );
  }
}
