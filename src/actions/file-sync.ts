/*
 * Compares the phone's copy of each asset folder with the bucket's listing, deletes what is no
 * longer listed, and hands missing or outdated files to the native plugin for download. The path
 * runs from the thunk through the folder list to one sync per folder: the listing is read first,
 * then the local names, then both differences are taken. Files are matched by bare name within a
 * folder. A failure is logged where it happens and ends at most that folder's turn, so the thunk
 * still reports completion.
 */
import { Directory, Filesystem } from '@capacitor/filesystem';
import { kvApi } from '../global/content/content-client';
import { deployment } from '../global/deployment/deployment';
import { platform } from '../global/environment/environment';
import { KavoraMobile } from '../global/native/kavora-mobile';
import type { AssetListing } from '../packages/kv-api';
import { ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

const directory = Directory.Data;

/** Everything that a workout needs without a network. */
function assetFolders(language: string): string[] {
  return [
    `voices/${language}/lumi/`,
    'video/ios/',
    'images/workouts/',
    'images/series/',
    'images/trainers/',
    'images/exercises/standard/middle-frame/',
    'images/exercises/standard/first-frame/',
    'images/meditations/',
    ...(language === 'en' ? ['voices/en/orvik/'] : []),
  ];
}

/** Brings the phone's copies of the public assets in line with the bucket. The web has none. */
export function startFileSync(): Thunk<Promise<void>> {
  return async (dispatch) => {
    if (platform === 'web') return;
    dispatch({ type: ActionType.SYNC_FILES_STARTED });
    // Not awaited, so the folders start syncing while the callback turns progress and errors into
    // actions.
    KavoraMobile.downloadSyncProgress({}, (downloadProgress, error) => {
      if (error) {
        console.error('error with sync progress', error);
        dispatch({ type: ActionType.SYNC_FILES_ERROR, error });
      } else if (downloadProgress) {
        dispatch({ type: ActionType.SYNC_FILES_STATUS, downloadProgress });
      }
    }).catch((error) => console.error('no sync progress', error));
    await syncAssetFolders();
    dispatch({ type: ActionType.SYNC_FILES_COMPLETED });
  };
}

export async function syncAssetFolders(): Promise<void> {
  // One folder after another. Failures are caught inside, so a folder that can't be read or synced
  // doesn't keep the next from its turn.
  for (const folder of assetFolders(kvApi.language)) await syncFolder(folder);
}

async function syncFolder(remoteFolder: string): Promise<void> {
  const localFolder = remoteFolder.replace(/\/$/, '');
  const listing = await readListing(remoteFolder);
  // Must come before any deletion: without a listing, every local file would count as gone from
  // the bucket.
  if (!listing) return;

  const localNames = await readFileNames(localFolder);
  if (!localNames) return;

  try {
    const downloads = await listFilesToDownload(localNames, listing, localFolder);
    const deletions = listFilesToDelete(localNames, listing.map(downloadPath));
    console.debug('Need to delete', deletions.length, 'files.');
    console.debug('Need to download', downloads.length, 'files.');
    for (const name of deletions) {
      // Not awaited: a file that can't be deleted is only logged and doesn't hold up the
      // downloads.
      Filesystem.deleteFile({ path: `${localFolder}/${name}`, directory }).catch((error) =>
        console.debug('file not deleted', name, error),
      );
    }
    await KavoraMobile.syncFilesInBackground({
      paths: downloads,
      mainDirectory: directory,
      directory: localFolder,
    });
    console.debug('all files synced', localFolder);
  } catch (error) {
    console.error('error syncing files', localFolder, error);
  }
}

/** The bucket's files of a folder; nothing when the list can't be read, which must never pass for an empty folder. */
async function readListing(remoteFolder: string): Promise<AssetListing[] | undefined> {
  // 'voices/en/lumi/' splits into 'voices', 'en', 'lumi' and an empty rest that is dropped. Other
  // folders are asked for by their whole path, closing slash included.
  const [root, language, voice] = remoteFolder.split('/');
  try {
    const listing = await (root === 'voices'
      ? kvApi.assets.getAssets(root, language, voice)
      : kvApi.assets.getAssets(remoteFolder));
    if (!Array.isArray(listing)) throw new Error('not a list');
    // The database fills the gaps of a list with null.
    const entries: AssetListing[] = listing.filter((entry) => entry !== null);
    // An empty array passes too, and then all files of the local folder are deleted.
    if (entries.every(({ name }) => typeof name === 'string')) return entries;
    throw new Error('not a list of files');
  } catch (error) {
    console.debug('listing not readable', remoteFolder, error);
    return undefined;
  }
}

/** The names of a local folder's files. A missing folder is made. */
async function readFileNames(localFolder: string, isRetry = false): Promise<string[] | undefined> {
  try {
    const { files } = await Filesystem.readdir({ path: localFolder, directory });
    // Subfolders are left out, or they would be taken for files that the bucket lacks and be
    // deleted.
    return files.filter(({ type }) => type !== 'directory').map(({ name }) => name);
  } catch (error) {
    if (isRetry) {
      console.error('Unable to read dir', localFolder, error);
      return undefined;
    }
    // A failure here is only logged, as the second read decides. The flag ends it after that one,
    // whatever the reason for the first failure was.
    await Filesystem.mkdir({ path: localFolder, directory, recursive: true }).catch((failure) =>
      console.error('did not makeDir', localFolder, failure),
    );
    return readFileNames(localFolder, true);
  }
}

const downloadPath = ({ name }: AssetListing) => `gs://${deployment.assetsBucket}/${name}`;

/**
 * Without a slash, lastIndexOf gives -1 and the slice starts at 0, so a bare name comes back
 * whole.
 */
const fileName = (path: string) => path.slice(path.lastIndexOf('/') + 1);

/** The files that the folder lacks, and those that the bucket has newer. */
export async function listFilesToDownload(
  localNames: string[],
  listing: AssetListing[],
  localFolder: string,
): Promise<string[]> {
  const local = new Set(localNames);
  // Only files that the phone has are asked for their time. Promise.all keeps the listing's order,
  // so positions match: with a.mp4 current, b.mp4 outdated and c.mp4 missing, the result is
  // [false, true, true], and b and c are downloaded.
  const isWanted = await Promise.all(
    listing.map((entry) => !local.has(fileName(entry.name)) || isNewerVersionAvailable(entry, localFolder)),
  );
  return listing.filter((_, position) => isWanted[position]).map(downloadPath);
}

/** The files that the bucket no longer has. */
export function listFilesToDelete(localNames: string[], downloadPaths: string[]): string[] {
  const listed = new Set(downloadPaths.map(fileName));
  return localNames.filter((name) => !listed.has(name));
}

export async function isNewerVersionAvailable(entry: AssetListing, localFolder: string): Promise<boolean> {
  try {
    const { mtime } = await Filesystem.stat({ path: `${localFolder}/${fileName(entry.name)}`, directory });
    // Both sides are milliseconds since 1970. Equal times count as current, and so does a creation
    // time that can't be parsed, since a comparison with NaN is false.
    return mtime < new Date(entry.timeCreated).getTime();
  } catch (error) {
    console.warn('There was an error on isNewerVersionAvailable:', error);
    // A file whose time can't be read stays as it is, and the rest of the folder is still
    // compared.
    return false;
  }
}
