import { Component, Element, h, Prop, State } from '@stencil/core';
import { showErrorToast } from '../../../../global/toast/toast';
import { confirmAction } from '../../../../global/ui/alert';
import {
  getUiTranslationDoc,
  isStorableKey,
  type UiTranslationDoc,
} from '../../../../global/ui-texts/ui-translation-doc';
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

  private editor = new ContentEditor<UiTranslationDoc>(this, 'uiTranslations');

  /** The key that was typed last, as long as it is looked up. */
  @State() typedKey?: string;

  /** Resolves to whether the text has that key now. */
  private keyChange?: Promise<boolean>;

  /** With the text that was entered meanwhile: it is stored under the new key at once, and boxes ticked after it are not. */
  private entered?: UiTranslationDoc;

  componentWillLoad() {
    const { slug, uiTranslation } = this;
    if (slug) void this.editor.reads.once('text', () => getUiTranslationDoc(slug), this.open);
    else this.open(uiTranslation);
  }

  disconnectedCallback() {
    this.editor.end();
  }

  private open = (record?: UiTranslationDoc) => {
    const { id, ...fields } = record ?? {};
    this.editor.open({ record, isNew: !id || !Object.keys(fields).length });
  };

  private changeKey = (typed: string) => {
    const id = typed.trim();
    const change: Promise<boolean> = this.moveTo(id, () => this.keyChange === change).finally(() => {
      if (this.keyChange === change) this.keyChange = this.typedKey = undefined;
    });
    this.keyChange = change;
    this.typedKey = id;
    this.entered = undefined;
  };

  /** Another key is another document, which begins as a copy. The former one stays as it is stored. */
  private async moveTo(id: string, isTypedLast: () => boolean): Promise<boolean> {
    const { editor } = this;
    const copied = editor.doc;
    if (id === copied?.id) return editor.save();
    const found = await getUiTranslationDoc(id).catch(
      () => void showErrorToast('Could not check whether this key has a text'),
    );
    if (!found || !isTypedLast()) return false;
    // Whoever has cancelled isn't asked, and replaces nothing.
    if (found.translation !== undefined && (editor.isClosed || !(await mayReplace(found)))) {
      // The question gives the focus back to the field, which would go on showing the key that wasn't taken.
      setTimeout(finishTyping);
      return false;
    }
    editor.end();
    this.editor = new ContentEditor(this, 'uiTranslations');
    const record = { ...(this.entered ?? copied), id };
    this.editor.open({ record, isNew: true });
    const isSaved = this.editor.save();
    // What was changed since waits for its own save.
    this.editor.set({ ...editor.doc, id }, record);
    followSlug('uiTranslations', copied?.id, id);
    return isSaved.finally(() => this.el.isConnected || this.editor.end());
  }

  /** Without a key the text waits for one. What was typed for a key that isn't taken is not stored under the former one. */
  private changeText = async (typed: string) => {
    const { editor, typedKey } = this;
    editor.set({ translation: typed.trim() });
    if (typedKey !== undefined && typedKey !== editor.doc?.id) this.entered = editor.doc;
    else if (editor.doc?.id) await editor.save();
  };

  private saveAndClose = submitting(async () => {
    if (this.keyChange && !(await this.keyChange)) return;
    await (this.editor.doc?.id ? this.editor.saveAndClose() : showErrorToast(KEY_NEEDED));
  });

  /** The text of the key that stands in the form, not of the former one. */
  private remove = async () => {
    if (this.keyChange && !(await this.keyChange)) return;
    await deleteUnpublished(this.editor);
  };

  private tick = (fields: UiTranslationDoc) => this.editor.set(fields);

  render() {
    const key = this.typedKey ?? this.editor.doc?.id;
    return renderEditor(this.editor, { title: 'Translation Details', onSave: this.saveAndClose }, (doc) => [
      <FormSection>
        {doc.id && <translate-edit-item dataType="uiTranslations" docId={key} />}
        <TextRow label="Translation Key" isChecked value={key} objectTo={objectToKey} onChange={this.changeKey} />
        <TextRow label="English Translation" isChecked value={doc.translation} onChange={this.changeText} />
      </FormSection>,
      <EnvironmentSection doc={doc} onChange={this.tick} />,
      <CustomerSection doc={doc} onChange={this.tick} />,
      renderDeleteUnpublishedSection(this.editor, this.remove),
    ]);
  }
}
