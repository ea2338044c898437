/** What people and their spreadsheets write into a cell that stands for yes or no, or for a moment. */
import { isValid, parse } from 'date-fns';

/** A spreadsheet writes its own language's TRUE, people write what they say. */
const YES = new Set(
  'true yes y 1 x ✓ wahr ja vrai oui verdadero sí si vero sì verdadeiro sim waar prawda tak sant истина да 真 是'.split(
    ' ',
  ),
);

/** Only a known yes: FALSCH, "no" and whatever else isn't one. */
export const isYes = (cell?: string | null): boolean => YES.has(cell?.trim().toLowerCase() ?? '');

/** With dots the day comes first, wherever people write so. Four digits for the year would take "26" for one. */
const DAY_FIRST = ['yy', 'yyyy'].flatMap((year) => ['', ' H:mm', ' H:mm:ss'].map((time) => `d.M.${year}${time}`));

const THIS_CENTURY = new Date(2000, 0);

/** The moment that a cell names, in the device's own time zone unless it names one. Nothing for what is no date. */
export function readMoment(cell?: string | null): Date | undefined {
  const text = cell?.trim() ?? '';
  const formats = /^\d{1,2}\./.test(text) ? DAY_FIRST : ['yyyy-MM-dd'];
  const moment = formats.map((format) => parse(text, format, THIS_CENTURY)).find(isValid);
  // The browser reads a month into nearly every word before a number, such as "soon 5".
  if (moment || formats === DAY_FIRST || !/\d{4}/.test(text)) return moment;
  const read = new Date(text);
  return isValid(read) ? read : undefined;
}
