import type { AddressInfo } from 'node:net';
import { isDeepStrictEqual } from 'node:util';
import type { DocumentSnapshot, Firestore } from 'firebase-admin/firestore';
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
        if (ref) onChange({ ref, before: before?.data(), after: after?.data() });
      };
      await askForEvents();
      return () => {
        hear = () => {};
      };
    },
    close: () => closeServer(server),
  };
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
