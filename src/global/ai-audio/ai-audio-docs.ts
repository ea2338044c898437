/** The scripts of the spoken files: an English document in `aiAudio`, and its translations beneath it. */
import { collection, doc, query, type Unsubscribe, where } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { listenToEach, logFailure } from '../cloud/listen-to';
import { readFromCloudOrDevice } from '../cloud/read';
import { settleWrite } from '../cloud/settle-write';
import { type Condition, saveFirestoreDoc, updateFirestoreDoc } from '../content-administration/content-docs';
import { deployment } from '../deployment/deployment';
import { showErrorToast } from '../toast/toast';
import { type AiAudioItem, translatedAiAudio } from './ai-audio-item';

/** A failure comes as an empty list with the error. */
type OnAiAudioRows = (rows: AiAudioItem[], error?: unknown) => void;

const failingTo = (onRows: OnAiAudioRows) => (error: unknown) => {
  logFailure(error);
  onRows([], error);
};

async function readScript(...path: string[]): Promise<AiAudioItem | undefined> {
  return firestoreDb && readFromCloudOrDevice<AiAudioItem>(doc(firestoreDb, 'aiAudio', ...path));
}

/** The English document; nothing when there is none. */
export async function getAiAudio(id: string): Promise<AiAudioItem | undefined> {
  const fields = await readScript(id);
  return fields && { ...fields, id };
}

/** The documents that meet all filters. They are English, whatever they say. */
export function listenAiAudio(filters: Condition[] = [], onRows: OnAiAudioRows): Unsubscribe | undefined {
  const scripts = firestoreDb && query(collection(firestoreDb, 'aiAudio'), ...filters.map((each) => where(...each)));
  return listenToEach<AiAudioItem>(scripts, onRows, failingTo(onRows), (found) => ({
    ...found.data(),
    id: found.id,
    language: 'en',
  }));
}

/** Starts nothing when the English document doesn't exist. */
export async function listenAiAudioTranslations(id: string, onRows: OnAiAudioRows): Promise<Unsubscribe | undefined> {
  const english = await getAiAudio(id);
  if (!english || !firestoreDb) return undefined;
  return listenToEach(collection(firestoreDb, 'aiAudio', id, 'translations'), onRows, failingTo(onRows), (found) =>
    translatedAiAudio(english, found.data(), found.id),
  );
}

/** An empty record when the language has no translation, nothing when the English document doesn't exist. */
export async function getAiAudioTranslation(id: string, language: string): Promise<AiAudioItem | undefined> {
  const [english, translation] = await Promise.all([getAiAudio(id), readScript(id, 'translations', language)]);
  if (!english) return undefined;
  return translation ? translatedAiAudio(english, translation, language) : {};
}

/**
 * Merges the item into its document, or makes one. Nothing when that was refused, as for a script that has been deleted
 * meanwhile: staff have been told.
 */
export async function saveAiAudio(item: AiAudioItem): Promise<AiAudioItem | undefined> {
  const { hasFirestoreEntry, hasGcsFile, ...record } = item;
  let reason = '';
  const write = record.id ? updateFirestoreDoc('aiAudio', record.id, record) : saveFirestoreDoc('aiAudio', record);
  write.catch((error: Error) => (reason = error.message));
  const outcome = await settleWrite(write, { onRefused: () => showErrorToast(`there has been an error: ${reason}`) });
  return outcome === 'failed' || !record.id ? undefined : { ...item, id: record.id };
}

export function aiAudioFirestoreConsoleLink({ id, language }: AiAudioItem): string {
  const { cloudConsoleHost, firebase } = deployment;
  const path = ['', 'aiAudio', id, ...(id && language && language !== 'en' ? ['translations', language] : [])];
  return `${cloudConsoleHost}/u/0/project/${firebase.projectId}/firestore/databases/-default-/data/${path.join('~2F')}`;
}
