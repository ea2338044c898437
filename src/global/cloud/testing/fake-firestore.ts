/**
 * Stands for 'firebase/firestore' in tests: documents in memory by their path, and listeners that hear of every write.
 * Queries know comparisons, one order and a limit; what needs more is tested against the emulator.
 */
import { deepEqual } from '../../utils/records';

type Fields = Record<string, unknown>;
type Found = ReturnType<typeof snapshot>;
type Constraint = (found: Found[]) => Found[];
type Listener = (result: unknown) => void;
type ListenOptions = { includeMetadataChanges?: boolean };

interface Reference {
  path: string;
  id: string;
  type?: 'document';
  /** A collection group: the collections of this name below whatever document. */
  isGroup?: boolean;
  constraints?: Constraint[];
}

/** A value that is worked out from the stored list. */
class ListChange {
  constructor(readonly apply: (stored: unknown[]) => unknown[]) {}
}

/** A key for each level, so that a key may contain a dot. */
export class FieldPath {
  readonly keys: string[];
  constructor(...keys: string[]) {
    this.keys = keys;
  }
}

const DELETED = Symbol('deleted');
export const deleteField = () => DELETED;

export const documents = new Map<string, Fields>();
/** Makes every write fail with `error`. Batches wait for `answer` first, as they do offline. */
export const refusal: { error?: Error; answer?: Promise<void> } = {};
/** Snapshots say that they come from the device's cache. */
let isOffline = false;
/** New listeners hear nothing yet, not even from the cache. */
let isSilent = false;

/** The paths that were written offline. */
const unsent = new Set<string>();

const listeners = new Map<() => void, ListenOptions & { failed?: Listener }>();
let nextId = 1;

export function resetFirestore() {
  documents.clear();
  listeners.clear();
  unsent.clear();
  refusal.error = undefined;
  refusal.answer = undefined;
  isOffline = false;
  isSilent = false;
  nextId = 1;
}

export const setSilent = (silent: boolean) => {
  isSilent = silent;
};

/** Only listeners that asked for changes of the metadata hear of it. */
export function setOffline(offline: boolean) {
  isOffline = offline;
  if (!offline) unsent.clear();
  for (const [tell, { includeMetadataChanges }] of listeners) if (includeMetadataChanges) tell();
}

/** The cloud answers with what it had before the unsent writes, which the device's own documents overrule. */
export function answerBeforeWrites() {
  isOffline = false;
  for (const [tell, { includeMetadataChanges }] of listeners) if (includeMetadataChanges) tell();
}

/** Ends every listener, as the cloud does with those that it refuses. */
export function refuseListeners(error: Error) {
  const refused = [...listeners.values()];
  listeners.clear();
  for (const { failed } of refused) failed?.(error);
}

const reference = (parent: Partial<Reference>, segments: string[]): Reference => {
  const path = [parent.path, ...segments].filter(Boolean).join('/');
  return { path, id: path.split('/').at(-1) as string };
};

export const collection = (parent: Partial<Reference>, ...segments: string[]) => reference(parent, segments);
export const doc = (parent: Partial<Reference>, ...segments: string[]): Reference => ({
  ...reference(parent, segments.length ? segments : [`new-${nextId++}`]),
  type: 'document',
});
export const collectionGroup = (_db: unknown, name: string): Reference => ({ path: name, id: name, isGroup: true });
export const query = (found: Reference, ...constraints: Constraint[]): Reference => ({
  ...found,
  constraints: [...(found.constraints ?? []), ...constraints],
});
const COMPARISONS = {
  '==': <Value>(a: Value, b: Value) => a === b,
  '>': <Value>(a: Value, b: Value) => a > b,
  '>=': <Value>(a: Value, b: Value) => a >= b,
  '<=': <Value>(a: Value, b: Value) => a <= b,
  'array-contains': (value: unknown, wanted: unknown) => Array.isArray(value) && value.includes(wanted),
};
export const where =
  (field: string, operator: keyof typeof COMPARISONS, value: unknown): Constraint =>
  (found) =>
    found.filter((document) => COMPARISONS[operator](document.get(field), value));
export const orderBy =
  (field: string, direction: 'asc' | 'desc' = 'asc'): Constraint =>
  (found) =>
    found.sort((a, b) => (Number(a.get(field)) - Number(b.get(field))) * (direction === 'desc' ? -1 : 1));
export const limit =
  (count: number): Constraint =>
  (found) =>
    found.slice(0, count);
