/*
 * Drives the ranking listener against an in-memory Firestore that starts offline with one cached
 * member and then comes online with two. The counts 7 and 250 lie on either side of the 200 from
 * which the leaders are asked for first, and both must end in the same single report.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { documents, resetFirestore, setOffline } from '../cloud/testing/fake-firestore';
import type { Challenge } from './challenge';
import { listenRankedMembers } from './leaderboard-listener';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'ann' } } }));
vi.mock('../../stores/preferences', () => ({ getPreference: async () => undefined, setPreference: async () => {} }));

beforeEach(() => {
  vi.useFakeTimers();
  resetFirestore();
});
afterEach(() => vi.useRealTimers());

it.each([7, 250])(
  'ranks nobody before the cloud has told of all %i, of whom the device has the member alone',
  async (memberCount) => {
    const members = (id: string) => documents.set(`challenges/may/challengeMembers/${id}`, { uid: id, deleted: false });
    const challenge = { id: 'may', challengeType: 'minutes', memberCount } as Challenge;
    const [report, failed] = [vi.fn(), vi.fn()];
    members('ann');
    setOffline(true);
    listenRankedMembers(challenge, null, report, failed);
    // A crowd of 250 waits 2,000 ms for its leaders before everybody is listened to. Ten seconds
    // go well past that, so both cases have reached the full listener by now.
    await vi.advanceTimersByTimeAsync(10_000);
    expect(report).not.toHaveBeenCalled();
    expect(failed).toHaveBeenCalled();

    members('bea');
    setOffline(false);
    expect(report).toHaveBeenCalledExactlyOnceWith([
      expect.objectContaining({ uid: 'ann' }),
      expect.objectContaining({ uid: 'bea' }),
    ]);
  },
);
