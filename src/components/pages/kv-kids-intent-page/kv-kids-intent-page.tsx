/*
 * Puts one question before the children's workouts. Each of the four answers leads to the same
 * collection; the choice itself only goes into the report.
 */
import { Component, h } from '@stencil/core';
import { reportAnswer } from '../../../global/onboarding/flow';
import { goTo } from '../../../global/routing/go-to';
import { translate } from '../../../global/translations/translate';
import { renderChoices } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** Asks who wants the children's workouts, for the analytics alone, and opens them. */
@Component({ tag: 'kv-kids-intent-page' })
export class KvKidsIntentPage {
  /**
   * The navigation is started but not awaited, so the answer is reported without waiting for the
   * next page.
   */
  private selectIntent = (intent: string) => {
    void goTo('/collections/kids-workouts');
    reportAnswer(true, 'kids_intent', { kids_intent: intent });
  };

  render() {
    // The keys are the same in every language, so reports stay comparable; only the labels are
    // translated.
    const intents = {
      teacher: translate('I_AM_TEACHER'),
      parent: translate('I_AM_PARENT'),
      student: translate('I_AM_STUDENT'),
      none: translate('NONE_ABOVE'),
    };
    return (
      <kv-question
        question={translate('TELL_MORE_ABOUT_YOU')}
        picture="/assets/img/kids.jpg"
        backHref="/onboarding/profile"
      >
        {renderChoices(intents, this.selectIntent)}
      </kv-question>
    );
  }
}
