/*
 * Stores three unfinished strength workouts and then derives their English texts. The drafts hold
 * just what sets them apart; seeding lays each one over a set of shared fields and files it at
 * `workouts/<slug>`. The paths of that one map then drive the second step, so a new entry among
 * the drafts is picked up by both.
 */
import { categoryActivityDefaults } from '../../src/global/content-administration/category-defaults';
import type { CloudServices } from '../cloud';
import { writeDocuments } from '../documents';
import { keepEnglishTexts } from '../effects/keep-english-texts';

const exercises = ['chair-squat', 'push-up-on-knee', 'hip-raise', 'plank-pose'];
/**
 * The same four slugs in the richer form, as in { slug: 'plank-pose', timing: 'default' }. The
 * older draft leaves this field out and has the plain slugs alone.
 */
const exercisesWithOptions = exercises.map((slug) => ({ slug, timing: 'default' }));

const DRAFTS = {
  'draft-flagged': {
    name: 'Evening Strength',
    description: 'Flagged for alpha, where the next deployment will take it.',
    isAlpha: true,
    exercisesWithOptions,
  },
  'draft-unflagged': {
    name: 'Sunday Sketch',
    description: 'Published nowhere, so it can be deleted.',
    exercisesWithOptions,
  },
  'draft-older-form': {
    name: 'Old School Circuit',
    description: 'From the time when a workout kept only the slugs of its exercises.',
    warmupExercises: ['arm-circle'],
    cooldownExercises: ['side-stretch'],
  },
};

/** Workouts that staff are still working on: they are stored, and in no build. */
export async function seedContentDrafts(services: CloudServices): Promise<void> {
  const shared = {
    ...categoryActivityDefaults('strength'),
    dataType: 'workouts',
    category: 'strength',
    customKeys: ['kavora'],
    releaseTimestamp: Date.now(),
    exercises,
  };
  // The order of the spreads decides: a draft's fields replace shared ones, and id and slug come
  // last, so both equal the draft's key.
  const documents = new Map<string, object>(
    Object.entries(DRAFTS).map(([slug, fields]) => [`workouts/${slug}`, { ...shared, ...fields, id: slug, slug }]),
  );
  // Awaited first, so that each workout is stored before its texts are updated.
  await writeDocuments(services.firestore, documents);
  await Promise.all([...documents.keys()].map((path) => keepEnglishTexts.update(services, path)));
}
