import type { DocumentData, DocumentReference } from 'firebase-admin/firestore';
import type { CloudServices } from '../cloud';
import type { DocumentFeed } from './document-feed';
import { inTurn } from './in-turn';

/** A new document has no `before`, a deleted one no `after`. */
export interface DocumentChange {
  ref: DocumentReference;
  before?: DocumentData;
  after?: DocumentData;
}

/** What the backend does when documents change. */
export interface Effect {
  /** For the collections of a name, at any depth: what a change puts out of date, such as a member's uid. */
  watches: Record<string, (change: DocumentChange) => string[]>;
  /** Brings one of those up to date from what is stored, so that it does no harm to do it twice. */
  update(services: CloudServices, subject: string): Promise<void>;
}

/** The id of the document that holds the changed one. */
export const parentOf = ({ ref }: DocumentChange): string[] => (ref.parent.parent ? [ref.parent.parent.id] : []);

/**
 * Runs the effects on every change from now on; whoever wrote the documents that are there has updated what follows
 * from them. Returns the function that ends it, which waits for the updates under way: they need the database.
 */
export async function startEffects(
  effects: Record<string, Effect>,
  services: CloudServices,
  feed: DocumentFeed,
): Promise<() => Promise<void>> {
  const running = new Set<Promise<void>>();
  const followers = Object.entries(effects).map(([name, effect]) => {
    const update = updateInTurn(name, effect, services);
    return (change: DocumentChange) => {
      const collection = change.ref.parent.id;
      try {
        for (const subject of new Set(effect.watches[collection]?.(change))) {
          const updating = update(subject);
          running.add(updating);
          void updating.then(() => running.delete(updating));
        }
      } catch (error) {
        console.error(`${name} can't follow a change in ${collection}:`, error);
      }
    };
  });
  const stop = await feed.follow(services.firestore, (change) => {
    for (const follow of followers) follow(change);
  });
  return async () => {
    await stop();
    await Promise.all(running);
  };
}

/** An update that still waits for its turn will read what every change so far has left, so it does for all of them. */
function updateInTurn(name: string, effect: Effect, services: CloudServices): (subject: string) => Promise<void> {
  const waiting = new Map<string, Promise<void>>();
  const update = async (subject: string) => effect.update(services, subject);
  return (subject) => {
    const next =
      waiting.get(subject) ??
      inTurn(`${name} ${subject}`, () => {
        waiting.delete(subject);
        return (
          update(subject)
            // A busy emulator now and then refuses a write without a reason.
            .catch(() => update(subject))
            .catch((error) => console.error(`${name} is behind for ${subject}:`, error))
        );
      });
    waiting.set(subject, next);
    return next;
  };
}
