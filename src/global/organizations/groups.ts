import { arrayRemove, arrayUnion, deleteDoc, doc, setDoc, updateDoc } from 'firebase/firestore';
import { orgGroupsStore } from '../../stores/org-groups';
import { getCurrentUid } from '../cloud/current-uid';
import { readFromCloud } from '../cloud/read';
import { settleWrite, type WriteOptions } from '../cloud/settle-write';
import { compareByName } from './member-lists';
import { collectionAt, documentAt, ofOrganization, readDocument } from './org-documents';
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

export const getGroup = (groupId: string) => readDocument<Group>('groups', groupId);

export const groupsOwnedBy = (groups: Group[], uid?: string | null) =>
  groups.filter(({ ownerUids }) => uid && ownerUids?.includes(uid));

/** The names by group id. Read anew each time: a group may have been made or renamed since the last export. */
export async function getGroupNameMap(orgId: string): Promise<Record<string, string>> {
  orgGroupsStore.state.orgGroups = await getOrgGroups(orgId);
  return orgGroupsStore.state.groupNameMap;
}

export const getGroupMembers = (groupId: string): Promise<GroupMemberRow[]> =>
  readFromCloud(collectionAt('groups', groupId, 'members'), (found) => ({ ...found.data(), uid: found.id }));

/** Answers the new group; nothing when it was refused, which the administrator has been told. */
export async function createGroup(orgId: string, name: string): Promise<Group | undefined> {
  const reference = doc(collectionAt('groups'));
  const group: Group = { id: reference.id, name, orgId, createdByUid: getCurrentUid() ?? '', ownerUids: [] };
  return (await settleWrite(setDoc(reference, group))) === 'failed' ? undefined : group;
}

export const renameGroup = (groupId: string, name: string) =>
  settleWrite(updateDoc(documentAt('groups', groupId), { name }));

export const setGroupOwners = (groupId: string, ownerUids: string[]) =>
  settleWrite(updateDoc(documentAt('groups', groupId), { ownerUids }));

export const deleteGroup = (groupId: string) => settleWrite(deleteDoc(documentAt('groups', groupId)));

export const addUserToGroup = (uid: string, groupId: string, options?: WriteOptions) =>
  settleWrite(updateDoc(documentAt('users', uid), { 'account.groups': arrayUnion(groupId) }), options);

/** Fails for an account that was deleted. */
export const removeUserFromGroup = (uid: string, groupId: string, options?: WriteOptions) =>
  settleWrite(updateDoc(documentAt('users', uid), { 'account.groups': arrayRemove(groupId) }), options);
