import { FieldValue } from 'firebase-admin/firestore';
import type { Invite } from '../../src/global/organizations/invite';
import type { StoredOrganization } from '../../src/global/organizations/organization';
import type { CloudServices } from '../cloud';
import { keepAdministrators } from '../effects/keep-administrators';
import type { Grant } from './grant-access';

type Joining = Pick<Invite, 'orgId' | 'groups' | 'role'> & Partial<Pick<Invite, 'firstName' | 'lastName'>>;

/** As in the access rules: one seat always stays free, the owner's. */
export const hasSeatsForEditors = ({ editors = [], adminSeatLimit = 0 }: StoredOrganization, count: number): boolean =>
  editors.length + count < adminSeatLimit;

/** Puts a member into an organisation, its groups and a role there. Answers the access that the organisation gives. */
export async function joinOrganization(
  { auth, firestore }: CloudServices,
  uid: string,
  { orgId, groups = [], role, firstName, lastName }: Joining,
): Promise<Grant> {
  const member = firestore.doc(`users/${uid}`);
  const organization = firestore.collection('organizations').doc(orgId);
  const { account, profile } = (await member.get()).data() ?? {};
  // The groups of a former organisation mean nothing in this one.
  const keptGroups: string[] = (account?.orgId === orgId && account.groups) || [];
  // An invite may name any id, also that of another organisation's group.
  const ownGroups = await firestore.collection('groups').where('orgId', '==', orgId).select().get();
  const newGroups = groups.filter((groupId) => ownGroups.docs.some(({ id }) => id === groupId));
  await member.set(
    {
      account: { orgId, groups: [...new Set([...keptGroups, ...newGroups])] },
      profile: { firstName: profile?.firstName || firstName || null, lastName: profile?.lastName || lastName || null },
    },
    { merge: true },
  );
  if (role) await organization.update(role === 'owner' ? { owner: uid } : { editors: FieldValue.arrayUnion(uid) });

  // The page asks for its claims as soon as it has the answer.
  await keepAdministrators.update({ auth, firestore }, uid);

  return { source: 'organization', display_source: (await organization.get()).get('name') ?? 'Kavora' };
}
