/*
 * Checks how claims and the member's own permission combine into one access per organisation, and
 * where the portal opens as a result. It also checks what an organisation object gives away about
 * its stored keys. All cases are plain calls on literals, without a database.
 */
import { describe, expect, it } from 'vitest';
import { getOrgAccessType, isCurriculumOnly, listOrgAccess, portalHomePath } from './org-access';
import { toOrganization } from './organization';

describe('an account with rights in several organisations', () => {
  const claims = { orgAdmin: ['a', 'b'], orgOwner: ['b'] };

  it('opens each with the strongest claim, and its own as its permission says', () => {
    // Organisation b is set as orgAdmin and then overwritten as orgOwner, because the claims are
    // walked in that order; c comes from the permission alone.
    expect(listOrgAccess(claims, 'curriculum', 'c')).toEqual([
      { orgId: 'a', type: 'orgAdmin' },
      { orgId: 'b', type: 'orgOwner' },
      { orgId: 'c', type: 'curriculumOnly' },
    ]);
    // The permission is applied last, so "editor" turns the orgOwner claim on b into orgAdmin.
    expect(getOrgAccessType(claims, 'editor', 'b')).toBe('orgAdmin');
    expect(getOrgAccessType(claims, 'visitor', 'd')).toBe('none');
  });

  it.each([
    [{}, undefined, false],
    [{ curriculumOnly: ['a'] }, undefined, true],
    [{ curriculumOnly: ['a'] }, 'owner', false],
  ])('%j with the permission %s reaches the curriculum alone: %s', (rights, permission, expected) => {
    // Without any access the answer must be false, although every() is true for an empty list.
    expect(isCurriculumOnly(rights, permission, 'b')).toBe(expected);
  });
});

it.each([
  [{ orgAdmin: ['a', 'employer'] }, 'employer', '/organization/employer/dashboard'],
  [{ orgAdmin: ['a'] }, 'employer', '/organization/a/dashboard'],
  [{ curriculumOnly: ['a'] }, null, '/organization/a/curriculum'],
  [{ kavoraAdmin: true, orgAdmin: ['a'] }, 'employer', '/organization/employer/dashboard'],
  [{ kavoraAdmin: true }, null, undefined],
  [{}, 'employer', '/organization/employer/dashboard'],
])('the portal of %j who works for %s begins at %s', (claims, employer, path) => {
  // With no access at all, the first preferred organisation still gives a path; staff with neither
  // claim nor preference get none.
  expect(portalHomePath(claims, employer)).toBe(path);
});

it('pages learn which reward keys an organisation has, but not the keys', () => {
  const org = toOrganization('a', { name: 'Acme', awardcoApiKey: 'secret', achieversClientID: '' });
  expect(org).toMatchObject({ id: 'a', name: 'Acme', editors: [], storedCredentials: ['awardcoApiKey'] });
  // toMatchObject ignores surplus properties, so the whole object is searched for the key's value.
  expect(JSON.stringify(org)).not.toContain('secret');
});
