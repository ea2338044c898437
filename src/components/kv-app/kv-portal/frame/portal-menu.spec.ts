/*
 * Checks which rows the menu offers for given organisation fields and which rows count as active
 * for an address. The fixed rows of ALWAYS are filtered out in the first table, and tested beside
 * '/groups' in the second.
 */
import { expect, it } from 'vitest';
import { type StoredOrganization, toOrganization } from '../../../../global/organizations/organization';
import { isActive, portalMenu } from './portal-menu';

const ALWAYS = ['/dashboard', '', '/challenges', '/integrations'];
const reports = { showGroups: true, showAllMembersReport: true };

it.each<[StoredOrganization, boolean, string[]]>([
  [reports, true, ['/groups', '/members-report', '/manage-members']],
  [{ ...reports, hideAllMemberData: true }, true, []],
  [{ orgType: 'education' }, true, ['/curriculum', '/assignments', '/manage-members']],
  [{ orgType: 'education' }, false, ['/curriculum', '/manage-members']],
])('the menu of %j, with assignments %s, also offers %j', (fields, assignmentsAllowed, expected) => {
  const paths = portalMenu(toOrganization('a', fields), assignmentsAllowed).flatMap(({ rows }) =>
    rows.map(({ path }) => path),
  );
  expect(paths.filter((path) => !ALWAYS.includes(path))).toEqual(expected);
});

// An organisation whose id is 'groups' must not mark the groups row: the id's place in the address
// is skipped, and the 'dashboard' behind it decides.
it.each([
  ['/organization/a/', ['']],
  ['/organization/a/groups/dashboard', ['/groups']],
  ['/organization/groups/dashboard', ['/dashboard']],
  ['/challenges', []],
])('%s marks %j', (address, expected) => {
  expect([...ALWAYS, '/groups'].filter((path) => isActive(path, address))).toEqual(expected);
});
