import type { ContentExercise } from '../../packages/kv-api';
import type { FocusArea } from '../body/muscles';
import { FOCUS_AREA_NAMES } from '../body/region-names';
import { kvApi } from '../content/content-client';
import { categoryLabel, equipmentLabel, positionLabel } from '../translations/labels';
import { translate } from '../translations/translate';
import { byName, oncePerContentLoad } from './content-lists';
import { applyFilters, type FilterRules } from './filter-groups';
import { type ExerciseFilters, STRENGTH_CATEGORIES } from './library-filters';
import { matchSubsequence, withWordStart } from './match-subsequence';
import { asWritten, findWithWords, normalizeSearchKey } from './search-key';

export interface SearchableExercise extends ContentExercise {
  /** Other names, muscles, care areas and stances in one text, by which it can be found too. */
  keywords?: string;
  /** What rows and filters call its category, equipment, muscles and stances. */
  labels?: string;
}

const SEARCH_KEYS = ['name', 'category', 'description', 'equipmentType', 'keywords', 'slug'] as const;
/** What is found by these comes behind the rest. */
const LABELS = ['labels'] as const;

/** The letters of such a word are strewn over nearly every description. Beside other words it has to begin one. */
const LONGEST_SHORT_WORD = 3;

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

const labelsOf = ({ category, equipmentType, bodyPart, stance }: ContentExercise) => [
  categoryLabel(category),
  category && STRENGTH_CATEGORIES.includes(category) && translate('STRENGTH'),
  equipmentLabel(equipmentType),
  ...(bodyPart ?? []).map((muscle) => FOCUS_AREA_NAMES[muscle as FocusArea]?.()),
  ...(stance ?? []).map(positionLabel),
];

function withKeywords(exercise: ContentExercise): SearchableExercise {
  const aliases = [...(exercise.aliases ?? []), normalizeSearchKey(exercise.name ?? '')];
  const keywords = [aliases, exercise.bodyPart, exercise.careArea, exercise.stance].flatMap((list) => list ?? []);
  return {
    ...exercise,
    aliases,
    keywords: JSON.stringify(keywords),
    labels: labelsOf(exercise).filter(Boolean).join(', '),
  };
}

const searchableExercises = oncePerContentLoad(['exercises'], () =>
  (kvApi.exercises?.get() ?? []).map(withKeywords).sort(byName),
);

/** All exercises by name. Everybody gets the same list until new content arrives. */
export const getSearchableExercises = async (): Promise<readonly SearchableExercise[]> => searchableExercises();

/** What matches a search key, or the words as they were typed, and passes the filters, the best match first. */
export function filterExercises<Exercise extends SearchableExercise>(
  exercises: readonly Exercise[] | null | undefined,
  filters: ExerciseFilters,
  term?: string | null,
  typed = '',
): readonly Exercise[] {
  const fitting = applyFilters(exercises ?? [], filters, FILTER_RULES);
  if (!term) return fitting;
  const find = (key: string, among: readonly Exercise[]) => {
    const terms = [key, asWritten(key)];
    const isShortWord = key !== term && key.length <= LONGEST_SHORT_WORD;
    const match = (keys: typeof SEARCH_KEYS | typeof LABELS) =>
      matchSubsequence(isShortWord ? withWordStart(among, keys, ...terms) : among, keys, ...terms);
    return [...new Set([SEARCH_KEYS, LABELS].flatMap(match))];
  };
  const found = findWithWords(fitting, find, term, typed);
  // The key of "abs" is "ab", with which all kinds of words begin.
  const trainsIt = ({ bodyPart }: Exercise) => !!bodyPart?.includes(`${term}s`);
  return term.length === 2 ? [...found.filter(trainsIt), ...found.filter((exercise) => !trainsIt(exercise))] : found;
}
