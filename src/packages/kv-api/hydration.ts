/*
 * Turns the stored items of a data type into what the screens read, by replacing slugs with the
 * records that the client's index holds for them. A searchable item is first hydrated, then
 * indexed, then served, so that the types set up later can refer to it. Exercises therefore come
 * before workouts, and workouts before the collections that contain them. A resolved reference is
 * the record that the index held at that moment; when a type is replaced, the types that refer to
 * it have to be set up again to show the new records.
 */
import type { KvApi } from './kv-api';
import { isRecord } from './nested-records';
import type {
  ContentCategory,
  ContentCollection,
  ContentDataType,
  ContentRecords,
  ContentWorkout,
  ExerciseWithOptions,
  HydratedExercise,
  IndexedItem,
  StoredWorkout,
} from './records';

/** Every searchable item by its slug. */
export type SlugIndex = Record<string, IndexedItem | undefined>;

/**
 * The three names to which resolveWorkoutExercises appends WithOptions to find the list with
 * timings.
 */
type ExerciseList = 'exercises' | 'warmupExercises' | 'cooldownExercises';

/** The fields of a stored workout that the application knows; the builds carry more. */
const WORKOUT_FIELDS = [
  'name',
  'slug',
  'description',
  'shortDescription',
  'category',
  'subCategory',
  'equipmentTypes',
  'goals',
  'difficulty',
  'classification',
  'timingStyle',
  'recommendedAge',
  'recommendedCircuits',
  'recommendedWorkoutLengths',
  'recommendedLength',
  'lowImpact',
  'hasRestBreaks',
  'defaultExerciseLength',
  'activityWeight',
  'activityMFP',
  'activityKey',
  'appleActivityHK',
  'plan',
  'exercises',
  'warmupExercises',
  'cooldownExercises',
  'exercisesWithOptions',
  'warmupExercisesWithOptions',
  'cooldownExercisesWithOptions',
  'shuffledExercises',
  'isAlpha',
  'isBeta',
  'isProd',
  'isKids',
  'allowShuffle',
  'allowRestBreaks',
  'allowWarmup',
  'releaseTimestamp',
  'avoidanceAreas',
  'careAreas',
  'bodyParts',
] as const satisfies readonly (keyof StoredWorkout)[];

/**
 * An assessment exercise may share its slug with an exercise and would take its place in the
 * index. Translations would be turned away there when they carry an id instead of a slug.
 */
const isSearchable = (dataType: ContentDataType): dataType is IndexedItem['dataType'] =>
  dataType !== 'assessmentExercises' && dataType !== 'uiTranslations';

/**
 * Replaces the references of a data type's items by the items themselves, puts them into the index and serves them as
 * the client's entry. The types that it refers to must have been set up. An item that can't be read is left out.
 */
export function setupContentDataType<Type extends ContentDataType>(client: KvApi, dataType: Type, items: unknown[]) {
  const served: ContentRecords[Type][] = [];
  for (const item of items) {
    try {
      if (!isRecord(item)) throw new Error('not a record');
      const hydrated = hydrateContentItem(client, item, dataType);
      // Comes before the push: an item without a slug throws here and is then neither found nor
      // served.
      if (isSearchable(dataType)) indexContentItem(client, hydrated as IndexedItem, dataType);
      served.push(hydrated as ContentRecords[Type]);
    } catch (error) {
      console.error('content item left out', dataType, item, error);
    }
  }

  const get = (slug?: string) => {
    if (slug === undefined) return served;
    // These items aren't in the index, so their own list is searched.
    if (dataType === 'assessmentExercises') return served.find((item) => item.slug === slug);
    const found = client.search(slug);
    // The index spans all searchable types, so a workout's slug asked of the exercises gives
    // undefined.
    return found?.dataType === dataType ? found : undefined;
  };
  // The data list is a copy; sorting it leaves the list that get returns in its order.
  client[dataType] = { data: [...served], get } as unknown as KvApi[Type];
}

function indexContentItem(client: KvApi, item: IndexedItem, dataType: IndexedItem['dataType']) {
  if (typeof item.slug !== 'string') throw new Error('no slug');
  const existing = client.searchKey[item.slug];
  // Only a clash between two types is worth a warning. Within one type a reload replaces the entry
  // silently; in both cases the later item wins.
  if (existing && existing.dataType !== dataType) {
    console.warn('possible duplicate key (new, existing)', item, existing);
  }
  // The index gets a copy with the data type added, so an item found by its slug isn't the same
  // object as the one in the list.
  client.searchKey[item.slug] = { ...item, dataType } as IndexedItem;
}

