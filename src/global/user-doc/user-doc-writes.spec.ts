/*
 * Runs the writes, the listener and the announcements against a fake Firestore, with anna signed
 * in and German content. The tests read what was stored from the shared `documents`, which is
 * reset before each of them. The last write that refreshReleaseData remembers is not reset, so the
 * clock of one test must stay over ten minutes away from the last write of another.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { documents, refusal, resetFirestore, setOffline } from '../cloud/testing/fake-firestore';
import { getFeatureAnnouncements, markFeatureAnnouncementsSeen, versionToNumber } from './feature-announcements';
import { refreshReleaseData } from './release-data';
import type { UserDoc, UserProfile } from './user-doc';
import {
  listenUserDoc,
  saveUserIntegrations,
  setReleaseData,
  updateUserAccountDoc,
  updateUserProfile,
  withWeightInLbs,
} from './user-doc-writes';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'anna' } } }));
vi.mock('../content/content-client', () => ({ kvApi: { language: 'de' } }));

const stored = () => documents.get('users/anna');

beforeEach(resetFirestore);
afterEach(() => setClock());

// 80 kg are 176.37 pounds, rounded to 176. Pounds pass through as typed, and without a typed
// weight no field is added.
it.each([
  [{ displayWeight: 80, weightType: 'kg' as const }, 176],
  [{ displayWeight: 150, weightType: 'lb' as const }, 150],
  [{ firstName: 'Anna' }, undefined],
])('%o weighs %s pounds', (profile, pounds) => {
  expect(withWeightInLbs<Partial<UserProfile>>(profile).weightInLbs).toBe(pounds);
});

it('changes the fields that a write carries and no others', async () => {
  // Without its undefined field the update is empty, so no document comes into being.
  await updateUserProfile({ firstName: undefined });
  expect(stored()).toBeUndefined();

  await updateUserAccountDoc({ env: 'beta' });
  await updateUserAccountDoc({ locale: 'de' });
  await saveUserIntegrations({ strava: { accessToken: 'token' } });
  // An empty record is dropped before the write; merged, it would take the stored token with it.
  await saveUserIntegrations({});
  expect(stored()).toEqual({
    account: { env: 'beta', locale: 'de', uid: 'anna' },
    integrations: { strava: { accessToken: 'token' } },
  });
});

describe('the listener', () => {
  it('tells of a missing document only when the cloud says so', () => {
    const heard = vi.fn();
    setOffline(true);
    listenUserDoc(heard);
    expect(heard).not.toHaveBeenCalled();
    setOffline(false);
    expect(heard).toHaveBeenCalledExactlyOnceWith(undefined);
  });

  it('does not take a write for the whole of a document that the device has never seen', async () => {
    const heard = vi.fn();
    setOffline(true);
    listenUserDoc(heard);
    await updateUserProfile({ firstName: 'Anna' });
    expect(heard).not.toHaveBeenCalled();
  });

  it('goes on offline with a document that the device holds, and tells of each change once', async () => {
    const heard: unknown[] = [];
    await updateUserProfile({ firstName: 'Anna' });
    setOffline(true);
    listenUserDoc((userDoc) => heard.push(userDoc?.profile?.firstName));
    await updateUserProfile({ firstName: 'Anne' });
    setOffline(false);
    expect(heard).toEqual(['Anna', 'Anne']);
  });
});

it('begins a new visit after three days, or when content was released', async () => {
  const day = 24 * 60 * 60 * 1000;
  const visit = { previousSignInTimestamp: day, currentSignInTimestamp: 10 * day };
  await setReleaseData(visit);
  // Day 12 is two days into the visit and nothing was released after day 10, so the stored record
  // stays.
  setClock(() => 12 * day);
  await refreshReleaseData(visit, 0);
  expect(stored()).toEqual({ meta: { releaseData: visit } });

  const next = { previousSignInTimestamp: 10 * day, currentSignInTimestamp: 12 * day };
  // A release on day 11 is later than the visit's start, which ends the visit early: day 10
  // becomes the previous one.
  await refreshReleaseData(visit, 11 * day);
  expect(stored()).toEqual({ meta: { releaseData: next } });
  // Exactly three days after day 12 the visit is over, as the limit itself counts as stale.
  setClock(() => 15 * day);
  await refreshReleaseData(next, 0);
  expect(stored()).toMatchObject({ meta: { releaseData: { previousSignInTimestamp: 12 * day } } });
});

it('does not repeat a write of the release data when its refusal changes the document back', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  refusal.error = new Error('permission denied');
  expect(await refreshReleaseData(undefined, 0)).toBe('failed');
  // The time of a write is noted before its outcome is known, so a refused one also holds back the
  // next for ten minutes.
  expect(await refreshReleaseData(undefined, 0)).toBeUndefined();
});

it('announces what has come out and was not seen yet, in the language of the member', async () => {
  const announcements = {
    'de/released': { version: 110312 },
    'de/next-release': { version: 110400 },
    'de/begun': { timestampMillis: 500 },
    'de/planned': { timestampMillis: 2000 },
    'en/other-language': { version: 110312 },
  };
  for (const [path, fields] of Object.entries(announcements))
    documents.set(`options/featureAnnouncements/${path}`, fields);
  // The empty meta lets the first look through, since a member without meta gets no news. Later
  // the stored meta replaces it.
  const unseen = async (version: string) =>
    (await getFeatureAnnouncements({ meta: {}, ...(stored() as Partial<UserDoc>) }, version)).map(({ id }) => id);

  // At 1000 the news of 500 has begun and that of 2000 has not; 110400 lies above the installed
  // 110312.
  setClock(() => 1000);
  expect(await unseen('11.3.12')).toEqual(['released', 'begun']);
  await markFeatureAnnouncementsSeen('11.3.12');
  expect(await unseen('11.3.12')).toEqual([]);
  setClock(() => 3000);
  expect(await unseen('11.4.0')).toEqual(['next-release', 'planned']);
});

it('orders versions by number', () => {
  // Each part is padded to two digits: 11.3.2 gives 11, 03, 02 and stays below 11.3.12.
  expect(['', '9.4.1', '11.3.2', '11.3.12'].map(versionToNumber)).toEqual([0, 90401, 110302, 110312]);
});
