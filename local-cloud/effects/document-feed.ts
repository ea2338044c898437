import type { AddressInfo } from 'node:net';
import { isDeepStrictEqual } from 'node:util';
import { type DocumentSnapshot, FieldValue, type Firestore } from 'firebase-admin/firestore';
import { sleep } from '../../src/global/utils/sleep';
import { ports, projectId } from '../addresses';
import { closeServer, json, serve } from '../server/http';
import type { DocumentChange } from './effect';

/** A document as the database writes it in its events. */
interface SentDocument {
  name: string;
  fields?: object;
}

interface DocumentEvent {
  data: { oldValue?: SentDocument; value?: SentDocument };
}

type Follow = (change: DocumentChange) => void;

/** By then everybody listens who was just beginning to. */
const TELL_AGAIN_MS = 1000;

export interface DocumentFeed {
  /** Where the database sends its events: it must know when it starts. */
  address: string;
  /** Hears of each change from now on. Returns what ends it, after which the database is no longer needed. */
  follow(firestore: Firestore, onChange: Follow): Promise<() => Promise<void>>;
  close(): Promise<void>;
}

/**
 * Tells of documents that change, as the database tells deployed functions. Listeners would hold up everybody: with each
 * write the emulator sends them their whole collections again, and takes no other write until it has.
 */
export async function openDocumentFeed(): Promise<DocumentFeed> {
  let hear = (_: DocumentEvent) => {};
  const server = await serve(0, async (request) => {
    hear(JSON.parse(String(await request.readBody())));
    return json({});
  });
  return {
    address: `localhost:${(server.address() as AddressInfo).port}`,
    async follow(firestore, onChange) {
      const changed = new Set<string>();
      hear = ({ data: { oldValue, value } }) => {
        // Writing what is there already is no change.
        if (oldValue && value && isDeepStrictEqual(oldValue.fields, value.fields)) return;
        const [before, after] = [oldValue, value].map((sent) => sent && read(firestore, sent));
        const ref = (after ?? before)?.ref;
        if (!ref) return;
        changed.add(ref.path);
        onChange({ ref, before: before?.data(), after: after?.data() });
      };
      await askForEvents();
      const stopTelling = keepTellingAgain(firestore, changed);
      return () => {
        hear = () => {};
        return stopTelling();
      };
    },
    close: () => closeServer(server),
  };
}

/**
 * The emulator loses a change for whoever begins to listen in that very moment: tells everybody once more of the documents
 * whose paths are put into `changed`. Returns what ends it.
 */
function keepTellingAgain(firestore: Firestore, changed: Set<string>): () => Promise<void> {
  let isOver = false;
  const tellInRounds = async () => {
    const due = new Set<string>();
    while (!isOver) {
      await sleep(TELL_AGAIN_MS);
      // Where one of them comes or goes in that moment, all wait for the next round.
      await tellAgain(firestore, [...due]).then(
        () => due.clear(),
        () => {},
      );
      for (const path of changed) due.add(path);
      changed.clear();
    }
  };
  const rounds = tellInRounds();
  return () => {
    isOver = true;
    return rounds;
  };
}

/**
 * Told to change nothing, the emulator tells everybody how the documents are, and leaves them as old as they were. All in
 * one batch: with each write it sends whole collections again.
 */
async function tellAgain(firestore: Firestore, paths: string[]): Promise<void> {
  if (paths.length === 0) return;
  const batch = firestore.batch();
  const documents = await firestore.getAll(...paths.map((path) => firestore.doc(path)), { fieldMask: [] });
  for (const { ref, exists } of documents) {
    if (exists) batch.update(ref, { toldAgain: FieldValue.delete() });
    else batch.delete(ref, { exists: false });
  }
  await batch.commit();
}

/** With the reader that the library keeps for deployed functions, and leaves out of its types. */
function read(firestore: Firestore, sent: SentDocument): DocumentSnapshot {
  const reader = firestore as unknown as {
    snapshot_(document: SentDocument, readTime: undefined, encoding: 'json'): DocumentSnapshot;
  };
  return reader.snapshot_(sent, undefined, 'json');
}

async function askForEvents(): Promise<void> {
  const eventTrigger = {
    service: 'firestore.googleapis.com',
    eventType: 'providers/cloud.firestore/eventTypes/document.write',
    resource: `projects/${projectId}/databases/(default)/documents/{path=**}`,
  };
  const address = `http://localhost:${ports.firestore}/emulator/v1/projects/${projectId}/triggers/changes`;
  const answer = await fetch(address, { method: 'PUT', body: JSON.stringify({ eventTrigger }) });
  if (!answer.ok) throw new Error(`The Firestore emulator sends no events: ${await answer.text()}`);
}
