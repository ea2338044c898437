/*
 * Derives an administrator's claims and `orgAdmins` entry from the organisations that name them. A
 * change to an organisation or to a member's own organisation yields uids, and for each the update
 * reads everything again, so the result doesn't depend on which change came first. A second effect
 * refreshes only the personal details in an entry that exists.
 */
import { isDeepStrictEqual } from 'node:util';
import type { DocumentData } from 'firebase-admin/firestore';
import type { AuthClaims } from '../../src/global/auth/auth-user';
import { isDocumentId } from '../read-by-id';
import type { DocumentChange, Effect } from './effect';
import { organizationOf, personOf } from './member-row';

const administratorsOf = (org?: DocumentData): string[] => [org?.owner, ...(org?.editors ?? [])].filter(isDocumentId);

const roleIn = (org: DocumentData | undefined, uid: string) => [org?.owner === uid, org?.editors?.includes(uid)];

/**
 * Compares roles, not lists: an editor who merely moves within `editors` is left alone, while one
 * who becomes owner is updated.
 */
const changedRoles = ({ before, after }: DocumentChange): string[] =>
  [...administratorsOf(before), ...administratorsOf(after)].filter(
    (uid) => !isDeepStrictEqual(roleIn(before, uid), roleIn(after, uid)),
  );

const movedMember = ({ ref, before, after }: DocumentChange): string[] =>
  before && organizationOf(before) !== organizationOf(after) ? [ref.id] : [];

/** Keeps an account's claims and its entry in `orgAdmins` in step with the organisations that name it. */
export const keepAdministrators: Effect = {
  watches: { organizations: changedRoles, users: movedMember },

  async update({ auth, firestore }, uid) {
    const organizations = firestore.collection('organizations');
    const [member, owned, edited, { users }] = await Promise.all([
      firestore.doc(`users/${uid}`).get(),
      organizations.where('owner', '==', uid).get(),
      organizations.where('editors', 'array-contains', uid).get(),
      auth.getUsers([{ uid }]),
    ]);
    const entry = firestore.doc(`orgAdmins/${uid}`);
    // Without an account there are no claims to set, so only the entry has to go.
    if (!users[0]) return void (await entry.delete());

    const { orgPermission: _former, ...claims }: AuthClaims = users[0].customClaims ?? {};
    // That claim is ours to give and to take: no role in the organisation lifts it.
    const curriculumOnly = claims.curriculumOnly ?? [];
    // Owning a and b with `curriculumOnly` [b] gives `orgOwner` [a]; b still reaches `orgIds`
    // below.
    const [orgOwner, orgAdmin] = [owned, edited].map(({ docs }) =>
      docs.map(({ id }) => id).filter((id) => !curriculumOnly.includes(id)),
    );
    const orgId = organizationOf(member.data());
    const permissions = { owner: orgOwner, editor: orgAdmin, curriculum: curriculumOnly };
    // The first match wins, so who is both owner and editor of their own organisation gets
    // 'owner'. It stays undefined when they administer only others.
    const [orgPermission] = Object.entries(permissions).find(([, ids]) => orgId && ids.includes(orgId)) ?? [];
    // This call replaces all claims, hence the spread of those that aren't derived here.
    await auth.setCustomUserClaims(uid, { ...claims, orgId, orgOwner, orgAdmin, orgPermission });

    const orgIds = [...new Set(Object.values(permissions).flat())];
    await (orgIds.length ? entry.set({ orgIds, ...personOf(member.data(), users[0]) }) : entry.delete());
  },
};

/** An administrator from outside has no row but the entry in `orgAdmins`, so its names must follow too. */
export const keepAdministratorNames: Effect = {
  watches: {
    users: ({ ref, before, after }) =>
      before && !isDeepStrictEqual(personOf(before), personOf(after)) ? [ref.id] : [],
  },

  async update({ auth, firestore }, uid) {
    const [[entry, member], { users }] = await Promise.all([
      firestore.getAll(firestore.doc(`orgAdmins/${uid}`), firestore.doc(`users/${uid}`)),
      auth.getUsers([{ uid }]),
    ]);
    // An update fails on a document that doesn't exist, and most members have no entry.
    if (entry.exists) await entry.ref.update({ ...personOf(member.data(), users[0]) });
  },
};
