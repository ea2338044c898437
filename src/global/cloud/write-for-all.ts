import { type Firestore, type WriteBatch, writeBatch } from 'firebase/firestore';
import { heard } from './settle-write';

const WRITES_A_BATCH = 250;
/** Where somebody looks on. */
const WRITES_A_COUNTED_BATCH = 50;
/** Where the rules read a document for each of them: they read twenty for one batch, and refuse a larger one. */
const WRITES_A_CHECKED_BATCH = 15;

/** Adds to the batch what is written for one of them. It may run again, after others in the batch were refused. */
export type WriteOne<Item> = (batch: WriteBatch, item: Item) => unknown;

export interface Watch<Item> {
  /** The rules look each of them up, as whoever joins an assignment or a challenge. */
  isChecked?: boolean;
  /** Hears how many are done more. */
  onWritten?: (count: number) => unknown;
  /** Of those whose write was refused, who still needs it: a colleague may have done it, or its answer was lost. */
  stillOpen?: (refused: Item[]) => Promise<Item[]>;
}

/**
 * Writes for each of them, many in one batch, and answers those whose write was refused. One refusal takes its whole
 * batch along, which is halved until that one stands alone: somebody who has left must not hold up the others.
 */
export async function writeForAll<Item>(
  db: Firestore,
  items: Item[],
  write: WriteOne<Item>,
  { isChecked, onWritten, stillOpen }: Watch<Item> = {},
): Promise<Item[]> {
  if (!items.length) return [];
  const most = isChecked ? WRITES_A_CHECKED_BATCH : onWritten ? WRITES_A_COUNTED_BATCH : WRITES_A_BATCH;
  if (items.length <= most) {
    const batch = writeBatch(db);
    for (const item of items) write(batch, item);
    try {
      await heard(batch.commit());
      onWritten?.(items.length);
      return [];
    } catch (error) {
      if (items.length === 1) {
        console.warn('one of many not written', error);
        return items;
      }
      if (stillOpen) {
        // Halving would take a refusal for each one whom a colleague has just seen to.
        const open = await stillOpen(items);
        onWritten?.(items.length - open.length);
        return writeForAll(db, open, write, { isChecked, onWritten });
      }
    }
  }
  const half = Math.ceil(items.length / 2);
  const halves = [items.slice(0, half), items.slice(half)];
  const watch = { isChecked, onWritten, stillOpen };
  return (await Promise.all(halves.map((some) => writeForAll(db, some, write, watch)))).flat();
}
