/*
 * Asks which workouts interest the member. The shared editor hands in the stored answers, the
 * buttons draw them until something is chosen, and from then on the local edit is drawn and given
 * back to the editor.
 */
import { Component, Element, h, State } from '@stencil/core';
import { interestChoice, shownAnswers } from '../../../global/profile/answers';
import { translate } from '../../../global/translations/translate';
import { renderAnswerButtons } from '../../shared/account/answer-buttons';
import { type AnswerEdit, AnswerEditor } from '../../shared/account/answer-editor';

/** Edits which workouts the member is interested in. */
@Component({
  tag: 'kv-edit-interest-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/account/answer-buttons.css'],
})
export class KvEditInterestPage {
  @Element() el!: HTMLElement;

  /**
   * Stays undefined while nothing has been changed, which lets the buttons fall back on the stored
   * answer.
   */
  @State() edit?: AnswerEdit;

  render() {
    const { edit } = this;
    // The same choice is used for the buttons and for shownAnswers, so the selected answers fit
    // the options on offer.
    const choice = interestChoice();
    return (
      <AnswerEditor
        page={this.el}
        title={translate('EDIT_WORKOUT_INTEREST')}
        question={translate('WORKOUT_INTEREST_QUESTION')}
        edit={edit}
        renderAnswers={(stored) =>
          renderAnswerButtons(
            choice,
            edit?.answer.workoutInterest ?? shownAnswers(choice, stored.workoutInterest),
            (workoutInterest) => (this.edit = { stored, answer: { workoutInterest } }),
          )
        }
      />
    );
  }
}
