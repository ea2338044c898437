/** A stored figure as it counts in a sum: one that is missing or no number must not spoil the others. */
export const countable = (value: unknown): number => (Number.isFinite(value) ? (value as number) : 0);

export const sumOf = <Item>(items: readonly Item[], figure: (item: Item) => number | undefined): number =>
  items.reduce((total, item) => total + countable(figure(item)), 0);

export const roundToTenth = (value: number): number => Math.round(value * 10) / 10;

/** In whole percent; 0 where there is no whole. */
export const percentOf = (part?: number | null, whole?: number | null): number =>
  part && whole ? Math.round((part * 100) / whole) : 0;
