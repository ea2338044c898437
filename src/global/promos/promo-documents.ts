import { collection, type DocumentReference, deleteField, doc, setDoc, type Unsubscribe } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { newDocId } from '../cloud/firestore-documents';
import { type Failed, listenToEach } from '../cloud/listen-to';
import { readForStep, readFromCloudOrDevice } from '../cloud/read';
import { settleWrite } from '../cloud/settle-write';
import { showAlert } from '../ui/alert';
import { removeUndefinedDeep } from '../utils/records';
import type { Promo } from './promo';

/** Nothing when there is no such promo. Rejects when it can't be read. */
export async function getPromo(
  promoId: string,
  read: (document: DocumentReference) => Promise<Promo | undefined> = readFromCloudOrDevice,
): Promise<Promo | undefined> {
  if (!firestoreDb || promoId.includes('/')) return undefined;
  return read(doc(firestoreDb, 'promos', promoId));
}

/** The same for somebody who has tapped a plan, and waits. */
export const getPromoForStep = (promoId: string): Promise<Promo | undefined> => getPromo(promoId, readForStep);

/** Why a new promo can't have the id; nothing when it can. */
async function objectionTo(promoId: string): Promise<string | undefined> {
  if (promoId.includes('/')) return 'A promo ID cannot contain "/"';
  try {
    return (await getPromo(promoId)) && 'A promo already exists with this ID';
  } catch (error) {
    console.error('promo not read', error);
    return 'Could not check whether this ID is free';
  }
}

/**
 * Merges the fields into the promo, and gives one without an id its id. An empty `couponId` takes the coupon out.
 * False when it was not saved, which has been said.
 */
export async function savePromo(promo: Partial<Promo>, overwrite: boolean): Promise<boolean | undefined> {
  if (!firestoreDb) return undefined;
  const objection = promo.promoId && !overwrite && (await objectionTo(promo.promoId));
  if (objection) {
    void showAlert(objection);
    return false;
  }
  promo.promoId ||= newDocId('promos');
  const fields = { ...removeUndefinedDeep({ ...promo }), ...(promo.couponId === '' && { couponId: deleteField() }) };
  const write = setDoc(doc(collection(firestoreDb, 'promos'), promo.promoId), fields, { merge: true });
  return (await settleWrite(write)) !== 'failed';
}

/** For staff only. */
export const listenPromos = (callback: (promos: Promo[]) => void, failed?: Failed): Unsubscribe | undefined =>
  listenToEach(firestoreDb && collection(firestoreDb, 'promos'), callback, failed, (found) => ({
    ...(found.data() as Promo),
    promoId: found.id,
  }));
