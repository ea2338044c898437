import type { IndexedItem } from '../../packages/kv-api';
import { kvApi } from '../content/content-client';
import type { ContentDocBase } from './content-doc';
import { getWorkoutDocBySlug } from './docs-by-type';
import { type DeployEnvironment, ENV_FLAG_BY_ENV } from './environments';

/** "Full Body: HIIT #2" becomes "full-body-hiit-2". Letters of every script stay. */
export const sanitizeSlug = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[&/\\#,+()$~%.'":*?<>{}!@]/g, '')
    .replace(/[\s-]+/g, '-')
    .replace(/^-|-$/g, '');

/** What the application's own content holds under a slug. Unlike its `search`, also while a data type is missing. */
export const deployedItem = (slug: string): IndexedItem | undefined => kvApi?.searchKey[slug];

/** Whether the content that this application runs holds another item under the slug. */
export function isSlugTaken(slug: string, own: Pick<ContentDocBase, 'id' | 'dataType' | 'slug'> = {}): boolean {
  const holder = deployedItem(slug);
  if (!holder) return false;
  // Workouts are served without their ids: there the slug that the document had tells.
  const isOwn = holder.id ? holder.id === own.id : slug === own.slug;
  return !(isOwn && holder.dataType === own.dataType);
}

/** A build serves a renamed workout under its former slug, without an id to tell whose it was. No stored one has it. */
export async function isFormerWorkoutSlug(slug: string): Promise<boolean> {
  if (deployedItem(slug)?.dataType !== 'workouts') return false;
  return getWorkoutDocBySlug(slug).then(
    (holder) => !holder,
    () => false,
  );
}

/** Builds know these by other keys, or keep them out of the index of slugs. */
const UNCHECKED_DATA_TYPES = ['uiTranslations', 'assessmentExercises'];

const isFlagged = (item: ContentDocBase, environment: DeployEnvironment) => Boolean(item[ENV_FLAG_BY_ENV[environment]]);

/** Names the documents that would be built and that no member could open; the empty text when there are none. */
export function describeMissingSlugs(
  environment: DeployEnvironment,
  dataType: string,
  documents: readonly ContentDocBase[],
): string {
  if (UNCHECKED_DATA_TYPES.includes(dataType)) return '';
  const nameless = documents.filter((item) => isFlagged(item, environment) && !item.slug?.trim());
  const names = nameless.map(({ name, id }) => `"${name || id}"`);
  return names.length ? `Nobody can open these, which have no slug: ${names.join(', ')}` : '';
}

/**
 * What is wrong with the slugs that a deployment would publish: the empty text when all is well, nothing for a type that
 * isn't checked. Throws while the application's own content, which they are compared with, can't be read.
 */
export function validateDeploymentSlugs(
  environment: DeployEnvironment,
  dataType: string,
  documents: readonly ContentDocBase[],
): string | undefined {
  if (!kvApi) throw new Error('no kvapi');
  if (UNCHECKED_DATA_TYPES.includes(dataType)) return undefined;

  const slugs = documents.filter((item) => isFlagged(item, environment)).map(({ slug = '' }) => slug);
  const duplicates = slugs.filter((slug, position) => slugs.indexOf(slug) < position);
  const clashes = slugs.flatMap((slug) => {
    const holder = kvApi.search(slug);
    return holder && holder.dataType !== dataType ? `"${holder.slug}" found in ${holder.dataType}\n` : [];
  });
  return [
    duplicates.length ? `Found duplicate slugs: ${duplicates.join(',')} \n` : '',
    clashes.length ? `Change these slugs, they need to be unique: ${clashes.join(',')}  \n` : '',
  ].join('');
}
