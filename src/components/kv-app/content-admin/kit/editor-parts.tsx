/** What the editors of workouts, exercises, studio workouts and meditations have beyond the base form. */
import { h } from '@stencil/core';
import type { ContentDocBase } from '../../../../global/content-administration/content-doc';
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
