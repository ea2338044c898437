/** The sections that the editors of all content share. They show a document and report changes; the editor decides. */
import { type FunctionalComponent, h } from '@stencil/core';
import {
  CONTENT_TYPE_LABELS,
  type ContentDocBase,
  isPublished,
} from '../../../../global/content-administration/content-doc';
import { getFirestoreDoc } from '../../../../global/content-administration/content-docs';
import {
  DEPLOY_ENVIRONMENTS,
  ENV_FLAG_BY_ENV,
  ENV_LABEL_BY_ENV,
} from '../../../../global/content-administration/environments';
import { showErrorToast } from '../../../../global/toast/toast';
import { translate } from '../../../../global/translations/translate';
import { contentCustomerKeys } from '../../../../packages/kv-api';
import type { ContentEditor } from './content-editor';
import { FormSection, MomentRow, RowGroup, TextRow, TickRow } from './fields';

interface SectionProps {
  doc: ContentDocBase;
  /** Hears the one field that changed, such as `{ slug: 'leg-day' }`. */
  onChange: (fields: ContentDocBase) => void;
}

/** Name, slug and descriptions, for a `FormSection`. */
export const NameRows: FunctionalComponent<SectionProps> = ({ doc, onChange }) => [
  <TextRow label={translate('NAME')} value={doc.name} onChange={(name) => onChange({ name: name.trim() })} />,
  <TextRow label="Slug" isChecked value={doc.slug} onChange={(slug) => onChange({ slug: slug.trim() })} />,
  <TextRow
    label={translate('DESCRIPTION')}
    rows={3}
    value={doc.description}
    onChange={(description) => onChange({ description })}
  />,
  <TextRow
    label="Short description"
    rows={1}
    value={doc.shortDescription}
    onChange={(shortDescription) => onChange({ shortDescription })}
  />,
];

export const ReleaseDateRow: FunctionalComponent<SectionProps> = ({ doc, onChange }) => (
  <MomentRow
    label="Release Date"
    value={doc.releaseTimestamp}
    onChange={(releaseTimestamp) => onChange({ releaseTimestamp })}
  />
);

export type EnvironmentBox = readonly [flag: 'isAlpha' | 'isBeta' | 'isProd' | 'isDev' | 'isKids', label: string];

const DEPLOY_BOXES = DEPLOY_ENVIRONMENTS.map((env): EnvironmentBox => [ENV_FLAG_BY_ENV[env], ENV_LABEL_BY_ENV[env]]);

export const ALL_ENVIRONMENT_BOXES: readonly EnvironmentBox[] = [
  ['isAlpha', 'Alpha'],
  ['isBeta', 'Beta'],
  ['isDev', 'Dev'],
  ['isKids', 'Kids'],
  ['isProd', 'Prod'],
];

/** "Alpha", "Beta" and "Prod", unless other boxes are given. */
export const EnvironmentSection: FunctionalComponent<SectionProps & { boxes?: readonly EnvironmentBox[] }> = ({
  doc,
  onChange,
  boxes = DEPLOY_BOXES,
}) => (
  <FormSection title="Environments">
    <RowGroup>
      {boxes.map(([flag, label]) => (
        <TickRow label={label} value={doc[flag]} onChange={(isTicked) => onChange({ [flag]: isTicked })} />
      ))}
    </RowGroup>
  </FormSection>
);

export const CustomerSection: FunctionalComponent<SectionProps> = ({ doc, onChange }) => {
  const tick = (customer: string, isTicked: boolean) => {
    const others = (doc.customKeys ?? []).filter((key) => key !== customer);
    onChange({ customKeys: isTicked ? [...others, customer] : others });
  };
  return (
    <FormSection title="Customer">
      <RowGroup>
        {contentCustomerKeys.map((key) => (
          <TickRow label={key} value={doc.customKeys?.includes(key)} onChange={(isTicked) => tick(key, isTicked)} />
        ))}
      </RowGroup>
    </FormSection>
  );
};

/** All of the above. */
export const renderBaseObjectInput = (doc: SectionProps['doc'], onChange: SectionProps['onChange']) => [
  <FormSection title="Data">
    <NameRows doc={doc} onChange={onChange} />
    <ReleaseDateRow doc={doc} onChange={onChange} />
  </FormSection>,
  <EnvironmentSection doc={doc} onChange={onChange} />,
  <CustomerSection doc={doc} onChange={onChange} />,
];

/** Somebody else may have published it since the editor opened. Where it can't be read, the editor's copy decides. */
export async function deleteUnpublished<Doc extends ContentDocBase>(editor: ContentEditor<Doc>) {
  const current = await getFirestoreDoc(editor.dataType, editor.id).catch(console.warn);
  if (current && isPublished(current)) await showErrorToast('This has been published meanwhile, not deleting');
  else await editor.deleteAndClose();
}

/**
 * Clearing the boxes is not enough to delete a published document: that has to be saved first. `remove` is for an editor
 * that has something to finish before.
 */
export function renderDeleteUnpublishedSection<Doc extends ContentDocBase>(
  editor: ContentEditor<Doc>,
  remove = () => deleteUnpublished(editor),
) {
  const { doc, stored, dataType } = editor;
  const labels: Partial<Record<string, string>> = CONTENT_TYPE_LABELS;
  const isOff = !doc || isPublished(doc) || isPublished(stored ?? {});
  return (
    <section key="delete" class="kv-form-section">
      <h2>Deletes only unpublished {labels[dataType]}</h2>
      <ion-button expand="block" fill="outline" color="danger" disabled={isOff} onClick={remove}>
        Delete this Firestore entry
      </ion-button>
    </section>
  );
}
