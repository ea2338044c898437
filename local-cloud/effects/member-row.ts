import type { DocumentData } from 'firebase-admin/firestore';
import type { OrgMember } from '../../src/global/organizations/org-members';

/** All that an organisation learns of a member's document. */
export function personOf({ account, profile, meta }: DocumentData = {}): Omit<OrgMember, 'uid'> {
  const lastSeenInApp = meta?.releaseData?.currentSignInTimestamp;
  return {
    firstName: text(profile?.firstName),
    lastName: text(profile?.lastName),
    email: text(account?.email),
    ...(typeof lastSeenInApp === 'number' && { lastSeenInApp }),
  };
}

/** Members write these fields themselves, and a list must not stumble over what one of them wrote. */
const text = (value: unknown) => (typeof value === 'string' ? value : '');

export const organizationOf = (member?: DocumentData): string | null => member?.account?.orgId ?? null;

export const groupsOf = (member?: DocumentData): string[] => member?.account?.groups ?? [];
