/*
 * Plays a page that hands back all languages against a title that a colleague also writes.
 */
import { expect, it } from 'vitest';
import { emptyTranslationsByLanguage, type TextByLanguage } from '../../../../global/translations/languages';
import { takeTexts } from './take-texts';

it('takes what was edited, also a text that was typed and deleted again, and leaves what a colleague writes', () => {
  let title: Partial<TextByLanguage> = { en: 'Spring' };
  const take = takeTexts(
    () => title,
    (texts) => (title = texts),
  );
  const onPage = { ...emptyTranslationsByLanguage(), ...title };
  take({ ...onPage, de: 'Frühling' });
  title = { ...title, fr: 'Printemps' };
  take({ ...onPage, de: 'Frühling', es: 'P' });
  // Only `es` differs from the call before, "P" to "", so it is written as empty, while `fr`,
  // unchanged on the page, keeps "Printemps".
  take({ ...onPage, de: 'Frühling' });
  expect(title).toEqual({ en: 'Spring', de: 'Frühling', fr: 'Printemps', es: '' });
});
