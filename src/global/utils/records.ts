/** Dates and the database's own objects are values, not records of ours. */
export function isRecord(value: unknown): value is Record<string, unknown> {
  if (typeof value !== 'object' || value === null) return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
}

/** Deletes what a database can't take, unset values and NaN, from the record and the records in it. */
export function removeUndefinedDeep<T extends object>(record: T): T {
  for (const key of Object.keys(record) as (keyof T)[]) {
    const value = record[key];
    if (value === undefined || Number.isNaN(value)) delete record[key];
    else if (Array.isArray(value) || isRecord(value)) removeUndefinedDeep(value as object);
  }
  return record;
}

/** Whether two values have the same structure; records may refer to themselves. */
export function deepEqual(a: unknown, b: unknown, compared = new WeakMap<object, WeakSet<object>>()): boolean {
  if (Object.is(a, b)) return true;
  if (a instanceof Date && b instanceof Date) return a.getTime() === b.getTime();
  if (a instanceof RegExp && b instanceof RegExp) return String(a) === String(b);
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;

  const counterparts = compared.get(a) ?? new WeakSet();
  if (counterparts.has(b)) return true;
  compared.set(a, counterparts.add(b));

  const keys = Reflect.ownKeys(a);
  return (
    keys.length === Reflect.ownKeys(b).length &&
    keys.every((key) => key in b && deepEqual(Reflect.get(a, key), Reflect.get(b, key), compared))
  );
}

export function arraysShallowEqual(a: unknown, b: unknown): boolean {
  return Array.isArray(a) && Array.isArray(b) && a.length === b.length && a.every((item, index) => item === b[index]);
}
