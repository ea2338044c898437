import {
  type DocumentReference,
  type DocumentSnapshot,
  onSnapshot,
  type Query,
  type QueryDocumentSnapshot,
  type QuerySnapshot,
  type Unsubscribe,
} from 'firebase/firestore';
import { deepEqual } from '../utils/records';
import type { WithId } from './firestore-documents';
import { holdsWholeDocument, rememberWhole, wasReadInFull } from './whole-documents';

/** Hears why a listener has no answer. Unless that is `UnknownOffline`, the listener is dead. */
export type Failed = (error: unknown) => void;

/** Neither the cloud nor the device can answer for now. A listener goes on, and answers when the network is back. */
export class UnknownOffline extends Error {
  /** What was to be read once, which `whenBack` can wait for. */
  constructor(readonly source?: DocumentReference | Query) {
    super('not on this device');
  }
}

/** The cache speaks first also online, a moment before the cloud does. */
const CLOUD_PATIENCE_MS = 3000;

/** On a connection that has died without a word the cache is silent too. */
const SILENCE_MS = 20_000;

type Snapshot = DocumentSnapshot | QuerySnapshot;

export const withId = (found: QueryDocumentSnapshot) => ({ ...found.data(), id: found.id });

/**
 * Answers with a document's fields, and with nothing when there is no such document, now and on every change. Offline,
 * what the cache lacks is unknown, not missing: `failed` hears of it, and no answer comes until there is one. Without a
 * document, as for a visitor, nothing is started.
 */
export const listenTo = <Fields>(
  document: DocumentReference | undefined,
  answered: (fields: Fields | undefined) => void,
  failed?: Failed,
): Unsubscribe | undefined => document && listen(document, answered, failed);

/**
 * The same for a query's documents where each stands for itself, as in a list of names: those that the device happens to
 * have come first, and offline they are all. Whatever is counted, ranked or compared needs `listenToAll`.
 */
export function listenToEach<Item>(
  query: Query | undefined,
  answered: (items: WithId<Item>[]) => void,
  failed?: Failed,
): Unsubscribe | undefined;
export function listenToEach<Item>(
  query: Query | undefined,
  answered: (items: Item[]) => void,
  failed: Failed | undefined,
  toItem: (found: QueryDocumentSnapshot) => Item,
): Unsubscribe | undefined;
export function listenToEach(
  query: Query | undefined,
  answered: (items: never) => void,
  failed?: Failed,
  toItem?: (found: QueryDocumentSnapshot) => unknown,
): Unsubscribe | undefined {
  return query && listen(query, answered, failed, toItem);
}

/**
 * The same with all of a query's documents or none: the part that a device happens to have would pass for the whole.
 * Offline it answers where the cloud has given this device all of it before, under the same name: the collection's path,
 * with what tells the query from others there.
 */
export function listenToAll<Item>(
  name: string,
  query: Query | undefined,
  answered: (items: WithId<Item>[]) => void,
  failed?: Failed,
): Unsubscribe | undefined;
export function listenToAll<Item>(
  name: string,
  query: Query | undefined,
  answered: (items: Item[]) => void,
  failed: Failed | undefined,
  options: QueryOptions<Item>,
): Unsubscribe | undefined;
export function listenToAll(
  name: string,
  query: Query | undefined,
  answered: (items: never) => void,
  failed?: Failed,
  { toItem, restMs }: Partial<QueryOptions<unknown>> = {},
): Unsubscribe | undefined {
  return query && listen(query, answered, failed, toItem, name, restMs);
}

interface QueryOptions<Item> {
  toItem: (found: QueryDocumentSnapshot) => Item;
  /** After an answer the next one waits so long: for a query of which something changes all the time. */
  restMs?: number;
}

function listen(
  source: DocumentReference | Query,
  answered: (answer: never) => void,
  failed: Failed = logFailure,
  toItem: (found: QueryDocumentSnapshot) => unknown = withId,
  wholeName?: string,
  restMs = 0,
): Unsubscribe {
  const document = source.type === 'document' ? source : undefined;
  /** Under this name the device remembers that it was given all of it. */
  const remembered = document?.path ?? wholeName;
  let isKnown = false;
  /**
   * Something was written before the first answer. An answer that is older than the write doesn't bring the rest, and the
   * device has the one field pass for the document: whoever asks anew once the cloud has the write gets all of it.
   */
  let isFragment = false;
  let isAskedAnew = false;
  let withheld: Snapshot | undefined;
  let last: { answer: unknown } | undefined;
  let hasGivenUp = false;
  let patience = setTimeout(giveUp, SILENCE_MS);
  let rest: ReturnType<typeof setTimeout> | undefined;
  let next: Snapshot | undefined;

  function giveUp() {
    hasGivenUp = true;
    failed(new UnknownOffline());
  }

  function receive(snapshot: Snapshot) {
    const { fromCache, hasPendingWrites } = snapshot.metadata;
    isFragment ||= !!document && fromCache && hasPendingWrites;
    if (isFragment && !isKnown) {
      if (hasPendingWrites) isAskedAnew = false;
      else if (!isAskedAnew) {
        isAskedAnew = true;
        stop();
        stop = start();
        return;
      }
    }
    if (isFragment) isKnown ||= !fromCache && !hasPendingWrites;
    else isKnown ||= wholeName ? !fromCache : tellsTheTruth(snapshot);
    if (!isKnown) {
      if (!withheld && !hasGivenUp) {
        clearTimeout(patience);
        patience = setTimeout(giveUp, CLOUD_PATIENCE_MS);
      }
      withheld = snapshot;
      return;
    }
    stopWaiting();
    if (rest) {
      next = snapshot;
      return;
    }
    if (restMs) rest = setTimeout(endRest, restMs);
    const answer = 'docs' in snapshot ? snapshot.docs.map(toItem) : snapshot.data();
    if (last && deepEqual(answer, last.answer)) return;
    if (!last && remembered) void rememberWhole(remembered);
    last = { answer };
    answered(answer as never);
  }

  function endRest() {
    rest = undefined;
    const due = next;
    next = undefined;
    if (due) receive(due);
  }

  function stopWaiting() {
    withheld = undefined;
    clearTimeout(patience);
  }

  const isOnDevice = document ? holdsWholeDocument(document) : wholeName && wasReadInFull(wholeName);
  if (isOnDevice) {
    void isOnDevice.then((isWhole) => {
      isKnown ||= isWhole;
      if (isKnown && withheld) receive(withheld);
    });
  }
  // That the cloud has answered at last may be all that changes.
  const start = () =>
    onSnapshot(source as Query, { includeMetadataChanges: true }, receive, (error) => {
      stopWaiting();
      failed(error);
    });
  let stop = start();
  return () => {
    stopWaiting();
    clearTimeout(rest);
    stop();
  };
}

/**
 * An unsent write to a document that the device has never seen would pass for the whole of it. A query's documents each
 * stand for themselves, so those that the device has are worth showing.
 */
function tellsTheTruth(snapshot: Snapshot): boolean {
  const { fromCache, hasPendingWrites } = snapshot.metadata;
  if (!fromCache) return true;
  return 'docs' in snapshot ? snapshot.docs.length > 0 : snapshot.exists() && !hasPendingWrites;
}

/** For listeners whose failure no screen shows. Being offline is no fault. */
export function logFailure(error: unknown): void {
  if (!(error instanceof UnknownOffline)) console.error('listener ended', error);
}
