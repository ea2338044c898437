import { Component, Element, h, State } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import { renderPainButtons } from '../../shared/account/answer-buttons';
import { AnswerEditor } from '../../shared/account/answer-editor';

/** Edits how much each of the member's injuries hurts. */
@Component({
  tag: 'kv-edit-pain-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/account/answer-buttons.css'],
})
export class KvEditPainPage {
  @Element() el!: HTMLElement;

  /** Unset until the first tap. */
  @State() painScale?: Record<string, number>;

  render() {
    const { painScale } = this;
    return (
      <AnswerEditor
        page={this.el}
        title={translate('EDIT_PAIN')}
        question={translate('PAIN_QUESTION')}
        changes={{ painScale }}
        renderAnswers={(stored) =>
          renderPainButtons(stored.injuryArea, painScale ?? stored.painScale ?? {}, (pain) => (this.painScale = pain))
        }
      />
    );
  }
}
