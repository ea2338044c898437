import Fuse, { type FuseIndex } from 'fuse.js/basic';
import { asWritten, foldText, holdsWordStart, singularOf } from './search-key';

/** On a scale from 0, an exact match, to 1, anything. A match is expected near the start of a text. */
const TOLERANCE = { threshold: 0.37, location: 0, distance: 100 };

const SHORTEST_MATCH = 3;

/** Hundreds of items share a category or a goal. Each text is matched once and then counts wherever it stands. */
interface TextIndex {
  texts: string[];
  index: FuseIndex<string>;
  places: Map<string, { position: number; weight: number }[]>;
}

type Labels<Item> = Partial<Record<keyof Item, (value: string) => string | undefined>>;

function indexTexts<Item>(
  items: readonly Item[],
  weights: Partial<Record<keyof Item, number>>,
  labels: Labels<Item>,
): TextIndex {
  const places: TextIndex['places'] = new Map();
  for (const [field, weight] of Object.entries(weights) as [keyof Item, number][]) {
    items.forEach((item, position) => {
      const values = [item[field]].flat().filter((value) => typeof value === 'string');
      const stored = values.map(foldText);
      const shown = values.flatMap((value) => labels[field]?.(value) ?? []).map(foldText);
      for (const text of [...stored, ...shown.filter((label) => !stored.includes(label))]) {
        if (!places.has(text)) places.set(text, []);
        places.get(text)?.push({ position, weight });
      }
    });
  }
  const texts = [...places.keys()];
  return { texts, index: Fuse.createIndex([], texts), places };
}

/** A key as short as "ab", which is that of "abs", lies inside all kinds of words: it has to begin one. */
const matchWordStarts = (texts: string[], term: string) =>
  texts.filter((text) => holdsWordStart(text, term)).map((item) => ({ item, score: 0 }));

/** The texts that hold one of the terms, with how far they are from the closest of them. */
function match({ texts, index }: TextIndex, terms: string[]): Map<string, number> {
  const distances = new Map<string, number>();
  for (const term of new Set(terms)) {
    const matches =
      term.length < SHORTEST_MATCH
        ? matchWordStarts(texts, term)
        : new Fuse(texts, { ...TOLERANCE, minMatchCharLength: SHORTEST_MATCH, includeScore: true }, index).search(term);
    for (const { item: text, score = 0 } of matches) distances.set(text, Math.min(score, distances.get(text) ?? 1));
  }
  return distances;
}

/** The positions of the items that hold the term, best first. Every matching text adds to its item's relevance. */
function rank(index: TextIndex, term: string): number[] {
  const relevance = new Map<number, number>();
  for (const [text, distance] of match(index, [term, asWritten(term)])) {
    const closeness = -Math.log(distance || Number.EPSILON);
    for (const { position, weight } of index.places.get(text) ?? []) {
      relevance.set(position, (relevance.get(position) ?? 0) + weight * closeness);
    }
  }
  return [...relevance].sort(([a, ofA], [b, ofB]) => ofB - ofA || a - b).map(([position]) => position);
}

/**
 * A search that forgives typing mistakes, over the texts and lists of texts in the weighted fields. A list is indexed
 * when it is first searched, and must not be changed in place afterwards. A field with a label is found by either.
 */
export function createFuzzySearch<Fields>(weights: Partial<Record<keyof Fields, number>>, labels: Labels<Fields> = {}) {
  const indexes = new WeakMap<readonly Fields[], TextIndex>();
  return <Item extends Fields>(items: readonly Item[], term: string): Item[] => {
    const index = indexes.get(items) ?? indexTexts<Fields>(items, weights, labels);
    indexes.set(items, index);
    const folded = foldText(term);
    const found = rank(index, folded);
    const singular = found.length ? undefined : singularOf(folded);
    return (singular ? rank(index, singular) : found).map((position) => items[position]);
  };
}
