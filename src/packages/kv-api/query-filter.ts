/*
 * Answers the query text of an address from records at hand: the text becomes parameters, the
 * children whose ordered value lies within the bounds are kept and sorted, and a limit cuts the
 * result. Bounds and sorting share one comparison, so a range fits the order it is cut from.
 * Without an order the children come back unchanged, unless a bound or limit is given, which
 * throws.
 */
import { type Fields, isRecord, readNested } from './nested-records';

type Bound = string | number | boolean | null;

/** Answers a query from a copy of the children as the database itself would. */
export function filterObjectByParams(children: Fields, query?: string): Fields {
  if (!query) return children;
  const params = new Map(query.split('&').map(readParam));
  const orderBy = params.get('orderBy');
  const limits = ['startAt', 'endAt', 'equalTo', 'limitToFirst', 'limitToLast'].filter((name) => params.has(name));
  if (typeof orderBy !== 'string') {
    if (limits.length) throw new Error('orderBy is a required field and must be a string');
    return children;
  }

  const orderedValue = ([key, child]: [string, unknown]): unknown => {
    if (orderBy === '$key') return key;
    if (orderBy === '$value') return child;
    // A child that is no record counts as undefined, which ranks with null ahead of all other
    // values.
    return isRecord(child) ? readNested(child, orderBy.split('/').filter(Boolean)) : undefined;
  };
  const compare = orderBy === '$key' ? compareKeys : compareValues;
  const isWithin = (value: unknown) =>
    (!params.has('startAt') || compare(value, params.get('startAt')) >= 0) &&
    (!params.has('endAt') || compare(value, params.get('endAt')) <= 0) &&
    (!params.has('equalTo') || compare(value, params.get('equalTo')) === 0);

  const found = Object.entries(children)
    .filter((entry) => isWithin(orderedValue(entry)))
    .sort((a, b) => compare(orderedValue(a), orderedValue(b)) || compareKeys(a[0], b[0]));
  const first = params.get('limitToFirst');
  const last = params.get('limitToLast');
  if (typeof first === 'number') return Object.fromEntries(found.slice(0, first));
  return Object.fromEntries(typeof last === 'number' ? found.slice(-last) : found);
}

function readParam(pair: string): [string, Bound] {
  const [name, encoded = ''] = pair.split('=');
  const value = decodeURIComponent(encoded);
  // Quotes make a text: "10" in quotes stays a text, a bare 10 becomes a number. Decoding comes
  // first, so %22n%22 is a text too.
  if (/^["']/.test(value)) return [name, value.replace(/["']/g, '')];
  const words: Record<string, Bound> = { true: true, false: false, null: null };
  return [name, Object.hasOwn(words, value) ? words[value] : Number(value)];
}

/** The database's order: nothing, false, true, numbers, texts, records. */
function rank(value: unknown): number {
  if (value === null || value === undefined) return 0;
  if (typeof value === 'boolean') return value ? 2 : 1;
  return typeof value === 'number' ? 3 : typeof value === 'string' ? 4 : 5;
}

function compareValues(a: unknown, b: unknown): number {
  const ranks = rank(a) - rank(b);
  if (ranks || (typeof a !== 'number' && typeof a !== 'string')) return ranks;
  return a < (b as typeof a) ? -1 : a > (b as typeof a) ? 1 : 0;
}

/** Keys that are whole numbers come first, in the order of the numbers. */
function compareKeys(a: unknown, b: unknown): number {
  // As texts, "10" would sort before "9"; as numbers, 9 comes first. "01" stays a text and so
  // follows the numbers.
  const asKey = (key: unknown) => (/^(0|-?[1-9]\d{0,9})$/.test(String(key)) ? Number(key) : key);
  return compareValues(asKey(a), asKey(b));
}
