/*
 * Checks how tapped answers are merged with stored ones, and which birth years are on offer. The
 * tables feed taps, whole lists and form edits through the answer functions. Switches made by
 * switchAnswer or switchedSince do not stand alone: shownAnswers lays them over whatever is stored
 * by then.
 */
import { expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import {
  changeAnswers,
  injuryChoice,
  interestChoice,
  painfulAreas,
  shownAnswers,
  switchAnswer,
  switchedSince,
  toggleAnswer,
} from './answers';
import { getBirthYearOptions } from './profile';

vi.mock('../translations/translate', () => ({ translate: (key: string) => key }));

// An answer such as 'undecided' or 'none' excludes the rest in both directions. Results follow the
// order of the choice, not of the taps: yoga, tapped last, lands between meditation and hiit.
it.each([
  [interestChoice, ['undecided'], 'yoga', ['yoga']],
  [interestChoice, ['yoga', 'hiit'], 'undecided', ['undecided']],
  [interestChoice, ['meditation', 'hiit'], 'yoga', ['meditation', 'yoga', 'hiit']],
  [interestChoice, ['meditation', 'hiit'], 'undecided', ['undecided']],
  [injuryChoice, ['hip'], 'knee', ['knee', 'hip']],
  [injuryChoice, ['knee', 'hip'], 'preferNotToDisclose', ['preferNotToDisclose']],
  [injuryChoice, ['preferNotToDisclose'], 'none', ['none']],
  [injuryChoice, ['preferNotToDisclose'], 'knee', ['knee']],
  [injuryChoice, ['knee'], 'knee', []],
])('the answers follow a tap, case %#', (choice, answers, tapped, expected) => {
  expect(toggleAnswer(choice(), answers, tapped)).toEqual(expected);
});

// A switch depends on what was shown when it was tapped. 'none' tapped with nothing stored leaves
// a stored hip alone, while 'none' tapped over knee clears it.
it('what was tapped before the stored answers came is laid over them', () => {
  const choice = injuryChoice();
  const [knee, none] = ['knee', 'none'].map((area) => switchAnswer(choice, shownAnswers(choice), area));
  expect(shownAnswers(choice, null, knee)).toEqual(['knee']);
  expect(shownAnswers(choice, ['hip'], knee)).toEqual(['knee', 'hip']);
  expect(shownAnswers(choice, ['hip'], none)).toEqual(['hip']);
  expect(shownAnswers(choice, ['hip'], switchAnswer(choice, ['knee'], 'none'))).toEqual(['none']);
});

// The list reports its whole selection, so the earlier answers are needed to tell what is new.
// 'none' beside knee loses when it was there before, and wins when it was just added.
it.each([
  [['none'], ['none', 'knee', 'hip'], ['knee', 'hip']],
  [['knee'], ['none', 'knee'], ['none']],
  [['knee', 'hip'], ['hip'], ['hip']],
])('from %j, a list that reports %j leaves %j', (before, reported, expected) => {
  expect(changeAnswers(injuryChoice(), before, reported)).toEqual(expected);
});

// Only the difference between opened and edited is applied to the stored answers. In the second
// row yoga was turned off, so it goes, while running, stored meanwhile, stays.
it.each([
  [['yoga'], ['yoga', 'running'], ['yoga', 'hiit'], ['yoga', 'running', 'hiit']],
  [['yoga', 'hiit'], ['hiit'], ['yoga', 'hiit', 'running'], ['running', 'hiit']],
  [['yoga'], ['undecided'], ['yoga', 'hiit'], ['undecided']],
  [null, ['yoga'], ['undecided'], ['yoga']],
])('a form that turned %j into %j makes of %j, stored meanwhile, %j', (opened, edited, stored, expected) => {
  const switched = switchedSince(interestChoice(), opened, edited);
  expect(shownAnswers(interestChoice(), stored, switched)).toEqual(expected);
});

// The order given is kept here, hip before knee, and the unknown 'tail' is dropped. One answer
// that names no area empties the result, even beside knee.
it('pain is asked of the known areas, unless the member names none', () => {
  expect(painfulAreas(['hip', 'tail', 'knee']).map(([area]) => area)).toEqual(['hip', 'knee']);
  for (const areas of [null, [], ['none'], ['knee', 'preferNotToDisclose']]) expect(painfulAreas(areas)).toEqual([]);
});

// Month 5 is June. 2026 - 100 is 1926 and 2026 - 8 is 2018; both ends count, which makes 93 years.
// The second setClock call precedes the expectation, so a failed one cannot skip it.
it('members are from 8 to 100 years old', () => {
  setClock(() => new Date(2026, 5).getTime());
  const years = getBirthYearOptions();
  setClock();
  expect([years.length, years[0], years.at(-1)]).toEqual([93, '1926', '2018']);
});
