/*
 * Walks the questionnaire's branching with plain profiles, without pages or navigation. A first
 * run stops at the first question still open, while a retake goes straight to the result.
 */
import { expect, it } from 'vitest';
import { DEFAULT_BIRTH_YEAR } from '../user-doc/user-doc';
import { stepAfterInjuries, stepAfterPain } from './flow';

/**
 * Counts as fully answered: 180 is neither of the default weights, 150 and 175. Each row reopens
 * some fields, as an explicit undefined overwrites the value here.
 */
const answered = { gender: 'FEMALE', birthYear: 1970, displayWeight: 180 };

it.each([
  [{}, '/recommended-plan'],
  [{ gender: null, birthYear: undefined }, '/gender'],
  [{ birthYear: undefined }, '/age'],
  [{ birthYear: DEFAULT_BIRTH_YEAR, displayWeight: 175 }, '/age'],
  [{ displayWeight: undefined }, '/weight'],
  [{ displayWeight: 150 }, '/weight'],
  [{ displayWeight: 175 }, '/weight'],
])('goes on after the pain with %o to %s, unless it is a retake or devices come first', (open, step) => {
  const profile = { ...answered, ...open };
  expect(stepAfterPain(true, profile, false)).toBe(step);
  expect(stepAfterPain(true, profile, true)).toBe('/connect-devices');
  expect(stepAfterPain(false, profile, true)).toBe('/recommended-plan');
});

// An answer that names no area skips the pain step, just as an empty list does.
it.each([
  [true, ['knee'], true, '/pain'],
  [false, ['knee'], false, '/pain'],
  [true, ['none'], false, '/gender'],
  [true, [], true, '/connect-devices'],
  [false, ['preferNotToDisclose'], true, '/recommended-plan'],
])('first run %s, injuries %j, devices %s: %s', (isFirstRun, areas, offersDevices, step) => {
  expect(stepAfterInjuries(isFirstRun, areas, offersDevices)).toBe(step);
});
