import { Component, Element, h, State } from '@stencil/core';
import { interestChoice, shownAnswers } from '../../../global/profile/answers';
import { translate } from '../../../global/translations/translate';
import { renderAnswerButtons } from '../../shared/account/answer-buttons';
import { AnswerEditor } from '../../shared/account/answer-editor';

/** Edits which workouts the member is interested in. */
@Component({
  tag: 'kv-edit-interest-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/account/answer-buttons.css'],
})
export class KvEditInterestPage {
  @Element() el!: HTMLElement;

  /** Unset until the first tap. */
  @State() workoutInterest?: string[];

  render() {
    const { workoutInterest } = this;
    const choice = interestChoice();
    return (
      <AnswerEditor
        page={this.el}
        title={translate('EDIT_WORKOUT_INTEREST')}
        question={translate('WORKOUT_INTEREST_QUESTION')}
        changes={{ workoutInterest }}
        renderAnswers={(stored) =>
          renderAnswerButtons(
            choice,
            workoutInterest ?? shownAnswers(choice, stored.workoutInterest),
            (answers) => (this.workoutInterest = answers),
          )
        }
      />
    );
  }
}
