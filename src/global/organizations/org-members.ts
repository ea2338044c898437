import { arrayRemove, query, where } from 'firebase/firestore';
import { changesSince, saveChanges } from '../cloud/changes';
import { type Failed, listenToAll, listenToEach } from '../cloud/listen-to';
import { readFromCloud, readFromCloudOrDevice } from '../cloud/read';
import type { WriteOne } from '../cloud/write-for-all';
import { getOrgGroups } from './groups';
import { collectionAt, documentAt, ofOrganization, withUid } from './org-documents';
import type { Organization, StoredOrganization } from './organization';

/** What lists show of a member, an invite or a line of an eligibility file. */
export interface Person {
  firstName?: string | null;
  lastName?: string | null;
  email?: string | null;
  /** The customer's own id for the person. */
  uniqueId?: string | null;
}

/** organizations/{orgId}/members/{uid}, which the backend keeps in step with the member's own document. */
export interface OrgMember extends Person {
  uid: string;
  /** Added by a read, not stored. */
  orgId?: string;
  groups?: string[];
  lastSeenInApp?: number;
}

/** orgAdmins/{uid}, the backend's. An administrator need not be a member of the organisation. */
export interface OrgAdminsDoc extends Person {
  /** Added by a read, not stored. */
  uid: string;
  orgIds: string[];
  lastSeenInApp?: number;
}

/** eligibilityFiles/{id}: somebody who may sign up at the organisation's cost. */
export interface EligibilityFileRow extends Person {
  id: string;
  orgId: string;
  deleted: boolean;
  /** The organisation's `eligibilityFileGcsBucket`. */
  bucketSource: string;
  /** Who signed up with it. */
  redeemedByUid?: string;
}

const ROWS_PATIENCE_MS = 5000;

const membersOf = (orgId: string) => collectionAt('organizations', orgId, 'members');

export const getOrgMembers = (orgId: string): Promise<OrgMember[]> =>
  readFromCloud(membersOf(orgId), (found) => ({ ...withUid<OrgMember>(found), orgId }));

export const getOrgMember = (orgId: string, uid: string) =>
  readFromCloudOrDevice<OrgMember>(documentAt('organizations', orgId, 'members', uid));

/** The editors and then the owner, as far as they are members. */
export async function getOrgAdminMembers({ id, editors = [], owner }: Organization): Promise<OrgMember[]> {
  if (!id) return [];
  const uids = new Set([...editors, owner ?? ''].filter(Boolean));
  const members = await Promise.all([...uids].map((uid) => getOrgMember(id, uid)));
  return members.filter((member) => member !== undefined);
}

/** Who is in several of the organisations gets the row of the last. */
export async function getMembersByUid(orgIds: string[]): Promise<Record<string, OrgMember>> {
  const members = await Promise.all(orgIds.map(getOrgMembers));
  return Object.fromEntries(members.flat().map((member) => [member.uid, member]));
}

export const subscribeOrgMembers = (orgId: string, callback: (members: OrgMember[]) => void, failed?: Failed) =>
  listenToAll(`organizations/${orgId}/members`, membersOf(orgId), callback, failed, { toItem: withUid<OrgMember> });

export const subscribeOrgAdmins = (orgId: string, callback: (admins: OrgAdminsDoc[]) => void, failed?: Failed) =>
  listenToEach(
    query(collectionAt('orgAdmins'), where('orgIds', 'array-contains', orgId)),
    callback,
    failed,
    withUid<OrgAdminsDoc>,
  );

export const subscribeEligibilityFileRows = (
  orgId: string,
  callback: (rows: EligibilityFileRow[]) => void,
  failed?: Failed,
) =>
  listenToEach<EligibilityFileRow>(
    ofOrganization('eligibilityFiles', orgId, where('deleted', '==', false)),
    callback,
    failed,
  );

type Names = Pick<Person, 'firstName' | 'lastName'>;

/**
 * The names are all that an administrator may correct in a member's document, which they can't read. Of those that they
 * saw, only what they changed is stored: members correct their names themselves, too.
 */
export const renameMember = (uid: string, { firstName, lastName }: Names = {}, names: Names) =>
  saveChanges(
    documentAt('users', uid),
    changesSince({ profile: { firstName: firstName ?? '', lastName: lastName ?? '' } }, { profile: names }),
  );

/** Those of them who are still in the organisation. Its rows follow a removal within a moment, which they are given. */
export function stillMembers(orgId: string, people: OrgMember[]): Promise<OrgMember[]> {
  return new Promise((resolve) => {
    let left = people;
    const end = () => {
      clearTimeout(timer);
      stop?.();
      resolve(left);
    };
    const timer = setTimeout(end, ROWS_PATIENCE_MS);
    const stop = subscribeOrgMembers(
      orgId,
      (members) => {
        const uids = new Set(members.map(({ uid }) => uid));
        left = people.filter(({ uid }) => uids.has(uid));
        if (!left.length) queueMicrotask(end);
      },
      end,
    );
  });
}

/**
 * Reads the organisation, and answers the write that takes role, groups and the organisation's access away from one of
 * its people. The rules refuse it for the owner.
 */
export async function prepareRemovals(orgId: string): Promise<WriteOne<Pick<OrgMember, 'uid'>>> {
  const [members, groups, org] = await Promise.all([
    getOrgMembers(orgId),
    getOrgGroups(orgId),
    readFromCloud<StoredOrganization>(documentAt('organizations', orgId)),
  ]);
  const memberUids = new Set(members.map(({ uid }) => uid));
  const removeMemberFromOrg: WriteOne<Pick<OrgMember, 'uid'>> = (batch, { uid }) => {
    if (org?.editors?.includes(uid)) batch.update(documentAt('organizations', orgId), { editors: arrayRemove(uid) });
    // An administrator from outside keeps the organisation that they belong to.
    if (!memberUids.has(uid)) return;
    batch.update(documentAt('users', uid), {
      'account.groups': arrayRemove(...groups.map(({ id }) => id)),
      'account.orgId': null,
      'entitlements.allowPremium': null,
    });
  };
  return removeMemberFromOrg;
}
