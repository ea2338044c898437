/** The table of a CSV import: its columns, what a cell must hold, and the document that a row stands for. */
import { todayDayKey } from '../../../../global/clock/days';
import { MEDITATION_DEFAULTS } from '../../../../global/content-administration/meditation-doc';
import { isYes, readMoment } from '../../../../global/csv/cells';
import { cellUnder, parseCsv } from '../../../../global/csv/csv';
import { NUTRITION_DEFAULTS } from '../../../../global/nutrition/nutrition';
import { isSupportedLanguage } from '../../../../global/translations/languages';
import { removeUndefinedDeep } from '../../../../global/utils/records';

export const IMPORT_DATA_TYPES = ['meditations', 'learningLibrary'] as const;

export type ImportDataType = (typeof IMPORT_DATA_TYPES)[number];

export const MEDIA_TYPES = ['video', 'article'] as const;

const MEDITATION_REQUIRED_COLUMNS = ['slug', 'language', 'category'] as const;
const LEARNING_LIBRARY_REQUIRED_COLUMNS = [...MEDITATION_REQUIRED_COLUMNS, 'mediaType'] as const;
const TEXT_COLUMNS = [
  'name',
  'description',
  'shortDescription',
  'writtenBy',
  'presentedBy',
  'duration',
  'subSection',
] as const;
const FLAG_COLUMNS = ['isAlpha', 'isBeta', 'isProd', 'isDev', 'isKids'] as const;
const OPTIONAL_IMPORT_COLUMNS = [...TEXT_COLUMNS, 'releaseDate', ...FLAG_COLUMNS] as const;
const ALL_COLUMNS = [...LEARNING_LIBRARY_REQUIRED_COLUMNS, ...OPTIONAL_IMPORT_COLUMNS];

export type ColumnKey = (typeof ALL_COLUMNS)[number];

export interface Column {
  key: ColumnKey;
  required: boolean;
}

/** A file's cells are texts, flags too. A column that it lacks is missing, and an untouched cell of a new row is null. */
export type ImportRow = Partial<Record<ColumnKey, string | null>>;

export const TEMPLATE_ROW = {
  slug: 'REQUIRED: no spaces and must be lower case: healthy-eating',
  language: 'defaults to "en"',
  name: 'REQUIRED: Healthy Eating',
  category: "Can be values 'learningLibrary' or 'meditation' but will default to the page you loaded from",
  description: 'Appears on the main screen',
  shortDescription: 'Appears below collection',
  writtenBy: 'Name of the individual who wrote the copy.',
  presentedBy: 'Name of the individual who is presenting.',
  duration: 'REQUIRED: duration in minutes',
  subSection: 'set to appear under a divider automatically',
  releaseDate:
    'March 30, 2034 12:12:00 PM (any date format is fine, include timezone for exact time release), defaults to immediate release',
  isAlpha: true,
  isBeta: false,
  isProd: false,
  isDev: false,
  isKids: false,
};

export function columnsOf(dataType: ImportDataType): Column[] {
  const required = dataType === 'learningLibrary' ? LEARNING_LIBRARY_REQUIRED_COLUMNS : MEDITATION_REQUIRED_COLUMNS;
  return [
    ...required.map((key) => ({ key, required: true })),
    ...OPTIONAL_IMPORT_COLUMNS.map((key) => ({ key, required: false })),
  ];
}

export const isFlagColumn = (key: ColumnKey): boolean => FLAG_COLUMNS.some((flag) => flag === key);

export function isFieldValid({ key, required }: Column, cell?: string | null): boolean {
  if (key === 'releaseDate') return !cell?.trim() || readMoment(cell) !== undefined;
  return !required || Boolean(cell && !(key === 'slug' && /\s/.test(cell)));
}

/** An empty table counts as one: there is nothing to save. */
export const countInvalidFields = (rows: readonly ImportRow[], columns: readonly Column[]): number =>
  rows.length ? rows.flatMap((row) => columns.filter((column) => !isFieldValid(column, row[column.key]))).length : 1;

/** What people write: "DE" and "de " are German. */
const codeOf = (cell?: string | null) => cell?.trim().toLowerCase();

/** The template speaks of "meditation", and stored documents of "nutrition". */
function collectionNamed(category?: string | null): ImportDataType | undefined {
  const named = codeOf(category) ?? '';
  if (named === NUTRITION_DEFAULTS.category) return 'learningLibrary';
  return IMPORT_DATA_TYPES.find((name) => [name.toLowerCase(), name.replace(/s$/, '')].includes(named));
}

/** Nothing for an unknown code, to be chosen in the table: taken for English, the row would overwrite those texts. */
function languageNamed(cell?: string | null) {
  const code = codeOf(cell) || 'en';
  return isSupportedLanguage(code) ? code : undefined;
}

/** Likewise to be chosen: members are given "video" and "article", and nothing else. */
const mediaTypeNamed = (cell?: string | null) => MEDIA_TYPES.find((type) => type === codeOf(cell));

export const parseImportFile = (text: string): ImportRow[] =>
  parseCsv(text).map((line) => {
    const cells: ImportRow = Object.fromEntries(ALL_COLUMNS.map((key) => [key, cellUnder(line, key)?.trim()]));
    return {
      ...cells,
      category: collectionNamed(cells.category) ?? cells.category,
      language: languageNamed(cells.language),
      mediaType: mediaTypeNamed(cells.mediaType),
      // "Daily Practice" is how staff see "daily-practice".
      subSection: codeOf(cells.subSection)?.replace(/\s+/g, '-'),
    };
  });

/** Its date is written year first: a day in the device's own format would be read back with day and month swapped. */
export const newImportRow = (dataType: ImportDataType, language: string): ImportRow => ({
  ...Object.fromEntries(TEXT_COLUMNS.map((key) => [key, null])),
  slug: null,
  language,
  category: dataType,
  ...(dataType === 'learningLibrary' && { mediaType: 'video' }),
  releaseDate: todayDayKey(),
  isAlpha: 'true',
  isBeta: 'false',
  isProd: 'false',
});

/** The row's category names its collection; any other goes to the table's own. */
export const collectionOf = ({ category }: ImportRow, tableDataType: ImportDataType): ImportDataType =>
  collectionNamed(category) ?? tableDataType;

const DEFAULTS = { meditations: MEDITATION_DEFAULTS, learningLibrary: NUTRITION_DEFAULTS };

/** The fields that a row writes into a document of its own. Without a date it leaves the release time alone. */
export function toContentRecord({ category, releaseDate, ...cells }: ImportRow): Record<string, unknown> {
  const flags = FLAG_COLUMNS.filter((flag) => cells[flag] !== undefined).map((flag) => [flag, isYes(cells[flag])]);
  const collection = collectionNamed(category);
  return removeUndefinedDeep({
    ...(collection && DEFAULTS[collection]),
    ...removeUndefinedDeep(cells),
    ...Object.fromEntries(flags),
    releaseTimestamp: readMoment(releaseDate)?.getTime(),
  });
}

/** The fields that a row of another language writes. An empty one would blank the English text for its readers. */
export const toTranslationRecord = ({ language, name, description, shortDescription }: ImportRow) =>
  Object.fromEntries(
    Object.entries({ language, id: language, name, description, shortDescription }).filter(([, text]) => text),
  );
