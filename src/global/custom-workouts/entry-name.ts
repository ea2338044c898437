import { kvApi } from '../content/content-client';

/** What an exercise or a rest is called in the member's language. Also while other content is missing. */
export const entryName = (slug: string): string =>
  kvApi.exercises?.data.find((exercise) => exercise.slug === slug)?.name ?? slug;
