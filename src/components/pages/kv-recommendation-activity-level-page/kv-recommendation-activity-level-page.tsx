/*
 * Puts the question of the activity level and leads on to the interest step, either by a choice or
 * by the button. Both ways pass on whether this is the first run; only a choice is reported as an
 * answer.
 */
import { Component, h, Prop } from '@stencil/core';
import { flowPath, goToInterestStep, reportAnswer } from '../../../global/onboarding/flow';
import { getLevelDescriptions } from '../../../global/profile/profile-options';
import { translate } from '../../../global/translations/translate';
import { nextAction } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** Asks how much the member exercises. */
@Component({ tag: 'kv-recommendation-activity-level-page' })
export class KvRecommendationActivityLevelPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  /**
   * Does not wait for the move before it reports. Nothing is written to the profile here: the
   * choice arrives as the event's detail and goes into the report.
   */
  private answered = ({ detail: activityLevel }: CustomEvent<string>) => {
    void goToInterestStep(this.onboardingFlow);
    reportAnswer(this.onboardingFlow, 'activity_level', { activityLevel });
  };

  render() {
    return (
      <kv-question
        question={translate('WHAT_ACTIVITY_LEVEL')}
        picture="/assets/img/onboarding/activity-{gender}.jpg"
        progress={2 / 8}
        backHref={flowPath(this.onboardingFlow, '/primary')}
        viewedEvent="viewed_rec_activity_page"
        actions={[nextAction(() => goToInterestStep(this.onboardingFlow))]}
      >
        <kv-profile-choices field="activityLevel" options={getLevelDescriptions()} onAnswered={this.answered} />
      </kv-question>
    );
  }
}
