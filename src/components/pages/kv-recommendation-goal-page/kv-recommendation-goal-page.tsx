/*
 * Draws the goal step from a fixed list of keys, each shown with its translated label. A tapped
 * choice starts the move to the activity level step, and the chosen key is then reported for the
 * analytics.
 */
import { Component, h, Prop } from '@stencil/core';
import { goToFlowStep, reportAnswer } from '../../../global/onboarding/flow';
import { goalLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';

/**
 * The keys double as answer values, and their order is the order in which the options are built.
 */
const GOALS = ['GOAL_HEALTH', 'GOAL_LOSE', 'GOAL_BUILD', 'GOAL_FLEXIBILITY', 'GOAL_INJURY'];

/** Asks for the member's goal. Only its address leads here. */
@Component({ tag: 'kv-recommendation-goal-page' })
export class KvRecommendationGoalPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  private answered = ({ detail: goal }: CustomEvent<string>) => {
    void goToFlowStep(true, '/activity-level');
    reportAnswer(this.onboardingFlow, 'goal', { goal });
  };

  render() {
    // A key without a label is shown as it is, so no option ends up blank.
    const goals = Object.fromEntries(GOALS.map((goal) => [goal, goalLabel(goal) ?? goal]));
    return (
      <kv-question
        question={translate('WHAT_GOALS')}
        picture="/assets/img/onboarding/goal-{gender}.jpg"
        progress={1 / 8}
        backHref="/onboarding/profile"
        viewedEvent="viewed_rec_goal_page"
      >
        <kv-profile-choices field="goal" options={goals} onAnswered={this.answered} />
      </kv-question>
    );
  }
}
