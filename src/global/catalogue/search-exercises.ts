import type { ContentExercise } from '../../packages/kv-api';
import { kvApi } from '../content/content-client';
import { byName, oncePerContentLoad } from './content-lists';
import { applyFilters, type FilterRules } from './filter-groups';
import type { ExerciseFilters } from './library-filters';
import { matchSubsequence } from './match-subsequence';
import { asWritten, normalizeSearchKey } from './search-key';

export interface SearchableExercise extends ContentExercise {
  /** Other names, muscles, care areas and stances in one text, by which it can be found too. */
  keywords?: string;
}

const SEARCH_KEYS = ['name', 'category', 'description', 'equipmentType', 'keywords', 'slug'] as const;

const DIFFICULTIES = ['easy', 'easy', 'medium', 'hard'];

const unlessEmpty = (list?: string[]) => (list?.length ? list : undefined);

const FILTER_RULES: FilterRules<keyof ExerciseFilters, ContentExercise> = {
  careAreas: ({ careArea }) => unlessEmpty(careArea),
  focusAreas: ({ bodyPart }) => unlessEmpty(bodyPart),
  category: ({ category }) => [category],
  equipment: ({ equipmentType }) => [equipmentType],
  difficulty: ({ difficulty }) => (difficulty === undefined ? [] : [DIFFICULTIES[difficulty]]),
  impact: ({ isLowImpact, isHighImpact }) =>
    isLowImpact || isHighImpact ? [isLowImpact && 'low', isHighImpact && 'high'] : ['normal'],
  noise: ({ isQuiet }) => (isQuiet ? ['quiet'] : []),
  stance: ({ stance }) => stance ?? [],
  classification: ({ classification }) => [classification === 'pt' ? 'standard' : classification],
};

function withKeywords(exercise: ContentExercise): SearchableExercise {
  const aliases = [...(exercise.aliases ?? []), normalizeSearchKey(exercise.name ?? '')];
  const keywords = [aliases, exercise.bodyPart, exercise.careArea, exercise.stance].flatMap((list) => list ?? []);
  return { ...exercise, aliases, keywords: JSON.stringify(keywords) };
}

const searchableExercises = oncePerContentLoad(['exercises'], () =>
  (kvApi.exercises?.get() ?? []).map(withKeywords).sort(byName),
);

/** All exercises by name. Everybody gets the same list until new content arrives. */
export const getSearchableExercises = async (): Promise<readonly SearchableExercise[]> => searchableExercises();

/** What matches a search key and passes the filters, the best match first. With neither, the list itself. */
export function filterExercises<Exercise extends SearchableExercise>(
  exercises: readonly Exercise[] | null | undefined,
  filters: ExerciseFilters,
  term?: string | null,
): readonly Exercise[] {
  const terms = term ? [term, asWritten(term)] : [];
  const found = matchSubsequence(applyFilters(exercises ?? [], filters, FILTER_RULES), SEARCH_KEYS, ...terms);
  // The key of "abs" is "ab", with which all kinds of words begin.
  const trainsIt = ({ bodyPart }: Exercise) => !!bodyPart?.includes(`${term}s`);
  return term?.length === 2 ? [...found.filter(trainsIt), ...found.filter((exercise) => !trainsIt(exercise))] : found;
}
