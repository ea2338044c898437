export function shuffleInPlace<T>(list: T[]): T[] {
  for (let last = list.length - 1; last > 0; last--) {
    const other = Math.floor(Math.random() * (last + 1));
    [list[last], list[other]] = [list[other], list[last]];
  }
  return list;
}

/** The whole numbers from `first` to `last`, both included. */
export function integerRange(first: number, last: number): number[] {
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index);
}

export const identity = <T>(value: T): T => value;

/** The value for the last item alone: lists give only that one a full-width line. */
export function lastItemValue<const Value extends string = 'full'>(
  list: readonly unknown[],
  index: number,
  value = 'full' as Value,
): Value | undefined {
  return index === list.length - 1 ? value : undefined;
}

export const withoutItemAt = <Item>(list: readonly Item[], index: number): Item[] =>
  list.filter((_, position) => position !== index);

/** A copy of the list in which one record has some other fields. */
export const withItemChanged = <Item>(list: readonly Item[], index: number, fields: Partial<Item>): Item[] =>
  list.map((item, position) => (position === index ? { ...item, ...fields } : item));
