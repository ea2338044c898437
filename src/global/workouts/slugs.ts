import { today } from '../clock/clock';
import { planRoute } from '../plans/plan-slugs';

/** The goal plans: a goal and a level each. */
export const PLAN_SLUGS = [
  'fitter-beginner',
  'fitter-intermediate',
  'fitter-advanced',
  'leaner-beginner',
  'leaner-intermediate',
  'leaner-advanced',
  'stronger-beginner',
  'stronger-intermediate',
  'stronger-advanced',
];

export const MONTH_NAMES = [
  'january',
  'february',
  'march',
  'april',
  'may',
  'june',
  'july',
  'august',
  'september',
  'october',
  'november',
  'december',
];

/** Members' own workouts have generated ids in the place of slugs. */
export const isCustomWorkoutId = (slug?: string | null): boolean => !!slug?.startsWith('-');

export const isPlanSlug = (slug?: string | null): boolean => PLAN_SLUGS.includes(slug ?? '');

/** The page that a workout's collection slug stands for. */
export function collectionRoute(collectionSlug: string): string {
  if (['recommended', 'recent-workouts'].includes(collectionSlug)) return '/my-kavora';
  if (['studio', 'recommended-studio'].includes(collectionSlug)) return '/studio-workouts';
  if (isPlanSlug(collectionSlug)) return planRoute(collectionSlug);
  if (['custom', 'favorites', 'workout-library'].includes(collectionSlug)) return `/${collectionSlug}`;
  return `/collections/${collectionSlug}`;
}

/** The page of a workout, or one of the steps behind it, such as "time-select". */
export const workoutRoute = (collectionSlug: string, workoutSlug: string, ...step: (string | number)[]): string =>
  ['/collections', collectionSlug, workoutSlug, ...step].join('/');

/** The page of content of any type, opened from a collection. Classes and assessments have pages of their own. */
export function itemRoute(collectionSlug: string, { slug, dataType }: { slug: string; dataType?: string }): string {
  if (dataType === 'assessments') return `/assessments/${slug}`;
  if (dataType === 'studioWorkouts') return `/studio-workouts/${collectionSlug}/${slug}`;
  return workoutRoute(collectionSlug, slug);
}

/** The collection of a month's challenge; 0 is January. */
export const monthChallengeSlug = (monthIndex: number): string => `${MONTH_NAMES[monthIndex]}-challenge`;

/** The month that a slug names, 0 for January. */
export function monthIndexOfSlug(slug: string): number | undefined {
  const index = MONTH_NAMES.findIndex((month) => slug.includes(month));
  return index < 0 ? undefined : index;
}

/** A month's challenge has one item for each day. */
export function isTodaysChallengeItem(collectionSlug: string | null | undefined, itemIndex: number): boolean {
  if (!collectionSlug) return false;
  const date = today();
  return monthIndexOfSlug(collectionSlug) === date.getMonth() && date.getDate() === itemIndex + 1;
}
