import { ContentCacheStore } from './key-value-store';
import type { ContentDataType, ContentEnvironment } from './records';

/** Whose content, of which type, for which environment and in which language. */
export interface ContentBuild {
  customDataKey: string;
  dataType: ContentDataType;
  env: ContentEnvironment;
  language: string;
}

/** What the device holds of a build. */
export interface StoredContent {
  /** -1 without one, so that version 0 is newer. */
  version: number;
  items?: unknown[];
}

/** Where the device keeps a build. */
export function contentDataKey({ customDataKey, dataType, env, language }: ContentBuild): string {
  return [customDataKey, dataType, env, language].join(':');
}

/** A copy that can't be read counts as none, so it is downloaded again. */
export async function readStoredContent(key: string): Promise<StoredContent> {
  try {
    const [version = '-1', text = 'null'] = await ContentCacheStore.getItems<string>([`${key}:version`, key]);
    const items: unknown = JSON.parse(text);
    if (Array.isArray(items)) return { version: Number(version), items };
  } catch (error) {
    console.error('local storage get error', key, error);
  }
  return { version: -1 };
}

/** The device's copy of a build in some other language, English before the rest. */
export async function readOtherLanguage(build: ContentBuild): Promise<{ items?: unknown[]; language?: string }> {
  const prefix = contentDataKey({ ...build, language: '' });
  const keys = await ContentCacheStore.keys().catch(() => []);
  const copies = keys.filter((key) => key.startsWith(prefix) && !key.endsWith(':version'));
  const key = copies.find((copy) => copy === `${prefix}en`) ?? copies[0];
  return key ? { items: (await readStoredContent(key)).items, language: key.slice(prefix.length) } : {};
}

/** A device without room serves what was downloaded all the same. */
export async function storeContent(key: string, text: string, version: number): Promise<void> {
  try {
    await ContentCacheStore.setItems([
      [key, text],
      [`${key}:version`, String(version)],
    ]);
    console.debug(`${key} version is updated`);
  } catch (error) {
    console.error('content not stored', key, error);
  }
}
