import type { ContentCollection, ContentWorkout } from '../../packages/kv-api';

/** What the scorer reads of a workout or a studio class. */
export type Candidate = Pick<
  ContentWorkout,
  | 'slug'
  | 'category'
  | 'lowImpact'
  | 'classification'
  | 'goals'
  | 'difficulty'
  | 'equipmentTypes'
  | 'recommendedAge'
  | 'avoidanceAreas'
  | 'releaseTimestamp'
>;

/** What there is to choose from. */
export interface Catalogue {
  workouts: Candidate[];
  collections: Pick<ContentCollection, 'slug' | 'collectionItemSlugs' | 'collection'>[];
}

/** The points of one criterion by workout slug, in the order in which they were given. */
export type Scores = Map<string, number>;

type AttributeValue = string | number | boolean;

/** A workout matches when any part holds. Texts need only be contained in a slug. */
export interface MatchRule {
  slugMatches?: string[];
  attributeMatches?: Partial<Record<keyof Candidate, AttributeValue>>;
  /** Matches the items of these collections. */
  collectionMatches?: string[];
  /** Slugs that never match. */
  ignoreMatches?: string[];
}

export const containsAny = (text: string | null | undefined, parts: string[]): boolean =>
  parts.some((part) => text?.includes(part));

export const sameScoreFor = (slugs: string[], points: number): Scores => new Map(slugs.map((slug) => [slug, points]));

export const slugsWhere = (workouts: Candidate[], holds: (workout: Candidate) => unknown): string[] =>
  workouts.filter(holds).map(({ slug }) => slug);

/** Every matched workout gets the weight once, however many parts of the rule it matches. */
export function matchWorkoutScores({ workouts, collections }: Catalogue, rule: MatchRule = {}, weight = 1): Scores {
  const { slugMatches = [], attributeMatches = {}, collectionMatches = [], ignoreMatches = [] } = rule;
  const matched = [
    ...slugMatches.flatMap((text) => slugsWhere(workouts, ({ slug }) => slug.includes(text))),
    ...Object.entries(attributeMatches).flatMap(([field, value]) =>
      slugsWhere(workouts, (workout) => fieldMatches(workout[field as keyof Candidate], value)),
    ),
    ...collectionMatches.flatMap((text) =>
      collections.filter(({ slug }) => slug.includes(text)).flatMap((found) => found.collectionItemSlugs ?? []),
    ),
  ];
  return sameScoreFor(
    matched.filter((slug) => !containsAny(slug, ignoreMatches)),
    weight || 1,
  );
}

function fieldMatches(field: Candidate[keyof Candidate], value: AttributeValue): boolean {
  if (typeof value !== 'string') return field === value;
  return (typeof field === 'string' || Array.isArray(field)) && field.includes(value);
}

/** Slugs keep the order of their first appearance, which later settles equal totals. */
export function sumCriterionScores(criteria: Scores[]): Scores {
  const totals: Scores = new Map();
  for (const scores of criteria) {
    for (const [slug, points] of scores) totals.set(slug, (totals.get(slug) ?? 0) + points);
  }
  return totals;
}
