import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { CONTENT_DATA_TYPES, type ContentDataType, type ContentGoal } from '../../src/packages/kv-api/records';

/** A document of a content collection: the collection is its data type, the document's name its `id`. */
export interface ContentDocument {
  id: string;
  dataType: ContentDataType;
  isProd: boolean;
  isBeta: boolean;
  isAlpha: boolean;
  customKeys: string[];
  [field: string]: unknown;
}

/** A document at `<dataType>/<id>/translations/<language>`. */
export interface TranslationDocument {
  dataType: ContentDataType;
  id: string;
  language: string;
  fields: Record<string, unknown>;
}

export interface SampleContent {
  documents: Record<ContentDataType, ContentDocument[]>;
  /** English stands here too: the staff's translation editor learns from it which fields have translations. */
  translations: TranslationDocument[];
  /** Documents outside the content collections, by their path. */
  options: Record<string, Record<string, unknown>>;
  /** The goals with their plans, as the signed address delivers them. */
  goals: ContentGoal[];
  uiTexts: Record<string, string>;
}

type Fields = Record<string, unknown>;

const DAY_MS = 24 * 60 * 60 * 1000;

/** Readable fields that count days back from the seeding, and the stored field that each becomes. */
const DAY_FIELDS: Record<string, string> = {
  releasedDaysAgo: 'releaseTimestamp',
  shownSinceDaysAgo: 'timestampMillis',
};

const TRANSLATED_FIELDS = ['name', 'description', 'shortDescription', 'content', 'translation'];

const contentFolder = fileURLToPath(new URL('.', import.meta.url));

/** Reads the sample files as they stand on the given day. */
export function readContent(today = new Date(), folder = contentFolder): SampleContent {
  const readText = (...path: string[]) => readFileSync(join(folder, ...path), 'utf8');
  const readJson = (...path: string[]) => JSON.parse(fillInMonths(readText(...path), today));

  const uiTexts: Record<string, string> = readJson('uiTranslations.json');
  const documents = Object.fromEntries(
    CONTENT_DATA_TYPES.map((dataType) => {
      const entries: Fields[] =
        dataType === 'uiTranslations'
          ? Object.entries(uiTexts).map(([id, translation]) => ({ id, translation }))
          : readJson(`${dataType}.json`);
      return [dataType, entries.map((fields) => toContentDocument(dataType, fields, today))];
    }),
  ) as SampleContent['documents'];

  for (const item of documents.learningLibrary) {
    const article = `${item.id}.html`;
    if (existsSync(join(folder, 'articles', article))) item.content = readText('articles', article);
  }

  const options: SampleContent['options'] = {};
  for (const file of jsonFiles(folder, 'options')) {
    const byPath: Record<string, Fields> = readJson('options', file);
    for (const [path, fields] of Object.entries(byPath)) options[path] = resolveDays(fields, today);
  }

  return {
    documents,
    translations: [
      ...Object.values(documents).flatMap((items) => items.map(englishTranslation)),
      ...jsonFiles(folder, 'translations').flatMap((file) =>
        toTranslations(basename(file, '.json'), readJson('translations', file)),
      ),
    ],
    options,
    goals: readJson('goals.json'),
    uiTexts,
  };
}

/** Without a word to the contrary a document is released everywhere, for the application's own customer. */
export function toContentDocument(dataType: ContentDataType, fields: Fields, today: Date): ContentDocument {
  const document = {
    id: String(fields.id ?? fields.slug),
    dataType,
    isProd: true,
    isBeta: true,
    isAlpha: true,
    customKeys: ['kavora'],
    ...resolveDays(fields, today),
  } as ContentDocument;

  // A month's challenge has an item for each day.
  if (document.collectionType === 'challenge' && Array.isArray(document.collectionItems)) {
    document.collectionItems = document.collectionItems.slice(0, daysInMonth(today));
  }
  return document;
}

function resolveDays(fields: Fields, today: Date): Fields {
  const midnight = new Date(today.getFullYear(), today.getMonth(), today.getDate()).getTime();
  return Object.fromEntries(
    Object.entries(fields).map(([name, value]) =>
      name in DAY_FIELDS ? [DAY_FIELDS[name], midnight - Number(value) * DAY_MS] : [name, value],
    ),
  );
}

/** Challenges are named after their month: `{month}` and `{nextMonth}` in slugs, `{Month}` and `{NextMonth}` in texts. */
function fillInMonths(text: string, today: Date): string {
  const monthName = (offset: number) =>
    new Date(today.getFullYear(), today.getMonth() + offset, 1).toLocaleString('en', { month: 'long' });
  const names: Record<string, string> = {
    '{Month}': monthName(0),
    '{month}': monthName(0).toLowerCase(),
    '{NextMonth}': monthName(1),
    '{nextMonth}': monthName(1).toLowerCase(),
  };
  return text.replace(/\{(?:month|nextMonth)\}/gi, (placeholder) => names[placeholder] ?? placeholder);
}

function daysInMonth(day: Date): number {
  return new Date(day.getFullYear(), day.getMonth() + 1, 0).getDate();
}

function englishTranslation(document: ContentDocument): TranslationDocument {
  const texts = TRANSLATED_FIELDS.filter((name) => typeof document[name] === 'string');
  return {
    dataType: document.dataType,
    id: document.id,
    language: 'en',
    fields: { language: 'en', ...Object.fromEntries(texts.map((name) => [name, document[name]])) },
  };
}

/** A translation file names data types, then documents, then fields; a UI text is its only field. */
function toTranslations(
  language: string,
  file: Partial<Record<ContentDataType, Record<string, Fields | string>>>,
): TranslationDocument[] {
  return Object.entries(file).flatMap(([dataType, texts]) =>
    Object.entries(texts).map(([id, fields]) => ({
      dataType: dataType as ContentDataType,
      id,
      language,
      fields: { language, ...(typeof fields === 'string' ? { translation: fields } : fields) },
    })),
  );
}

function jsonFiles(...path: string[]): string[] {
  return readdirSync(join(...path))
    .filter((name) => name.endsWith('.json'))
    .sort();
}
