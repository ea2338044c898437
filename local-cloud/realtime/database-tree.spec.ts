/*
 * Checks the in-memory tree of the realtime database and the access rules for its paths. The tree
 * tests write, merge and read on a fresh tree each; the last test asks mayAccess for both rights
 * and needs no tree.
 */
import { expect, it } from 'vitest';
import type { Caller } from '../caller';
import { mayAccess } from './access';
import { DatabaseTree } from './database-tree';

it('stores values by path, merges children and forgets what is null or empty', () => {
  const tree = new DatabaseTree();
  tree.write('/users/ana/', { name: 'Ana', notes: { first: 1, second: null }, empty: {} });
  // A child name with a slash leads deeper, so "first" stays beside the new "third", while null
  // removes the name.
  tree.merge('users/ana', { 'notes/third': 3, name: null });
  expect(tree.read('users')).toEqual({ ana: { notes: { first: 1, third: 3 } } });
  // Without notes "ana" is empty, and then "users" is too, so the whole tree goes back to null.
  tree.write('users/ana/notes', null);
  expect(tree.read('')).toBeNull();
});

it('takes a name that means something to the language for a plain child', () => {
  const tree = new DatabaseTree();
  tree.write('users/__proto__/isStaff', true);
  expect(Object.hasOwn({}, 'isStaff') || 'isStaff' in {}).toBe(false);
  expect(tree.read('users/constructor')).toBeNull();
});

it('keeps published versions for staff to write, and members to themselves', () => {
  const ana = { uid: 'ana', isStaff: false, claims: {} };
  const staff = { uid: 'stella', isStaff: true, claims: {} };
  const cases: [caller: Caller | null, path: string, read: boolean, write: boolean][] = [
    [null, 'workoutsDataVersions', true, false],
    [null, 'users/ana', false, false],
    [ana, 'users/ana/notes', true, true],
    [ana, 'users', false, false],
    [ana, '', false, false],
    [ana, 'users/ben/friends/ana', false, false],
    [ana, 'workoutsDataVersions/alpha', true, false],
    [ana, 'workoutsDataVersions/ana', true, false],
    [ana, 'assets/ana', true, false],
    [staff, 'workoutsDataVersions/alpha', true, true],
  ];
  // What follows the path in a row is the pair of expected rights, read before write.
  for (const [caller, path, ...rights] of cases) {
    expect([mayAccess(caller, path, false), mayAccess(caller, path, true)], path).toEqual(rights);
  }
});
