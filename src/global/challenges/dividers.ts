import { translate } from '../translations/translate';
import type { Challenge } from './challenge';

/** A line of a challenge's workouts. It says itself what it is: a workout may be missing from the library. */
export interface OrderRow {
  kind: 'workout' | 'divider';
  /** The workout's slug, or the heading's key. An empty one ends the section before. */
  key: string;
}

/** The challenge's workouts, each section after its heading. */
export function createOrderedSlugsAndKeys({
  workoutSlugs,
  workoutSlugsWithDividers,
}: Pick<Challenge, 'workoutSlugs' | 'workoutSlugsWithDividers'>): OrderRow[] {
  let section = '';
  return (workoutSlugs ?? []).flatMap((slug) => {
    const workout: OrderRow = { kind: 'workout', key: slug };
    // A workout that was added since belongs to the section that it was added to.
    const divider = workoutSlugsWithDividers?.[slug] ?? section;
    if (divider === section) return [workout];
    section = divider;
    return [{ kind: 'divider', key: divider }, workout];
  });
}

/** The number in a week's key, such as "WEEK_12". */
export const dividerWeek = (key: string): string | undefined => /^WEEK_(\d+)$/.exec(key)?.[1];

/** The heading over a section of a challenge's workouts. One that was typed freely shows as it is. */
export function translateDivider(key: string): string {
  const week = dividerWeek(key);
  return week ? `${translate('WEEK', 1)} ${week}` : translate(key);
}
