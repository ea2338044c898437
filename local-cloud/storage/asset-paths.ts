import type { ContentDataType } from '../../src/packages/kv-api/records';
import type { ContentFiles } from '../published-content/content-files';

/** Where the files of each data type lie in the asset bucket. */
const FOLDERS: Partial<Record<ContentDataType, string[]>> = {
  exercises: [
    'images/exercises/standard/first-frame/*.jpg',
    'images/exercises/standard/middle-frame/*.jpg',
    'video/ios/*.mp4',
  ],
  workouts: ['images/workouts/*.jpg'],
  studioWorkouts: ['images/workouts/*.jpg'],
  meditations: ['images/meditations/*.jpg', 'meditations/en/*.mp3'],
  learningLibrary: ['images/learning-library/*.jpg'],
  collections: ['images/series/*.jpg'],
  collectionCategories: ['images/series/*.jpg'],
  superCategories: ['images/series/*.jpg'],
};

const TRAINERS = ['bram', 'selvy', 'tavi'].map((name) => `images/trainers/${name}.jpg`);

/** The files that belong to the content; most of them are drawn when somebody asks. */
export function contentAssetPaths(items: ContentFiles['items']): string[] {
  const paths = Object.entries(FOLDERS).flatMap(([dataType, patterns]) =>
    items[dataType as ContentDataType].flatMap(({ document }) =>
      patterns.map((pattern) => pattern.replace('*', String(document.slug))),
    ),
  );
  return [...new Set([...paths, ...TRAINERS])];
}

/** The listing of each folder that holds files, as the offline download compares it with the device. */
export function assetListings(paths: string[], timeCreated: number) {
  const listings = new Map<string, { name: string; timeCreated: number }[]>();
  for (const name of paths) {
    const folder = name.slice(0, name.lastIndexOf('/'));
    listings.set(folder, [...(listings.get(folder) ?? []), { name, timeCreated }]);
  }
  return listings;
}
