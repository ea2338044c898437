/*
 * Checks the rules by which a workout's stored fields are derived and its slug is judged, on plain
 * objects and without a database. Only the slug test needs shared state: it sets the application's
 * content client, which stays set afterwards.
 */
import { expect, it } from 'vitest';
import { type ContentExercise, type KvApi, slugsToExerciseOptions } from '../../packages/kv-api';
import { setKvApi } from '../content/content-client';
import { toVideoTiming } from './exercise-doc';
import { isSlugTaken } from './slugs';
import { categoryFields, entriesOf, listFields } from './workout-doc';

const LIBRARY: ContentExercise[] = [
  { slug: 'curl', name: 'Curl', equipmentType: 'dumbbell', bodyPart: ['biceps'], avoidanceAreas: ['elbowLeft'] },
  { slug: 'row', name: 'Row', equipmentType: 'dumbbell', bodyPart: ['upperBack', 'biceps'], careArea: ['neck'] },
];
/**
 * `break` is missing from the library: it adds no equipment or body area but must keep its place
 * among the slugs.
 */
const SLUGS = ['curl', 'break', 'row'];
const ENTRIES = slugsToExerciseOptions(SLUGS);

it('gathers equipment and body areas from the main list only, each once', () => {
  // Both exercises use a dumbbell, which is listed once. Curl gives biceps first, then row adds
  // upperBack, and its second biceps is dropped.
  expect(listFields('exercisesWithOptions', ENTRIES, LIBRARY)).toEqual({
    exercisesWithOptions: ENTRIES,
    exercises: SLUGS,
    equipmentTypes: ['dumbbell'],
    bodyParts: ['biceps', 'upperBack'],
    avoidanceAreas: ['elbowLeft'],
    careAreas: ['neck'],
  });
  // No equipment or area fields may appear here, since merging them would overwrite those of the
  // main list.
  expect(listFields('warmupExercisesWithOptions', ENTRIES, LIBRARY)).toEqual({
    warmupExercisesWithOptions: ENTRIES,
    warmupExercises: SLUGS,
  });
});

it('reads an older workout from its slugs, but never brings back a list that was emptied', () => {
  expect(entriesOf({ cooldownExercises: SLUGS }, 'cooldownExercisesWithOptions')).toEqual(ENTRIES);
  // An empty list is not nullish, so the slugs beside it are ignored.
  expect(entriesOf({ exercises: SLUGS, exercisesWithOptions: [] }, 'exercisesWithOptions')).toEqual([]);
});

it('keeps what a workout holds while the exercises are not loaded', () => {
  const workout = { exercises: SLUGS, exercisesWithOptions: ENTRIES, avoidanceAreas: ['neck'] };
  // An empty avoidanceAreas from the missing library would replace the neck entry in this merge.
  expect({ ...workout, ...listFields('exercisesWithOptions', ENTRIES, undefined) }).toEqual(workout);
});

it('a category sets its allowances, and activity values where it has some', () => {
  expect(categoryFields('stretching')).toMatchObject({ allowShuffle: true, allowWarmup: false, activityWeight: 3 });
  const allowances = { allowShuffle: true, allowWarmup: true, allowRestBreaks: true };
  // An activity value would fail this exact comparison, so nutrition brings none.
  expect(categoryFields('nutrition')).toEqual({ category: 'nutrition', ...allowances });
});

it('a workout may go back to its deployed slug, which is served without an id', () => {
  // Without an id on the deployed item, the document's own slug decides, and the data type must
  // match too.
  setKvApi({ searchKey: { legs: { slug: 'legs', dataType: 'workouts' } } } as unknown as KvApi);
  expect(isSlugTaken('legs', { id: 'a', dataType: 'workouts', slug: 'legs' })).toBe(false);
  expect(isSlugTaken('legs', { id: 'b', dataType: 'workouts', slug: 'arms' })).toBe(true);
  expect(isSlugTaken('legs', { id: 'c', dataType: 'exercises', slug: 'legs' })).toBe(true);
});

// Zero is a valid time, so it must not be treated as missing.
it.each([
  { typed: [0, 4000], stored: [0, 4000] },
  { typed: [1500], stored: [] },
  { typed: [undefined, 4000], stored: [] },
])('stores the hold times $typed as $stored', ({ typed, stored }) => {
  expect(toVideoTiming(typed)).toEqual(stored);
});
