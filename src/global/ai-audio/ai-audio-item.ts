/** One spoken file in one language, as far as its script's document, the stored file or both tell. */
export interface AiAudioItem {
  /** Of the English document, also for a translation. */
  id?: string;
  /** With its extension. */
  filename?: string;
  /** What is said, in the item's language. */
  script?: string;
  voiceId?: string;
  /** What the file serves: "assessments" or "assessment-exercises". */
  useType?: string;
  /** Of the content that the file belongs to; null for a file that all share. */
  slug?: string | null;
  language?: string;
  /** Inside the assets bucket. */
  filepath?: string;
  /** The first folder of that path. */
  bucketPath?: string;
  hasGcsFile?: boolean;
  hasFirestoreEntry?: boolean;
  /** The English script of a translated item. */
  englishCopy?: string;
}

/** By the path of their file. */
export type AiAudioByPath = Record<string, AiAudioItem>;

export const AI_AUDIO_FOLDER = 'ai-audio';

/** Reads "ai-audio/language/voice/use/slug/filename", where the slug may be left out. */
export function parseAiAudioPath({ fullPath, name }: { fullPath: string; name: string }): AiAudioItem {
  const [bucketPath, language, voiceId, useType, fifth] = fullPath.split('/');
  const slug = fifth === name ? null : fifth;
  return { bucketPath, language, voiceId, useType, slug, filename: name, filepath: fullPath };
}

export const aiAudioFolderOf = ({ language, voiceId, useType, slug }: AiAudioItem): string =>
  `${AI_AUDIO_FOLDER}/${language}/${voiceId}/${useType}${slug ? `/${slug}` : ''}`;

export const buildAiAudioPath = (item: AiAudioItem): string => `${aiAudioFolderOf(item)}/${item.filename}`;

/**
 * The English document in another language. A document that was made for a stored file names that file, and the
 * translation takes neither it nor the English words for its own.
 */
export function translatedAiAudio(english: AiAudioItem, translation: AiAudioItem, language: string): AiAudioItem {
  const item = { ...english, ...translation, id: english.id, language, script: translation.script };
  return { ...item, filepath: buildAiAudioPath(item), englishCopy: english.script, hasFirestoreEntry: true };
}

/** One item for each path: the scripts with their files, then the files that have none. */
export function pairAiAudio(scripts: readonly AiAudioItem[], files: AiAudioByPath): AiAudioItem[] {
  const paired: AiAudioByPath = {};
  for (const script of scripts) {
    const filepath = buildAiAudioPath(script);
    paired[filepath] = { ...files[filepath], ...script, filepath, hasFirestoreEntry: true };
  }
  return [...Object.values(paired), ...Object.keys(files).flatMap((path) => (path in paired ? [] : files[path]))];
}
