import { stemmer } from 'stemmer';
import { kvApi } from '../content/content-client';

/** What is searched for a typed text: "Push-Ups" and "push up" both become "pushup". Only English has a stemmer. */
export function normalizeSearchKey(text: string): string {
  // The stemmer looks at the end of the text, where a phone's keyboard leaves a blank.
  const stem = kvApi.language === 'en' ? stemmer(text.trim()) : text;
  return stem.toLocaleLowerCase().replace(/[\s-]/g, '');
}

/** The stemmer makes "busi" of "busy" and "bodi" of "body", which no text holds. */
export const asWritten = (key: string): string => key.replace(/(..)i$/, '$1y');

/** What is searched and what it is looked for in: without accents and apostrophes, and in German with "ue" for "ü". */
export function foldText(text: string): string {
  const plain = text
    .toLowerCase()
    .replace(/['’‘`´ʼ]/g, '')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/ß/g, 'ss');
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
