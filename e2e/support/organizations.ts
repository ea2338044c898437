import { randomUUID } from 'node:crypto';
import { writeDocuments } from '../../local-cloud/documents';
import type { MemberState } from '../../local-cloud/members/seed-member';
import { organizationDocuments } from '../../local-cloud/samples/organizations/organization-documents';
import type { StoredOrganization } from '../../src/global/organizations/organization';
import { activeSubscription, createMember, services, type TestMember } from './members';

interface OrganizationMemberState extends MemberState {
  /** The names of the member's groups. */
  groups?: string[];
  isEditor?: boolean;
}

interface OrganizationOptions {
  /** What differs from a company with sixty seats and every report. */
  fields?: StoredOrganization;
  /** The names of groups beside those of the members. */
  groups?: string[];
  /** The owner, Alex Admin. */
  admin?: OrganizationMemberState;
  members?: OrganizationMemberState[];
}

export interface TestOrganization {
  orgId: string;
  /** The portal's address: `${path}/dashboard`. */
  path: string;
  admin: TestMember;
  members: TestMember[];
  /** By name. */
  groupIds: Record<string, string>;
}

/** Makes an organisation with its owner and members, all signed in, and with their rows in place. */
export async function createOrganization(options: OrganizationOptions = {}): Promise<TestOrganization> {
  const orgId = randomUUID();
  const states = [{ firstName: 'Alex', lastName: 'Admin', ...options.admin }, ...(options.members ?? [])].map(
    (state) => ({ uid: randomUUID(), ...state }),
  );
  const names = new Set([...(options.groups ?? []), ...states.flatMap(({ groups = [] }) => groups)]);
  const groupIds = Object.fromEntries([...names].map((name) => [name, randomUUID()]));
  const groupsOf = ({ groups = [] }: OrganizationMemberState) => groups.map((name) => groupIds[name]);
  const owner = states[0].uid;
  const editors = states.filter(({ isEditor }) => isEditor).map(({ uid }) => uid);
  const write = async (documents: [string, object][]) => writeDocuments(services.firestore, new Map(documents));
  const rowOf = (state: (typeof states)[number], email = '') => {
    const { uid, firstName = '', lastName = '' } = state;
    return { uid, firstName, lastName, email, groups: groupsOf(state) };
  };
  const organization = (fields?: StoredOrganization, emails: string[] = []) =>
    organizationDocuments({
      id: orgId,
      fields: { ...fields, ...options.fields },
      groups: Object.entries(groupIds).map(([name, id]) => ({ id, name, createdByUid: owner })),
      members: states.map((state, index) => rowOf(state, emails[index])),
    });

  // The effects need the groups before the members, and the accounts before their roles.
  await write(organization().filter(([path]) => /^groups\/[^/]+$/.test(path)));
  const accounts = await Promise.all(
    states.map((state) => {
      const role = state.uid === owner ? { orgOwner: [orgId] } : state.isEditor && { orgAdmin: [orgId] };
      return createMember({
        ...state,
        claims: { orgId, ...role, ...state.claims },
        userDoc: {
          currentAccountStatus: activeSubscription(),
          ...state.userDoc,
          account: { orgId, groups: groupsOf(state), ...state.userDoc?.account },
        },
      });
    }),
  );
  const emails = accounts.map(({ email }) => email);
  await write(organization({ owner, editors }, emails));
  const [admin, ...members] = accounts;
  return { orgId, path: `/organization/${orgId}`, admin, members, groupIds };
}
