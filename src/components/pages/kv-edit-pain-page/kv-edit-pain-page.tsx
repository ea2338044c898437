import { Component, Element, h, State } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import type { UserProfile } from '../../../global/user-doc/user-doc';
import { whenMemberKnown } from '../../../stores/member';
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

  @State() stored?: UserProfile;

  private stopWaiting?: () => void;

  connectedCallback() {
    this.stopWaiting = whenMemberKnown(({ profile }) => (this.stored = profile));
  }

  disconnectedCallback() {
    this.stopWaiting?.();
  }

  render() {
    const { painScale, stored } = this;
    return (
      <AnswerEditor
        page={this.el}
        stored={stored}
        title={translate('EDIT_PAIN')}
        question={translate('PAIN_QUESTION')}
        changes={{ painScale }}
      >
        {stored &&
          renderPainButtons(stored.injuryArea, painScale ?? stored.painScale ?? {}, (pain) => (this.painScale = pain))}
      </AnswerEditor>
    );
  }
}
