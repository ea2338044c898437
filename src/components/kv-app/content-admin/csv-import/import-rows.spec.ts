/*
 * Checks the way from a CSV text to the documents written for it: parsing into rows, counting the
 * cells that block saving, and turning a row into a content or translation record. Most cases feed
 * small files or rows through these functions and compare whole results.
 */
import { startOfToday } from 'date-fns';
import { expect, it } from 'vitest';
import {
  collectionOf,
  columnsOf,
  countInvalidFields,
  newImportRow,
  parseImportFile,
  toContentRecord,
  toTranslationRecord,
} from './import-rows';

it('reads a file by its headers, in English unless it names a language, and leaves an unknown one to be chosen', () => {
  const rows = parseImportFile('name,slug,language,other\n"A, b",a,de,x\nB,b,DE ,x\n\nC,c,,x\nD,d,German,x\n');
  expect(rows).toEqual([
    { name: 'A, b', slug: 'a', language: 'de' },
    { name: 'B', slug: 'b', language: 'de' },
    { name: 'C', slug: 'c', language: 'en' },
    { name: 'D', slug: 'd' },
  ]);
  // With the categories filled in, the one invalid cell left is the language of D: "German" is no
  // code.
  const complete = rows.map((row) => ({ ...row, category: 'x' }));
  expect(countInvalidFields(complete, columnsOf('meditations'))).toBe(1);
  // A quote that is never closed must fail, not swallow the lines after it.
  expect(() => parseImportFile('slug,name\na,"open\nb,B')).toThrow();
});

it('takes what people write for the values that members are found by', () => {
  // Semicolons, Windows line ends, a no-break space and capitals, all in one file.
  const file =
    'slug;category;mediaType;subSection;name\r\na\u00a0;Nutrition;Article ;Food Prep Skills; Soup \r\nb;;Film;;';
  const [known, unknown] = parseImportFile(file);
  expect(toContentRecord(known)).toMatchObject({
    slug: 'a',
    name: 'Soup',
    category: 'nutrition',
    mediaType: 'article',
    subSection: 'food-prep-skills',
  });
  expect(unknown.mediaType).toBeUndefined();
});

it('counts the cells that block saving', () => {
  const row = { slug: 'Capitals', language: 'en', category: 'x' };
  expect(countInvalidFields([], columnsOf('meditations'))).toBe(1);
  expect(countInvalidFields([row], columnsOf('meditations'))).toBe(0);
  // Both rows lack a media type, and "a b" contains a space: 2 + 1 = 3.
  expect(countInvalidFields([row, { ...row, slug: 'a b' }], columnsOf('learningLibrary'))).toBe(3);
  expect(countInvalidFields([{ ...row, releaseDate: 'soon' }], columnsOf('meditations'))).toBe(1);
});

it('writes flags as their boxes show them, and nothing for missing columns or an unreadable date', () => {
  const [row] = parseImportFile(
    'Slug,category,Name,isAlpha,isBeta,isProd,releaseDate\na,learningLibrary,,yes,FALSCH,,soon',
  );
  // Strict, because a missing column such as isDev must leave no key at all, not even an undefined
  // one. The empty isProd cell has a column, so it becomes false.
  expect(toContentRecord(row)).toStrictEqual({
    slug: 'a',
    category: 'nutrition',
    mediaType: 'video',
    language: 'en',
    name: '',
    isAlpha: true,
    isBeta: false,
    isProd: false,
  });
});

it("takes collection and defaults from the row's category", () => {
  expect(collectionOf({ category: 'meditations' }, 'learningLibrary')).toBe('meditations');
  expect(toContentRecord({ category: 'meditations' })).toMatchObject({ category: 'meditation', activityWeight: 2 });
  // Parsing turns the singular into the collection's name, and the defaults turn it back into the
  // stored category.
  const [named] = parseImportFile('slug,category\na,meditation');
  expect(collectionOf(named, 'learningLibrary')).toBe('meditations');
  expect(toContentRecord(named)).toMatchObject({ category: 'meditation', activityWeight: 2 });
  // An unknown category falls back to the table's collection, but brings no defaults and isn't
  // written.
  expect(collectionOf({ category: 'other' }, 'learningLibrary')).toBe('learningLibrary');
  expect(toContentRecord({ category: 'other' })).toEqual({});
});

it('needs only a slug for a row added by hand, and releases it today', () => {
  const row = { ...newImportRow('learningLibrary', 'en'), slug: 'a' };
  expect(countInvalidFields([row], columnsOf('learningLibrary'))).toBe(0);
  expect(toContentRecord(row).releaseTimestamp).toBe(startOfToday().getTime());
});

// The empty description is dropped, and so is the duration, which isn't among the translated
// fields.
it('translates only the texts that a row has', () => {
  expect(toTranslationRecord({ language: 'de', name: 'Suppe', description: '', duration: '4' })).toEqual({
    id: 'de',
    language: 'de',
    name: 'Suppe',
  });
});
