import type { ContentWorkout, IndexedItem } from '../../packages/kv-api';
import { kvApi } from '../content/content-client';
import { isCustomWorkoutId } from './slugs';

/** Content of any type; a member's own workout comes from the cloud. */
export async function findWorkoutBySlug(slug: string): Promise<IndexedItem | ContentWorkout | undefined> {
  if (!isCustomWorkoutId(slug)) return searchContent(slug);
  const workout = await kvApi.customWorkout.get(slug);
  if (workout) workout.slug = slug;
  return workout;
}

export const searchContent = (slug: string): IndexedItem | undefined => kvApi.search(slug);

/** What the content knows of the slugs, in their order. */
export async function searchContentMany(slugs: string[]): Promise<IndexedItem[]> {
  return slugs.map(searchContent).filter((item): item is IndexedItem => !!item?.slug);
}
