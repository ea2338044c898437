import {
  arrayRemove,
  arrayUnion,
  type DocumentReference,
  deleteField,
  FieldPath,
  runTransaction,
  writeBatch,
} from 'firebase/firestore';
import { deepEqual, isRecord, removeUndefinedDeep } from '../utils/records';
import { firestoreDb } from './firebase';
import { heard, settleWrite, type WriteOptions, type WriteOutcome } from './settle-write';

/**
 * One thing that somebody changed in a record: a value, a key that is gone (`isRemoved`), or what came into a set and
 * what left it. The path holds a key for each level, so a key may contain a dot. A whole list knows the one that it
 * replaces, and changes that stand or fall together name the field that leads them.
 */
export type Change = { path: string[]; leader?: string } & (
  | { value: unknown; replaced?: unknown }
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
    // A set that was missing and is empty now has nothing to add, but says that somebody has answered.
    if (sets.includes(path.join('.')) && (Array.isArray(before) || listOf(after).length)) {
      const [old, now] = [listOf(before), listOf(after)];
      const [added, removed] = [without(now, old), without(old, now)];
      return added.length || removed.length ? [{ path, added, removed }] : [];
    }
    // An emptied record says so itself: without its keys it would go on standing there. One that was missing may have
    // been begun by somebody else meanwhile.
    if (isRecord(before ?? {}) && isRecord(after) && Object.keys(after).length) {
      return compare((before ?? {}) as object, after, path, sets);
    }
    return [wholeValue(path, after, before)];
  });
}

const wholeValue = (path: string[], value: unknown, before: unknown): Change => ({
  path,
  value: storable(value),
  ...(Array.isArray(value) && { replaced: before }),
});

/**
 * For fields that make sense together only, such as a list and what follows from it, the leading one first: when any of
 * them differs, all are changed, also those that a colleague may be changing just now.
 */
export function changedTogether(opened: object, fields: object, sets: readonly string[] = []): Change[] {
  const values = Object.entries(fields);
  if (values.every(([field, value]) => deepEqual(Reflect.get(opened, field), value))) return [];
  const [[leader]] = values;
  return values.map(([field, value]): Change => {
    const path = [field];
    if (value === undefined) return { path, leader, isRemoved: true };
    if (sets.includes(field)) return { path, leader, value: storable(value) };
    return { leader, ...wholeValue(path, value, Reflect.get(opened, field)) };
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

/** Later changes laid over earlier ones, so that each place is changed once, as one write needs it. */
export function mergeChanges(earlier: Change[], later: Change[]): Change[] {
  return later.reduce((merged, change) => {
    const isSet = 'added' in change;
    const under = merged.find(({ path }) => isWithin(change.path, path) && (isSet || path.length < change.path.length));
    if (under) return merged.map((other) => (other === under ? laidOver(under, change) : other));
    const former = merged.find(({ path }) => deepEqual(path, change.path));
    const replaced = former && 'replaced' in former ? { replaced: former.replaced } : {};
    return [...merged.filter(({ path }) => !isWithin(path, change.path)), { ...change, ...replaced }];
  }, earlier);
}

/** Changes something within what was changed already. */
function laidOver(under: Change, change: Change): Change {
  if ('added' in under && 'added' in change) {
    return {
      ...under,
      added: [...without(under.added, change.removed), ...without(change.added, under.added)],
      removed: [...without(under.removed, change.added), ...without(change.removed, under.removed)],
    };
  }
  const { path, leader } = under;
  const value = valueAt(withChanges({}, [under, change]), path);
  return { path, leader, value, ...('replaced' in under && { replaced: under.replaced }) };
}

const isWithin = (path: string[], parent: string[]) => parent.every((key, level) => key === path[level]);

const valueAt = (record: object, path: string[]): unknown =>
  path.reduce<unknown>((value, key) => (isRecord(value) ? value[key] : undefined), record);

/** Whether the change replaces a whole list, and with it whatever others have done to that list meanwhile. */
export const replacesList = (change: Change): boolean => 'replaced' in change;

/** Whether it would replace another list than it was made from. */
export function isOvertaken(change: Change, stored: object): boolean {
  const current = valueAt(stored, change.path);
  if (!('replaced' in change) || !current) return false;
  return !deepEqual(current, change.replaced) && !deepEqual(current, change.value);
}

/** The change by somebody who knows what is stored and wants it all the same. */
export const madeKnowing = (change: Change, stored: object): Change =>
  'replaced' in change ? { ...change, replaced: valueAt(stored, change.path) } : change;

/**
 * The record as it is once a change of it has arrived, or was taken back: of the changed places those that are still as
 * in `from` become as in `to`. Somebody else may have changed the others since.
 */
export const movedOn = <Item extends object>(record: Item, changes: Change[], from: object, to: object): Item =>
  withChanges(
    record,
    changes.flatMap(({ path }): Change[] => {
      if (!deepEqual(valueAt(record, path), valueAt(from, path))) return [];
      const value = valueAt(to, path);
      return [value === undefined ? { path, isRemoved: true } : { path, value }];
    }),
  );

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

/** Says that a whole list would have replaced another one than it was made from. */
export class Overtaken extends Error {
  constructor(readonly current: object) {
    super('somebody else has changed it');
  }
}

/**
 * The same for changes that replace whole lists, which nobody may do unseen: with a list that isn't any more as it was
 * when it was changed, nothing is written, and this rejects with `Overtaken`. It needs the cloud.
 */
export async function saveUnlessOvertaken(document: DocumentReference, changes: Change[]): Promise<void> {
  await runTransaction(document.firestore, async (transaction) => {
    const current = (await heard(transaction.get(document))).data();
    if (current && changes.some((change) => isOvertaken(change, current))) throw new Overtaken(current);
    addChanges(transaction, document, changes);
  });
}

/** A batch or a transaction. */
interface FieldUpdates {
  update: (document: DocumentReference, field: FieldPath, value: unknown, ...more: unknown[]) => unknown;
}

/** Changes as part of a larger write. */
function addChanges(batch: FieldUpdates, document: DocumentReference, changes: Change[]): void {
  const update = (values: [FieldPath, unknown][]) => {
    const [first, ...others] = values;
    if (first) batch.update(document, ...first, ...others.flat());
  };
  update(
    changes.flatMap((change): [FieldPath, unknown][] => {
      const path = new FieldPath(...change.path);
      if ('isRemoved' in change) return [[path, deleteField()]];
      if ('value' in change) return [[path, change.value]];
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
