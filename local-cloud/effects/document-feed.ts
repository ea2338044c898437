import type { AddressInfo } from 'node:net';
import { isDeepStrictEqual } from 'node:util';
import { type DocumentSnapshot, FieldValue, type Firestore } from 'firebase-admin/firestore';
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
  /** Hears of each change from now on. Returns what ends it. */
  follow(firestore: Firestore, onChange: Follow): Promise<() => void>;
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
      hear = ({ data: { oldValue, value } }) => {
        // Writing what is there already is no change.
        if (oldValue && value && isDeepStrictEqual(oldValue.fields, value.fields)) return;
        const [before, after] = [oldValue, value].map((sent) => sent && read(firestore, sent));
        const ref = (after ?? before)?.ref;
        if (!ref) return;
        const change = { ref, before: before?.data(), after: after?.data() };
        tellAgain(change);
        onChange(change);
      };
      await askForEvents();
      return () => {
        hear = () => {};
        untold.forEach(clearTimeout);
      };
    },
    close: () => closeServer(server),
  };
}

const untold = new Map<string, NodeJS.Timeout>();

/**
 * The emulator loses a change for whoever begins to listen in that very moment. Told to change nothing, it tells everybody
 * once more how the document is, and leaves it as old as it was.
 */
function tellAgain({ ref, after }: DocumentChange): void {
  clearTimeout(untold.get(ref.path));
  const tell = () => {
    untold.delete(ref.path);
    const told = after ? ref.update({ toldAgain: FieldValue.delete() }) : ref.delete({ exists: false });
    // It has just come or gone, and will be told of that.
    told.catch(() => {});
  };
  untold.set(ref.path, setTimeout(tell, TELL_AGAIN_MS));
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
