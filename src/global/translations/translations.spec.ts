/*
 * Tests texts, labels, dates and the request for a translation through the functions that screens
 * call. `loadTexts` sets up a small content and fills the shared `phraseStore` from it, which also
 * sets the language that plurals and figures follow. The phrases are cleared before each test, so
 * a test loads what it expects to find. Where a date is spelled in a language, its date locale is
 * awaited first.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { KvApi } from '../../packages/kv-api';
import { setClock } from '../clock/clock';
import { setKvApi } from '../content/content-client';
import { loadDateLocale } from './date-locales';
import { formatDate, relativeTimeFromNow } from './dates';
import { categoryLabel, difficultyLabel, goalLabel, impactLabel } from './labels';
import { formatNumber } from './numbers';
import { requestTranslationUpdate } from './request-translation-update';
import { loadTranslations, phraseStore, translate } from './translate';

function loadTexts(language: string, texts: Record<string, string>) {
  const data = Object.entries(texts).map(([id, translation]) => ({ id, translation }));
  // The cast is enough because `loadTranslations` reads nothing of the content but `language` and
  // `uiTranslations.data`.
  setKvApi({ language, uiTranslations: { data } } as unknown as KvApi);
  // Not awaited on purpose: the texts must be in place when the call returns, and the tests read
  // them at once.
  void loadTranslations();
}

// `clear` drops the phrases but not the language, which stays until the next `loadTexts`.
beforeEach(() => phraseStore.clear());
afterEach(() => vi.restoreAllMocks());

describe('texts', () => {
  it('are in place as soon as loading was called, the content above the built-in ones', () => {
    loadTexts('en', { WEEK: 'Week |||| Weeks', TEAM_TOTAL: 'Team sum', WEEK_3: 'third', HELLO: 'Hi %{name}!' });
    expect(translate('HELLO', { name: 'Ada' })).toBe('Hi Ada!');
    // A null value is blanked before Polyglot sees it, which would otherwise leave `%{name}` in
    // the text.
    expect(translate('HELLO', { name: null })).toBe('Hi !');
    expect([translate('TEAM_TOTAL'), translate('TEAM_STATS'), translate('de')]).toEqual([
      'Team sum',
      'Team Stats',
      'Deutsch',
    ]);
    // The numbered weeks are written last, from the singular of WEEK, so they replace even a
    // WEEK_3 that the content brings.
    expect(translate('WEEK_3')).toBe('Week 3');
  });

  // French takes 0 as singular, Russian chooses among three forms and Japanese has one. The last
  // two cases are texts still in English: their two forms give them away, so the English rule is
  // used and 5 becomes "5 days" in Russian and Japanese too.
  it.each([
    {
      language: 'en',
      text: '%{smart_count} day |||| %{smart_count} days',
      forms: ['0 days', '1 day', '2 days', '5 days'],
    },
    {
      language: 'fr',
      text: '%{smart_count} jour |||| %{smart_count} jours',
      forms: ['0 jour', '1 jour', '2 jours', '5 jours'],
    },
    {
      language: 'ru',
      text: '%{smart_count} день |||| %{smart_count} дня |||| %{smart_count} дней',
      forms: ['0 дней', '1 день', '2 дня', '5 дней'],
    },
    { language: 'ja', text: '%{smart_count}日', forms: ['0日', '1日', '2日', '5日'] },
    ...['ru', 'ja'].map((language) => ({
      language,
      text: '%{smart_count} day |||| %{smart_count} days',
      forms: ['0 days', '1 day', '2 days', '5 days'],
    })),
  ])('take the right form of $text in $language', ({ language, text, forms }) => {
    loadTexts(language, { DAYS: text });
    expect([0, 1, 2, 5].map((count) => translate('DAYS', count))).toEqual(forms);
  });

  it("hold their count in the member's notation", () => {
    loadTexts('de', { MINUTES: '%{smart_count} Minute |||| %{smart_count} Minuten' });
    // A bare number and a `smart_count` are treated alike: `formatNumber` writes the count into
    // the phrase before Polyglot chooses the form.
    expect([translate('MINUTES', 5.5), translate('MINUTES', { smart_count: 1200 })]).toEqual([
      '5,5 Minuten',
      '1.200 Minuten',
    ]);
  });

  it('stand in the plural as a caption without a count', () => {
    loadTexts('en', { MINUTES: 'Minute |||| Minutes' });
    // An empty object names no count either, so the default of 2 chooses the plural.
    expect([translate('MINUTES'), translate('MINUTES', {}), translate('MINUTES', 1)]).toEqual([
      'Minutes',
      'Minutes',
      'Minute',
    ]);
  });

  it('show the key where there is none', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    expect([translate('NOT_WRITTEN'), translate('NOT_WRITTEN'), translate(''), translate(undefined)]).toEqual([
      'NOT_WRITTEN',
      'NOT_WRITTEN',
      '',
      '',
    ]);
    // The two lookups warn once, and the empty keys return before they reach the store. The
    // reported keys outlive `clear`, so an earlier test in this file that missed NOT_WRITTEN would
    // make this fail.
    expect(warn).toHaveBeenCalledExactlyOnceWith('translation missing:', 'NOT_WRITTEN');
  });

  it('label the values of the content', () => {
    loadTexts('en', {
      LOSING_WEIGHT: 'Losing weight',
      PHYSICAL_THERAPY_SHORT: 'PT',
      ADVANCED: 'Advanced',
      HIGH: 'High',
    });
    expect([goalLabel('GOAL_LOSE'), categoryLabel('pt'), difficultyLabel(3)]).toEqual([
      'Losing weight',
      'PT',
      'Advanced',
    ]);
    expect(impactLabel({ isHighImpact: true, isLowImpact: true })).toBe('High');
    expect([goalLabel('toString'), goalLabel(null), impactLabel()]).toEqual([undefined, undefined, undefined]);
  });
});

describe('dates', () => {
  // Months count from zero, so 2 is March; the time is local.
  const noon = new Date(2026, 2, 5, 12);

  it.each([
    ['en', 'March 5'],
    ['de', 'März 5'],
    ['esla', 'marzo 5'],
    ['zh', '三月 5'],
    ['xx', 'March 5'],
  ])('speak %s', async (language, expected) => {
    await loadDateLocale(language);
    loadTexts(language, {});
    expect(formatDate(noon, 'LLLL d')).toBe(expected);
  });

  it.each([
    ['en', 'Mar 5, 2026 | Mar 5th - 12:00 PM | 3/5/26 | 12,500.5'],
    ['de', '5. März 2026 | 5. März, 12:00 | 5.3.26 | 12.500,5'],
    ['fr', '5 mars 2026 | 5 mars, 12:00 | 05/03/26 | 12\u202f500,5'],
    ['ja', '2026年3月5日 | 3月5日 12:00 | 26/3/5 | 12,500.5'],
  ])('and figures are written as is the custom in %s', async (language, expected) => {
    await loadDateLocale(language);
    loadTexts(language, {});
    const dates = ['MMM d, yyyy', 'MMM do - h:mm a', 'M/d/yy'].map((pattern) => formatDate(noon, pattern));
    expect([...dates, formatNumber(12_500.5)].join(' | ')).toBe(expected);
  });

  it('keep a stored day west of Greenwich, where a moment may be a day earlier', () => {
    vi.stubEnv('TZ', 'America/New_York');
    const days = ['2026-03-01', '2026-03-01T02:00:00Z'].map((date) => formatDate(date, 'yyyy-MM-dd'));
    // Comes before the assertion because `restoreAllMocks` doesn't undo stubbed variables: a
    // failure would leave later tests in this time zone.
    vi.unstubAllEnvs();
    // 02:00 UTC on March 1 is 21:00 on February 28 in New York, while the bare date has no time to
    // shift.
    expect(days).toEqual(['2026-03-01', '2026-02-28']);
  });

  it('say how far away they are', async () => {
    // The clock stands at noon on March 5, so noon on March 2 is exactly three days ago.
    setClock(() => noon.getTime());
    await loadDateLocale('de');
    loadTexts('de', {});
    expect(relativeTimeFromNow(new Date(2026, 2, 2, 12))).toBe('vor 3 Tagen');
    setClock();
  });

  it('give nothing for what is no date', () => {
    vi.spyOn(console, 'debug').mockImplementation(() => {});
    expect([null, undefined, '', 'soon', Number.NaN].map((date) => formatDate(date, 'yyyy'))).toEqual(
      Array(5).fill(undefined),
    );
    expect(relativeTimeFromNow('soon')).toBeUndefined();
  });
});

it('asks the backend for a translation and hands a failure back as the result', async () => {
  const fetch = vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(Response.json({ done: 2 }));
  expect(await requestTranslationUpdate('a&b', 'workouts', 'name', ['de', 'fr'])).toEqual({ done: 2 });
  // The ampersand and the comma must arrive encoded, or "a&b" would break into two parameters.
  expect(fetch.mock.lastCall?.[0]).toContain(
    '/updateTranslations?docId=a%26b&docCollection=workouts&docKey=name&languages=de%2Cfr',
  );

  fetch.mockResolvedValueOnce(new Response('no quota', { status: 429 }));
  // The error is the resolved value; were it thrown, the `await` would reject and the test fail.
  expect(await requestTranslationUpdate('core', 'workouts')).toEqual(new Error('Error 429: no quota'));
});
