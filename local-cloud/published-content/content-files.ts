import { readdirSync, statSync, watch } from 'node:fs';
import { join } from 'node:path';
import { SUPPORTED_LANGUAGES } from '../../src/global/translations/languages';
import { CONTENT_DATA_TYPES, type ContentDataType, type ContentGoal } from '../../src/packages/kv-api/records';
import { contentFolder, readContent, type SampleContent } from '../content/read-content';
import type { StoredContentItem } from './content-list';

export const isContentDataType = (value: unknown): value is ContentDataType =>
  CONTENT_DATA_TYPES.includes(value as ContentDataType);

export interface ContentFiles {
  items: Record<ContentDataType, StoredContentItem[]>;
  options: SampleContent['options'];
  /** By language. */
  goals: Record<string, ContentGoal[]>;
  /** When one of the files was last changed, milliseconds. */
  changedAt: number;
}

/** The sample files, each document with its translations. */
export function readContentFiles(today: Date, folder: string): ContentFiles {
  const { documents, translations, options, goals } = readContent(today, folder);
  const items = Object.fromEntries(
    CONTENT_DATA_TYPES.map((dataType) => [
      dataType,
      documents[dataType].map((document): StoredContentItem => ({ document, translations: {} })),
    ]),
  ) as ContentFiles['items'];

  for (const dataType of CONTENT_DATA_TYPES) {
    const byId = new Map(items[dataType].map((item) => [item.document.id, item]));
    for (const { id, language, fields } of translations.filter((entry) => entry.dataType === dataType)) {
      const item = byId.get(id);
      if (item) item.translations[language] = fields;
    }
  }
  const byLanguage = SUPPORTED_LANGUAGES.map((language) => [language, translateGoals(goals, items, language)]);
  return { items, options, goals: Object.fromEntries(byLanguage), changedAt: lastChange(folder) };
}

/** A plan takes the texts of its collection, and its workouts their own names. */
function translateGoals(goals: ContentGoal[], items: ContentFiles['items'], language: string): ContentGoal[] {
  const textsOf = (dataType: ContentDataType, slug: string): { name?: string; description?: string } =>
    items[dataType].find(({ document }) => document.id === slug)?.translations[language] ?? {};

  return goals.map((goal) => ({
    ...goal,
    plans: goal.plans?.map((plan) => {
      const { name = plan.name, description = plan.description } = textsOf('collections', plan.slug);
      const workouts = plan.workouts?.map((workout) => ({
        ...workout,
        name: textsOf('workouts', workout.slug).name ?? workout.name,
      }));
      return { ...plan, name, description, workouts };
    }),
  }));
}

function lastChange(folder: string): number {
  const names = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  return Math.max(...names.map((name) => statSync(join(folder, name)).mtimeMs));
}

/** Calls back a moment after the last of several edits, one call at a time. Returns the function that ends it. */
export function watchContentFiles(onEdit: () => Promise<void>): () => Promise<void> {
  let timer: ReturnType<typeof setTimeout>;
  let lastCall = Promise.resolve();
  const noticeEdit = () => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      lastCall = lastCall.then(onEdit);
    }, 200);
  };
  // Folder by folder: a recursive watcher loses files that an editor saves by putting another in their place.
  const entries = readdirSync(contentFolder, { withFileTypes: true });
  const subfolders = entries.filter((entry) => entry.isDirectory()).map(({ name }) => join(contentFolder, name));
  const watchers = [contentFolder, ...subfolders].map((folder) => watch(folder, noticeEdit));
  return () => {
    clearTimeout(timer);
    for (const watcher of watchers) watcher.close();
    return lastCall;
  };
}
