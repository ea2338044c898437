import { emptyUserStats, type UserStats } from '../global/statistics/user-stats';
import { DEFAULT_RELEASE_DATA } from '../global/user-doc/release-data';
import { DEFAULT_USER_DOC, type ReleaseData, type UserDoc } from '../global/user-doc/user-doc';

export interface Favorite {
  slug: string;
}

/** The member's document as last received, and what the application knows besides. */
export interface UserState extends UserDoc {
  favorites: Favorite[];
  /** A sign-in happened since the application started. */
  hasSignedIn: boolean;
  userJustSignedUp: boolean;
  recommendedLevel: string | null;
  recommendedGoal: string | null;
  userProfilePhotoUploading: boolean;
  /** The document has arrived since the application started. */
  userLoaded: boolean;
  userStats: UserStats;
  userStatsLoaded: boolean;
  userStatsUpdating: boolean;
  loyalUser: boolean;
  loyalUserLoaded: boolean;
  legacyProUser: boolean;
  releaseData: ReleaseData;
}

export const initialUserState = (): UserState => ({
  ...DEFAULT_USER_DOC,
  favorites: [],
  hasSignedIn: false,
  userJustSignedUp: false,
  recommendedLevel: null,
  recommendedGoal: null,
  userProfilePhotoUploading: false,
  userLoaded: false,
  userStats: emptyUserStats(),
  userStatsLoaded: false,
  userStatsUpdating: false,
  loyalUser: false,
  loyalUserLoaded: false,
  legacyProUser: false,
  releaseData: DEFAULT_RELEASE_DATA,
});
