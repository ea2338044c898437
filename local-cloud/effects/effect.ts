import type { DocumentData, DocumentReference, Firestore } from 'firebase-admin/firestore';
import type { CloudServices } from '../cloud';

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
): Promise<() => Promise<void>> {
  const running = new Set<Promise<void>>();
  const followers = Object.entries(effects).flatMap(([name, effect]) => {
    const update = updateInTurn(name, effect, services);
    return Object.entries(effect.watches).map(([collection, subjectsOf]) => ({
      collection,
      follow(changes: DocumentChange[]) {
        try {
          for (const subject of new Set(changes.flatMap(subjectsOf))) {
            const updating = update(subject);
            running.add(updating);
            void updating.then(() => running.delete(updating));
          }
        } catch (error) {
          console.error(`${name} can't follow a change in ${collection}:`, error);
        }
      },
    }));
  });
  // One listener for all effects: with every change the emulator sends each listener the whole collection again.
  const watchers = [...new Set(followers.map(({ collection }) => collection))].map((watched) =>
    watchCollections(services.firestore, watched, (changes) => {
      for (const { collection, follow } of followers) if (collection === watched) follow(changes);
    }),
  );
  const stops = await Promise.all(watchers);
  return async () => {
    for (const stop of stops) stop();
    await Promise.all(running);
  };
}

/** Side by side, the update that read first could write last. */
function updateInTurn(name: string, effect: Effect, services: CloudServices): (subject: string) => Promise<void> {
  const latest = new Map<string, Promise<void>>();
  return (subject) => {
    const next = (latest.get(subject) ?? Promise.resolve())
      .then(() => effect.update(services, subject))
      // A busy emulator now and then refuses a write without a reason.
      .catch(() => effect.update(services, subject))
      .catch((error) => console.error(`${name} is behind for ${subject}:`, error));
    latest.set(subject, next);
    return next;
  };
}

function watchCollections(firestore: Firestore, name: string, onChanges: (changes: DocumentChange[]) => void) {
  const known = new Map<string, DocumentData | undefined>();
  let hasStarted = false;
  return new Promise<() => void>((resolve, reject) => {
    const stop = firestore.collectionGroup(name).onSnapshot((snapshot) => {
      const changes = snapshot.docChanges().map(({ type, doc }) => ({
        ref: doc.ref,
        before: known.get(doc.ref.path),
        after: type === 'removed' ? undefined : doc.data(),
      }));
      for (const { ref, after } of changes) known.set(ref.path, after);
      if (hasStarted) onChanges(changes);
      hasStarted = true;
      resolve(stop);
    }, reject);
  });
}
