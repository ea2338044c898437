import { kvApi } from '../content/content-client';

/** An organisation with content of its own names its workouts after itself: "norvale-workday-reset". */
export const isMemberWorkout = (slug: string): boolean =>
  kvApi.customDataKey !== 'kavora' && slug.startsWith(`${kvApi.customDataKey}-`);
