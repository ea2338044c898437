import { type FunctionalComponent, h } from '@stencil/core';
import { leavePage } from '../../../global/pages/leave-page';
import { saveProfileEdits } from '../../../global/profile/profile-edits';
import type { UserProfile } from '../../../global/user-doc/user-doc';
import { renderEditorHeader } from '../inputs/form/form';

export interface AnswerEdit {
  /** The profile that the member answered to. */
  stored: UserProfile;
  answer: Partial<UserProfile>;
}

interface AnswerEditorProps {
  page: HTMLElement;
  title: string;
  question: string;
  /** Draws the buttons, once the member's record has come. */
  renderAnswers: (stored: UserProfile) => unknown;
  /** Unset until the first tap: saving then writes nothing. */
  edit?: AnswerEdit;
}

/** The frame of a modal's page that edits one answer of the profile. Both its buttons lead to the whole profile. */
export const AnswerEditor: FunctionalComponent<AnswerEditorProps> = ({ page, ...editor }) => {
  // In this page's place: leaving the profile then closes the modal instead of coming back here.
  const leave = () =>
    page.closest('ion-nav')?.setRoot('kv-edit-profile-page', null, { skipIfBusy: true }) ?? leavePage(page);
  const save = () => {
    if (editor.edit) void saveProfileEdits(editor.edit.stored, editor.edit.answer);
    void leave();
  };
  return [
    renderEditorHeader(editor.title, leave, save),
    <ion-content>
      <main class="kv-form">
        <h2 class="kv-section-title">{editor.question}</h2>
        <kv-answers renderAnswers={editor.renderAnswers} />
      </main>
    </ion-content>,
  ];
};
