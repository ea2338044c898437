import { describe, expect, it } from 'vitest';
import { getOrgAccessType, isCurriculumOnly, listOrgAccess } from './org-access';

describe('an account with rights in several organisations', () => {
  const claims = { orgAdmin: ['a', 'b'], orgOwner: ['b'] };

  it('opens each with the strongest claim, and its own as its permission says', () => {
    expect(listOrgAccess(claims, 'curriculum', 'c')).toEqual([
      { orgId: 'a', type: 'orgAdmin' },
      { orgId: 'b', type: 'orgOwner' },
      { orgId: 'c', type: 'curriculumOnly' },
    ]);
    expect(getOrgAccessType(claims, 'editor', 'b')).toBe('orgAdmin');
    expect(getOrgAccessType(claims, 'visitor', 'd')).toBe('none');
  });

  it.each([
    [{}, undefined, false],
    [{ curriculumOnly: ['a'] }, undefined, true],
    [{ curriculumOnly: ['a'] }, 'owner', false],
  ])('%j with the permission %s reaches the curriculum alone: %s', (rights, permission, expected) => {
    expect(isCurriculumOnly(rights, permission, 'b')).toBe(expected);
  });
});
