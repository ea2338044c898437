/** Draws lots that are always the same for one text. */
export interface Chance {
  /** A whole number from 0 up to, but without, `count`. */
  pick(count: number): number;
  one<Item>(items: readonly Item[]): Item;
  between(low: number, high: number): number;
}

export function chanceFor(text: string): Chance {
  let state = 2166136261;
  for (const letter of text) state = Math.imul(state ^ letter.charCodeAt(0), 16777619);
  const next = () => {
    state = Math.imul(state ^ (state >>> 15), 2246822519) + 0x9e3779b9;
    state ^= state >>> 13;
    return ((state ^ (state >>> 16)) >>> 0) / 2 ** 32;
  };
  const pick = (count: number) => Math.floor(next() * count);
  return { pick, one: (items) => items[pick(items.length)], between: (low, high) => low + next() * (high - low) };
}
