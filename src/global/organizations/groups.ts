import { arrayRemove, arrayUnion, deleteDoc, doc, setDoc, updateDoc } from 'firebase/firestore';
import { orgGroupsStore } from '../../stores/org-groups';
import { changesSince, saveChanges } from '../cloud/changes';
import { getCurrentUid } from '../cloud/current-uid';
import { isPermissionDenied } from '../cloud/is-permission-denied';
import { type Failed, listenTo, listenToEach } from '../cloud/listen-to';
import { readFromCloud } from '../cloud/read';
import { settleWrite, type WriteOptions } from '../cloud/settle-write';
import { writeForAll } from '../cloud/write-for-all';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { compareByName } from './member-lists';
import { collectionAt, database, documentAt, ofOrganization, withUid } from './org-documents';
import type { OrgMember } from './org-members';

/** A team or a school's class, groups/{id}. Its members are those whose own document lists it. */
export interface Group {
  id: string;
  name: string;
  orgId: string;
  createdByUid: string;
  /** The administrators who find it under their own groups. */
  ownerUids: string[];
}

/** groups/{groupId}/members/{uid}, the backend's. */
export type GroupMemberRow = Omit<OrgMember, 'orgId'>;

/** By their names, as every list and select shows them. */
export const getOrgGroups = async (orgId: string): Promise<Group[]> =>
  (await readFromCloud<Group>(ofOrganization('groups', orgId))).sort(compareByName);

/** The same for a screen that stays open. */
export const listenOrgGroups = (orgId: string, callback: (groups: Group[]) => void, failed?: Failed) =>
  listenToEach<Group>(ofOrganization('groups', orgId), (groups) => callback(groups.toSorted(compareByName)), failed);

/** Nothing when there is no such group, or no longer. */
export const listenGroup = (groupId: string, callback: (group: Group | undefined) => void, failed?: Failed) =>
  listenTo<Group>(documentAt('groups', groupId), callback, failed);

export const groupsOwnedBy = (groups: Group[], uid?: string | null) =>
  groups.filter(({ ownerUids }) => uid && ownerUids?.includes(uid));

/** The names by group id. Read anew each time: a group may have been made or renamed since the last export. */
export async function getGroupNameMap(orgId: string): Promise<Record<string, string>> {
  orgGroupsStore.state.orgGroups = await getOrgGroups(orgId);
  return orgGroupsStore.state.groupNameMap;
}

/** No, as long as the cloud doesn't say so. */
const isGone = async (groupId: string): Promise<boolean> =>
  !(await readFromCloud(documentAt('groups', groupId)).catch(() => true));

/** A colleague may have deleted the group meanwhile: then there is nothing to try again. */
const refusedFor = (groupId: string): WriteOptions => ({
  onRefused: async () => showErrorToast((await isGone(groupId)) ? translate('GROUP_NOT_FOUND') : undefined),
});

export const listenGroupMembers = (groupId: string, callback: (members: GroupMemberRow[]) => void, failed: Failed) =>
  listenToEach(
    collectionAt('groups', groupId, 'members'),
    callback,
    async (error) => {
      // The members of a group that is gone can't be asked for: that would look like a missing permission.
      isPermissionDenied(error) && (await isGone(groupId)) ? callback([]) : failed(error);
    },
    withUid<GroupMemberRow>,
  );

/** Answers the new group; nothing when it was refused, which the administrator has been told. */
export async function createGroup(orgId: string, name: string): Promise<Group | undefined> {
  const reference = doc(collectionAt('groups'));
  const group: Group = { id: reference.id, name, orgId, createdByUid: getCurrentUid() ?? '', ownerUids: [] };
  return (await settleWrite(setDoc(reference, group))) === 'failed' ? undefined : group;
}

/** `group` is what the administrator saw: of it, only what they changed is stored. */
export const renameGroup = (group: Group, name: string) => saveGroup(group, { name });

export const setGroupOwners = (group: Group, ownerUids: string[]) => saveGroup(group, { ownerUids });

const saveGroup = (group: Group, edited: Partial<Group>) =>
  saveChanges(
    documentAt('groups', group.id),
    changesSince(group, { ...group, ...edited }, ['ownerUids']),
    refusedFor(group.id),
  );

/**
 * Takes members out of a group in one write, which the device holds as a whole when the page is left. A row may outlive
 * its account, whose removal fails: the others go all the same.
 */
export const removeUsersFromGroup = (uids: string[], groupId: string) =>
  writeForAll(database(), uids, (batch, uid) =>
    batch.update(documentAt('users', uid), { 'account.groups': arrayRemove(groupId) }),
  );

export const deleteGroup = (groupId: string) => settleWrite(deleteDoc(documentAt('groups', groupId)));

export const addUserToGroup = (uid: string, groupId: string, options = refusedFor(groupId)) =>
  settleWrite(updateDoc(documentAt('users', uid), { 'account.groups': arrayUnion(groupId) }), options);

/** Fails for an account that was deleted. */
export const removeUserFromGroup = (uid: string, groupId: string, options?: WriteOptions) =>
  settleWrite(updateDoc(documentAt('users', uid), { 'account.groups': arrayRemove(groupId) }), options);
