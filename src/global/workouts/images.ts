import { resolveLocalMediaUrl } from '../cloud/device-services';
import { assetsBaseUrl } from '../deployment/deployment';
import type { WorkoutLog } from '../workout-logs/workout-log';
import { isCustomWorkoutId } from './slugs';

/** The picture of members' own workouts, and of logs without a better one. */
export const CUSTOM_WORKOUT_IMAGE = '/assets/img/plan-custom.jpg';

export const MEDITATION_IMAGE_BASE = `${assetsBaseUrl}/images/meditations/`;
export const LEARNING_LIBRARY_IMAGE_BASE = `${assetsBaseUrl}/images/learning-library/`;

/** Data types whose pictures lie in a folder of another name. */
const IMAGE_FOLDERS: Record<string, string> = {
  workout: 'workouts',
  studioWorkouts: 'workouts',
  learningLibrary: 'learning-library',
  collections: 'series',
};

const LOG_TYPE_IMAGES: Record<string, string> = {
  'apple-health': '/assets/img/apps/apple-health-icon.svg',
  'google-fit': '/assets/img/apps/google-fit-icon.svg',
  'health-connect': '/assets/img/apps/health-connect-icon.svg',
  fitbit: '/assets/img/apps/fitbit-icon.svg',
};

/** The first text that an activity's type contains decides. */
const TYPE_IMAGES = [
  ['strength', '/assets/img/category-strength.jpg'],
  ['yoga', '/assets/img/category-yoga.jpg'],
  ['stretch', '/assets/img/category-stretch.jpg'],
  ['cardio', '/assets/img/category-cardio.jpg'],
  ['leaner', '/assets/img/plan-leaner.jpg'],
  ['fitter', '/assets/img/plan-fitter.jpg'],
  ['stronger', '/assets/img/plan-stronger.jpg'],
];

export function contentImageUrl(slug: string, dataType = 'workouts'): string {
  if (isCustomWorkoutId(slug)) return CUSTOM_WORKOUT_IMAGE;
  return `${assetsBaseUrl}/images/${IMAGE_FOLDERS[dataType] ?? dataType}/${slug}.jpg`;
}

/** The picture's copy on the phone where there is one. */
export async function cachedContentImageUrl(slug: string, dataType?: string): Promise<string | undefined> {
  return isCustomWorkoutId(slug) ? CUSTOM_WORKOUT_IMAGE : resolveLocalMediaUrl(contentImageUrl(slug, dataType));
}

export const exerciseImageUrl = (slug: string) => `${assetsBaseUrl}/images/exercises/standard/middle-frame/${slug}.jpg`;

/** Each picture's copy on the phone where there is one. */
export async function exerciseImagesBySlug(slugs: readonly string[]): Promise<Record<string, string | undefined>> {
  const images = [...new Set(slugs)].map(async (slug) => [slug, await resolveLocalMediaUrl(exerciseImageUrl(slug))]);
  return Object.fromEntries(await Promise.all(images));
}

export const exerciseVideoUrl = (slug: string) => `${assetsBaseUrl}/video/ios/${slug}.mp4`;

export const meditationImageUrl = async (slug: string) => resolveLocalMediaUrl(`${MEDITATION_IMAGE_BASE}${slug}.jpg`);

export const learningLibraryImageUrl = async (slug: string) =>
  resolveLocalMediaUrl(`${LEARNING_LIBRARY_IMAGE_BASE}${slug}.jpg`);

export function logImageUrl(log?: Pick<WorkoutLog, 'slug' | 'type' | 'logType'>): string | undefined {
  if (log?.slug) return contentImageUrl(log.slug);
  return LOG_TYPE_IMAGES[log?.logType ?? ''] ?? typeImageUrl(log?.type);
}

export function typeImageUrl(type?: string | null): string | undefined {
  if (!type) return undefined;
  const image = TYPE_IMAGES.find(([text]) => type.toLowerCase().includes(text));
  return image?.[1] ?? CUSTOM_WORKOUT_IMAGE;
}

/** For the error event of a log's picture. */
export function onLogImageError(event: Event) {
  const image = event.target as HTMLImageElement;
  console.error('error loading workout log image', image.src);
  // The placeholder missing too must not start the next error.
  if (!image.src.endsWith(CUSTOM_WORKOUT_IMAGE)) image.src = CUSTOM_WORKOUT_IMAGE;
}

export const categoryIconUrl = (slug: string) => `/assets/icons/${slug}-icon.svg`;
