/** The amounts done, which only the backend writes. */
export const TOTAL_FIELDS = [
  'totalMinutes',
  'totalWorkouts',
  'totalActiveDays',
  'totalCollectionWorkouts',
  'totalSteps',
  'totalDistanceMeters',
] as const;

export type TotalField = (typeof TOTAL_FIELDS)[number];

export type ChallengeTotals = Partial<Record<TotalField, number>>;

export interface ChallengeActivity {
  firstName: string;
  lastName: string;
  timestampMillis: number;
}

/** What the backend counts for a challenge, a team, and an organisation in challenges/{id}/organizationStats/{orgId}. */
export interface ChallengeFigures extends ChallengeTotals {
  memberCount?: number;
  /** The most recent activities. */
  lastTen?: ChallengeActivity[];
}

/** Somebody who joins or is added. */
export interface ChallengePerson {
  uid: string;
  firstName?: string | null;
  lastName?: string | null;
}

/** challenges/{challengeId}/challengeMembers/{uid}. Colleagues read it for the leaderboard, so it holds no e-mail address. */
export interface ChallengeMember extends ChallengeTotals {
  uid: string;
  firstName: string;
  lastName: string;
  /** The member's team. */
  challengeGroupId: string | null;
  orgId: string | null;
  /** The member has left or was removed. */
  deleted: boolean;
  /** Activities by day. */
  activeDaysCompleted?: Record<string, number>;
  /** Completions by workout slug. */
  workoutSlugsCompleted?: Record<string, number>;
}

/** challenges/{challengeId}/challengeGroups/{id}. */
export interface ChallengeTeam extends ChallengeFigures {
  id: string;
  name: string;
  deleted: boolean;
  createdByUid?: string;
}
