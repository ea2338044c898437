import { CONTENT_DATA_TYPES, type ContentWorkout, type IndexedItem } from '../../packages/kv-api';
import { contentOf } from '../content/content';
import { kvApi } from '../content/content-client';
import { isCustomWorkoutId } from './slugs';

/** The item of any type with a slug. Nothing while it may be on its way, and null when there is none. */
export function searchContent(slug: string): IndexedItem | null | undefined {
  const hasAllTypes = CONTENT_DATA_TYPES.every(contentOf);
  return kvApi.search(slug) ?? (hasAllTypes ? null : undefined);
}

/** Content of any type as `searchContent` knows it; a member's own workout comes from the cloud. */
export async function findWorkoutBySlug(slug: string): Promise<IndexedItem | ContentWorkout | null | undefined> {
  if (!isCustomWorkoutId(slug)) return searchContent(slug);
  const workout = await kvApi.customWorkout.get(slug);
  return workout ? Object.assign(workout, { slug }) : null;
}

/** What the content knows of the slugs, in their order. */
export async function searchContentMany(slugs: string[]): Promise<IndexedItem[]> {
  return slugs.map(searchContent).filter((item): item is IndexedItem => !!item?.slug);
}
