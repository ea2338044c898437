import { Component, Element, h, State } from '@stencil/core';
import { interestChoice, shownAnswers } from '../../../global/profile/answers';
import { translate } from '../../../global/translations/translate';
import type { UserProfile } from '../../../global/user-doc/user-doc';
import { whenMemberKnown } from '../../../stores/member';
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

  @State() stored?: UserProfile;

  private stopWaiting?: () => void;

  connectedCallback() {
    this.stopWaiting = whenMemberKnown(({ profile }) => (this.stored = profile));
  }

  disconnectedCallback() {
    this.stopWaiting?.();
  }

  render() {
    const { workoutInterest, stored } = this;
    const choice = interestChoice();
    return (
      <AnswerEditor
        page={this.el}
        stored={stored}
        title={translate('EDIT_WORKOUT_INTEREST')}
        question={translate('WORKOUT_INTEREST_QUESTION')}
        changes={{ workoutInterest }}
      >
        {stored &&
          renderAnswerButtons(
            choice,
            workoutInterest ?? shownAnswers(choice, stored.workoutInterest),
            (answers) => (this.workoutInterest = answers),
          )}
      </AnswerEditor>
    );
  }
}
