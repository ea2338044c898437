import type { UserDoc } from '../user-doc/user-doc';

/** The challenges that the member takes part in. */
export const userChallengeIds = (user?: Partial<UserDoc> | null): string[] => Object.keys(user?.challenges ?? {});
