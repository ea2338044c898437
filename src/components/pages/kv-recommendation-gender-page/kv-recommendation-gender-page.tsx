/*
 * Draws the gender step as one question with ready-made choices. A tapped choice comes back
 * through onAnswered, which starts the move to the following step and then reports the answer,
 * while the next button makes the same move without a report. The page holds no state of its own
 * and reads the profile from the store when it has to choose the step.
 */
import { Component, h, Prop } from '@stencil/core';
import { flowPath, goToFlowStep, reportAnswer, stepAfterGender } from '../../../global/onboarding/flow';
import { getGenderOptions } from '../../../global/profile/profile';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';
import { nextAction } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** Asks for the member's gender. */
@Component({ tag: 'kv-recommendation-gender-page' })
export class KvRecommendationGenderPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  /**
   * Reads the store at the moment of the tap, so the step is chosen from the profile as it is
   * then. Without a state yet, an empty profile decides.
   */
  private next = () => goToFlowStep(this.onboardingFlow, stepAfterGender(appStore.getState()?.user.profile ?? {}));

  private answered = ({ detail: gender }: CustomEvent<string>) => {
    void this.next();
    reportAnswer(this.onboardingFlow, 'gender', { gender });
  };

  render() {
    return (
      <kv-question
        question={translate('WHATS_YOUR_GENDER')}
        picture="/assets/img/onboarding/gender.jpg"
        plainPicture
        progress={6 / 8}
        backHref={flowPath(this.onboardingFlow, '/pain')}
        viewedEvent="viewed_rec_gender_page"
        actions={[nextAction(this.next)]}
      >
        <kv-profile-choices field="gender" options={getGenderOptions()} onAnswered={this.answered} />
      </kv-question>
    );
  }
}
