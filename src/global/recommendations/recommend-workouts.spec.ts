/*
 * Checks the ranking from the outside: each test hands answers, workouts, collections and
 * exclusions to `recommendWorkouts` and compares the points by criterion or the slugs that remain.
 * The last two tests cover the drawn row and the comparison of old and new answers. The clock is
 * fixed for the whole file because ages and birth years have to be reckoned from the same year. No
 * weights are passed, so the expected points follow from `RECOMMENDATION_WEIGHTS`.
 */
import { afterAll, describe, expect, it } from 'vitest';
import { setClock } from '../clock/clock';
import { integerRange } from '../utils/lists';
import type { Candidate, Catalogue } from './match-rule';
import {
  haveOnboardingAnswersChanged,
  type OnboardingAnswers,
  pickRecommendedRow,
  recommendWorkouts,
} from './recommend-workouts';

// Months count from zero, so this is the first of June 2030. The year has to agree with the one in
// `aged`.
setClock(() => new Date(2030, 5).getTime());
afterAll(() => setClock());

/**
 * `aged(55)` gives the birth year 1975, which is 55 years before the fixed clock.
 */
const aged = (age: number) => ({ birthYear: 2030 - age });

describe('the ranking', () => {
  it('adds the points of every criterion, and says which gave what', async () => {
    const fitting: Candidate = {
      slug: 'beginner-strength',
      category: 'strength',
      goals: ['GOAL_LOSE'],
      difficulty: 1,
      recommendedAge: 'any',
      avoidanceAreas: ['lowerBack'],
      releaseTimestamp: 2,
    };
    const answers = {
      profile: { ...aged(30), activityLevel: 'beginner', workoutInterest: ['strength'], injuryArea: ['lowerBack'] },
      account: { onboardingChoice: 'lose-weight' },
    };
    const [best, other] = await recommendWorkouts(answers, [{ slug: 'other', releaseTimestamp: 1 }, fitting], [], []);
    // The total is the sum of the sources: 9 + 6 + 6 + 4 - 8 + 3 = 20. The injury takes points
    // away but doesn't remove the workout.
    expect(best).toEqual({
      ...fitting,
      recommendationTotal: 20,
      recommendationSources: {
        workoutInterest: 9,
        onboardingChoice: 6,
        activityLevel: 6,
        age: 4,
        injuryArea: -8,
        freshness: 3,
      },
    });
    // The older of two workouts gets half of the 3 points for freshness. `toEqual` would also fail
    // on a criterion that was listed with 0 points.
    expect(other.recommendationSources).toEqual({ freshness: 1.5 });
  });

  // `not-a-candidate` is in a collection but not among the workouts, so points given to it must
  // not bring it into the ranking. The second collection has a gap and lists its items in
  // `collection` instead of by slug.
  const collections: Catalogue['collections'] = [
    { slug: 'runners-series', collectionItemSlugs: ['hills', 'not-a-candidate'] },
    { slug: 'movement-for-life', collection: [undefined, { slug: 'hills', name: '', dataType: 'meditations' }] },
  ];

  // Each row holds a label, the profile, the single workout and the points expected besides
  // freshness. One interest counts 9 even if it matches both the slug and the equipment; two
  // interests that match the same slug add up to 18.
  it.each<[string, OnboardingAnswers['profile'], Candidate, object]>([
    [
      'one interest once',
      { workoutInterest: ['band'] },
      { slug: 'band-arms', equipmentTypes: ['band'] },
      { workoutInterest: 9 },
    ],
    ['two interests twice', { workoutInterest: ['band', 'arms'] }, { slug: 'band-arms' }, { workoutInterest: 18 }],
    ['the collection of an interest', { workoutInterest: ['running'] }, { slug: 'hills' }, { workoutInterest: 9 }],
    ['no absolute start for a beginner', { activityLevel: 'beginner' }, { slug: 'absolute', difficulty: 1 }, {}],
    ['55 as any age', aged(55), { slug: 'a', recommendedAge: 'any' }, { age: -1 }],
    ['the collections for seniors', { ...aged(56), activityLevel: 'getting-started' }, { slug: 'hills' }, { age: 7 }],
    [
      'a knee on either side',
      { injuryArea: ['knee'] },
      { slug: 'a', avoidanceAreas: ['kneeRight'] },
      { injuryArea: -8 },
    ],
    ['the foot', { injuryArea: ['ankleOrFoot'] }, { slug: 'a', avoidanceAreas: ['footLeft'] }, { injuryArea: -8 }],
    ['18 as school age', aged(18), { slug: 'a', recommendedAge: 'grade-9-12' }, { age: -1 }],
  ])('counts %s', async (_, profile, workout, sources) => {
    // A workout that stands alone is the newest, hence the full 3 points for freshness in every
    // row.
    const ranked = await recommendWorkouts({ profile }, [workout], collections, []);
    expect(ranked.map(({ recommendationSources }) => recommendationSources)).toEqual([{ ...sources, freshness: 3 }]);
  });

  // Without a birth year, an interest or a choice that points to children, `recess` has to stay
  // out, as the first row shows. An unknown age must therefore not pass as 18 or younger.
  it.each<[OnboardingAnswers, string[]]>([
    [{}, ['plain']],
    [{ account: { onboardingChoiceSecondary: 'baby-arrived' } }, ['first-trimester', 'plain']],
    [{ account: { onboardingChoiceSecondary: 'teacher' } }, ['plain', 'recess']],
    [{ account: { onboardingChoice: 'pregnancy-workouts' } }, ['first-trimester', 'plain']],
    // Who only wants today's workout on their home page is pregnant all the same.
    [
      { account: { onboardingChoice: 'daily-workouts', onboardingChoiceSecondary: 'expecting-baby' } },
      ['first-trimester', 'plain'],
    ],
    [{ profile: { workoutInterest: ['kidFriendly'] } }, ['plain', 'recess']],
  ])('offers a member with %j only %j', async (answers, expected) => {
    // `played` is excluded by its slug, while the other two special workouts depend on the
    // answers. The empty object among the exclusions stands for an entry without a slug, which
    // must exclude nothing.
    const workouts = [
      { slug: 'plain' },
      { slug: 'played' },
      { slug: 'first-trimester' },
      { slug: 'recess', recommendedAge: 'grade-3-5' },
    ];
    const ranked = await recommendWorkouts(answers, workouts, [], [{ slug: 'played' }, {}]);
    // Sorted by name, because this test is about who gets what and not about the ranking.
    expect(ranked.map(({ slug }) => slug).sort()).toEqual(expected);
  });

  it('holds a class once that two lists hold, with the points that it would have alone', async () => {
    const workouts = [
      { slug: 'class', releaseTimestamp: 2 },
      { slug: 'workout', releaseTimestamp: 1 },
    ];
    // The duplicate is a copy, so it can be recognised only by its slug and not as the same
    // object. Comparing the whole results covers points and order as well as the number of
    // workouts.
    expect(await recommendWorkouts({}, [...workouts, { ...workouts[0] }], [], [])).toEqual(
      await recommendWorkouts({}, workouts, [], []),
    );
  });
});

