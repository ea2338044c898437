/**
 * Deletes what the cloud can't store, at every depth: fields without a value or with a number that is none.
 * Changes the record itself and returns it. A list keeps its length.
 */
export function removeUnsetFields<T extends object>(record: T): T {
  for (const key of Object.keys(record) as (keyof T)[]) {
    const value = record[key];
    if (value === undefined || Number.isNaN(value)) {
      delete record[key];
    } else if (typeof value === 'object' && value !== null) {
      removeUnsetFields(value);
    }
  }
  return record;
}
