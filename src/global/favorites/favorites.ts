import { arrayRemove, arrayUnion, doc, onSnapshot, setDoc, type Unsubscribe } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { settleWrite } from '../cloud/settle-write';
import { getCurrentUid, type WriteOutcome } from '../user-doc/user-doc-writes';

export interface Favorite {
  slug: string;
}

/** users/{uid}/collections/favorites, one list of workouts. */
function favoritesDoc() {
  const uid = getCurrentUid();
  return uid && firestoreDb ? doc(firestoreDb, 'users', uid, 'collections', 'favorites') : undefined;
}

/** Calls back with the member's favourites now and on every change. */
export function listenFavorites(callback: (favorites: Favorite[]) => void): Unsubscribe | undefined {
  const favorites = favoritesDoc();
  if (!favorites) return undefined;
  return onSnapshot(favorites, (snapshot) => {
    // Offline, a list that the cache doesn't hold is unknown, not empty: the one stored with the state stands.
    if (snapshot.exists() || !snapshot.metadata.fromCache) callback(snapshot.data()?.workouts ?? []);
  });
}

/** Removing takes the entry as it is stored. The listener tells of the change at once, also offline. */
export function updateFavorite(entry: Favorite, add: boolean): void {
  const favorites = favoritesDoc();
  if (!favorites) return;
  const workouts = add ? arrayUnion(entry) : arrayRemove(entry);
  setDoc(favorites, { workouts }, { merge: true }).catch((error) => console.error('favorite not saved', error));
}

/** Replaces the whole list. A refused write rejects. */
export function setFavoritesOrder(slugs: string[]): Promise<WriteOutcome> | undefined {
  const favorites = favoritesDoc();
  return favorites && settleWrite(setDoc(favorites, { workouts: slugs.map((slug) => ({ slug })) }, { merge: true }));
}

/** Nothing while there is no list to look into. */
export const isFavorite = (slug: string, favorites?: Favorite[] | null): boolean | undefined =>
  favorites?.some((entry) => entry.slug === slug);
