import { stemmer } from 'stemmer';
import { kvApi } from '../content/content-client';
import { translate } from '../translations/translate';

/** What is searched for a typed text: "Push-Ups" and "push up" both become "pushup". Only English has a stemmer. */
export function normalizeSearchKey(text: string): string {
  // The stemmer looks at the end of the text, where a phone's keyboard leaves a blank.
  const stem = kvApi.language === 'en' ? stemmer(text.trim()) : text;
  return stem.toLocaleLowerCase().replace(/[\s-]/g, '');
}

/** The stemmer makes "busi" of "busy" and "bodi" of "body", which no text holds. */
export const asWritten = (key: string): string => key.replace(/(..)i$/, '$1y');

/**
 * What is searched and what it is looked for in: without accents and apostrophes, and in German with "ue" for "ü". A
 * phone that speaks Turkish writes "HIIT" small with "ı".
 */
export function foldText(text: string): string {
  const plain = text
    .toLowerCase()
    .replace(/['’‘`´ʼ]/g, '')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/ß/g, 'ss')
    .replace(/ı/g, 'i');
  return kvApi.language === 'de' ? plain.replace(/([aou])e/g, '$1') : plain;
}

const ENGLISH_S = /s$/;
const ROMANCE_S = /e?s$/;
const PLURAL_ENDINGS: Record<string, RegExp> = {
  en: ENGLISH_S,
  de: /(en|er|e|n|s)$/,
  es: ROMANCE_S,
  esla: ROMANCE_S,
  fr: /[sx]$/,
  pt: ROMANCE_S,
};

const SHORTEST_STEM = 4;

/** A folded word without the ending of its plural. Nothing when it has none. */
export function singularOf(word: string): string | undefined {
  const stem = word.replace(PLURAL_ENDINGS[kvApi.language] ?? /$/, '');
  return stem !== word && stem.length >= SHORTEST_STEM ? stem : undefined;
}

/** Asked at every step of every match, so the commonest characters are told without the pattern. */
export const isPartOfWord = (character = ' ') =>
  (character >= 'a' && character <= 'z') || (character !== ' ' && /[\p{L}\p{M}\p{N}]/u.test(character));

/** Chinese and Japanese put no blanks between words: there every character may begin one. */
export const startsWord = (text: string, at: number) =>
  !isPartOfWord(text[at - 1]) || /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u.test(text[at]);

/** Whether a word of the text begins with the term. */
export function holdsWordStart(text: string, term: string): boolean {
  let at = text.indexOf(term);
  while (at >= 0 && !startsWord(text, at)) at = text.indexOf(term, at + 1);
  return at >= 0;
}

/** Words for everything that is listed: "yoga workout" and "yoga" mean the same. */
const idleWords = () =>
  [translate('WORKOUTS', 1), translate('WORKOUTS', 2), translate('EXERCISE', 1), translate('EXERCISE', 2)].map(
    normalizeSearchKey,
  );

/** What the whole text finds, and behind it what holds each of its words. */
export function findWithWords<Item>(
  items: readonly Item[],
  find: (key: string, among: readonly Item[]) => readonly Item[],
  key: string,
  typed: string,
): readonly Item[] {
  const found = find(key, items);
  const words = typed.trim().split(/[\s-]+/);
  if (words.length === 1) return found;
  const idle = idleWords();
  const telling = words.map(normalizeSearchKey).filter((word) => word && !idle.includes(word));
  if (!telling.length) return found;
  return [...new Set([...found, ...telling.reduce((left, word) => find(word, left), items)])];
}