const without = (list: unknown[], items: unknown[]) => list.filter((a) => !items.some((b) => deepEqual(a, b)));
export const arrayUnion = (...items: unknown[]) => new ListChange((stored) => [...stored, ...without(items, stored)]);
export const arrayRemove = (...items: unknown[]) => new ListChange((stored) => without(stored, items));

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Date);

function merge(stored: Fields, fields: Fields): Fields {
  const merged = { ...stored };
  for (const [key, value] of Object.entries(fields)) {
    const before = merged[key];
    if (value === undefined) continue;
    if (value instanceof ListChange) {
      merged[key] = value.apply((before as unknown[]) ?? []);
    } else if (isRecord(value) && Object.keys(value).length) {
      merged[key] = merge(isRecord(before) ? before : {}, value);
    } else merged[key] = value;
  }
  return merged;
}

export async function setDoc({ path }: Reference, fields: Fields, options?: { merge?: boolean }): Promise<void> {
  if (refusal.error) throw refusal.error;
  documents.set(path, merge((options?.merge && documents.get(path)) || {}, fields));
  if (isOffline) unsent.add(path);
  for (const tell of listeners.keys()) tell();
}

export async function deleteDoc({ path }: Reference): Promise<void> {
  if (refusal.error) throw refusal.error;
  documents.delete(path);
  for (const tell of listeners.keys()) tell();
}

/** Refused where there is no such document. */
export async function updateDoc(document: Reference, fields: Fields): Promise<void> {
  if (!documents.has(document.path)) throw new Error('not found');
  await setDoc(document, fields, { merge: true });
}

/** Changes single fields, each named by its path and followed by its value. */
async function updateFields(document: Reference, ...values: unknown[]): Promise<void> {
  const stored = structuredClone(documents.get(document.path));
  if (!stored) throw new Error('not found');
  for (let index = 0; index < values.length; index += 2) {
    const { keys } = values[index] as FieldPath;
    const value = values[index + 1];
    const field = keys.at(-1) as string;
    const parent = keys.slice(0, -1).reduce<Fields>((record, key) => {
      record[key] ??= {};
      return record[key] as Fields;
    }, stored);
    if (value === DELETED) delete parent[field];
    else parent[field] = value instanceof ListChange ? value.apply((parent[field] as unknown[]) ?? []) : value;
  }
  await setDoc(document, stored);
}

export function writeBatch() {
  const writes: (() => Promise<void>)[] = [];
  return {
    set: (...write: Parameters<typeof setDoc>) => void writes.push(() => setDoc(...write)),
    update: (...write: Parameters<typeof updateFields>) => void writes.push(() => updateFields(...write)),
    commit: async () => {
      if (refusal.answer) await refusal.answer;
      for (const write of writes) await write();
    },
  };
}

export async function runTransaction(_db: unknown, work: (transaction: object) => Promise<void>): Promise<void> {
  const { update, commit } = writeBatch();
  await work({ update, get: getDoc });
  await commit();
}

const snapshot = (path: string) => ({
  id: path.split('/').at(-1),
  ref: { path },
  metadata: { fromCache: isOffline, hasPendingWrites: unsent.has(path) },
  exists: () => documents.has(path),
  data: () => structuredClone(documents.get(path)),
  get: (field: string) => documents.get(path)?.[field],
});

function read({ path, isGroup, constraints = [] }: Reference) {
  if (path.split('/').length % 2 === 0) return snapshot(path);
  const found = [...documents.keys()].filter((key) => {
    const parent = key.slice(0, key.lastIndexOf('/'));
    return isGroup ? parent.endsWith(`/${path}`) : parent === path;
  });
  return {
    docs: constraints.reduce((docs, constrain) => constrain(docs), found.map(snapshot)),
    metadata: { fromCache: isOffline },
  };
}

export const getDoc = async (found: Reference) => read(found);
export const getDocs = getDoc;
export const getDocFromServer = getDoc;
export const getDocFromCache = (found: Reference) =>
  documents.has(found.path) ? getDoc(found) : Promise.reject(new Error('not in the cache'));

export function onSnapshot(
  found: Reference,
  options: ListenOptions,
  callback: Listener,
  failed?: Listener,
): () => void {
  const tell = () => callback(read(found));
  listeners.set(tell, { ...options, failed });
  if (!isSilent) tell();
  return () => listeners.delete(tell);
}

// Named by the modules under test, and used by none of the tests here.
const unused = () => {
  throw new Error('not part of the fake database');
};

export { unused as documentId, unused as startAfter };
