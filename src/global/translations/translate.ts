import Polyglot from 'node-polyglot';
import { kvApi } from '../content/content-client';
import { LANGUAGE_SELF_NAMES } from './languages';
import { formatNumber } from './numbers';
import { phraseStore } from './phrase-store';

export { phraseStore };

/** A count for the plural forms, or named values, where `smart_count` is the count. */
type PhraseValues = number | Record<string, string | number | null | undefined>;

/** A caption such as "Minutes" names no count: it stands in the plural. */
const UNCOUNTED = { smart_count: 2 };

/** The languages that have not a singular and a plural, but one form or three. */
const OTHER_PLURALS = ['ru', 'ja', 'zh', 'ko', 'th'];

/** The text of a key in the member's language, or the key itself while there is none. */
export function translate(key: string | null | undefined, values?: PhraseValues): string {
  if (!key) return '';
  const options = typeof values === 'number' ? values : { ...UNCOUNTED, ...blankWhereUnset(values) };
  const phrase = phraseStore.t(key);
  const count = typeof options === 'number' ? options : options.smart_count;
  // The count chooses the plural by its value, and stands in the text as the member writes it.
  const written = typeof count === 'number' ? phrase.replaceAll('%{smart_count}', () => formatNumber(count)) : phrase;
  return Polyglot.transformPhrase(written, options, pluralLanguage(phrase));
}

/** A text without a translation comes in English, and the rules of Russian or Japanese would make it "5 minute". */
function pluralLanguage(phrase: string): string {
  const language = phraseStore.locale();
  return OTHER_PLURALS.includes(language) && phrase.split('||||').length === 2 ? 'en' : language;
}

/** The store would show the placeholder of a value that is not known. */
function blankWhereUnset(values: Exclude<PhraseValues, number> = {}): Record<string, string | number> {
  return Object.fromEntries(Object.entries(values).map(([name, value]) => [name, value ?? '']));
}

/**
 * Takes the texts over from the content. Everything happens before the first wait: whoever waits for the content to be
 * ready finds the texts in place.
 */
export async function loadTranslations(): Promise<Polyglot> {
  phraseStore.locale(kvApi?.language ?? 'en');
  phraseStore.extend({
    ...LANGUAGE_SELF_NAMES,
    TEAM_AVERAGE: 'Team Average',
    TEAM_TOTAL: 'Team Total',
    TEAM_STATS: 'Team Stats',
  });
  phraseStore.extend(
    Object.fromEntries((kvApi?.uiTranslations?.data ?? []).map((text) => [text.id, text.translation])),
  );

  const week = translate('WEEK', 1);
  phraseStore.extend(Object.fromEntries(Array.from({ length: 25 }, (_, i) => [`WEEK_${i + 1}`, `${week} ${i + 1}`])));
  return phraseStore;
}
