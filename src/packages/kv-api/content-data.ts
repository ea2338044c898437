import { fetchCompressedJson, type Json } from './compressed-data';
import { type ContentDocuments, loadLearningLibraryFromFirestore } from './content-documents';
import type { VersionAnswers } from './content-versions';
import { ENV_FLAGS } from './option-tables';
import { PATIENCE, whenIdle, within } from './patience';
import { type ContentBuild, contentDataKey, type StoredContent, storeContent } from './stored-content';

/** Which build of a data type to load, and from where. */
export interface ContentDataRequest extends ContentBuild {
  /** What the device holds of it. */
  stored: StoredContent;
  /** Which builds are current, each as soon as it is known. */
  versions: VersionAnswers;
  ignoreFirebase?: boolean;
  /** The address of the functions that deliver the builds. */
  cloudFunctions: string;
  /** The documents of Cloud Firestore; nothing while it hasn't been started. */
  getDocuments?: () => Promise<ContentDocuments | undefined>;
  /** Told of the download's way to the device, for which the content needn't wait. */
  onStoring?: (storing: Promise<void>) => void;
  signal: AbortSignal;
}

/**
 * The items of a data type's current build: from the device where that has it, else downloaded. Nothing when it can't be
 * had, or when nobody knows which build is the current one.
 */
export async function loadCurrentBuild(request: ContentDataRequest): Promise<unknown[] | undefined> {
  const latest = await latestVersion(request);
  if (latest === undefined) return undefined;
  if (latest <= request.stored.version) return request.stored.items;
  // Without workouts there is nothing to do here: a connection that broke off gets a second chance.
  const items = await downloadAndStore(request, latest);
  return items || request.stored.items ? items : downloadAndStore(request, latest);
}

/** -1 where the versions don't name the environment: then the device's copy is as good as any. */
async function latestVersion({ customDataKey, dataType, env, versions }: ContentDataRequest) {
  const isOurs = customDataKey === 'kavora';
  const map = await (isOurs ? versions[`${dataType}Versions`] : versions.customerDataVersions);
  const name = isOurs ? env : customDataKey;
  return map ? (map[name] ?? -1) : map === null ? 0 : undefined;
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
