/*
 * Checks the searches of exercises, workouts and pickers from the typed text to the order of what
 * is found. Content and language are served first, because search keys, folding and plural endings
 * depend on the language at the moment of the call. The typed text then becomes a key, and both go
 * into the filter functions. Results are compared as slugs joined by blanks, so a wrong order
 * fails as well as a wrong item. The German phrases are loaded once and shared by the tests below.
 */
import Fuse from 'fuse.js/basic';
import { describe, expect, it, vi } from 'vitest';
import german from '../../../local-cloud/content/translations/de.json';
import type { ContentExercise } from '../../packages/kv-api';
import type { FocusArea } from '../body/muscles';
import { FOCUS_AREA_NAMES } from '../body/region-names';
import { bodyFocusLabel, categoryLabel, equipmentLabel, positionLabel } from '../translations/labels';
import { phraseStore } from '../translations/phrase-store';
import { type FilterRecord, withOptionToggled } from './filter-groups';
import { emptyExerciseFilters, emptyWorkoutFilters } from './library-filters';
import { fuzzyFilterByNameOrSlug } from './match-subsequence';
import { filterExercises, getSearchableExercises } from './search-exercises';
import { normalizeSearchKey } from './search-key';
import { filterWorkouts, type SearchableWorkout } from './search-workouts';
import { serveContent } from './testing/serve-content';

phraseStore.extend(german.uiTranslations);

const muscleLabel = (muscle: string) => FOCUS_AREA_NAMES[muscle as FocusArea]();

const slugsOf = (items: readonly { slug: string }[]) => items.map(({ slug }) => slug).join(' ');

/** `selection` is written as "group.option group.option". */
function select<Filters extends FilterRecord<string>>(empty: Filters, selection: string): Filters {
  // Each choice is applied to the filters the one before returned, so options add up within a
  // group and across groups. The selection needs at least one pair: an empty text would still give
  // one choice, without an option.
  return selection.split(' ').reduce((filters, choice) => {
    const [group, option] = choice.split('.');
    return withOptionToggled(filters, group, option).filters;
  }, empty);
}

// The trailing blank of "Jumping Jacks " has to go before stemming, or the plural "s" would not be
// at the end. Only the end of the whole text is stemmed, so "jumping" keeps its ending. German has
// no stemmer and keeps the "s" of "pushups".
it.each([
  ['en', 'Push-Ups', 'pushup'],
  ['en', 'Jumping Jacks ', 'jumpingjack'],
  ['en', 'AB', 'ab'],
  ['en', '', ''],
  ['de', 'Push-Ups', 'pushups'],
])('the search key in %s of "%s" is "%s"', (language, text, key) => {
  serveContent({}, language);
  expect(normalizeSearchKey(text)).toBe(key);
});

describe('workouts', () => {
  // The gaps in these records matter: "yoga" and "calm" have no equipment field while "flow" has
  // an empty list, and "abs" has no category. The exercise of "calm" is an object, which as plain
  // text would read "[object Object]"; the search for "object" makes sure that this is never
  // matched.
  const workouts: SearchableWorkout[] = [
    { slug: 'flow', name: 'Evening Flow', category: 'yoga', difficulty: 1, lowImpact: true, equipmentTypes: [] },
    { slug: 'yoga', name: 'Yoga', category: 'stretching', difficulty: 2, goals: ['GOAL_FLEXIBILITY'] },
    { slug: 'abs', name: 'Hard Abs', difficulty: 3, equipmentTypes: ['band', 'chair'], goals: ['GOAL_BUILD'] },
    {
      slug: 'calm',
      name: 'Calm',
      category: 'meditation',
      tags: ['sleep lab', 'the end of a busy day'],
      exercises: [{ name: 'Object' }],
    },
  ];

  it('are the list itself without a term or a filter, and none without a list', () => {
    expect(filterWorkouts(workouts, emptyWorkoutFilters(), null)).toBe(workouts);
    expect(filterWorkouts(undefined, emptyWorkoutFilters(), 'yoga')).toEqual([]);
  });

  // No typed text is passed here, so it counts as one word and the key alone decides. "yoga" is
  // the name of one workout and the category of another, and the name weighs 9 against 7.
  it.each([
    ['yoga', 'yoga flow'],
    ['evning', 'flow'],
    ['sleep', 'calm'],
    ['ab', 'abs'],
    ['busi', 'calm abs'],
    ['object', ''],
  ])('are found by "%s", the name counting most', (term, found) => {
    expect(slugsOf(filterWorkouts(workouts, emptyWorkoutFilters(), term))).toBe(found);
  });

  // "ab" occurs neither in the name nor in the stored "core", so it can only come from the label.
  it('are found by what their focus is called, not only by how it is stored', () => {
    phraseStore.extend({ CORE_AND_ABS: 'Core and abs' });
    const planks = [{ slug: 'planks', name: 'Planks', subCategory: 'core' }];
    for (const term of ['ab', 'core']) expect(filterWorkouts(planks, emptyWorkoutFilters(), term)).toEqual(planks);
  });

  // Options of one group are alternatives, while each group has to be passed: impact.normal
  // removes "flow" from the first result. A missing list passes and an empty one does not, so
  // equipment.chair keeps "yoga" and "calm" but drops "flow". Single values are wrapped in a list,
  // so a missing category fails.
  it.each([
    ['difficulty.1 difficulty.3', 'flow abs'],
    ['difficulty.1 difficulty.3 impact.normal', 'abs'],
    ['impact.low impact.normal', 'flow yoga abs calm'],
    ['equipment.chair', 'yoga abs calm'],
    ['fitnessGoal.GOAL_BUILD', 'flow abs calm'],
    ['category.meditation', 'calm'],
    ['classification.standard', ''],
  ])('are filtered by %s also without a term', (selection, found) => {
    expect(slugsOf(filterWorkouts(workouts, select(emptyWorkoutFilters(), selection), ''))).toBe(found);
  });

  it('are searched and filtered together, with one index for a list', () => {
    // The tests above have already searched the shared list, whose index may exist by now. A fresh
    // copy makes the count start at zero, and the spy has to be in place before the first search.
    const list = [...workouts];
    const createIndex = vi.spyOn(Fuse, 'createIndex');
    expect(slugsOf(filterWorkouts(list, select(emptyWorkoutFilters(), 'impact.low'), 'yoga'))).toBe('flow');
    expect(slugsOf(filterWorkouts(list, emptyWorkoutFilters(), 'calm'))).toBe('calm');
    expect(createIndex).toHaveBeenCalledOnce();
  });
});

