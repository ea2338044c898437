import { type DocumentReference, getDocFromCache } from 'firebase/firestore';
import { getPreference, removePreference, setPreference } from '../../stores/preferences';

// Unsent writes outlive a restart, and the cache doesn't say whether the document under them ever came from the cloud.

const keyOf = ({ path }: DocumentReference) => `kv:whole:${path}`;

export async function rememberWholeDocument(document: DocumentReference): Promise<void> {
  try {
    await setPreference(keyOf(document), 'true');
  } catch (error) {
    console.warn('document not remembered', error);
  }
}

/** Whether the cache holds what the cloud once said of the document, be it that there is none. */
export async function holdsWholeDocument(document: DocumentReference): Promise<boolean> {
  try {
    const isCached = getDocFromCache(document).then(Boolean, () => false);
    if (!(await getPreference(keyOf(document)))) return false;
    if (await isCached) return true;
    // The cache has been emptied since.
    await removePreference(keyOf(document));
  } catch (error) {
    console.warn('cache not asked', error);
  }
  return false;
}
