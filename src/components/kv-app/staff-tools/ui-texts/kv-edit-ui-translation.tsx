import { Component, Element, forceUpdate, h, Prop } from '@stencil/core';
import { showErrorToast } from '../../../../global/toast/toast';
import { confirmAction } from '../../../../global/ui/alert';
import {
  getUiTranslationDoc,
  isStorableKey,
  type UiTranslationDoc,
} from '../../../../global/ui-texts/ui-translation-doc';
import { submitting } from '../../../shared/inputs/form/form';
import { CustomerSection, EnvironmentSection, renderDeleteUnpublishedSection } from '../../content-admin/kit/base-form';
import { ContentEditor } from '../../content-admin/kit/content-editor';
import { renderEditor } from '../../content-admin/kit/editor-page';
import { FormSection, TextRow } from '../../content-admin/kit/fields';

const KEY_NEEDED = 'Please enter a key without "/", not saving';

/** Whether the key is free, or staff want this text in place of the one that it has. Whoever has cancelled isn't asked. */
async function mayReplace(key: string, editor: ContentEditor<UiTranslationDoc>): Promise<boolean> {
  const { translation } = (await getUiTranslationDoc(key)) ?? {};
  if (translation === undefined) return true;
  if (editor.isClosed) return false;
  return confirmAction({
    header: `${key} has a text already`,
    message: `Replace "${translation}" with the text of this editor, with its environments and customers?`,
    confirm: 'Replace',
    isDestructive: true,
  });
}

/** One UI text. Its key and text are saved as soon as they are entered, the boxes with the next save. */
@Component({ tag: 'kv-edit-ui-translation', styleUrl: '../../content-admin/kit/editor.css' })
export class KvEditUiTranslation {
  @Element() el!: HTMLElement;

  /** From the list: a stored text, only the key of one to translate, or a new record without a key. */
  @Prop() uiTranslation?: UiTranslationDoc;

  /** The key, from the address. */
  @Prop() slug?: string;

  private editor = new ContentEditor<UiTranslationDoc>(this, 'uiTranslations');

  /** Resolves to whether the text has the key that was typed. */
  private keyChange?: Promise<boolean>;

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
    const change = this.moveTo(typed.trim());
    this.keyChange = change;
    void change.finally(() => {
      if (this.keyChange === change) this.keyChange = undefined;
    });
  };

  /** Another key is another document, which begins as a copy. The former one stays as it is stored. */
  private async moveTo(id: string): Promise<boolean> {
    if (id === this.editor.doc?.id) return true;
    if (!isStorableKey(id)) {
      void showErrorToast(KEY_NEEDED);
      return false;
    }
    const mayBegin = await mayReplace(id, this.editor).catch(() =>
      showErrorToast('Could not check whether this key has a text'),
    );
    const { doc } = this.editor;
    if (!mayBegin) {
      // The field shows the former key again.
      forceUpdate(this);
      return false;
    }
    this.editor.end();
    this.editor = new ContentEditor(this, 'uiTranslations');
    this.editor.open({ record: { ...doc, id }, isNew: true });
    return this.editor.save();
  }

  /** Without a key the text waits for one. */
  private changeText = (typed: string) => {
    const { commit, doc, set } = this.editor;
    (doc?.id ? commit : set)({ translation: typed.trim() });
  };

  /** A key that was typed last is still being looked up. */
  private saveAndClose = submitting(async () => {
    if (this.keyChange && !(await this.keyChange)) return;
    await (this.editor.doc?.id ? this.editor.saveAndClose() : showErrorToast(KEY_NEEDED));
  });

  private tick = (fields: UiTranslationDoc) => this.editor.set(fields);

  render() {
    return renderEditor(this.editor, { title: 'Translation Details', onSave: this.saveAndClose }, (doc) => [
      <FormSection>
        {doc.id && <translate-edit-item dataType="uiTranslations" docId={doc.id} />}
        <TextRow label="Translation Key" isChecked value={doc.id} onChange={this.changeKey} />
        <TextRow label="English Translation" isChecked value={doc.translation} onChange={this.changeText} />
      </FormSection>,
      <EnvironmentSection doc={doc} onChange={this.tick} />,
      <CustomerSection doc={doc} onChange={this.tick} />,
      renderDeleteUnpublishedSection(this.editor),
    ]);
  }
}
