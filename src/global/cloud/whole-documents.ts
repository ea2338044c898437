import { type DocumentReference, doc, getDocFromCache } from 'firebase/firestore';
import { getPreference, removePreferencesBelow, setPreference } from '../../stores/preferences';
import { hasPersistentCache } from '../deployment/deployment';
import { getCurrentUid } from './current-uid';
import { firestoreDb } from './firebase';

// Unsent writes outlive a restart, and the cache doesn't say whether the document under them ever came from the cloud.
// Nor does it say whether it has all of a query's documents, or those that other queries brought.

const KEYS = 'kv:whole:';

const keyOf = (path: string) => KEYS + path;

/** The path is a document's own, or a query's name. */
export async function rememberWhole(path: string): Promise<void> {
  try {
    await setPreference(keyOf(path), 'true');
  } catch (error) {
    console.warn('document not remembered', error);
  }
}

/**
 * Whether the cache holds all that the cloud once answered to the query of this name, be it nothing. A cache that has been
 * emptied since lacks the member's own document too.
 */
export async function wasReadInFull(name: string): Promise<boolean> {
  const uid = getCurrentUid();
  if (!uid || !firestoreDb || !hasPersistentCache()) return false;
  const wasRead = await getPreference(keyOf(name)).catch(() => undefined);
  return Boolean(wasRead) && holdsWholeDocument(doc(firestoreDb, 'users', uid));
}

/** Whether the cache holds what the cloud once said of the document, be it that there is none. */
export async function holdsWholeDocument(document: DocumentReference): Promise<boolean> {
  try {
    const isCached = getDocFromCache(document).then(Boolean, () => false);
    if (!(await getPreference(keyOf(document.path)))) return false;
    if (await isCached) return true;
    // The cache has been emptied since, and what was read in full before is gone as well.
    await removePreferencesBelow(KEYS);
  } catch (error) {
    console.warn('cache not asked', error);
  }
  return false;
}
