/** The library as staff list it: a row for each video, and one for each language of an article. */
import type { ContentEnvironment } from '../../packages/kv-api';
import { ENV_FLAGS } from '../../packages/kv-api';
import { LANGUAGE_NAMES_EN } from '../translations/languages';
import { deepEqual } from '../utils/records';
import type { LibraryDoc } from './library-doc';

export interface LibraryFilters {
  environment: ContentEnvironment | 'all';
  mediaType: NonNullable<LibraryDoc['mediaType']> | 'all';
  /** A code, or "all". */
  language: string;
}

export const toLibraryRows = (documents: readonly LibraryDoc[]): LibraryDoc[] =>
  documents.flatMap((item) =>
    item.mediaType === 'article' ? Object.keys(LANGUAGE_NAMES_EN).map((language) => ({ ...item, language })) : item,
  );

export const filterLibraryRows = (rows: readonly LibraryDoc[], { environment, mediaType, language }: LibraryFilters) =>
  rows.filter(
    (row) =>
      (environment === 'all' || row[ENV_FLAGS[environment]]) &&
      (mediaType === 'all' || row.mediaType === mediaType) &&
      (language === 'all' || row.language === language),
  );

/** Each language's code followed by its rows; the languages in the order in which they first appear. */
export function withLanguageHeadings(rows: readonly LibraryDoc[]): (string | LibraryDoc)[] {
  const languages = new Set(rows.map(({ language }) => language));
  return [...languages].flatMap((language) => [language ?? '', ...rows.filter((row) => row.language === language)]);
}

/** Where a video's file lies in the assets bucket. */
export const videoFolderOf = ({ category, language }: LibraryDoc): string => `${category}/${language}`;

export const videoPathOf = (row: LibraryDoc): string => `${videoFolderOf(row)}/${row.slug}.mp4`;

/** What the running application's content client holds. */
interface DeployedLibrary {
  env: ContentEnvironment;
  language: string;
  learningLibrary?: { data: readonly LibraryDoc[] };
}

/** Whether members of the client's environment and language hold another state of this video than the stored one. */
export function needsDeployment(row: LibraryDoc, { env, language, learningLibrary }: DeployedLibrary): boolean {
  if (!learningLibrary || row.mediaType !== 'video' || !row[ENV_FLAGS[env]] || row.language !== language) return false;
  const deployed = learningLibrary.data.find(({ slug }) => slug === row.slug);
  return !deepEqual({ ...row, metadata: false }, { ...deployed, metadata: false });
}
