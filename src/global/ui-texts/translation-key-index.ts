interface TranslationKeyEntry {
  /** As the call of `translate` spells it. */
  key: string;
  /** Relative to the root, sorted, each once. */
  files: string[];
}

/** Which text keys the source uses, and where. */
export interface TranslationKeyIndex {
  /** When the source was scanned, as ISO 8601 in UTC. */
  generatedAt: string;
  root: 'src';
  count: number;
  /** Sorted by key, upper case first. */
  items: TranslationKeyEntry[];
}

/** The build leaves the index beside the page. Only staff fetch it, so the service worker doesn't keep it. */
export const TRANSLATION_KEY_INDEX_PATH = '/translation-key-index.json';

export async function fetchTranslationKeyIndex(): Promise<TranslationKeyIndex> {
  const response = await fetch(TRANSLATION_KEY_INDEX_PATH, { cache: 'no-cache' });
  if (!response.ok) throw new Error(`The index of text keys answered ${response.status}`);
  return response.json();
}
