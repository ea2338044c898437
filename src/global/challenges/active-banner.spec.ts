/*
 * Runs the search for the banner of the day against an in-memory Firestore, with the clock set to
 * noon on 10 May 2030. The helper stores banners that differ in their first day and their
 * challenges, so a case decides which one is met first and what it still offers.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { documents, resetFirestore } from '../cloud/testing/fake-firestore';
import { findActiveChallengeBanner } from './active-banner';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {} }));

beforeEach(() => {
  resetFirestore();
  setClock(() => new Date(2030, 4, 10, 12).getTime());
});
afterEach(() => setClock());

const banner = (id: string, showJoinChallengeBanner: string, ...challengeIds: string[]) =>
  documents.set(`challenge-banners/${id}`, {
    id,
    active: ['prod'],
    showJoinChallengeBanner,
    hideJoinChallengeBanner: '2030-05-20',
    challengeOptions: challengeIds.map((challengeId) => ({ challengeId })),
  });

it('passes over a banner that has nothing left to join', async () => {
  // The challenge "over" ended on 9 May, a day before the set clock; "open" ends on 10 May itself
  // and still counts.
  documents.set('challenges/deleted', { state: 'deleted' });
  documents.set('challenges/over', { state: 'published', challengeEndDate: '2030-05-09' });
  documents.set('challenges/open', { state: 'published', challengeEndDate: '2030-05-10' });
  banner('latest', '2030-05-09', 'deleted', 'over');
  expect(await findActiveChallengeBanner('prod')).toBeUndefined();
  banner('earlier', '2030-05-08', 'deleted', 'open');
  expect(await findActiveChallengeBanner('prod')).toMatchObject({ id: 'earlier' });
});
