/** The lists of what members train with. */
import { now } from '../../../../global/clock/clock';
import { ADMIN_DATA_TYPES } from '../../../../global/content-administration/admin-data-types';
import { categoryActivityDefaults } from '../../../../global/content-administration/category-defaults';
import {
  listenExerciseDocs,
  listenStudioWorkoutDocs,
  listenWorkoutDocs,
} from '../../../../global/content-administration/docs-by-type';
import { playFirestoreWorkout } from '../../../../global/content-administration/play-stored-workout';
import { deployedItem } from '../../../../global/content-administration/slugs';
import { pushPage } from '../../../../global/routing/go-to';
import { shownPage } from '../../../../global/routing/shown-page';
import { showAlert } from '../../../../global/ui/alert';
import { editorPath, openEditor } from '../kit/open-editor';
import type { ListKind } from './kv-content-list/list-kind';

/** `property` is what the type's editor calls its document. */
const editing =
  (dataType: 'workouts' | 'exercises' | 'studioWorkouts', property: string, defaults?: object): ListKind['edit'] =>
  (row, customer) => {
    // A row is edited as it stands. For a new document later entries win: the type's `defaults`
    // override the shared strength ones, and the four fields after them override both, so
    // `defaults` can't change the customer or the data type.
    const record = row ?? {
      ...categoryActivityDefaults('strength'),
      ...defaults,
      lowImpact: false,
      releaseTimestamp: now(),
      customKeys: [customer],
      dataType,
    };
    // The editor's tag is built from the type's key, so the two have to be renamed together.
    const tag = `kv-edit-${ADMIN_DATA_TYPES[dataType].key}`;
    return openEditor(tag, { [property]: record }, { address: editorPath(dataType, row?.slug) });
  };

/**
 * One collator serves all comparisons, since building one for each pair would slow down the
 * sorting of a long list.
 */
const byName = new Intl.Collator();

export const WORKOUT_LIST: ListKind = {
  dataType: 'workouts',
  listen: listenWorkoutDocs,
  edit: editing('workouts', 'workout', {
    category: 'strength',
    allowShuffle: true,
    allowRestBreaks: true,
    allowWarmup: true,
  }),
  trailingButtons: [{ icon: 'play', label: 'Play', run: ({ id }) => playFirestoreWorkout(id) }],
  showsAllAfterChange: true,
  isWindowed: true,
  sortOptions: [
    {
      value: 'releaseDate',
      label: 'Release Date (Newest to Oldest)',
      // A positive result puts `b` first: with 100 for `a` and 300 for `b` it is 200, so the newer
      // one leads. A missing timestamp counts as 0 and lands behind the dated rows.
      compare: (a, b) => (b.releaseTimestamp ?? 0) - (a.releaseTimestamp ?? 0),
    },
    {
      value: 'name',
      label: 'Name (A to Z)',
      // A row without a name compares as an empty text, so `compare` never gets undefined.
      compare: (a, b) => byName.compare(a.name?.toLowerCase() ?? '', b.name?.toLowerCase() ?? ''),
    },
  ],
};

export const EXERCISE_LIST: ListKind = {
  dataType: 'exercises',
  listen: listenExerciseDocs,
  edit: editing('exercises', 'exercise'),
  editsOnRowClick: true,
  searchKeys: ['name', 'slug', 'description', 'aliases'],
  showsAllAfterChange: true,
  isWindowed: true,
  // The letters may stand anywhere in the slug: `squat-kids-2` gets the note.
  renderNote: ({ slug }) => slug?.includes('kids') && ' - Kids',
};

/** The player knows only what the running build holds. */
function playStudioWorkout(workoutSlug = '') {
  // Refuses both a slug that the build doesn't hold and one that belongs to another type of
  // content there.
  if (deployedItem(workoutSlug)?.dataType !== 'studioWorkouts') {
    return showAlert('Deploy this studio workout first', 'The player knows only what this environment holds.');
  }
  // Without a shown page there is nothing to push onto, and the tap does nothing.
  const page = shownPage();
  return page && pushPage(page, 'kv-studio-player-page', { workoutSlug, collectionSlug: 'sample' });
}

/**
 * "Play" hands over the slug, not the id as for workouts, because the deployed item is looked up
 * by slug.
 */
export const STUDIO_WORKOUT_LIST: ListKind = {
  dataType: 'studioWorkouts',
  listen: listenStudioWorkoutDocs,
  edit: editing('studioWorkouts', 'studioWorkout'),
  editsOnRowClick: true,
  trailingButtons: [{ icon: 'play', label: 'Play', run: ({ slug }) => playStudioWorkout(slug) }],
  showsAllAfterChange: true,
};
