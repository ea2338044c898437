import { foldText, holdsWordStart, isPartOfWord, singularOf, startsWord } from './search-key';

/** A perfect match scores 0; what scores less than this is no match. */
const LOWEST_SCORE = -10_000;

/**
 * What a match loses when it passes over letters, and for each of them. A short term is strewn over nearly every long
 * description: these costs allow a few steps to the next word or a forgotten letter, and no more.
 */
const JUMP_TO_WORD = { base: 1_500, perCharacter: 250 };
const JUMP_INTO_WORD = { base: 3_500, perCharacter: 750 };
const START_INSIDE_WORD = 1_000;

function stepCost(text: string, from: number, to: number): number {
  const skipped = to - from;
  if (!skipped) return 0;
  const isWordStart = !isPartOfWord(text[to - 1]);
  // Search keys have neither blanks nor hyphens.
  if (isWordStart && skipped === 1) return 0;
  const { base, perCharacter } = isWordStart ? JUMP_TO_WORD : JUMP_INTO_WORD;
  return base + perCharacter * skipped;
}

/** How well the characters of a term occur in a text, in their order. Tighter and earlier is better. */
function scoreOf(text: string, term: string): number {
  let best = Number.NEGATIVE_INFINITY;

  const follow = (matched: number, from: number, score: number) => {
    if (score < LOWEST_SCORE || score <= best) return;
    if (matched === term.length) {
      best = score;
      return;
    }
    const reach = from + (score - LOWEST_SCORE) / JUMP_TO_WORD.perCharacter + 1;
    for (let at = text.indexOf(term[matched], from); at >= 0 && at <= reach; at = text.indexOf(term[matched], at + 1)) {
      follow(matched + 1, at + 1, score - stepCost(text, from, at));
    }
  };

  const unmatched = text.length - term.length;
  for (let at = text.indexOf(term[0]); at >= 0; at = text.indexOf(term[0], at + 1)) {
    follow(1, at + 1, -(unmatched + at + (startsWord(text, at) ? 0 : START_INSIDE_WORD)));
  }
  return best;
}

/** The folded texts of items, for keys that are asked for again and again, as while a member types. */
const foldedTexts = new WeakMap<readonly unknown[], WeakMap<object, string[]>>();

function textsOf<Item extends object>(item: Item, keys: readonly (keyof Item)[]): string[] {
  const known = foldedTexts.get(keys) ?? new WeakMap<object, string[]>();
  foldedTexts.set(keys, known);
  const texts =
    known.get(item) ??
    keys.flatMap((key) => item[key]).map((field) => (typeof field === 'string' ? foldText(field) : ''));
  known.set(item, texts);
  return texts;
}

/** The items in one of whose texts a word begins with one of the terms. */
export const withWordStart = <Item extends object>(
  items: readonly Item[],
  keys: readonly (keyof Item)[],
  ...terms: string[]
): readonly Item[] =>
  items.filter((item) =>
    textsOf(item, keys).some((text) => terms.some((term) => holdsWordStart(text, foldText(term)))),
  );

/**
 * The items in one of whose texts or lists of texts one of the terms is found, the best first. Where no text holds a term
 * as it stands, those that hold it without its plural's ending follow. Without a term, the list itself.
 */
export function matchSubsequence<Item extends object>(
  items: readonly Item[],
  keys: readonly (keyof Item)[],
  ...terms: (string | null | undefined)[]
): readonly Item[] {
  const wanted = [...new Set(terms.map((term) => foldText(term ?? '').replace(/\s/g, '')))].filter(Boolean);
  if (!wanted.length) return items;
  const candidates = items.map((item) => ({ item, texts: textsOf(item, keys) }));
  const find = (sought: string[]) =>
    candidates
      .map(({ item, texts }) => ({
        item,
        score: Math.max(...texts.flatMap((text) => sought.map((term) => scoreOf(text, term)))),
      }))
      .filter(({ score }) => score >= LOWEST_SCORE)
      .sort((a, b) => b.score - a.score)
      .map(({ item }) => item);

  const found = find(wanted);
  const isHeld = candidates.some(({ texts }) =>
    texts.some((text) => wanted.some((term) => text.replace(/[\s-]/g, '').includes(term))),
  );
  const singular = isHeld ? [] : wanted.flatMap((term) => singularOf(term) ?? []);
  return singular.length ? [...new Set([...found, ...find(singular)])] : found;
}

export const fuzzyFilterByNameOrSlug = <Item extends { name?: string; slug?: string }>(
  items: readonly Item[] | null | undefined,
  term?: string | null,
): readonly Item[] => matchSubsequence(items ?? [], ['name', 'slug'], term);
