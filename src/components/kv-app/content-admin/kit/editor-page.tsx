import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { finishTypingAround } from '../../../shared/inputs/form/finish-typing';
import type { ContentEditor } from './content-editor';
import { renderAwaitedRows } from './list-parts';
import { renderStaffHeader } from './staff-header';

interface EditorFrame<Doc> {
  title: string;
  /** What is stored at once and what waits for "Save", where both occur. */
  hint?: string;
  /** Further buttons, between those that cancel and save. */
  buttons?: unknown;
  /** Whether the document is complete. */
  canSave?: (doc: Readonly<Doc>) => boolean;
  /** In place of `saveAndClose`, for an editor that checks or adds something first. */
  onSave?: () => unknown;
}

/** An editor's whole page: its header, and its form once the document is there. The styles are in editor.css. */
export function renderEditor<Doc extends object>(
  editor: ContentEditor<Doc>,
  { title, hint, buttons, canSave = () => true, onSave = editor.saveAndClose }: EditorFrame<Doc>,
  renderForm: (doc: Readonly<Doc>) => unknown,
) {
  const { doc } = editor;
  const save = (event: Event) => {
    if (finishTypingAround(event) && editor.doc && canSave(editor.doc)) onSave();
  };
  // What is missing may be in the field that somebody is in, and counts once that is left.
  const isOff = !doc || !(editor.isBeingTyped || canSave(doc));
  return [
    renderStaffHeader(title, editor.listPath, [
      <ion-button onClick={editor.close}>{translate('CANCEL')}</ion-button>,
      doc && buttons,
      <ion-button key="save" color="primary" disabled={isOff || editor.isSaving} onClick={save}>
        {editor.isSaving && <ion-spinner slot="start" aria-hidden="true" />}
        {translate('SAVE')}
      </ion-button>,
    ]),
    <ion-content>
      {doc ? (
        <div
          key="form"
          class="kv-form kv-editor"
          onInput={() => editor.setBeingTyped(true)}
          onFocusout={() => editor.setBeingTyped(false)}
        >
          {hint && <p class="kv-quiet">{hint}</p>}
          {renderForm(doc)}
        </div>
      ) : (
        renderAwaitedRows(editor.reads)
      )}
    </ion-content>,
  ];
}
