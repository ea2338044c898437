import { type Firestore, type WriteBatch, writeBatch } from 'firebase/firestore';
import { heard } from './settle-write';

const WRITES_A_BATCH = 250;
/** Where somebody looks on. */
const WRITES_A_COUNTED_BATCH = 50;

/** Adds to the batch what is written for one of them. It may run again, after others in the batch were refused. */
export type WriteOne<Item> = (batch: WriteBatch, item: Item) => unknown;

/**
 * Writes for each of them, many in one batch, and answers those whose write was refused. One refusal takes its whole
 * batch along, which is halved until that one stands alone: somebody who has left must not hold up the others.
 */
export async function writeForAll<Item>(
  db: Firestore,
  items: Item[],
  write: WriteOne<Item>,
  onWritten?: (count: number) => unknown,
): Promise<Item[]> {
  if (!items.length) return [];
  if (items.length <= (onWritten ? WRITES_A_COUNTED_BATCH : WRITES_A_BATCH)) {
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
    }
  }
  const half = Math.ceil(items.length / 2);
  const halves = [items.slice(0, half), items.slice(half)];
  return (await Promise.all(halves.map((some) => writeForAll(db, some, write, onWritten)))).flat();
}