function hydrateContentItem(client: KvApi, item: object, dataType: ContentDataType): object {
  const { searchKey } = client;
  if (dataType === 'workouts') return hydrateWorkout(searchKey, item as StoredWorkout);
  if (dataType === 'collections') {
    const collectionItems = (item as ContentCollection).collectionItems ?? [];
    // Keeps the positions: a reference that can't be found leaves undefined in its place.
    const collection = collectionItems.map((reference) => searchKey[reference.slug]);
    // A reference into a type that the client hasn't set up yet may still be resolved later, so it
    // causes no warning.
    const isAwaited = (type?: ContentDataType) => !!type && !client[type];
    const missing = collectionItems.filter(({ dataType }, position) => !collection[position] && !isAwaited(dataType));
    if (missing.length) {
      console.warn(
        'collection in kvApi is missing these items: (did you remember to add the environment or customer and publish version?)',
        missing,
        item,
      );
    }
    return { ...item, collection };
  }
  if (dataType === 'collectionCategories' || dataType === 'superCategories') {
    const collectionSlugs = (item as ContentCategory).collectionSlugs ?? [];
    return { ...item, collections: collectionSlugs.map((slug) => searchKey[slug]) };
  }
  return item;
}

export function hydrateWorkout(index: SlugIndex, stored: StoredWorkout): ContentWorkout {
  const workout = pickWorkoutFields(stored);
  // Overwrites the slug lists that pickWorkoutFields has copied; the stored workout itself stays
  // unchanged.
  return Object.assign(workout, {
    exercises: resolveWorkoutExercises(stored, index, 'exercises'),
    warmupExercises: resolveWorkoutExercises(stored, index, 'warmupExercises'),
    cooldownExercises: resolveWorkoutExercises(stored, index, 'cooldownExercises'),
  });
}

function pickWorkoutFields(stored: StoredWorkout): Omit<StoredWorkout, ExerciseList> {
  const workout: Record<string, unknown> = { dataType: 'workouts' };
  for (const field of WORKOUT_FIELDS) if (field in stored) workout[field] = stored[field];
  return workout as unknown as StoredWorkout;
}

function resolveWorkoutExercises(workout: StoredWorkout, index: SlugIndex, list: ExerciseList): HydratedExercise[] {
  // The list with options wins whenever it is there, even when empty. With exercises of plank and
  // options for squat, the workout has squat only.
  return resolveExerciseOptions(workout[`${list}WithOptions`] ?? slugsToExerciseOptions(workout[list]), index);
}

export function slugsToExerciseOptions(slugs?: readonly string[] | null): ExerciseWithOptions[] {
  return (slugs ?? []).map((slug) => ({ slug, timing: 'default' }));
}

/**
 * Most workouts leave the timing to the member. They share one record for each exercise: thousands of workouts of
 * dozens of exercises each would take every start a noticeable while.
 */
const untimedExercises = new WeakMap<object, HydratedExercise>();

/** The exercises' records, each with the workout's own timing; what the content lacks is left out. */
export function resolveExerciseOptions(
  options: readonly ExerciseWithOptions[] = [],
  index: SlugIndex,
): HydratedExercise[] {
  const exercises: HydratedExercise[] = [];
  for (const { slug, timing, repCount, exerciseLength } of options) {
    const exercise = index[slug];
    if (!exercise) {
      console.error(`exercise slug ${slug} not found in KvApi, initialize KvApi or check exercises`);
      continue;
    }
    // A plank with the default timing and nothing else uses the shared record; a squat with 12
    // repetitions gets its own.
    const isUntimed = timing === 'default' && repCount === undefined && exerciseLength === undefined;
    // The key is the index's record, so an exercise that was loaded anew gets a new shared record.
    // Changing a shared one would change it in every workout that uses it.
    let hydrated = isUntimed ? untimedExercises.get(exercise) : undefined;
    if (!hydrated) {
      hydrated = { ...(exercise as HydratedExercise), timing, repCount, exerciseLength };
      if (isUntimed) untimedExercises.set(exercise, hydrated);
    }
    exercises.push(hydrated);
  }
  return exercises;
}
