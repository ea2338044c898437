import { matchSubsequence } from '../../../../../global/catalogue/match-subsequence';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { dividerWeek, type OrderRow, translateDivider } from '../../../../../global/challenges/dividers';
import { translate } from '../../../../../global/translations/translate';
import { integerRange } from '../../../../../global/utils/lists';

/** A challenge's own workouts in their order, and the heading that each stands under. */
export interface ChosenWorkouts {
  workoutSlugs: string[];
  workoutSlugsWithDividers: Record<string, string>;
}

export const chosenWorkoutsOf = (challenge?: Partial<Challenge>): ChosenWorkouts => ({
  workoutSlugs: challenge?.workoutSlugs ?? [],
  workoutSlugsWithDividers: challenge?.workoutSlugsWithDividers ?? {},
});

/** Appends the workouts that aren't chosen yet, and says whether any was. */
export const withWorkoutsAdded = (chosen: ChosenWorkouts, slugs: readonly string[]) => ({
  chosen: { ...chosen, workoutSlugs: [...new Set([...chosen.workoutSlugs, ...slugs])] },
  hadRepeats: slugs.some((slug) => chosen.workoutSlugs.includes(slug)),
});

/** Its heading waits for it, should it be chosen again. */
export const withoutWorkout = (chosen: ChosenWorkouts, slug: string): ChosenWorkouts => ({
  ...chosen,
  workoutSlugs: chosen.workoutSlugs.filter((other) => other !== slug),
});

/** A heading without a workout under it is not kept, and an empty one only ends the section before. */
export function createChallengeFieldsFromSlugsAndDividers(rows: readonly OrderRow[]): ChosenWorkouts {
  const chosen: ChosenWorkouts = { workoutSlugs: [], workoutSlugsWithDividers: {} };
  let section: string | undefined;
  for (const { kind, key } of rows) {
    if (kind === 'divider') {
      section = key;
      continue;
    }
    chosen.workoutSlugs.push(key);
    if (section !== undefined) chosen.workoutSlugsWithDividers[key] = section;
  }
  return chosen;
}

/** The weeks that have a name. Later ones show their key. */
const WEEKS_A_YEAR = 52;

/** A slip of the finger would freeze the page. */
const MOST_WEEKS = 999;

/** The headings of that many weeks; none for what is no positive whole number. */
export const weekDividers = (weeks: number): OrderRow[] =>
  Number.isInteger(weeks) && weeks > 0
    ? integerRange(1, Math.min(weeks, MOST_WEEKS)).map((week) => ({ kind: 'divider', key: `WEEK_${week}` }))
    : [];

/** Headings that reach members in their own language. */
const presetHeaderKeys = [
  'DAILY_PRACTICE',
  'HEALTH_AND_HAPPINESS',
  'CONTROLLING_STRESS_AND_ANXIETY',
  'SLEEP',
  'TECHNIQUES',
  'FOR_KIDS',
  'UNGUIDED',
  'BEGINNER',
  'INTERMEDIATE',
  'ADVANCED',
];

export const dividerText = (key: string): string =>
  !key.trim()
    ? translate('NO_HEADER')
    : Number(dividerWeek(key)) <= WEEKS_A_YEAR || presetHeaderKeys.includes(key)
      ? translateDivider(key)
      : key;

export const filterCollectionsBySearchKey = <Item extends { name: string; slug: string }>(
  collections: readonly Item[],
  key?: string | null,
): readonly Item[] => matchSubsequence(collections, ['name', 'slug'], key);
