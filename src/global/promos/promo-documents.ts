import { collection, deleteField, doc, getDoc, setDoc, type Unsubscribe } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { newDocId } from '../cloud/firestore-documents';
import { type Failed, listenTo } from '../cloud/listen-to';
import { settleWrite } from '../cloud/settle-write';
import { showAlert } from '../ui/alert';
import { removeUndefinedDeep } from '../utils/records';
import type { Promo } from './promo';

/** Nothing when there is no such promo. Rejects when it can't be read. */
export async function getPromo(promoId: string): Promise<Promo | undefined> {
  if (!firestoreDb || promoId.includes('/')) return undefined;
  return (await getDoc(doc(firestoreDb, 'promos', promoId))).data() as Promo | undefined;
}

/** Gives a promo without an id one. False when it was not saved, which has been said. */
export async function savePromo(promo: Promo, overwrite: boolean): Promise<boolean | undefined> {
  if (!firestoreDb) return undefined;
  if (promo.promoId && !overwrite && (await getPromo(promo.promoId))) {
    void showAlert('A promo already exists with this ID');
    return false;
  }
  promo.promoId ||= newDocId('promos');
  // Merging keeps what a write leaves out.
  const fields = { ...removeUndefinedDeep({ ...promo }), couponId: promo.couponId || deleteField() };
  const write = setDoc(doc(collection(firestoreDb, 'promos'), promo.promoId), fields, { merge: true });
  return (await settleWrite(write)) !== 'failed';
}

/** For staff only. */
export const listenPromos = (callback: (promos: Promo[]) => void, failed?: Failed): Unsubscribe | undefined =>
  listenTo(firestoreDb && collection(firestoreDb, 'promos'), callback, failed, (found) => found.data() as Promo);
