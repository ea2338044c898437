/*
 * Lets staff see which card a set of answers leads to. Each choice replaces the state object, and
 * render then asks getRecommendedCardOptions afresh with all the answers, so the card follows
 * every choice without a button to press.
 */
import { Component, h, State } from '@stencil/core';
import { getAllCollections } from '../../../../global/catalogue/selectors';
import { getRecommendedCardOptions } from '../../../../global/recommendations/recommended-card';
import { FormSection } from '../../../shared/inputs/form/form';
import { renderToolPage } from '../tool-page';
import { type Answer, AnswerField, type OnboardingChoices, renderOnboardingChoices } from './tester-fields';

/**
 * Null stands for a question that has no answer.
 */
interface CardAnswers extends OnboardingChoices {
  homeDisplayCardChoice: Answer;
  recommendedLevel: Answer;
  recommendedGoal: Answer;
}

/** Draws the home page's recommended card for made-up answers. */
@Component({
  tag: 'kv-test-recommended-collection-page',
  styleUrls: ['../../../shared/inputs/form/form.css', 'testers.css'],
})
export class KvTestRecommendedCollectionPage {
  @State() answers: CardAnswers = {
    onboardingChoice: null,
    onboardingChoiceSecondary: null,
    homeDisplayCardChoice: null,
    recommendedLevel: null,
    recommendedGoal: null,
  };

  /**
   * Takes just what changed and keeps the rest. It is an arrow function because
   * renderOnboardingChoices gets it as a bare callback.
   */
  private answer = (change: Partial<CardAnswers>) => {
    this.answers = { ...this.answers, ...change };
  };

  /**
   * Null comes first among the choices, so an answer can be taken back. The field is the key for
   * both reading and writing the state.
   */
  private renderQuestion(label: string, field: keyof CardAnswers, choices: string[]) {
    return (
      <AnswerField<Answer>
        label={label}
        choices={[[null, ...choices]]}
        value={this.answers[field]}
        onChange={(value) => this.answer({ [field]: value })}
      />
    );
  }

  render() {
    // These answers go to the recommendation twice, spread at the top level and whole under
    // account, so a lookup in either place finds them.
    const { answers } = this;
    return renderToolPage('Test Recommendation', [
      <FormSection>
        {renderOnboardingChoices(answers, this.answer)}
        {this.renderQuestion('Home Card Choice', 'homeDisplayCardChoice', [
          'my-plan',
          'daily-workouts',
          'pinned-collection',
          'other-recommendation',
        ])}
        {this.renderQuestion('Level', 'recommendedLevel', ['beginner', 'intermediate', 'advanced'])}
        {this.renderQuestion('Goal (old onboarding)', 'recommendedGoal', ['leaner', 'fitter', 'stronger', 'custom'])}
      </FormSection>,
      // Empty where the content lacks it. Members are shown something else then.
      <kv-recommended-card
        options={getRecommendedCardOptions(getAllCollections(), { ...answers, account: answers }) ?? {}}
      />,
    ]);
  }
}
