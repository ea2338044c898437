export type Fields = Record<string, unknown>;

export function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** The value below a record at the end of a path of names; nothing where the path breaks off. */
export function readNested(record: Fields, path: readonly string[]): unknown {
  if (!path.length) return undefined;
  let value: unknown = record;
  for (const name of path) {
    if (typeof value !== 'object' || value === null || !Object.hasOwn(value, name)) return undefined;
    value = (value as Fields)[name];
  }
  return value ?? undefined;
}

/** Names through which a merge would reach into every record of the page. */
const UNSAFE_NAMES = ['__proto__', 'constructor', 'prototype'];

/** Writes the sources into the target, record by record; lists and plain values replace what was there. */
export function mergeNested(target: Fields, ...sources: unknown[]): Fields {
  for (const source of sources.filter(isRecord)) {
    for (const [name, value] of Object.entries(source)) {
      if (UNSAFE_NAMES.includes(name)) continue;
      if (!isRecord(value)) {
        target[name] = value;
        continue;
      }
      target[name] ||= {};
      if (isRecord(target[name])) mergeNested(target[name], value);
    }
  }
  return target;
}

/** The record without null members and without the records that have nothing left; nothing when all of it goes. */
export function withoutEmpty(record: Fields): Fields | undefined {
  const kept = Object.entries(record)
    .map(([name, value]) => [name, isRecord(value) ? withoutEmpty(value) : value])
    .filter(([, value]) => value !== null && value !== undefined);
  return kept.length ? Object.fromEntries(kept) : undefined;
}
