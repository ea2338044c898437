/*
 * Checks the sample content as a whole, after it has been read and its derived fields filled in.
 * All tests share one reading, made for a fixed day, and look across document types for dangling
 * references, missing or repeated slugs, uncovered goals, short plans and wrong dates. Most gather
 * the offending entries and expect an empty list, so that a failure names them.
 */
import { describe, expect, it } from 'vitest';
import { DEFAULT_WARMUP_SLUGS, goalKeys, KIDS_WARMUP_SLUGS } from '../../src/packages/kv-api/option-tables';
import type { ContentDataType } from '../../src/packages/kv-api/records';
import { type ContentDocument, readContent } from './read-content';

/**
 * Months count from 0, so this is 14 February 2026. The fixed day keeps the expectations on dates
 * below the same whenever the tests run.
 */
const content = readContent(new Date(2026, 1, 14));
const { documents } = content;
/**
 * An assessment exercise carries the slug of the exercise it refers to, and would count as a
 * duplicate here.
 */
const searchable = Object.entries(documents)
  .filter(([type]) => type !== 'assessmentExercises' && type !== 'uiTranslations')
  .flatMap(([, items]) => items);

/** The slugs that a document refers to, and the types in which they may stand. */
const REFERENCES: [from: ContentDataType, fields: string[], to: ContentDataType[]][] = [
  ['exercises', ['progressionExercises', 'regressionExercises'], ['exercises']],
  ['workouts', ['exercises', 'warmupExercises', 'cooldownExercises'], ['exercises']],
  ['assessments', ['exercises'], ['assessmentExercises']],
  ['assessmentExercises', ['slug'], ['exercises']],
  [
    'collections',
    ['collectionItemSlugs'],
    ['workouts', 'studioWorkouts', 'meditations', 'learningLibrary', 'assessments'],
  ],
  ['collectionCategories', ['collectionSlugs'], ['collections']],
  ['superCategories', ['collectionSlugs'], ['collections', 'collectionCategories']],
];

const environments = ['isProd', 'isBeta', 'isAlpha'] as const;

/**
 * Works in one direction: `other` must reach at least wherever `item` does, and may reach further.
 * An item with isProd and isBeta fails against one that has isProd alone; the reverse passes.
 */
function isServedWith(item: ContentDocument, other: ContentDocument): boolean {
  return (
    environments.every((flag) => !item[flag] || other[flag]) &&
    item.customKeys.every((customer) => other.customKeys.includes(customer))
  );
}

describe('the sample content', () => {
  it('refers only to documents that reach the same environments and customers', () => {
    // A field may hold a list or, like `slug` of an assessment exercise, a single string; flatMap
    // takes both, and an absent field counts as no references. One target in any of the permitted
    // types is enough.
    const missing = REFERENCES.flatMap(([from, fields, to]) =>
      documents[from].flatMap((item) =>
        fields
          .flatMap((field) => (item[field] ?? []) as string | string[])
          .filter((slug) => !to.some((type) => documents[type].some((o) => o.slug === slug && isServedWith(item, o))))
          .map((slug) => `${from}/${item.id} → ${slug}`),
      ),
    );
    expect(missing).toEqual([]);
  });

  it('holds what the application asks for by slug', () => {
    const named = `break rest-break-kids strength cardio yoga stretching kids-workouts physical-therapy msk
      pre-and-post-pregnancy-workouts mindfulness-and-meditations nutrition-and-wellness studio-on-demand-workouts
      trending getting-started mindfulness recovery nutrition mind-body daily-movement healthy-aging
      strength-and-conditioning toning-and-fun mobility-and-flexibility equipment-based womens-health
      prenatal-and-postnatal sports-performance challenges`.split(/\s+/);
    const slugs = searchable.map(({ slug }) => slug);
    expect([...named, ...DEFAULT_WARMUP_SLUGS, ...KIDS_WARMUP_SLUGS].filter((slug) => !slugs.includes(slug))).toEqual(
      [],
    );
  });

  it('has a workout for every goal that members filter by', () => {
    // Equal sets fail both ways: for a goal without a workout, and for a workout's goal that is
    // not among the keys.
    expect(new Set(documents.workouts.flatMap(({ goals }) => goals))).toEqual(new Set(goalKeys));
  });

  it('uses a slug once', () => {
    const slugs = searchable.map(({ slug }) => slug);
    // indexOf gives the first place of a slug, so what remains are its repetitions.
    expect(slugs.filter((slug, index) => slugs.indexOf(slug) !== index)).toEqual([]);
  });

  it('gives each goal plan workouts that are long enough for thirty minutes', () => {
    const plans = content.goals.flatMap((goal) => goal.plans ?? []);
    expect(plans).toHaveLength(9);
    for (const plan of plans) {
      const workouts = documents.workouts.filter((workout) => workout.plan === plan.slug);
      expect(plan.workouts).toHaveLength(workouts.length);
      // Three workouts a week over six weeks, as laterPlanWeeks adds weeks 2 to 6 to the first.
      expect(workouts).toHaveLength(18);
      for (const { warmupExercises, exercises, cooldownExercises } of workouts as unknown as Record<
        string,
        string[]
      >[]) {
        expect(warmupExercises.length).toBeGreaterThanOrEqual(9);
        expect(exercises.length).toBeGreaterThanOrEqual(39);
        // Each cooldown entry counts twice, so five are enough and four, making 8, are not.
        expect(cooldownExercises.length * 2).toBeGreaterThanOrEqual(10);
      }
    }
  });

  it('counts its dates from the day of the seeding', () => {
    const challenge = documents.collections.find(({ id }) => id === 'february-challenge');
    expect(challenge?.name).toBe('February Challenge');
    // February 2026 has 28 days, and connectCollections cuts a challenge to the length of the
    // month.
    expect(challenge?.collectionItems).toHaveLength(28);
    // Ten days before the day of the reading, at local midnight on both sides, so the time zone of
    // the machine doesn't matter.
    expect(challenge?.releaseTimestamp).toBe(new Date(2026, 1, 4).getTime());
    expect(documents.collections.find(({ id }) => id === 'march-challenge')?.releaseTimestamp).toBeGreaterThan(
      new Date(2026, 1, 28).getTime(),
    );
  });
});
