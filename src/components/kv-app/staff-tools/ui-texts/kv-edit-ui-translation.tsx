import { Component, Element, h, Prop } from '@stencil/core';
import { showErrorToast } from '../../../../global/toast/toast';
import { confirmAction } from '../../../../global/ui/alert';
import { whileLoading } from '../../../../global/ui/loading';
import {
  getUiTranslationDoc,
  isStorableKey,
  type UiTranslationDoc,
} from '../../../../global/ui-texts/ui-translation-doc';
import { sleep } from '../../../../global/utils/sleep';
import { finishTyping } from '../../../shared/inputs/form/finish-typing';
import { submitting } from '../../../shared/inputs/form/form';
import {
  CustomerSection,
  deleteUnpublished,
  EnvironmentSection,
  renderDeleteUnpublishedSection,
} from '../../content-admin/kit/base-form';
import { ContentEditor } from '../../content-admin/kit/content-editor';
import { renderEditor } from '../../content-admin/kit/editor-page';
import { FormSection, TextRow } from '../../content-admin/kit/fields';
import { followSlug } from '../../content-admin/kit/open-editor';

const KEY_NEEDED = 'Please enter a key without "/", not saving';

const objectToKey = (typed: string) => (isStorableKey(typed.trim()) ? undefined : KEY_NEEDED);

/** By then the tap that took the focus out of the field has reached its button. */
const TAP_MS = 300;

/** A slow answer covers the form. Typing goes on under the cover: the next field has the focus by then. */
async function lookUp(key: string): Promise<UiTranslationDoc | undefined> {
  try {
    const answer = getUiTranslationDoc(key);
    return (
      (await Promise.race([answer, sleep(TAP_MS)])) ?? (await whileLoading(() => answer, { keyboardClose: false }))
    );
  } catch {
    void showErrorToast('Could not check whether this key has a text');
    return undefined;
  }
}

const mayReplace = ({ id, translation }: UiTranslationDoc): Promise<boolean> =>
  confirmAction({
    header: `${id} has a text already`,
    message: `Replace "${translation}" with the text of this editor, with its environments and customers?`,
    confirm: 'Replace',
    isDestructive: true,
  });

/** One UI text. Its key and text are saved as soon as they are entered, the boxes with the next save. */
@Component({ tag: 'kv-edit-ui-translation', styleUrl: '../../content-admin/kit/editor.css' })
export class KvEditUiTranslation {
  @Element() el!: HTMLElement;

  /** From the list: a stored text, only the key of one to translate, or a new record without a key. */
  @Prop() uiTranslation?: UiTranslationDoc;

  /** The key, from the address. */
  @Prop() slug?: string;

  private editor = this.newEditor();

  /** While a typed key is looked up, what comes next waits. Resolves to whether the text has that key now. */
  private keyChange?: Promise<boolean>;

  componentWillLoad() {
    const { uiTranslation, slug = uiTranslation?.id } = this;
    // Somebody else may have begun the text of a key that had none when the list was drawn.
    const isBegun = !slug || Object.keys(uiTranslation ?? {}).length > 1;
    this.editor.open(isBegun ? { record: uiTranslation } : { slug });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  private newEditor() {
    return new ContentEditor<UiTranslationDoc>(this, 'uiTranslations', { find: getUiTranslationDoc });
  }

  private changeKey = (typed: string) => {
    const change: Promise<boolean> = this.moveTo(typed.trim(), this.keyChange).finally(() => {
      if (this.keyChange === change) this.keyChange = undefined;
    });
    this.keyChange = change;
  };

  /** Another key is another document, which takes over what the form holds. The former one stays as it is stored. */
  private async moveTo(id: string, earlier?: Promise<boolean>): Promise<boolean> {
    await earlier;
    const former = this.editor;
    if (id === former.doc?.id) return true;
    const found = await lookUp(id);
    if (!found) return false;
    // Whoever has cancelled isn't asked, and replaces nothing.
    if (found.translation !== undefined && (former.isClosed || !(await mayReplace(found)))) {
      // The question gives the focus back to the field, which would go on showing the key that wasn't taken.
      setTimeout(finishTyping);
      return false;
    }
    former.end();
    this.editor = this.newEditor();
    this.editor.open({ record: found });
    this.editor.set({ ...former.doc, id });
    followSlug('uiTranslations', former.doc?.id, id);
    return this.editor.save().finally(() => this.el.isConnected || this.editor.end());
  }

  /** Without a key the text waits for one. What was typed for a key that isn't taken is not stored under the former one. */
  private changeText = async (typed: string) => {
    this.editor.set({ translation: typed.trim() });
    if ((await this.keyChange) !== false && this.editor.doc?.id) await this.editor.save();
  };

  private saveAndClose = submitting(async () => {
    if ((await this.keyChange) === false) return;
    await (this.editor.doc?.id ? this.editor.saveAndClose() : showErrorToast(KEY_NEEDED));
  });

  /** The text of the key that stands in the form, not of the former one. */
  private remove = async () => {
    if ((await this.keyChange) !== false) await deleteUnpublished(this.editor);
  };

  render() {
    const { editor } = this;
    const tick = (fields: UiTranslationDoc) => editor.set(fields);
    return renderEditor(editor, { title: 'Translation Details', onSave: this.saveAndClose }, (doc) => [
      <FormSection>
        {doc.id && <translate-edit-item dataType="uiTranslations" docId={doc.id} settled={() => this.keyChange} />}
        <TextRow label="Translation Key" isChecked value={doc.id} objectTo={objectToKey} onChange={this.changeKey} />
        <TextRow label="English Translation" isChecked value={doc.translation} onChange={this.changeText} />
      </FormSection>,
      <EnvironmentSection doc={doc} onChange={tick} />,
      <CustomerSection doc={doc} onChange={tick} />,
      renderDeleteUnpublishedSection(editor, this.remove),
    ]);
  }
}
