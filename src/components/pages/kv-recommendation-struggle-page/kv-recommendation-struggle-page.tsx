/*
 * Asks about obstacles to exercise with five fixed choices and branches on the way out. In the
 * first run on a phone the push step follows; otherwise the recommended plan opens. The answer is
 * reported after the move has started.
 */
import { Capacitor } from '@capacitor/core';
import { Component, h, Prop } from '@stencil/core';
import { goToFlowStep, goToRecommendedPlan, reportAnswer } from '../../../global/onboarding/flow';
import { translate } from '../../../global/translations/translate';

/** Asks what keeps the member from exercising. Only its address leads here. */
@Component({ tag: 'kv-recommendation-struggle-page' })
export class KvRecommendationStrugglePage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  /**
   * Both conditions are needed for the push step: a retake on a phone and a first run in the
   * browser each go to the plan. The step name struggle tells this report from that of the help
   * page, which also sends a help property.
   */
  private answered = ({ detail: help }: CustomEvent<string>) => {
    if (this.onboardingFlow && Capacitor.isNativePlatform()) void goToFlowStep(true, '/push');
    else void goToRecommendedPlan(this.onboardingFlow);
    reportAnswer(this.onboardingFlow, 'struggle', { help });
  };

  render() {
    // The keys travel as the answer, and the translations are for display.
    const struggles = {
      MOTIVATION_HELP: translate('MOTIVATION_HELP'),
      TIME_HELP: translate('TIME_HELP'),
      BORED_HELP: translate('BORED_HELP'),
      FAMILY_BEFORE_ME_HELP: translate('FAMILY_BEFORE_ME_HELP'),
      NO_HELP: translate('ALL_GOOD'),
    };
    return (
      <kv-question
        question={translate('WHAT_STRUGGLE')}
        picture="/assets/img/onboarding/help-{gender}.jpg"
        progress={1}
        backHref="/recommendation/activity-level"
      >
        <kv-profile-choices field="help" options={struggles} onAnswered={this.answered} />
      </kv-question>
    );
  }
}
