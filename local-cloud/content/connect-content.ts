import type { CollectionItemReference, ContentDataType, ContentGoal } from '../../src/packages/kv-api/records';
import type { ContentDocument, TranslationDocument } from './read-content';

/** The types whose items stand in collections. */
const COLLECTED_TYPES = ['workouts', 'studioWorkouts', 'meditations', 'learningLibrary', 'assessments'] as const;

type Documents = Record<ContentDataType, ContentDocument[]>;

/** Gives each collection the types of its items, which the files leave out, and cuts a month's challenge to its days. */
export function connectCollections(documents: Documents, today: Date): ContentDocument[] {
  const typeOf = new Map(COLLECTED_TYPES.flatMap((type) => documents[type].map((item) => [item.id, type] as const)));
  const daysInMonth = new Date(today.getFullYear(), today.getMonth() + 1, 0).getDate();
  return documents.collections.map((collection) => {
    const listed = collection.collectionItems as (string | CollectionItemReference)[];
    const collectionItems = listed
      .slice(0, collection.collectionType === 'challenge' ? daysInMonth : undefined)
      .map((item) => (typeof item === 'string' ? { slug: item } : item))
      .map((item): CollectionItemReference => ({ ...item, dataType: typeOf.get(item.slug) }));
    return {
      ...collection,
      collectionItems,
      collectionItemSlugs: [...new Set(collectionItems.map(({ slug }) => slug))],
      collectionDataTypes: [...new Set(collectionItems.map(({ dataType }) => dataType))],
    };
  });
}

const LATER_WEEKS = [2, 3, 4, 5, 6];

/** The files hold a plan's first week. Each later week repeats it, a little further on in its round of exercises. */
export function laterPlanWeeks(workouts: ContentDocument[]): ContentDocument[] {
  const firstWeek = workouts.filter((workout) => workout.plan);
  return LATER_WEEKS.flatMap((week) =>
    firstWeek.map((workout) => {
      const slug = `${workout.slug}-week-${week}`;
      const exercises = workout.exercises as string[];
      return {
        ...workout,
        id: slug,
        slug,
        name: `${workout.name}, Week ${week}`,
        exercises: [...exercises.slice(week), ...exercises.slice(0, week)],
      };
    }),
  );
}

/** The later weeks of a translated plan workout are translated with it. `weekWord` is "Week" in that language. */
export function laterPlanWeekTranslations(firstWeek: TranslationDocument, weekWord: string): TranslationDocument[] {
  return LATER_WEEKS.map((week) => ({
    ...firstWeek,
    id: `${firstWeek.id}-week-${week}`,
    fields: { ...firstWeek.fields, name: `${firstWeek.fields.name}, ${weekWord} ${week}` },
  }));
}

/** A plan's workouts are those that name it, in the order of the files. */
export function connectGoals(goals: ContentGoal[], workouts: ContentDocument[]): ContentGoal[] {
  return goals.map((goal) => ({
    ...goal,
    plans: goal.plans?.map((plan) => ({
      ...plan,
      workouts: workouts
        .filter((workout) => workout.plan === plan.slug)
        .map(({ slug, name }) => ({ slug: String(slug), name: String(name) })),
    })),
  }));
}

/** Every goal plan is a collection too, under the same slug. */
export function planCollections(goals: ContentGoal[]): Record<string, unknown>[] {
  return goals.flatMap((goal) =>
    (goal.plans ?? []).map(({ slug, name, description, workouts }) => ({
      slug,
      name,
      description,
      collectionType: 'plan',
      releasedDaysAgo: 300,
      collectionItems: (workouts ?? []).map((workout) => workout.slug),
    })),
  );
}