// The counts cover a row with no second six, one whose second six is incomplete, and a ranking
// from which everything after the twelfth is left out.
it.each([4, 9, 30])('a row from %i workouts shuffles the best six and the next six apart', (count) => {
  const ranked = integerRange(1, count);
  // One ranking can serve all draws, since `pickRecommendedRow` shuffles slices and leaves the
  // list itself in order.
  const rows = integerRange(1, 50).map(() => pickRecommendedRow(ranked));
  for (const row of rows) {
    // Sets ignore the order, so this checks only that no workout crosses from one six to the
    // other.
    expect(new Set(row.slice(0, 6))).toEqual(new Set(ranked.slice(0, 6)));
    expect(new Set(row.slice(6))).toEqual(new Set(ranked.slice(6, 12)));
  }
  // Shows that the order does vary. Even 4 workouts have 24 orders, so equal rows throughout are
  // practically impossible.
  expect(new Set(rows.map(String)).size).toBeGreaterThan(1);
});

it('tells changed answers from the same ones', () => {
  // The injury list is given and empty on both sides, which counts as equal, so that only the
  // interests and the choice can make a difference.
  const answers = (workoutInterest?: string[], onboardingChoice?: string) => ({
    profile: { workoutInterest, injuryArea: [] },
    account: { onboardingChoice },
  });
  expect(haveOnboardingAnswersChanged(answers(['yoga', 'arms']), answers(['yoga', 'arms']))).toBe(false);
  // The lists are compared place by place: the same interests in another order count as a change.
  expect(haveOnboardingAnswersChanged(answers(['yoga', 'arms']), answers(['arms', 'yoga']))).toBe(true);
  expect(haveOnboardingAnswersChanged(answers([], 'build-muscle'), answers([]))).toBe(true);
  expect(haveOnboardingAnswersChanged(answers(['yoga']), answers())).toBe(true);
  expect(haveOnboardingAnswersChanged(answers(), answers())).toBe(true);
});
