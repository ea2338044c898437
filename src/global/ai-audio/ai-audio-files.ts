/** The spoken files in the assets bucket. */
import { callCloudFunction } from '../cloud/call-cloud-function';
import { failureText } from '../cloud/failure-text';
import { listStorageFolder, type StorageEntry } from '../cloud/storage-folder';
import { showErrorToast } from '../toast/toast';
import { getLanguageEnglishName } from '../translations/languages';
import { whileLoading } from '../ui/loading';
import { type AiAudioByPath, type AiAudioItem, aiAudioFolderOf, parseAiAudioPath } from './ai-audio-item';

async function filesBelow(folder: string): Promise<StorageEntry[]> {
  const { items, prefixes } = await listStorageFolder(folder);
  const deeper = await Promise.all(prefixes.map(({ fullPath }) => filesBelow(fullPath)));
  return [...deeper.flat(), ...items];
}

/** Adds the files of a folder, and of all folders below it, to what is known under their paths. */
export async function listAiAudioFiles(folderPath: string, into: AiAudioByPath = {}): Promise<AiAudioByPath> {
  try {
    for (const file of await filesBelow(folderPath)) {
      into[file.fullPath] = { ...into[file.fullPath], ...parseAiAudioPath(file), hasGcsFile: true };
    }
    return into;
  } catch (error) {
    console.error('Error listing AI audio in GCS:', error);
    throw error;
  }
}

/** The item completed from its stored file; as it is when there is none. */
export async function withGcsFileInfo(item: AiAudioItem): Promise<AiAudioItem> {
  if (!item.filename || !item.useType || !item.language || !item.voiceId) return item;
  const { items } = await listStorageFolder(aiAudioFolderOf(item));
  const file = items.find(({ name }) => name === item.filename);
  return file ? { ...parseAiAudioPath(file), hasGcsFile: true, ...item } : item;
}

/** Has the script spoken and stored, over any earlier file. A failure is shown, and rejects. */
export async function generateAiVoice(item: AiAudioItem, language = 'en'): Promise<{ filepath: string }> {
  const message = `Generating ${getLanguageEnglishName(language) ?? language} voice from ElevenLabs, saving to Google Cloud`;
  const speak = () =>
    callCloudFunction<{ assetFilePath?: string }>('textToSpeech', { ...item, language }, { isLong: true });
  try {
    const filepath = (await whileLoading(speak, { message }))?.assetFilePath;
    if (!filepath) throw new Error('No file was made.');
    return { filepath };
  } catch (error) {
    console.error('error creating voice from text', error);
    void showErrorToast(failureText(error));
    throw error instanceof Error ? error : new Error(String(error));
  }
}

/**
 * Records the item in its own language, and resolves to the fields that tell of the new file: the item's texts may have
 * been changed while it was spoken. Nothing when that failed, which staff have been told.
 */
export async function recordAiVoice(
  item: AiAudioItem,
): Promise<Pick<AiAudioItem, 'filepath' | 'hasGcsFile'> | undefined> {
  if (!item.useType) return void showErrorToast('Choose a data type first: it names the folder of the file.');
  return generateAiVoice(item, item.language).then(
    ({ filepath }) => ({ filepath, hasGcsFile: true }),
    () => undefined,
  );
}
