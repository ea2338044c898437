import { arrayRemove, arrayUnion, doc, setDoc, type Unsubscribe, writeBatch } from 'firebase/firestore';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenTo } from '../cloud/listen-to';
import { settleWrite, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';

export interface Favorite {
  slug: string;
}

/** users/{uid}/collections/favorites, one list of workouts. */
function favoritesDoc() {
  const uid = getCurrentUid();
  return uid && firestoreDb ? doc(firestoreDb, 'users', uid, 'collections', 'favorites') : undefined;
}

/** Calls back with the member's favourites now and on every change. */
export const listenFavorites = (callback: (favorites: Favorite[]) => void, failed?: Failed): Unsubscribe | undefined =>
  listenTo<{ workouts?: Favorite[] }>(favoritesDoc(), (list) => callback(list?.workouts ?? []), failed);

/** Removing takes the entry as it is stored. */
export function updateFavorite(
  entry: Favorite,
  add: boolean,
  options?: WriteOptions,
): Promise<WriteOutcome> | undefined {
  const favorites = favoritesDoc();
  const workouts = add ? arrayUnion(entry) : arrayRemove(entry);
  return favorites && settleWrite(setDoc(favorites, { workouts }, { merge: true }), options);
}

/** Replaces the whole list. */
export function setFavoritesOrder(slugs: string[]): Promise<WriteOutcome> | undefined {
  const favorites = favoritesDoc();
  return favorites && settleWrite(setDoc(favorites, { workouts: slugs.map((slug) => ({ slug })) }, { merge: true }));
}

/** Puts `after` in place of `before`, and leaves alone whatever else the cloud's list holds. */
export function replaceFavorites(before: Favorite[], after: Favorite[]): Promise<WriteOutcome> | undefined {
  const favorites = favoritesDoc();
  if (!favorites) return undefined;
  const batch = writeBatch(favorites.firestore);
  batch.set(favorites, { workouts: arrayRemove(...before) }, { merge: true });
  batch.set(favorites, { workouts: arrayUnion(...after) }, { merge: true });
  return settleWrite(batch.commit());
}

/** Nothing while there is no list to look into. */
export const isFavorite = (slug: string, favorites?: Favorite[] | null): boolean | undefined =>
  favorites?.some((entry) => entry.slug === slug);
