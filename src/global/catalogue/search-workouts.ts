import Fuse, { type FuseIndex } from 'fuse.js/basic';
import type { ContentItem, ContentWorkout } from '../../packages/kv-api';
import type { WorkoutFilters } from '../../reducers/library-filters';
import { applyFilters, type FilterRules } from './filter-groups';

/** What search and filters read of a workout, a class, a meditation or an assessment. */
export interface SearchableWorkout extends ContentItem, Partial<Omit<ContentWorkout, keyof ContentItem | 'exercises'>> {
  tags?: string[];
  instructor?: string;
  /** Searched where they are slugs, as in assessments. */
  exercises?: unknown;
}

const WEIGHTS = {
  name: 9,
  category: 7,
  subCategory: 6,
  tags: 5,
  goals: 2,
  equipmentTypes: 3,
  activityKey: 1,
  exercises: 1,
  instructor: 1,
};

const SEARCH_KEYS = Object.entries(WEIGHTS).map(([name, weight]) => ({
  name,
  weight,
  getFn: (item: SearchableWorkout) =>
    [item[name as keyof typeof WEIGHTS]].flat().filter((value) => typeof value === 'string'),
}));

const SHORTEST_MATCH = 3;

const FILTER_RULES: FilterRules<keyof WorkoutFilters, SearchableWorkout> = {
  classification: ({ classification }) => [classification],
  dataType: ({ dataType }) => [dataType],
  difficulty: ({ difficulty }) => [difficulty],
  category: ({ category }) => [category],
  subCategory: ({ subCategory }) => [subCategory],
  timingStyle: ({ timingStyle }) => [timingStyle],
  equipment: ({ equipmentTypes }) => equipmentTypes,
  fitnessGoal: ({ goals }) => goals,
  impact: ({ lowImpact }) => [lowImpact ? 'low' : 'normal'],
};

/** A list is indexed when it is first searched, and must not be changed in place afterwards. */
const textIndexes = new WeakMap<readonly SearchableWorkout[], FuseIndex<SearchableWorkout>>();

function searchTexts<Item extends SearchableWorkout>(items: readonly Item[], term: string): Item[] {
  const index = textIndexes.get(items) ?? Fuse.createIndex<SearchableWorkout>(SEARCH_KEYS, items);
  textIndexes.set(items, index);
  // A shorter key has to match as a whole. Otherwise "abs", whose key is "ab", would never find anything.
  const minMatchCharLength = Math.min(SHORTEST_MATCH, term.length);
  const options = { keys: SEARCH_KEYS, threshold: 0.37, location: 0, distance: 100, minMatchCharLength };
  return new Fuse(items, options, index).search(term).map(({ refIndex }) => items[refIndex]);
}

/** What matches a search key and passes the filters, the best match first. With neither, the list itself. */
export function filterWorkouts<Item extends SearchableWorkout>(
  items: readonly Item[] | null | undefined,
  filters: WorkoutFilters,
  term?: string | null,
): readonly Item[] {
  if (!items) return [];
  return applyFilters(term ? searchTexts(items, term) : items, filters, FILTER_RULES);
}
