/*
 * Asks where the member is injured and keeps the choice as an edit until the shared editor deals
 * with it. The editor supplies the stored answers, the buttons show them or the edit, and each
 * change replaces the edit.
 */
import { Component, Element, h, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { injuryChoice, shownAnswers } from '../../../global/profile/answers';
import { translate } from '../../../global/translations/translate';
import { renderAnswerButtons } from '../../shared/account/answer-buttons';
import { type AnswerEdit, AnswerEditor } from '../../shared/account/answer-editor';

/** Edits where the member is injured. */
@Component({
  tag: 'kv-edit-injuries-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/account/answer-buttons.css'],
})
export class KvEditInjuriesPage {
  @Element() el!: HTMLElement;

  /**
   * Undefined until the first change. It then holds the new answer next to the stored one it
   * started from.
   */
  @State() edit?: AnswerEdit;

  componentDidLoad() {
    void trackEvent('viewed_rec_injuries_page');
  }

  render() {
    const { edit } = this;
    // The edit wins over the stored answer. Since ?? passes over just null and undefined, an
    // emptied selection stays empty and the stored injuries don't come back.
    const choice = injuryChoice();
    return (
      <AnswerEditor
        page={this.el}
        title={translate('EDIT_INJURIES')}
        question={translate('INJURIES_QUESTION')}
        edit={edit}
        renderAnswers={(stored) =>
          renderAnswerButtons(
            choice,
            edit?.answer.injuryArea ?? shownAnswers(choice, stored.injuryArea),
            (injuryArea) => (this.edit = { stored, answer: { injuryArea } }),
          )
        }
      />
    );
  }
}
