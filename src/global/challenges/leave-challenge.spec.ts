/*
 * Checks what leaving does to the stored membership, with the clock held at noon on 10 May 2030.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { documents, resetFirestore } from '../cloud/testing/fake-firestore';
import { leaveChallenge } from './leave-challenge';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'ann' } } }));

beforeEach(() => {
  resetFirestore();
  setClock(() => new Date(2030, 4, 10, 12).getTime());
});
afterEach(() => setClock());

// The end date is itself a day of the challenge: one that ends on 10 May still runs at noon that
// day, so the member is marked as deleted. With an end on 9 May it is over, and the membership
// stays as it was.
it.each([
  ['takes the member out of a running challenge', '2030-05-10', true],
  ['leaves the results in one whose end has been brought forward', '2030-05-09', false],
])('%s', async (_case, challengeEndDate, deleted) => {
  documents.set('challenges/may', { state: 'published', challengeEndDate });
  documents.set('challenges/may/challengeMembers/ann', { uid: 'ann', deleted: false });
  await leaveChallenge('may');
  expect(documents.get('challenges/may/challengeMembers/ann')).toMatchObject({ deleted });
});
