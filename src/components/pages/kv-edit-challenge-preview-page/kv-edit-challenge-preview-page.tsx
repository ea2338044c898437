import { Component, h, Prop } from '@stencil/core';
import { goToFlowStep, reportAnswer } from '../../../global/onboarding/flow';
import { getLevelDescriptions } from '../../../global/profile/profile-options';
import { translate } from '../../../global/translations/translate';

/** The question about the activity level as the portal routes it. No page links here. */
@Component({ tag: 'kv-edit-challenge-preview-page' })
export class KvEditChallengePreviewPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  private answered = ({ detail: activityLevel }: CustomEvent<string>) => {
    void goToFlowStep(this.onboardingFlow, '/age');
    reportAnswer(this.onboardingFlow, 'activity_level', { activityLevel });
  };

  render() {
    return (
      <kv-question
        question={translate('WHAT_ACTIVITY_LEVEL')}
        picture="/assets/img/onboarding/activity-{gender}.jpg"
        progress={1 / 6}
        backHref="/recommendation/primary"
        viewedEvent="viewed_rec_activity_page"
      >
        <kv-profile-choices field="activityLevel" options={getLevelDescriptions()} onAnswered={this.answered} />
      </kv-question>
    );
  }
}
