/** A video is one document for each language; the editor's can be saved as the start of others. */
import { collection, query, where } from 'firebase/firestore';
import { firestoreDb } from '../../../../../global/cloud/firebase';
import { saveDocMerged } from '../../../../../global/cloud/firestore-documents';
import { readFromCloud } from '../../../../../global/cloud/read';
import type { LibraryDoc } from '../../../../../global/learning-library/library-doc';
import { showErrorToast } from '../../../../../global/toast/toast';
import {
  getLanguageEnglishName,
  LANGUAGE_NAMES_EN,
  SUPPORTED_LANGUAGES,
} from '../../../../../global/translations/languages';
import { translate } from '../../../../../global/translations/translate';
import { presentAlert } from '../../../../../global/ui/alert';
import { whileLoading } from '../../../../../global/ui/loading';
import type { ContentEditor } from '../../kit/content-editor';

/** An English video is proposed for every language, any other for its own. */
export const proposedLanguages = ({ language = 'en' }: LibraryDoc): string[] =>
  language === 'en' ? [...SUPPORTED_LANGUAGES] : [language];

/** Read just now: the slug may have been typed, and somebody else may have saved copies, since the editor opened. */
async function languagesOfOthers({ id, slug }: LibraryDoc): Promise<(string | undefined)[]> {
  const namesakes = firestoreDb && query(collection(firestoreDb, 'learningLibrary'), where('slug', '==', slug));
  const documents = namesakes ? await readFromCloud<LibraryDoc>(namesakes) : [];
  return documents.filter((other) => other.id !== id).map(({ language }) => language);
}

async function askForLanguages(proposed: readonly string[], taken: readonly unknown[]): Promise<string[]> {
  const { role, values = [] } = await presentAlert<string[]>({
    header: 'Also save a copy in these languages?',
    inputs: SUPPORTED_LANGUAGES.map((code) => ({
      type: 'checkbox',
      value: code,
      label: `${LANGUAGE_NAMES_EN[code]}${taken.includes(code) ? ' (has its own)' : ''}`,
      checked: proposed.includes(code) && !taken.includes(code),
      disabled: taken.includes(code),
    })),
    buttons: [{ text: translate('OK'), role: 'confirm' }],
  });
  return role === 'confirm' ? values : [];
}

const takenMessage = (language: string) => `This slug has a document in ${getLanguageEnglishName(language)} already.`;

/** Asks for the languages and saves each. Resolves to whether that is done; if not, the editor still holds the edits. */
export async function saveVideo(editor: ContentEditor<LibraryDoc>, proposed: readonly string[]): Promise<boolean> {
  const video = editor.doc ?? {};
  const { id, metadata, language: own = 'en', ...fields } = video;
  const taken = await languagesOfOthers(video).catch(console.error);
  if (!taken || taken.includes(own)) {
    await showErrorToast(taken ? takenMessage(own) : undefined);
    return false;
  }
  const answer = await askForLanguages(proposed, taken);
  // A colleague may have answered the same question meanwhile.
  const takenSince = answer.length ? await languagesOfOthers(video).catch(console.error) : [];
  if (!takenSince || takenSince.includes(own)) {
    await showErrorToast(takenSince ? takenMessage(own) : undefined);
    return false;
  }
  const chosen = answer.filter((language) => !takenSince.includes(language));
  // Unless it is saved, the document stays in the language that it had, which then needs no copy.
  const languages = chosen.filter((language) => chosen.includes(own) || language !== editor.stored?.language);
  if (answer.length && !chosen.length) void showErrorToast(takenMessage(answer[0]));
  if (!languages.length) return false;
  const save = (language: string) =>
    language === own ? editor.save() : saveDocMerged<LibraryDoc>('learningLibrary', { ...fields, language });
  return (await whileLoading(() => Promise.all(languages.map(save)))).every(Boolean);
}
