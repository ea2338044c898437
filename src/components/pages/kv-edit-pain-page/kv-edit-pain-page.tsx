/*
 * Asks how much each injury hurts. The rows follow the stored injuries, and a changed scale is
 * kept as an edit for the shared editor.
 */
import { Component, Element, h, State } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import { renderPainButtons } from '../../shared/account/answer-buttons';
import { type AnswerEdit, AnswerEditor } from '../../shared/account/answer-editor';

/** Edits how much each of the member's injuries hurts. */
@Component({
  tag: 'kv-edit-pain-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/account/answer-buttons.css'],
})
export class KvEditPainPage {
  @Element() el!: HTMLElement;

  /**
   * Holds the changed scale with the stored answers; undefined before the first change.
   */
  @State() edit?: AnswerEdit;

  render() {
    // The scale is taken from the edit, then from the stored answers, then from an empty object
    // for a member who has never rated any pain.
    const { edit } = this;
    return (
      <AnswerEditor
        page={this.el}
        title={translate('EDIT_PAIN')}
        question={translate('PAIN_QUESTION')}
        edit={edit}
        renderAnswers={(stored) =>
          renderPainButtons(
            stored.injuryArea,
            edit?.answer.painScale ?? stored.painScale ?? {},
            (painScale) => (this.edit = { stored, answer: { painScale } }),
          )
        }
      />
    );
  }
}
