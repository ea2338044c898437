import { CONTENT_DATA_TYPES } from '../../src/packages/kv-api/records';
import { TRANSLATED_FIELDS } from '../content/read-content';
import type { DocumentChange, Effect } from './effect';

/** Members have "collections" too, beneath their own documents. */
const changedContent = ({ ref, after }: DocumentChange) => (after && !ref.parent.parent ? [ref.path] : []);

/** Copies a content document's texts into its English translation, which tells translators what there is to translate. */
export const keepEnglishTexts: Effect = {
  watches: Object.fromEntries([...CONTENT_DATA_TYPES, 'aiAudio'].map((name) => [name, changedContent])),

  async update({ firestore }, path) {
    const [document, english] = await firestore.getAll(firestore.doc(path), firestore.doc(`${path}/translations/en`));
    const changed = TRANSLATED_FIELDS.map((field) => [field, document.get(field)]).filter(
      ([field, text]) => typeof text === 'string' && text !== (english.get(field) ?? ''),
    );
    if (changed.length) await english.ref.set({ language: 'en', ...Object.fromEntries(changed) }, { merge: true });
  },
};
