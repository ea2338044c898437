/** What several editors have beyond the base form. */
import { h } from '@stencil/core';
import type { ContentDocBase } from '../../../../global/content-administration/content-doc';
import { translate } from '../../../../global/translations/translate';
import { confirmAction } from '../../../../global/ui/alert';
import type { ContentEditor } from './content-editor';
import { FormSection } from './fields';

/** For `acceptsSlug`, in the editors that take a slug as it was typed. */
export const SLUG_IN_USE = 'Please use a unique or unpublish from alpha, beta, prod, etc, not saving';

/** Translations lie beneath the document, so it must have been saved. */
export const renderTranslationsSection = <Doc extends ContentDocBase>({ doc, dataType }: ContentEditor<Doc>) => (
  <FormSection title="Translations">
    {doc?.id ? (
      <translate-edit-item dataType={dataType} docId={doc.id} slug={doc.slug} />
    ) : (
      <ion-item>
        <ion-label class="kv-quiet">Available once this has been saved.</ion-label>
      </ion-item>
    )}
  </FormSection>
);

/** For a select that shows its values as they are stored. */
export const asOptions = <Value,>(values: readonly Value[]) => values.map((value) => [value, String(value)] as const);

/** The place of a picture that is named after the slug, as soon as there is one. */
export const renderImageSection = (title: string, folder: string, slug?: string) => (
  <section key={title} class="kv-form-section">
    <h2>{title}</h2>
    {slug ? (
      <upload-image-to-gcs gcsAddress={`${folder}/${slug}.jpg`} />
    ) : (
      <p class="kv-quiet">A picture can be uploaded once there is a slug.</p>
    )}
  </section>
);

/** For the toolbar of an editor whose items can also come as a table. */
export const renderAddMultipleButton = (open: () => unknown) => <ion-button onClick={open}>ADD MULTIPLE</ion-button>;

/** Deletes the item, published or not, after a question that names its language. */
export function renderDeleteButton<Doc extends ContentDocBase & { name?: string; language?: string }>(
  editor: ContentEditor<Doc>,
  warning?: string,
) {
  const confirmDelete = async () => {
    const header = `Really delete ${editor.doc?.name ?? ''} (${translate(editor.doc?.language ?? 'en')})?`;
    const question = { header, message: warning, confirm: translate('OK'), isDestructive: true };
    if (await confirmAction(question)) await editor.deleteAndClose();
  };
  return (
    <ion-button key="delete" expand="block" fill="outline" color="danger" onClick={confirmDelete}>
      {translate('DELETE')}
    </ion-button>
  );
}
