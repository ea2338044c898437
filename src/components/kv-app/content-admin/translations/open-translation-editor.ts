import {
  ADMIN_DATA_TYPES,
  type AdminDataTypeName,
  adminListPath,
} from '../../../../global/content-administration/admin-data-types';
import type { ContentDocBase } from '../../../../global/content-administration/content-doc';
import { editorPath, openEditor } from '../kit/open-editor';

interface TranslationEditorSource {
  dataType: string;
  /** A document that was never saved has no translations to open. */
  docId?: string | null;
  slug?: string;
  /** The address meanwhile; without it, the one below the document's open editor. */
  historyPath?: string;
}

/** Resolves when the editor has closed. */
export async function openTranslationEditor({ dataType, docId, slug, historyPath }: TranslationEditorSource) {
  if (!docId) return;
  const address = historyPath ?? pathBelowOpenEditor(dataType);
  await openEditor('firestore-data-translation-edit', { dataType, docId, slug }, { address }).catch((error) =>
    console.error('Error opening translations modal:', error),
  );
}

/** The editor of a new document stands at its list's address, where "translations" would pass for a slug. */
function pathBelowOpenEditor(dataType: string): string | undefined {
  const { pathname } = location;
  const isEditor =
    dataType in ADMIN_DATA_TYPES && pathname.startsWith(`${adminListPath(dataType as AdminDataTypeName)}/`);
  return isEditor && !pathname.endsWith('/translations') ? `${pathname}/translations` : undefined;
}

/** For a row of a list. */
export const openRowTranslations = (dataType: AdminDataTypeName, { id, slug }: Pick<ContentDocBase, 'id' | 'slug'>) =>
  openTranslationEditor({ dataType, docId: id, slug, historyPath: editorPath(dataType, slug, 'translations') });

export const openCollectionTranslations = (row: ContentDocBase) => openRowTranslations('collections', row);

export const openCollectionCategoryTranslations = (row: ContentDocBase) =>
  openRowTranslations('collectionCategories', row);

export const openSuperCategoryTranslations = (row: ContentDocBase) => openRowTranslations('superCategories', row);
