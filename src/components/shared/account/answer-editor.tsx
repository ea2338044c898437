import { type FunctionalComponent, h } from '@stencil/core';
import { leavePage } from '../../../global/pages/leave-page';
import type { UserProfile } from '../../../global/user-doc/user-doc';
import { updateUserProfile } from '../../../global/user-doc/user-doc-writes';
import { renderEditorHeader } from '../inputs/form/form';

interface AnswerEditorProps {
  page: HTMLElement;
  title: string;
  question: string;
  /** Draws the buttons, once the member's record has come. */
  renderAnswers: (stored: UserProfile) => unknown;
  /** What saving writes; a field that is unset stays as it is stored. */
  changes: Partial<UserProfile>;
}

/** The frame of a modal's page that edits one answer of the profile. Both its buttons lead to the whole profile. */
export const AnswerEditor: FunctionalComponent<AnswerEditorProps> = ({ page, ...editor }) => {
  // In this page's place: leaving the profile then closes the modal instead of coming back here.
  const leave = () =>
    page.closest('ion-nav')?.setRoot('kv-edit-profile-page', null, { skipIfBusy: true }) ?? leavePage(page);
  const save = () => {
    void updateUserProfile(editor.changes);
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
