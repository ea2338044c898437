/*
 * Builds the ordered list of filter sections for the workout search from the facets of the
 * library. The sections written out here tie a translated title to one key of WorkoutFilters and
 * to its options. Levels, focus areas and goals are fixed lists, while categories, equipment and
 * timing styles come in through the facets. Titles are translated anew on each call.
 */
import type { WorkoutFilters } from '../../../global/catalogue/library-filters';
import type { LibraryFacets } from '../../../global/catalogue/selectors';
import {
  bodyFocusLabel,
  categoryLabel,
  difficultyLabel,
  goalLabel,
  timingStyleLabel,
} from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import {
  ageSection,
  equipmentSection,
  type FilterSection,
  labelledOptions,
  optionsOf,
} from '../../shared/catalogue/filter-sections/filter-sections';

const FOCUS_AREAS = ['full', 'upper', 'lower', 'core', 'back', 'butt'];

const GOALS = [
  'GOAL_HEALTH',
  'GOAL_BUILD',
  'GOAL_LOSE',
  'GOAL_FLEXIBILITY',
  'GOAL_ENDURANCE',
  'GOAL_RELAXATION',
  'GOAL_INJURY',
];

/**
 * Sorts a copy, because sort works in place and would reorder the array held by the facets. The
 * comparison gives 1 or -1 when just one side is meditation and 0 otherwise, and the stable sort
 * keeps the rest in order: meditation, strength, yoga becomes strength, yoga, meditation.
 */
const withMeditationLast = (categories: string[]) =>
  [...categories].sort((a, b) => Number(a === 'meditation') - Number(b === 'meditation'));

/** Categories, equipment and timing styles are offered as far as the library holds them. */
export const workoutFilterSections = (facets: LibraryFacets): FilterSection<keyof WorkoutFilters>[] => [
  ageSection(),
  {
    title: translate('WORKOUT_TYPE'),
    group: 'dataType',
    options: optionsOf({ workouts: translate('CLASSIC_KAVORA'), studioWorkouts: translate('STUDIO_ON_DEMAND') }),
  },
  {
    title: translate('FITNESS_LEVEL'),
    group: 'difficulty',
    options: labelledOptions(['1', '2', '3'], difficultyLabel),
  },
  {
    title: translate('CATEGORY'),
    group: 'category',
    options: labelledOptions(withMeditationLast(facets.categories), categoryLabel),
  },
  { title: translate('FOCUS_AREAS'), group: 'subCategory', options: labelledOptions(FOCUS_AREAS, bodyFocusLabel) },
  equipmentSection(facets.equipment),
  { title: translate('FITNESS_GOAL'), group: 'fitnessGoal', options: labelledOptions(GOALS, goalLabel) },
  {
    title: translate('IMPACT_LEVEL'),
    group: 'impact',
    options: optionsOf({ low: translate('LOW'), normal: translate('NORMAL') }),
  },
  {
    title: translate('TIMING_STYLE'),
    group: 'timingStyle',
    options: labelledOptions(facets.timingStyles, timingStyleLabel),
  },
];
