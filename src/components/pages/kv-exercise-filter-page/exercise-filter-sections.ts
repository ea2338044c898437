/*
 * Builds the option lists that stand above and below the body map, and decides which layers that
 * map shows. Titles and labels are translated at each call, so the sections come from functions
 * and are not kept as constants. The group of a section names the key of the filters that its
 * options belong to.
 */
import { selectedOptions } from '../../../global/catalogue/filter-groups';
import {
  type ExerciseFilters,
  emptyExerciseFilters,
  STRENGTH_CATEGORIES,
} from '../../../global/catalogue/library-filters';
import { categoryLabel, positionLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import type { ContentExercise } from '../../../packages/kv-api';
import {
  ageSection,
  equipmentSection,
  type FilterSection,
  labelledOptions,
  optionsOf,
} from '../../shared/catalogue/filter-sections/filter-sections';

type Section = FilterSection<keyof ExerciseFilters>;

export function sectionsAboveBodyMap(): Section[] {
  // The strength categories share one option, which carries them in toggles, so they are taken out
  // here lest they appear twice.
  const otherCategories = Object.keys(emptyExerciseFilters().category).filter(
    (key) => !STRENGTH_CATEGORIES.includes(key),
  );
  return [
    ageSection(),
    {
      title: translate('DIFFICULTY'),
      group: 'difficulty',
      options: optionsOf({ easy: translate('EASY'), medium: translate('MEDIUM'), hard: translate('HARD') }),
    },
    {
      title: translate('EXERCISE_CATEGORY'),
      group: 'category',
      options: [
        { key: STRENGTH_CATEGORIES[0], label: translate('STRENGTH'), toggles: STRENGTH_CATEGORIES },
        ...labelledOptions(otherCategories, categoryLabel),
      ],
    },
  ];
}

/** What some exercise needs: the known kinds in their order, then the others. */
function equipmentIn(exercises: readonly ContentExercise[]): string[] {
  const needed = new Set(exercises.flatMap(({ equipmentType }) => equipmentType || []));
  // A set keeps the order of insertion: with a, b, c known and x, b needed, it holds a, b, c, x,
  // and the filter leaves b, x.
  return [...new Set([...Object.keys(emptyExerciseFilters().equipment), ...needed])].filter((key) => needed.has(key));
}

export const sectionsBelowBodyMap = (exercises: readonly ContentExercise[]): Section[] => [
  equipmentSection(equipmentIn(exercises)),
  {
    title: translate('STANCE'),
    group: 'stance',
    options: labelledOptions(['floor', 'standing', 'seated'], positionLabel),
  },
  {
    title: translate('IMPACT_LEVEL'),
    group: 'impact',
    options: optionsOf({ low: translate('LOW'), normal: translate('NORMAL'), high: translate('HIGH') }),
  },
  { title: translate('NOISE_LEVEL'), group: 'noise', options: optionsOf({ quiet: translate('QUIET') }) },
];

/** Physical therapy is about joints, everything else about muscles. */
export function bodyMapLayers({ category }: ExerciseFilters) {
  // With pt alone the map shows joints only; with pt and another category, both; without pt,
  // muscles only, even when nothing is selected.
  return { showJoints: category.pt, showMuscles: !category.pt || selectedOptions(category).length > 1 };
}