describe('exercises', () => {
  // A function, so that each test gets fresh records and the untouched ones can be compared with
  // those that were served.
  const content = (): ContentExercise[] => [
    { slug: 'squat', name: 'Squat', difficulty: 2, bodyPart: ['glutes'], stance: ['standing'], isQuiet: true },
    {
      slug: 'jump',
      name: 'Jump Squat',
      equipmentType: 'bodyweight',
      difficulty: 3,
      stance: ['jumping'],
      isHighImpact: true,
      careArea: ['neck'],
    },
    {
      slug: 'push',
      name: 'Push-Ups',
      description: 'Stay straight, quiet and calm until your arms get tired.',
      aliases: ['pressup'],
      difficulty: 0,
      bodyPart: ['chest'],
      careArea: ['wristLeft'],
      isLowImpact: true,
      classification: 'pt',
    },
  ];

  it('get their keywords on copies, once', async () => {
    const exercises = content();
    serveContent({ exercises });
    const searchable = await getSearchableExercises();
    expect(slugsOf(searchable)).toBe('jump push squat');
    // The normalized name joins the aliases, then come muscles and care areas; the missing stance
    // adds nothing. The aliases of the served record must stay as they were, which the last check
    // of this test covers.
    expect(searchable[1].keywords).toBe('["pressup","pushup","chest","wristLeft"]');
    expect(await getSearchableExercises()).toBe(searchable);
    expect(exercises).toEqual(content());
  });

  // "sqat" passes over one letter inside "squat" and loses 3500 + 750, plus 1 for the unmatched
  // letter: -4251 is still a match. In the description of "push" the letters of "squat" also occur
  // in order, but the steps cost at least 3750 + 2500 + 11000, beyond the limit of 10000. In "sun
  // arm", "sun" is short enough that it has to begin a word, and none does.
  it.each([
    ['squat', 'squat jump'],
    ['sqat', 'squat jump'],
    ['jumpsquat', 'jump'],
    ['pressup', 'push'],
    ['glute', 'squat'],
    ['bodi', 'jump'],
    ['tauqs', ''],
    ['chest-ups', 'push'],
    ['up push', 'push'],
    ['sun arm', ''],
  ])('are found by "%s", not by letters strewn over a description', async (typed, found) => {
    serveContent({ exercises: content() });
    const key = normalizeSearchKey(typed);
    // The typed text goes along with the key, because the key has lost the blanks and hyphens at
    // which "chest-ups" is split into words.
    expect(slugsOf(filterExercises(await getSearchableExercises(), emptyExerciseFilters(), key, typed))).toBe(found);
  });

  // An exercise without muscles or care areas passes those filters, so "jump" is found under
  // chest. A missing stance or classification does not pass. Difficulty 0 is a real value and
  // counts as easy, and "pt" is offered as "standard".
  it.each([
    ['difficulty.easy difficulty.hard', 'jump push'],
    ['impact.normal', 'squat'],
    ['impact.low impact.high', 'jump push'],
    ['stance.standing stance.floor stance.seated', 'squat'],
    ['noise.quiet', 'squat'],
    ['classification.standard', 'push'],
    ['focusAreas.chest', 'jump push'],
    ['careAreas.neck', 'squat jump'],
  ])('are filtered by %s also without a term', (selection, found) => {
    expect(slugsOf(filterExercises(content(), select(emptyExerciseFilters(), selection)))).toBe(found);
  });
});

