/*
 * Draws the help question with five translated choices. A tapped choice starts the move to the
 * recommended plan and is then reported under the step name help. The page keeps no state and does
 * no saving itself; the field name is handed to the choices element.
 */
import { Component, h, Prop } from '@stencil/core';
import { goToRecommendedPlan, reportAnswer } from '../../../global/onboarding/flow';
import { translate } from '../../../global/translations/translate';

/** Asks what would help the member. It has no route at present. */
@Component({ tag: 'kv-recommendation-help-page' })
export class KvRecommendationHelpPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  /**
   * The move is not awaited, so the report goes out without waiting for the plan page to open.
   */
  private answered = ({ detail: help }: CustomEvent<string>) => {
    void goToRecommendedPlan(this.onboardingFlow);
    reportAnswer(this.onboardingFlow, 'help', { help });
  };

  render() {
    // The keys are the values that arrive as the event's detail, so renaming one changes what is
    // reported.
    const helps = {
      HABITS_HELP: translate('HABITS_HELP'),
      TRAINER_HELP: translate('TRAINER_HELP'),
      ACCOUNTABILITY_HELP: translate('ACCOUNTABILITY_HELP'),
      SUPPORT_HELP: translate('SUPPORT_HELP'),
      NO_HELP: translate('ALL_GOOD'),
    };
    return (
      <kv-question
        question={translate('WHAT_CAN_KAVORA_HELP')}
        picture="/assets/img/onboarding/help-{gender}.jpg"
        progress={1}
        backHref="/recommendation/activity-level"
      >
        <kv-profile-choices field="help" options={helps} onAnswered={this.answered} />
      </kv-question>
    );
  }
}
