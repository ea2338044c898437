import type { OrgMember } from './org-members';

/** The organisation's switches for reports that show single members. */
export type ReportFlag =
  'showAllMembersReport' | 'showGroups' | 'showMemberReport' | 'showTopTenMembers' | 'showTopTenWorkouts';

export const REWARD_CREDENTIAL_FIELDS = [
  'awardcoApiKey',
  'achieversClientID',
  'achieversClientSecret',
  'motivosityAppID',
  'motivositySecureToken',
] as const;

export type RewardCredentialField = (typeof REWARD_CREDENTIAL_FIELDS)[number];

/** The keys of the reward platforms. Administrators write them into the organisation, and only the backend uses them. */
export type RewardCredentials = Partial<Record<RewardCredentialField, string>>;

/** A customer organisation, organizations/{id}. Its id is null only in the store, before one was read. */
export interface Organization extends Partial<Record<ReportFlag, boolean>> {
  id: string | null;
  name: string | null;
  owner: string | null;
  /** The administrators beside the owner. */
  editors: string[];
  adminSeatLimit: number;
  /** "education" or "company". */
  orgType: string | null;
  /** With it a member joins by a redeem link. */
  accessCode?: string;
  eligibilityFileLandingPagePath?: string;
  /** Who has one uploads eligibility files. */
  eligibilityFileGcsBucket?: string;
  totalAvailableRedemptions?: number;
  totalActivatedRedemptions?: number;
  totalRedemptionsLeft?: number;
  /** Overrules every report flag, and hides the member management too. */
  hideAllMemberData?: boolean;
  /** The credentials that hold a value. Not stored: it stands in for the values, which never leave the data layer. */
  storedCredentials?: RewardCredentialField[];
  /** The end of the contract. */
  expiration?: number;
  lastStatRefresh?: number;
}

/** An organisation that was read. */
export type LoadedOrganization = Organization & { id: string };

export type StoredOrganization = Partial<Omit<Organization, 'storedCredentials'>> & RewardCredentials;

/** The document as pages may see it: what the store holds also reaches the session recorder. */
export function toOrganization(id: string, stored: StoredOrganization = {}): LoadedOrganization {
  const fields = { ...stored };
  for (const field of REWARD_CREDENTIAL_FIELDS) delete fields[field];
  return {
    name: null,
    owner: null,
    adminSeatLimit: 0,
    orgType: null,
    ...fields,
    id,
    editors: stored.editors ?? [],
    storedCredentials: REWARD_CREDENTIAL_FIELDS.filter((field) => stored[field]),
  };
}

export type AssignmentStatus = 'draft' | 'published' | 'ended';

/** Workouts that a teacher gives a class, assignments/{assignmentId}. */
export interface Assignment {
  assignmentId: string;
  orgId?: string;
  /** The class. */
  groupId?: string;
  title?: string;
  description?: string;
  status?: AssignmentStatus;
  /** An ISO time while it is new, "yyyy-MM-dd" once a day was picked. */
  assignDate?: string;
  /** "yyyy-MM-dd"; empty until a day was picked. */
  dueDate?: string;
  requiredMinutes?: number | null;
  /** Slugs and custom workout ids; an empty list counts every activity. */
  workouts: string[];
  class?: string;
  category?: string;
  goal?: string;
  owners?: string[];
  /** How many students have it. Their list stays out of this document, which each of them reads. */
  assignedCount?: number;
  /** Records that were saved before there was a count hold the list itself. */
  assignedMembers?: OrgMember[];
  /** Only in a student's own list, from the student's entry. */
  progressMinutes?: number;
}
