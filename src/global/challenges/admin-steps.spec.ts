/*
 * Copies a challenge meant for all members of an organisation and looks at who is handed on to be
 * added. Storage is in memory and the adding is a mock, so the run covers the copy, its save and
 * the reading of the members, with no dialogs.
 */
import { expect, it, vi } from 'vitest';
import { startTestStore } from '../../stores/testing/test-store';
import { documents, resetFirestore } from '../cloud/testing/fake-firestore';
import type { Organization } from '../organizations/organization';
import { copyAndEditChallenge } from './admin-steps';
import type { Challenge } from './challenge';
import { addChallengeMembers } from './manage-participants';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: null }));
vi.mock('../ui/alert', () => ({}));
vi.mock('../ui/loading', () => ({ whileLoading: (work: () => unknown) => work() }));
vi.mock('../ui/modals', () => ({ presentStackModal: vi.fn() }));
vi.mock('./manage-participants', () => ({ addChallengeMembers: vi.fn() }));

it.each([
  ['gets them', false, ['ann', 'bob']],
  ['gets nobody where they are hidden', true, []],
])('a copy for all members %s', async (_case, hideAllMemberData, expected) => {
  vi.clearAllMocks();
  resetFirestore();
  const org = { id: 'acme', hideAllMemberData } as Organization;
  startTestStore({ portal: { org } });
  for (const uid of ['ann', 'bob']) documents.set(`organizations/acme/members/${uid}`, {});
  await copyAndEditChallenge({ title: { en: 'May' }, participantManagementType: 'ORGANIZATION' } as Challenge, org);
  // Adding is called in both cases, with an empty list where members are hidden, so the people are
  // collected from the arguments and not from the number of calls.
  const added = vi.mocked(addChallengeMembers).mock.calls.flatMap(([people]) => people);
  expect(added.map(({ uid }) => uid)).toEqual(expected);
});