// "Hampelmänner" folds to "hampelmanner", which the name doesn't hold; without "er" it is
// "hampelmann", which it does. "训练" stands at the end of an unbroken name and is found as a short
// word because any Han character may begin one. "Übungen" and "workout" are left out as words for
// everything listed.
it.each([
  ['en', 'Child’s Pose', ["child's pose", 'childs pose']],
  ['de', 'Liegestütze', ['Liegestutz', 'Liegestuetz', 'liegestützen']],
  ['de', 'Kniebeuge mit Sprung', ['Kniebeugen']],
  ['de', 'Hampelmann', ['Hampelmänner']],
  ['en', 'Side Plank Left', ['plank side', 'workout left']],
  ['de', 'Seitstütz links', ['links Seitstütz', 'Übungen Seitstütz']],
  ['tr', 'HIIT Isınma', ['hııt', 'ISINMA']],
  ['zh', '清晨全身力量训练', ['力量', '训练 清晨']],
  ['ja', '朝のヨガ', ['ヨガ', '朝']],
  ['ko', '아침 요가', ['요가', '요가 아침']],
  ['ru', 'Утренняя йога', ['йога', 'ЙОГА']],
  ['th', 'โยคะยามเช้า', ['โยคะ']],
  ['hi', 'सुबह का योग', ['योग']],
])('in %s, %s is found however it is typed', async (language, name, terms) => {
  serveContent(
    {
      exercises: [
        { slug: 'it', name },
        { slug: 'other', name: 'Superman' },
      ],
    },
    language,
  );
  for (const typed of terms) {
    const key = normalizeSearchKey(typed);
    expect(slugsOf(filterExercises(await getSearchableExercises(), emptyExerciseFilters(), key, typed))).toBe('it');
    // The list is made anew for each term, so no index of an earlier language or name can answer.
    expect(slugsOf(filterWorkouts([{ slug: 'it', name }], emptyWorkoutFilters(), key, typed))).toBe('it');
  }
});

describe('in German, what the filter pages offer is found by its label', () => {
  const exerciseFilters = emptyExerciseFilters();
  const workoutFilters = emptyWorkoutFilters();

  it.each<[string, object, (option: string) => string | undefined, (option: string) => Partial<ContentExercise>]>([
    ['category', exerciseFilters.category, categoryLabel, (category) => ({ category })],
    ['equipment', exerciseFilters.equipment, equipmentLabel, (equipmentType) => ({ equipmentType })],
    ['muscle', exerciseFilters.focusAreas, muscleLabel, (muscle) => ({ bodyPart: [muscle] })],
    ['stance', exerciseFilters.stance, positionLabel, (position) => ({ stance: [position] })],
  ])('an exercise by its %s', async (_name, options, labelOf, fieldsOf) => {
    // The slug is the option itself, so the result tells which option was found. The name "X" is
    // too short to help.
    const exercises = Object.keys(options).map((slug) => ({ slug, name: 'X', ...fieldsOf(slug) }));
    serveContent({ exercises }, 'de');
    const searchable = await getSearchableExercises();
    for (const { slug } of exercises) {
      const label = labelOf(slug)!;
      const found = filterExercises(searchable, emptyExerciseFilters(), normalizeSearchKey(label), label);
      // With the label in front, a failure shows what was searched for. Other options may be found
      // too, since labels can share words.
      expect([label, ...found.map((exercise) => exercise.slug)]).toContain(slug);
    }
  });

  it.each<[string, object, (option: string) => string | undefined, (option: string) => Partial<SearchableWorkout>]>([
    ['category', workoutFilters.category, categoryLabel, (category) => ({ category })],
    ['equipment', workoutFilters.equipment, equipmentLabel, (piece) => ({ equipmentTypes: [piece] })],
    ['focus', workoutFilters.subCategory, bodyFocusLabel, (subCategory) => ({ subCategory })],
  ])('a workout by its %s', (_name, options, labelOf, fieldsOf) => {
    serveContent({}, 'de');
    const workouts = Object.keys(options).map((slug) => ({ slug, name: 'X', ...fieldsOf(slug) }));
    for (const { slug } of workouts) {
      const label = labelOf(slug)!;
      const found = filterWorkouts(workouts, emptyWorkoutFilters(), normalizeSearchKey(label), label);
      expect([label, ...found.map((workout) => workout.slug)]).toContain(slug);
    }
  });
});

it('pickers find by name or slug, the tightest and earliest match first', () => {
  const items = [
    { slug: 'loose', name: 'Cool Rest' },
    { slug: 'late', name: 'Hard Core' },
    { slug: 'core', name: 'Middle' },
    { slug: 'none', name: 'Legs' },
  ];
  // The slug "core" scores 0. "hard core" has 5 unmatched letters and starts at 5: -10. "cool
  // rest" loses 5 for its length and 1500 + 3 × 250 for the step to "rest": -2255. "legs" has no
  // "c" and drops out.
  expect(slugsOf(fuzzyFilterByNameOrSlug(items, 'Core'))).toBe('core late loose');
  expect(fuzzyFilterByNameOrSlug(items, '')).toBe(items);
  expect(fuzzyFilterByNameOrSlug(null, 'core')).toEqual([]);
});
