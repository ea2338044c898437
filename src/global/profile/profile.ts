import { today } from '../clock/clock';
import { translate } from '../translations/translate';

const OLDEST_AGE = 100;
const YOUNGEST_AGE = 8;

/** By the value that the profile keeps, in the current language. */
export const getGenderOptions = (): Record<string, string> => ({
  FEMALE: translate('GENDER_FEMALE'),
  MALE: translate('GENDER_MALE'),
  NONBINARY: translate('NONBINARY'),
  TRANSGENDER: translate('TRANSGENDER'),
  PREFER_NOT_TO_SAY: translate('PREFER_NOT_TO_SAY'),
});

/** The earliest year first. */
export function getBirthYearOptions(): string[] {
  const earliest = today().getFullYear() - OLDEST_AGE;
  return Array.from({ length: OLDEST_AGE - YOUNGEST_AGE + 1 }, (_, index) => String(earliest + index));
}
