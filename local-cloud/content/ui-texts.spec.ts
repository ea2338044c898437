/*
 * Holds the sample content against the application's source and against itself: text keys need an
 * English text, and translations must fit the documents they belong to. The content is read and
 * the source scanned once while the module loads, and the tests share the results without changing
 * them. Each test collects the offenders in a list and expects it to be empty, so a failure shows
 * what is lacking and often where.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { describe, expect, it } from 'vitest';
import { scanSource, sourceFolder } from '../../scripts/text-keys/scan-source';
import { SUPPORTED_LANGUAGES } from '../../src/global/translations/languages';
import { readContent } from './read-content';

const { uiTexts, documents, translations } = readContent();
const languages: readonly string[] = SUPPORTED_LANGUAGES;

/** Upper-case literals that look like text keys and are something else. */
const NOT_TEXTS = new Set(
  `GET POST PUT PATCH DELETE HEAD USD PNG HTML NFD NFKC FAST ORGANIZATION UNKNOWN INSERT_UNIQUE_ID_HERE TRANSLATION_KEY`.split(
    ' ',
  ),
);

/** What Google Fit calls the workouts' categories. */
const GOOGLE_ACTIVITIES = ['STRENGTH_TRAINING', 'CIRCUIT_TRAINING', 'CALISTHENICS', 'TAICHI'];

/** Such as "MMM" or "PPPP". */
const DATE_PATTERN = /^([ELMP])\1+$/;

/**
 * Takes every word of the file, not just the declared types, so a literal that occurs anywhere in
 * it is no longer held to be a text key.
 */
const actionTypes = new Set(readFileSync(join(sourceFolder, 'reducers/action-types.ts'), 'utf8').match(/\w+/g));
/**
 * Asked only about literals that aren't given to `translate`: a key that is translated stays in
 * `uses` even if it stands in one of these lists.
 */
const isSomethingElse = (text: string) =>
  NOT_TEXTS.has(text) || GOOGLE_ACTIVITIES.includes(text) || DATE_PATTERN.test(text) || actionTypes.has(text);

/** Keys given to `translate`, and literals in the form of a key: tables of labels and menus hand those on. */
const uses = (await scanSource())
  .filter(({ key, isTranslated }) => isTranslated || !isSomethingElse(key))
  .map((use) => ({ ...use, place: `${use.file}:${use.line}` }));

it('gives every text key of the source an English text', () => {
  const missing = uses.filter(({ key }) => !(key in uiTexts)).map(({ key, place }) => `${key} (${place})`);
  expect(missing).toEqual([]);
});

it('gives the headings inside collections a text', () => {
  const headings = documents.collections.flatMap(({ collectionItems }) =>
    (collectionItems as { subcollectionTranslationKey?: string }[]).map((item) => item.subcollectionTranslationKey),
  );
  expect(headings.filter((key) => key && !(key in uiTexts))).toEqual([]);
});

// "%{smart_count} day |||| %{smart_count} days" splits into two parts and passes; a single form
// gives one part and fails.
it('has both forms wherever a text names a count', () => {
  const broken = Object.entries(uiTexts).filter(
    ([, text]) => text.includes('%{smart_count}') && text.split('||||').length !== 2,
  );
  expect(broken).toEqual([]);
});

it('names only values that the callers fill in', () => {
  // Uses without known `values` are passed over, and a key without a text counts as empty here,
  // since the first test reports it already.
  const unfilled = uses.flatMap(({ key, place, values }) =>
    [...(uiTexts[key] ?? '').matchAll(/%\{(\w+)\}/g)]
      .filter(([, name]) => values && !values.includes(name))
      .map(([, name]) => `${key} needs ${name} (${place})`),
  );
  expect(unfilled).toEqual([]);
});

it('translates only documents that exist, and fills in the same values', () => {
  // Repeats and order don't matter, as a plural names its count twice: "%{b} %{a} %{a}" becomes
  // "%{a},%{b}". A missing text gives an empty string.
  const valuesOf = (text: unknown) => [...new Set(String(text ?? '').match(/%\{\w+\}/g))].sort().join();
  const wrong = translations.filter(({ dataType, id, language, fields }) => {
    const known = documents[dataType]?.some((document) => document.id === id) && languages.includes(language);
    // Outside the UI texts both sides are normally missing and so equal; there only the document
    // and the language are tested.
    return !known || valuesOf(fields.translation) !== valuesOf(uiTexts[id]);
  });
  expect(wrong).toEqual([]);
});

describe('German', () => {
  const german = new Map(
    translations
      .filter(({ language }) => language === 'de')
      .map(({ dataType, id, fields }) => [`${dataType}/${id}`, fields]),
  );

  it('has every UI text, with a plural wherever English has one', () => {
    const isWhole = (english: string, text: unknown) =>
      typeof text === 'string' && text !== '' && (!english.includes('||||') || text.split('||||').length === 2);
    const lacking = Object.keys(uiTexts).filter(
      (key) => !isWhole(uiTexts[key], german.get(`uiTranslations/${key}`)?.translation),
    );
    expect(lacking).toEqual([]);
  });

  it('has the texts of every sample but the video lessons, which are filmed in one language', () => {
    const lacking = Object.values(documents)
      .flat()
      .filter(({ mediaType, dataType }) => !(dataType === 'learningLibrary' && mediaType === 'video'))
      .flatMap((document) => {
        const path = `${document.dataType}/${document.id}`;
        const fields = ['name', 'description', 'shortDescription', 'content'];
        // Asks for German only where the document itself has the field. UI texts keep theirs in
        // `translation`, which the test above covers.
        return fields.filter((name) => document[name] && !german.get(path)?.[name]).map((name) => `${path}: ${name}`);
      });
    expect(lacking).toEqual([]);
  });
});
