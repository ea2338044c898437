import type { UserRecord } from 'firebase-admin/auth';
import type { DocumentData } from 'firebase-admin/firestore';
import type { OrgMember } from '../../src/global/organizations/org-members';

/**
 * All that an organisation learns of a member. The address is the account's own: signing up writes none into the
 * document, and the member could write anybody's there. Samples without an account have only the document's.
 */
export function personOf(member: DocumentData = {}, account?: UserRecord): Omit<OrgMember, 'uid'> {
  const lastSeenInApp = member.meta?.releaseData?.currentSignInTimestamp;
  return {
    firstName: text(member.profile?.firstName),
    lastName: text(member.profile?.lastName),
    email: account ? (account.email ?? '') : text(member.account?.email),
    ...(typeof lastSeenInApp === 'number' && { lastSeenInApp }),
  };
}

const LONGEST_TEXT = 100;

/** Members write these fields themselves, and a list must not stumble over what one of them wrote, nor over its length. */
const text = (value: unknown) => (typeof value === 'string' ? value.slice(0, LONGEST_TEXT) : '');

export const organizationOf = (member?: DocumentData): string | null => member?.account?.orgId ?? null;

export const groupsOf = (member?: DocumentData): string[] => member?.account?.groups ?? [];
