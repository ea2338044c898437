import {
  arrayRemove,
  arrayUnion,
  type DocumentReference,
  deleteField,
  FieldPath,
  type WriteBatch,
  writeBatch,
} from 'firebase/firestore';
import { deepEqual, isRecord, removeUndefinedDeep } from '../utils/records';
import { firestoreDb } from './firebase';
import { settleWrite, type WriteOptions, type WriteOutcome } from './settle-write';

/**
 * One thing that somebody changed in a record: a value, a key that is gone (`isRemoved`), or what came into a set and
 * what left it. The path holds a key for each level, so a key may contain a dot.
 */
export type Change = { path: string[] } & (
  | { value: unknown }
  | { isRemoved: true }
  | { added: unknown[]; removed: unknown[] }
);

/**
 * What somebody changed between opening a record and saving it, and nothing else: of a record within it the keys that
 * differ, of a set its members that came and went, of an ordered list the whole list. Which lists are sets only the
 * record's type can say, so the caller names them: by their field, or by its path with dots.
 */
export function changesSince(opened: object, edited: object, sets: readonly string[] = []): Change[] {
  return compare(opened, edited, [], sets);
}

function compare(opened: object, edited: object, parents: string[], sets: readonly string[]): Change[] {
  const fields = new Set([...Object.keys(opened), ...Object.keys(edited)]);
  return [...fields].flatMap((field): Change[] => {
    const path = [...parents, field];
    const before = Reflect.get(opened, field);
    const after = Reflect.get(edited, field);
    if (deepEqual(before, after)) return [];
    if (after === undefined) return [{ path, isRemoved: true }];
    if (sets.includes(path.join('.'))) {
      const [old, now] = [listOf(before), listOf(after)];
      const [added, removed] = [without(now, old), without(old, now)];
      return added.length || removed.length ? [{ path, added, removed }] : [];
    }
    // An emptied record says so itself: without its keys it would go on standing there.
    if (isRecord(before) && isRecord(after) && Object.keys(after).length) return compare(before, after, path, sets);
    return [{ path, value: after }];
  });
}

/** The record with the changes laid over it. Neither is written into. */
export function withChanges<Item extends object>(record: Item, changes: Change[]): Item {
  return changes.reduce((changed, change) => apply(changed, change.path, change), record);
}

function apply<Item extends object>(record: Item, [field, ...rest]: string[], change: Change): Item {
  const before = Reflect.get(record, field);
  if (rest.length) return { ...record, [field]: apply(isRecord(before) ? before : {}, rest, change) };
  if ('isRemoved' in change) {
    const { [field as keyof Item]: _, ...others } = record;
    return others as Item;
  }
  if ('value' in change) return { ...record, [field]: change.value };
  const kept = without(listOf(before), change.removed);
  return { ...record, [field]: [...kept, ...without(change.added, kept)] };
}

/** Whether the change replaces a whole list, and with it whatever others have done to that list meanwhile. */
export const replacesList = (change: Change): boolean => 'value' in change && Array.isArray(change.value);

/**
 * Writes the changes, and never more than them, into a document that exists: one that was deleted refuses them. With no
 * change there is nothing to write, and no outcome.
 */
export async function saveChanges(
  document: DocumentReference | undefined,
  changes: Change[],
  options?: WriteOptions,
): Promise<WriteOutcome> {
  if (!changes.length) return undefined;
  const batch = document && firestoreDb && writeBatch(firestoreDb);
  if (batch) addChanges(batch, document, changes);
  return settleWrite(batch?.commit(), options);
}

/** The same as part of a larger write. */
export function addChanges(batch: WriteBatch, document: DocumentReference, changes: Change[]): void {
  const update = (values: [FieldPath, unknown][]) => {
    const [first, ...others] = values;
    if (first) batch.update(document, ...first, ...others.flat());
  };
  update(
    changes.flatMap((change): [FieldPath, unknown][] => {
      const path = new FieldPath(...change.path);
      if ('isRemoved' in change) return [[path, deleteField()]];
      if ('value' in change) return [[path, storable(change.value)]];
      return change.added.length ? [[path, arrayUnion(...change.added)]] : [];
    }),
  );
  // One write can't both add to a field and take from it; the batch carries both or neither.
  update(
    changes.flatMap((change): [FieldPath, unknown][] =>
      'removed' in change && change.removed.length
        ? [[new FieldPath(...change.path), arrayRemove(...change.removed)]]
        : [],
    ),
  );
}

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

const without = (list: unknown[], others: unknown[]): unknown[] =>
  list.filter((item) => !others.some((other) => deepEqual(other, item)));

const storable = (value: unknown): unknown =>
  isRecord(value) || Array.isArray(value) ? removeUndefinedDeep(structuredClone(value)) : value;
