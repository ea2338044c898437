import type { ReleaseData } from './user-doc';

const applicationStart = Date.now();

export const DEFAULT_RELEASE_DATA: ReleaseData = {
  previousSignInTimestamp: applicationStart,
  currentSignInTimestamp: applicationStart,
};
