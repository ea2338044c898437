import type { ContentItem, ContentWorkout } from '../../packages/kv-api';
import { bodyFocusLabel, categoryLabel, equipmentLabel } from '../translations/labels';
import { applyFilters, type FilterRules } from './filter-groups';
import { createFuzzySearch } from './fuzzy-search';
import type { WorkoutFilters } from './library-filters';
import { findWithWords } from './search-key';

/** What search and filters read of a workout, a class, a meditation or an assessment. */
export interface SearchableWorkout extends ContentItem, Partial<Omit<ContentWorkout, keyof ContentItem | 'exercises'>> {
  tags?: string[];
  instructor?: string;
  /** Searched where they are slugs, as in assessments. */
  exercises?: unknown;
}

const searchTexts = createFuzzySearch<SearchableWorkout>(
  {
    name: 9,
    category: 7,
    subCategory: 6,
    tags: 5,
    goals: 2,
    equipmentTypes: 3,
    activityKey: 1,
    exercises: 1,
    instructor: 1,
  },
  // What is stored as "core" is called "Core and abs", and elsewhere nobody looks for the English word.
  { category: categoryLabel, subCategory: bodyFocusLabel, equipmentTypes: equipmentLabel },
);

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

/** What matches a search key, or the words as they were typed, and passes the filters, the best match first. */
export function filterWorkouts<Item extends SearchableWorkout>(
  items: readonly Item[] | null | undefined,
  filters: WorkoutFilters,
  term?: string | null,
  typed = '',
): readonly Item[] {
  if (!items) return [];
  const find = (key: string, among: readonly Item[]) => {
    const found = searchTexts(items, key);
    return among === items ? found : found.filter((item) => among.includes(item));
  };
  const found = term ? findWithWords(items, find, term, typed) : items;
  return applyFilters(found, filters, FILTER_RULES);
}
