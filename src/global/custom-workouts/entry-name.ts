import { kvApi } from '../content/content-client';

/** What an exercise or a rest is called in the member's language. */
export const entryName = (slug: string): string => kvApi.exercises?.get(slug)?.name ?? slug;
