import { QUIETLY, settleWrite } from '../../../../global/cloud/settle-write';
import {
  queryFirstFirestoreDoc,
  saveFirestoreDoc,
  saveTranslationDoc,
} from '../../../../global/content-administration/content-docs';
import { forOwnCustomer, type LibraryDoc } from '../../../../global/learning-library/library-doc';
import { collectionOf, type ImportDataType, type ImportRow, toContentRecord, toTranslationRecord } from './import-rows';

/**
 * A video has a document in each language, which its row makes or updates. Of anything else the English row does, and any
 * other writes a translation beneath that document. Resolves to why the row is not stored, or to nothing.
 */
export async function saveImportRow(row: ImportRow, tableDataType: ImportDataType): Promise<string | undefined> {
  const collection = collectionOf(row, tableDataType);
  const language = row.language ?? 'en';
  const find = (wanted: string) =>
    queryFirstFirestoreDoc<LibraryDoc>(collection, [
      ['slug', '==', row.slug],
      ['language', '==', wanted],
    ]);
  let english: LibraryDoc | undefined;
  let own: LibraryDoc | undefined;
  try {
    english = await find('en');
    own = language === 'en' ? english : await find(language);
  } catch (error) {
    console.error('slug not looked up', error);
    return 'Not saved: the slug could not be looked up.';
  }

  const isVideo = collection === 'learningLibrary' && row.mediaType !== 'article';
  const isTranslation = language !== 'en' && !isVideo;
  if (isTranslation && !english?.id) return 'Skipped: this slug has no English document.';
  const write =
    isTranslation && english?.id
      ? saveTranslationDoc(english.id, language, toTranslationRecord(row), collection)
      : saveFirestoreDoc(collection, {
          ...(!own && english && copyOf(english)),
          ...(!(own ?? english)?.customKeys && forOwnCustomer()),
          ...(language === 'en' ? toContentRecord(row) : withoutEmptyTexts(toContentRecord(row))),
          id: own?.id,
        });
  const outcome = await settleWrite(write, QUIETLY);
  if (outcome === 'pending') return 'Not confirmed: the cloud has not answered. Saving again does no harm.';
  return outcome === 'failed' ? 'Not saved: the write was refused.' : undefined;
}

/** A video in another language begins as the English one, without the record of its file. */
const copyOf = ({ id, metadata, ...fields }: LibraryDoc): LibraryDoc => fields;

/** An empty cell of another language would blank the text that its readers have. */
const withoutEmptyTexts = (record: object) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== '' && value !== null));
