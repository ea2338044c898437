import { fetchCompressedText } from './compressed-data';
import { type ContentDocuments, loadLearningLibraryFromFirestore } from './content-documents';
import { ContentCacheStore } from './key-value-store';
import { ENV_FLAGS } from './option-tables';
import type { ContentDataType, ContentEnvironment } from './records';

export type VersionMap = Record<string, number>;

/** Which build of a data type to load, and from where. */
export interface ContentDataRequest {
  dataType: ContentDataType;
  /** The type's versions by environment; null where the database has none, nothing when they couldn't be read. */
  versions?: VersionMap | null;
  /** One version for all data of a customer's edition. */
  customerDataVersions?: VersionMap | null;
  env?: ContentEnvironment;
  language?: string;
  customDataKey?: string;
  ignoreFirebase?: boolean;
  /** The address of the functions that deliver the builds. */
  cloudFunctions: string;
  /** The documents of Cloud Firestore; nothing while it hasn't been started. */
  getDocuments?: () => Promise<ContentDocuments | undefined>;
  signal?: AbortSignal;
}

export function contentDataKey(customer: string, dataType: string, env: string, language: string): string {
  return [customer, dataType, env, language].join(':');
}

/**
 * The items of a data type: downloaded when there is a newer build than the device has, else from the device. Nothing
 * when the device has none and none could be downloaded.
 */
export async function loadContentDataType<Item>(request: ContentDataRequest): Promise<Item[] | undefined> {
  const { dataType, env = 'prod', language = 'en', customDataKey = 'kavora' } = request;
  const key = contentDataKey(customDataKey, dataType, env, language);
  const latest =
    customDataKey === 'kavora'
      ? latestVersion(request.versions, env)
      : latestVersion(request.customerDataVersions, customDataKey);

  const stored = await readStoredVersion(`${key}:version`);
  if (latest === undefined || latest <= stored) {
    const items = await readStoredItems<Item>(key);
    if (items || latest === undefined) return items;
  }

  try {
    const { items, text } = await download<Item>({ ...request, env, language, customDataKey }, latest);
    if (items.length) {
      await ContentCacheStore.setItem(key, text);
      ContentCacheStore.setItem(`${key}:version`, String(latest)).then(
        () => console.debug(`${key} version is updated`),
        (error) => console.error('version not stored', key, error),
      );
    }
    return items;
  } catch (error) {
    if (!request.signal?.aborted) console.error('content not downloaded', key, error);
    return readStoredItems<Item>(key);
  }
}

function latestVersion(versions: VersionMap | null | undefined, name: string): number | undefined {
  const version = versions === null ? 0 : versions?.[name];
  return typeof version === 'number' ? version : undefined;
}

/** -1 while the device has none, so that version 0 is newer. */
export async function readStoredVersion(versionKey: string): Promise<number> {
  try {
    const version = await ContentCacheStore.getItem<string>(versionKey);
    return version === undefined ? -1 : Number(version);
  } catch (error) {
    console.error('local storage get error', error);
    return -1;
  }
}

async function readStoredItems<Item>(key: string): Promise<Item[] | undefined> {
  try {
    const text = await ContentCacheStore.getItem<string>(key);
    return text ? JSON.parse(text) : undefined;
  } catch (error) {
    console.error('stored content not readable', key, error);
    return undefined;
  }
}

async function download<Item>(
  request: ContentDataRequest & { env: ContentEnvironment; language: string; customDataKey: string },
  version: number,
): Promise<{ items: Item[]; text: string }> {
  const { dataType, env, language, customDataKey } = request;
  const isDocumentType = dataType === 'learningLibrary' && customDataKey === 'kavora' && env !== 'dev';
  const documents = isDocumentType && !request.ignoreFirebase ? await request.getDocuments?.() : undefined;
  if (documents) {
    const items = await loadLearningLibraryFromFirestore(documents, ENV_FLAGS[env] ?? ENV_FLAGS.prod, language);
    return { items: items as Item[], text: JSON.stringify(items) };
  }

  const query = new URLSearchParams({ customer: customDataKey, dataType, env, version: String(version), language });
  const text = await fetchCompressedText(`${request.cloudFunctions}/serveData?${query}`, request.signal);
  const items: unknown = JSON.parse(text);
  if (!Array.isArray(items)) throw new Error('the build is not a list');
  return { items, text };
}
