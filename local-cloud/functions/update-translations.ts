/*
 * Fills the machine translations of one content document from its stored English texts. The caller
 * and the query are checked before any content is read, and a failed check throws a Refusal. The
 * English texts are read once, and a transaction then goes through the languages asked for and
 * writes the fields that no person has written. A document without English text gets an answer
 * with status error instead of a Refusal.
 */
import { ADMIN_DATA_TYPES } from '../../src/global/content-administration/admin-data-types';
import {
  isMachineLanguage,
  isWrittenByHuman,
  TRANSLATION_LANGUAGES,
  textsOf,
} from '../../src/global/content-administration/translation-doc';
import { identifyCaller } from '../caller';
import { json } from '../server/http';
import { type CloudFunction, Refusal } from './cloud-function';

const MACHINE_LANGUAGES = Object.keys(TRANSLATION_LANGUAGES).filter(isMachineLanguage);

/** No machine translates here: the English text gets the language's mark, in each of a UI text's plural forms. */
const standInTranslation = (english: string, language: string) =>
  english
    .split('||||')
    .map((form) => `[${language}] ${form.trim()}`)
    .join(' |||| ');

/** Translates a document's English texts, or one of them, anew. What a person wrote stays. */
export const updateTranslations: CloudFunction = async ({ query, headers }, { auth, firestore }) => {
  const caller = await identifyCaller(auth, headers.authorization?.replace(/^Bearer /i, ''));
  if (!caller?.isStaff) throw new Refusal('permission-denied', 'Only staff translate content.');

  const [dataType, docId, docKey] = ['docCollection', 'docId', 'docKey'].map((name) => query.get(name) ?? '');
  const languages = query.get('languages')?.split(',') ?? MACHINE_LANGUAGES;
  // hasOwn keeps inherited names such as "constructor" from passing as a collection. The id may be
  // neither empty nor hold a slash, which would change the depth of the path below.
  if (!Object.hasOwn(ADMIN_DATA_TYPES, dataType) || !/^[^/]+$/.test(docId)) {
    throw new Refusal('invalid-argument', 'A translation needs a content collection and a document id.');
  }
  if (!languages.every((language) => MACHINE_LANGUAGES.includes(language))) {
    throw new Refusal('invalid-argument', 'The machine does not write this language.');
  }

  const translations = firestore.collection(`${dataType}/${docId}/translations`);
  // Without a docKey all fields count; empty texts drop out either way.
  const english = Object.entries(textsOf((await translations.doc('en').get()).data())).filter(
    ([field, text]) => text && (!docKey || field === docKey),
  );
  if (!english.length) return json({ status: 'error', message: 'There is no English text to translate.' });

  await firestore.runTransaction(async (transaction) => {
    // Firestore wants a transaction's reads before its writes, so all languages are fetched in one
    // go.
    for (const stored of await transaction.getAll(...languages.map((language) => translations.doc(language)))) {
      const open = english.filter(([field]) => !isWrittenByHuman(stored.data(), field));
      if (!open.length) continue;
      const texts = Object.fromEntries(open.map(([field, text]) => [field, standInTranslation(text, stored.id)]));
      const translationSource = Object.fromEntries(open.map(([field]) => [field, 'ai']));
      // The merge reaches into translationSource too, so fields that are skipped here keep both
      // their text and their mark.
      transaction.set(stored.ref, { ...texts, language: stored.id, translationSource }, { merge: true });
    }
  });
  return json({ status: 'success', message: 'Translations updated.' });
};
