/*
 * Renders the editor page shared by collection categories and super categories, looking up their
 * differences by the editor's dataType. Changes take two paths: names, member moves and removals
 * go to commit, while the release date, environments, customers and newly picked members go to
 * set. Members are handled as an array of slugs, and each change hands over a new array.
 */
import { h } from '@stencil/core';
import type { CollectionCategoryDoc } from '../../../../../global/content-administration/collection-doc';
import { withItemMoved } from '../../../../shared/lists/reorder-list/reorder-list';
import {
  CustomerSection,
  EnvironmentSection,
  NameRows,
  ReleaseDateRow,
  renderDeleteUnpublishedSection,
} from '../../kit/base-form';
import type { ContentEditor } from '../../kit/content-editor';
import { renderEditor } from '../../kit/editor-page';
import { renderTranslationsSection } from '../../kit/editor-parts';
import { FormSection } from '../../kit/fields';
import { openEditor } from '../../kit/open-editor';
import { MemberList, renderMemberRow, renderSeriesImage } from '../collection-sections';
import { CATEGORY_KINDS, type CategoryType } from './category-kinds';

type CategoryEditor = ContentEditor<CollectionCategoryDoc>;

/**
 * The page of either kind of category. Texts, a drag and a removal are stored at once; everything else goes with the next
 * of these, or with "Save".
 */
export function renderCategoryEditor(editor: CategoryEditor, buttons?: unknown) {
  // The cast is not checked at run time: a dataType other than the two keys would find undefined
  // here and make the destructuring throw.
  const { title, environments } = CATEGORY_KINDS[editor.dataType as CategoryType];
  const hint =
    'Texts, a drag and a removal are stored at once. Everything else goes with the next of these, or with "Save".';
  return renderEditor(editor, { title, hint, buttons }, (doc) => [
    renderTranslationsSection(editor),
    <FormSection>
      <NameRows doc={doc} onChange={editor.commit} />
      <ReleaseDateRow doc={doc} onChange={editor.set} />
    </FormSection>,
    <EnvironmentSection doc={doc} boxes={environments} onChange={editor.set} />,
    <CustomerSection doc={doc} onChange={editor.set} />,
    renderSeriesImage(doc),
    renderDeleteUnpublishedSection(editor),
    renderMembers(editor, doc.collectionSlugs ?? []),
  ]);
}

function renderMembers(editor: CategoryEditor, slugs: string[]) {
  const store = (collectionSlugs: string[]) => editor.commit({ collectionSlugs });
  // Filters by position, not by slug, so of two equal members only the chosen row goes: removing
  // position 0 of ['a', 'b', 'a'] leaves ['b', 'a'].
  const renderRow = (slug: string, position: number) =>
    renderMemberRow({ slug }, () => store(slugs.filter((_, at) => at !== position)));
  return (
    <MemberList
      actions={{ 'Add Item': () => pickMembers(editor) }}
      renderRows={() => slugs.map(renderRow)}
      onMove={(from, to) => store(withItemMoved(slugs, from, to))}
    />
  );
}

async function pickMembers(editor: CategoryEditor) {
  // Taken before the picker opens and passed to set at the end, so the picked slugs arrive
  // together with the document they were chosen from.
  const { doc } = editor;
  const { picker, property } = CATEGORY_KINDS[editor.dataType as CategoryType];
  const picked = await openEditor<Record<string, CollectionCategoryDoc>>(picker, { [property]: doc });
  // A picker left without a result changes nothing. Unlike a move or a removal, picked members go
  // through set and not commit.
  if (picked) editor.set({ collectionSlugs: picked[property].collectionSlugs }, doc);
}
