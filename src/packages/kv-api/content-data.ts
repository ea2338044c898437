import { fetchCompressedJson, type Json } from './compressed-data';
import { type ContentDocuments, loadLearningLibraryFromFirestore } from './content-documents';
import type { VersionMap } from './content-versions';
import { ENV_FLAGS } from './option-tables';
import { PATIENCE, whenIdle, within } from './patience';
import {
  type ContentBuild,
  contentDataKey,
  readOtherLanguage,
  type StoredContent,
  storeContent,
} from './stored-content';

/** Which build of a data type to load, and from where. */
export interface ContentDataRequest extends ContentBuild {
  /** The type's versions by environment; null where the database has none, nothing when they couldn't be read. */
  versions?: VersionMap | null;
  /** One version for all data of a customer's edition. */
  customerDataVersions?: VersionMap | null;
  ignoreFirebase?: boolean;
  /** The address of the functions that deliver the builds. */
  cloudFunctions: string;
  /** The documents of Cloud Firestore; nothing while it hasn't been started. */
  getDocuments?: () => Promise<ContentDocuments | undefined>;
  /**
   * Told when other items stand in for those of this build, with what ends once it is worth asking again, and with
   * their language if it is another one.
   */
  onStandIn?: (until: Promise<unknown>, language?: string) => void;
  /** Told of the download's way to the device, for which the content needn't wait. */
  onStoring?: (storing: Promise<void>) => void;
  /** How long a download is waited for where something can take its place, in milliseconds. */
  patience: number;
  signal?: AbortSignal;
}

/**
 * The items of a data type: downloaded when there is a newer build than the stored one, else from the device. Nothing
 * when the device has none and none could be downloaded.
 */
export async function loadContentDataType(
  request: ContentDataRequest,
  stored: StoredContent,
): Promise<unknown[] | undefined> {
  const latest = latestVersion(request);
  if (latest === undefined || latest <= stored.version) return stored.items ?? standIn(request);

  // A slow download is waited out only where nothing can take its place. Otherwise it serves the next load.
  const downloading = downloadAndStore(request, latest);
  const inTime = (await within(request.patience, downloading)) ?? (await standIn(request, stored.items, downloading));
  // Without workouts there is nothing to do here: a connection that broke off gets a second chance.
  return inTime ?? (await downloading) ?? downloadAndStore(request, latest);
}

/** Another language is better than an application that can't start: a member may have changed it without a network. */
async function standIn(request: ContentDataRequest, older?: unknown[], until: Promise<unknown> = Promise.resolve()) {
  const { items, language } = older ? { items: older } : await readOtherLanguage(request);
  if (items) request.onStandIn?.(until, language);
  return items;
}

function latestVersion({ customDataKey, env, versions, customerDataVersions }: ContentDataRequest): number | undefined {
  const [map, name] = customDataKey === 'kavora' ? [versions, env] : [customerDataVersions, customDataKey];
  const version = map === null ? 0 : map?.[name];
  return typeof version === 'number' ? version : undefined;
}

/** An empty build is not kept: the next load asks again. */
async function downloadAndStore(request: ContentDataRequest, version: number): Promise<unknown[] | undefined> {
  const build = await download(request, version).catch((error) =>
    console.error('content not downloaded', request.dataType, error),
  );
  const items = build?.data;
  if (!Array.isArray(items)) return undefined;
  if (items.length) request.onStoring?.(storeContent(contentDataKey(request), build!.text, version));
  return items;
}

async function download(request: ContentDataRequest, version: number): Promise<Json | undefined> {
  const { dataType, env, language, customDataKey } = request;
  const isDocumentType = dataType === 'learningLibrary' && customDataKey === 'kavora' && env !== 'dev';
  const documents = isDocumentType && !request.ignoreFirebase ? await request.getDocuments?.() : undefined;
  if (documents) {
    // The database's client has much to do before its first answer, and no first screen shows lessons.
    await whenIdle();
    const flag = ENV_FLAGS[env] ?? ENV_FLAGS.prod;
    const data = await within(PATIENCE.documents, loadLearningLibraryFromFirestore(documents, flag, language));
    return data && { data, text: JSON.stringify(data) };
  }

  const query = new URLSearchParams({ customer: customDataKey, dataType, env, version: String(version), language });
  return fetchCompressedJson(`${request.cloudFunctions}/serveData?${query}`, request.signal);
}
