import { translate } from '../translations/translate';

/** The number in a week's key, such as "WEEK_12". */
export const dividerWeek = (key: string): string | undefined => /^WEEK_(\d+)$/.exec(key)?.[1];

/** The heading over a section of a challenge's workouts. One that was typed freely shows as it is. */
export function translateDivider(key: string): string {
  const week = dividerWeek(key);
  return week ? `${translate('WEEK', 1)} ${week}` : translate(key);
}
