import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import settings from '../../src/global/deployment/deployment-settings.json';
import {
  CONTENT_DATA_TYPES,
  type ContentDataType,
  type ContentExercise,
  type ContentGoal,
} from '../../src/packages/kv-api/records';
import { completeMeditation, completeStudioWorkout, completeWorkout } from './complete-workout';
import {
  connectCollections,
  connectGoals,
  laterPlanWeeks,
  laterPlanWeekTranslations,
  planCollections,
} from './connect-content';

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

export const TRANSLATED_FIELDS = ['name', 'description', 'shortDescription', 'content', 'translation', 'script'];

/** Texts and exercises are the same for every customer; other documents name theirs. */
const SHARED_DATA_TYPES: ContentDataType[] = ['exercises', 'assessmentExercises', 'uiTranslations'];

const assetsUrl = `${settings.emulators.storageBaseUrl}/${settings.assetsBucket}`;

export const contentFolder = fileURLToPath(new URL('.', import.meta.url));

/** Reads the sample files as they stand on the given day. */
export function readContent(today = new Date(), folder = contentFolder): SampleContent {
  const readText = (...path: string[]) => readFileSync(join(folder, ...path), 'utf8');
  const readJson = (...path: string[]) => parseFile(join(...path), fillIn(readText(...path), today));
  const toDocuments = (dataType: ContentDataType, entries: Fields[]) =>
    entries.map((fields) => toContentDocument(dataType, fields, today));

  const uiTexts: Record<string, string> = readJson('uiTranslations.json');
  const documents = Object.fromEntries(
    CONTENT_DATA_TYPES.map((dataType) => [
      dataType,
      toDocuments(
        dataType,
        dataType === 'uiTranslations'
          ? Object.entries(uiTexts).map(([id, translation]) => ({ id, translation }))
          : filesOf(dataType, folder).flatMap((file) => readJson(file)),
      ),
    ]),
  ) as SampleContent['documents'];

  const exercises = new Map(documents.exercises.map((item) => [item.id, item as unknown as ContentExercise]));
  documents.workouts.push(...laterPlanWeeks(documents.workouts));
  documents.workouts = documents.workouts.map((workout) => completeWorkout(workout, exercises));
  documents.studioWorkouts = documents.studioWorkouts.map(completeStudioWorkout);
  documents.meditations = documents.meditations.map(completeMeditation);
  for (const item of documents.learningLibrary) {
    const article = `${item.id}.html`;
    if (existsSync(join(folder, 'articles', article))) item.content = readText('articles', article);
  }

  const goals = connectGoals(readJson('goals.json'), documents.workouts);
  documents.collections.push(...toDocuments('collections', planCollections(goals)));
  documents.collections = connectCollections(documents, today);

  return {
    documents,
    translations: [
      ...Object.values(documents).flatMap((items) => items.map(englishTranslation)),
      ...jsonFiles(folder, 'translations').flatMap((file) =>
        withLaterPlanWeeks(toTranslations(basename(file, '.json'), readJson('translations', file)), documents.workouts),
      ),
    ],
    options: Object.fromEntries(
      jsonFiles(folder, 'options').flatMap((file) =>
        Object.entries<Fields>(readJson('options', file)).map(([path, fields]) => [path, resolveDays(fields, today)]),
      ),
    ),
    goals,
    uiTexts,
  };
}

function parseFile(name: string, text: string) {
  try {
    return JSON.parse(text);
  } catch (error) {
    throw new Error(`${name} is no valid JSON: ${(error as Error).message}`);
  }
}

/** Without a word to the contrary a document is released everywhere, for the application's own customer. */
function toContentDocument(dataType: ContentDataType, fields: Fields, today: Date): ContentDocument {
  return {
    id: String(fields.id ?? fields.slug),
    dataType,
    isProd: true,
    isBeta: true,
    isAlpha: true,
    customKeys: SHARED_DATA_TYPES.includes(dataType) ? ['kavora', 'norvale'] : ['kavora'],
    ...resolveDays(fields, today),
  };
}

function resolveDays(fields: Fields, today: Date): Fields {
  const midnight = new Date(today.getFullYear(), today.getMonth(), today.getDate()).getTime();
  return Object.fromEntries(
    Object.entries(fields).map(([name, value]) =>
      name in DAY_FIELDS ? [DAY_FIELDS[name], midnight - Number(value) * DAY_MS] : [name, value],
    ),
  );
}

/** Challenges are named after their month, and media addresses begin with the bucket's own. `%{…}` is a text's value. */
function fillIn(text: string, today: Date): string {
  const monthName = (offset: number) =>
    new Date(today.getFullYear(), today.getMonth() + offset, 1).toLocaleString('en', { month: 'long' });
  const values: Record<string, string> = {
    assets: assetsUrl,
    Month: monthName(0),
    month: monthName(0).toLowerCase(),
    NextMonth: monthName(1),
    nextMonth: monthName(1).toLowerCase(),
  };
  return text.replace(/(?<!%)\{(\w+)\}/g, (placeholder, name) => values[name] ?? placeholder);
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

/** The translations of one language, with those of the workouts that the files don't hold. */
function withLaterPlanWeeks(translations: TranslationDocument[], workouts: ContentDocument[]): TranslationDocument[] {
  const planWorkouts = new Set(workouts.filter(({ plan }) => plan).map(({ id }) => id));
  const [week] = String(translations.find(({ id }) => id === 'WEEK')?.fields.translation ?? 'Week').split(' ||||');
  const firstWeek = translations.filter(({ dataType, id }) => dataType === 'workouts' && planWorkouts.has(id));
  return [...translations, ...firstWeek.flatMap((workout) => laterPlanWeekTranslations(workout, week))];
}

/** A long data type may be spread over several files: "workouts.json", "workouts.plans.json". */
function filesOf(dataType: ContentDataType, folder: string): string[] {
  return jsonFiles(folder).filter((file) => file.split('.')[0] === dataType);
}

function jsonFiles(...path: string[]): string[] {
  return readdirSync(join(...path))
    .filter((name) => name.endsWith('.json'))
    .sort();
}
