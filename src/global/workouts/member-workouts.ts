import { kvApi } from '../content/content-client';

/** A workout that an organisation provides is in that organisation's content alone. */
export function isMemberWorkout(slug: string): boolean {
  const customers = kvApi.workouts?.get(slug)?.customKeys;
  return !!customers?.length && !customers.includes('kavora');
}
