import { QUIETLY, settleWrite } from '../../../../global/cloud/settle-write';
import {
  queryFirstFirestoreDoc,
  saveFirestoreDoc,
  saveTranslationDoc,
} from '../../../../global/content-administration/content-docs';
import { forOwnCustomer } from '../../../../global/learning-library/library-doc';
import { collectionOf, type ImportDataType, type ImportRow, toContentRecord, toTranslationRecord } from './import-rows';

/**
 * An English row makes or updates the document of its slug, any other writes a translation beneath that document.
 * Resolves to why the row is not stored, or to nothing.
 */
export async function saveImportRow(row: ImportRow, tableDataType: ImportDataType): Promise<string | undefined> {
  const collection = collectionOf(row, tableDataType);
  const language = row.language ?? 'en';
  const english = await queryFirstFirestoreDoc(collection, [
    ['slug', '==', row.slug],
    ['language', '==', 'en'],
  ]).catch((error) => {
    console.error('slug not looked up', error);
    return null;
  });
  if (english === null) return 'Not saved: the slug could not be looked up.';
  if (!english && language !== 'en') return 'Skipped: this slug has no English document.';

  const write =
    english && language !== 'en'
      ? saveTranslationDoc(english.id, language, toTranslationRecord(row), collection)
      : saveFirestoreDoc(collection, {
          ...(!english?.customKeys && forOwnCustomer()),
          ...toContentRecord(row),
          id: english?.id,
        });
  const outcome = await settleWrite(write, QUIETLY);
  if (outcome === 'pending') return 'Not confirmed: the cloud has not answered. Saving again does no harm.';
  return outcome === 'failed' ? 'Not saved: the write was refused.' : undefined;
}
