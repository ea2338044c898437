import { stemmer } from 'stemmer';
import { kvApi } from '../content/content-client';

/** What is searched for a typed text: "Push-Ups" and "push up" both become "pushup". Only English has a stemmer. */
export function normalizeSearchKey(text: string): string {
  // The stemmer looks at the end of the text, where a phone's keyboard leaves a blank.
  const stem = kvApi.language === 'en' ? stemmer(text.trim()) : text;
  return stem.toLocaleLowerCase().replace(/[\s-]/g, '');
}
