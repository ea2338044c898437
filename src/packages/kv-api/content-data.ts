import { fetchCompressedText } from './compressed-data';
import { type ContentDocuments, loadLearningLibraryFromFirestore } from './content-documents';
import type { VersionMap } from './content-versions';
import { ContentCacheStore } from './key-value-store';
import { ENV_FLAGS } from './option-tables';
import type { ContentDataType, ContentEnvironment } from './records';

/** Which build of a data type to load, and from where. */
export interface ContentDataRequest {
  dataType: ContentDataType;
  /** The type's versions by environment; null where the database has none, nothing when they couldn't be read. */
  versions?: VersionMap | null;
  /** One version for all data of a customer's edition. */
  customerDataVersions?: VersionMap | null;
  env: ContentEnvironment;
  language: string;
  customDataKey: string;
  ignoreFirebase?: boolean;
  /** The address of the functions that deliver the builds. */
  cloudFunctions: string;
  /** The documents of Cloud Firestore; nothing while it hasn't been started. */
  getDocuments?: () => Promise<ContentDocuments | undefined>;
  signal?: AbortSignal;
}

type ContentDataKey = Pick<ContentDataRequest, 'customDataKey' | 'dataType' | 'env' | 'language'>;

/** Where the device keeps a build. */
export function contentDataKey({ customDataKey, dataType, env, language }: ContentDataKey): string {
  return [customDataKey, dataType, env, language].join(':');
}

/** The build that the device holds. */
export interface StoredContent<Item> {
  /** -1 without one, so that version 0 is newer. */
  version: number;
  items?: Item[];
}

export async function readStoredContent<Item>(key: string): Promise<StoredContent<Item>> {
  try {
    const [version = '-1', text] = await ContentCacheStore.getItems<string>([`${key}:version`, key]);
    return text ? { version: Number(version), items: JSON.parse(text) } : { version: -1 };
  } catch (error) {
    console.error('stored content not readable', key, error);
    return { version: -1 };
  }
}

/**
 * The items of a data type: downloaded when there is a newer build than the device has, else from the device. Nothing
 * when the device has none and none could be downloaded.
 */
export async function loadContentDataType<Item>(
  request: ContentDataRequest,
  reading: Promise<StoredContent<Item>>,
): Promise<Item[] | undefined> {
  const { dataType, env, customDataKey } = request;
  const latest =
    customDataKey === 'kavora'
      ? latestVersion(request.versions, env)
      : latestVersion(request.customerDataVersions, customDataKey);
  const stored = await reading;
  if (latest === undefined || latest <= stored.version) return stored.items;

  try {
    const { items, text } = await download<Item>(request, latest);
    if (items.length) void storeContent(contentDataKey(request), text, latest);
    return items;
  } catch (error) {
    if (!request.signal?.aborted) console.error('content not downloaded', dataType, error);
    return stored.items;
  }
}

/** The start doesn't wait for it: a device without room serves what was downloaded all the same. */
async function storeContent(key: string, text: string, version: number) {
  try {
    await ContentCacheStore.setItems([
      [key, text],
      [`${key}:version`, String(version)],
    ]);
  } catch (error) {
    console.error('content not stored', key, error);
  }
}

function latestVersion(versions: VersionMap | null | undefined, name: string): number | undefined {
  const version = versions === null ? 0 : versions?.[name];
  return typeof version === 'number' ? version : undefined;
}

async function download<Item>(request: ContentDataRequest, version: number): Promise<{ items: Item[]; text: string }> {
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
