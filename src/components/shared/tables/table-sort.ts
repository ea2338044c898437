import type { SortDirection } from '../../../global/utils/sort-direction';

export interface TableSort {
  /** The key of a column. */
  key: string;
  direction: SortDirection;
}

export type SortValue = string | number | boolean | null | undefined;

/** A second press on a header reverses the order; another column keeps the direction. */
export function sortAfterPress(sort: TableSort | undefined, key: string): TableSort {
  if (sort?.key !== key) return { key, direction: sort?.direction ?? 'asc' };
  return { key, direction: sort.direction === 'asc' ? 'desc' : 'asc' };
}

const ALPHABET = new Intl.Collator(undefined, { sensitivity: 'accent', numeric: true });

function compare(a: SortValue, b: SortValue): number {
  if (typeof a === 'string' || typeof b === 'string') return ALPHABET.compare(String(a ?? ''), String(b ?? ''));
  return (Number(a) || 0) - (Number(b) || 0);
}

/** A sorted copy. Case plays no part, what is missing counts as least, and equal rows keep their order. */
export function sortRows<Row>(rows: readonly Row[], sortValue: (row: Row) => SortValue, direction: SortDirection) {
  const sign = direction === 'asc' ? 1 : -1;
  return rows
    .map((row) => ({ row, value: sortValue(row) }))
    .sort((a, b) => sign * compare(a.value, b.value))
    .map(({ row }) => row);
}
