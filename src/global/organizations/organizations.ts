import { arrayRemove, arrayUnion, setDoc, updateDoc } from 'firebase/firestore';
import { getCurrentUid } from '../cloud/current-uid';
import { isPermissionDenied } from '../cloud/is-permission-denied';
import { type Failed, listenTo } from '../cloud/listen-to';
import { readFromCloud, readFromCloudOrDevice } from '../cloud/read';
import { settleWrite, type WriteOptions } from '../cloud/settle-write';
import { showErrorToast } from '../toast/toast';
import { removeUndefinedDeep } from '../utils/records';
import { hasSeatsForMembers, showLimitAlert } from './admin-seats';
import { collectionAt, documentAt } from './org-documents';
import type { OrgAdminsDoc } from './org-members';
import {
  type LoadedOrganization,
  type RewardCredentials,
  type StoredOrganization,
  toOrganization,
} from './organization';

/** The error of an organisation that has no document. */
const ORG_MISSING = "org errored or doesn't exist";

/** Whether the account can't have the organisation. Any other error may pass, such as a lost network. */
export const isOrgRefused = (error: unknown): boolean => error === ORG_MISSING || isPermissionDenied(error);

/** For staff. */
export const getAllOrganizations = (): Promise<LoadedOrganization[]> =>
  readFromCloud(collectionAt('organizations'), (found) => toOrganization(found.id, found.data()));

/** Those that the signed-in account administers. */
export function getMyOrganizations(): Promise<LoadedOrganization[]> {
  const uid = getCurrentUid();
  return getOrganizationsOfAdmins(uid ? [uid] : []);
}

/** Every organisation that one of these accounts administers, once. Only staff may ask about others. */
export async function getOrganizationsOfAdmins(uids: string[] = []): Promise<LoadedOrganization[]> {
  const admins = await Promise.all(
    uids.map((uid) => readFromCloudOrDevice<OrgAdminsDoc>(documentAt('orgAdmins', uid))),
  );
  const orgIds = [...new Set(admins.flatMap((admin) => admin?.orgIds ?? []))];
  return Promise.all(
    orgIds.map(async (id) =>
      toOrganization(id, await readFromCloudOrDevice<StoredOrganization>(documentAt('organizations', id))),
    ),
  );
}

/** An organisation without a document fails with `ORG_MISSING`. */
export const subscribeOrganization = (orgId: string, callback: (org: LoadedOrganization) => void, failed?: Failed) =>
  listenTo<StoredOrganization>(
    documentAt('organizations', orgId),
    (stored) => (stored ? callback(toOrganization(orgId, stored)) : failed?.(ORG_MISSING)),
    failed,
  );

export const saveOrganization = (orgId: string, fields: RewardCredentials, options?: WriteOptions) =>
  settleWrite(setDoc(documentAt('organizations', orgId), removeUndefinedDeep({ ...fields }), { merge: true }), options);

/** Each in a write of its own: the rules look at one new administrator at a time. */
export const addOrgEditors = (orgId: string, uids: (string | null | undefined)[]) =>
  settleWrite(
    Promise.all(
      uids.filter(Boolean).map((uid) => updateDoc(documentAt('organizations', orgId), { editors: arrayUnion(uid) })),
    ),
    { onRefused: () => tellWhyNotAdded(orgId) },
  );

/** Of two who reach for the last seats at once, the later has nothing to try again. */
async function tellWhyNotAdded(orgId: string): Promise<void> {
  const org = await readFromCloud<StoredOrganization>(documentAt('organizations', orgId)).catch(() => undefined);
  if (org && !hasSeatsForMembers(org, 1)) await showLimitAlert();
  else await showErrorToast();
}

export const removeOrgEditors = (orgId: string, uids: string[]) =>
  settleWrite(updateDoc(documentAt('organizations', orgId), { editors: arrayRemove(...uids) }));
