import { beforeEach, expect, it, vi } from 'vitest';
import { setClock } from '../clock/clock';
import { documents, resetFirestore } from '../cloud/fake-firestore';
import { versionToNumber } from './feature-announcements';
import { refreshReleaseData } from './release-data';
import type { UserProfile } from './user-doc';
import {
  saveUserIntegrations,
  setReleaseData,
  updateUserAccountDoc,
  updateUserProfile,
  withWeightInLbs,
} from './user-doc-writes';

vi.mock('firebase/firestore', () => import('../cloud/fake-firestore'));
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'anna' } } }));
vi.mock('../content/kv-api', () => ({}));

const stored = () => documents.get('users/anna');

beforeEach(resetFirestore);

it.each([
  [{ displayWeight: 80, weightType: 'kg' as const }, 176],
  [{ displayWeight: 150, weightType: 'lb' as const }, 150],
  [{ firstName: 'Anna' }, undefined],
])('%o weighs %s pounds', (profile, pounds) => {
  expect(withWeightInLbs<Partial<UserProfile>>(profile).weightInLbs).toBe(pounds);
});

it('changes the fields that a write carries and no others', async () => {
  await updateUserProfile({ firstName: undefined });
  expect(stored()).toBeUndefined();

  await updateUserAccountDoc({ env: 'beta' });
  await updateUserAccountDoc({ locale: 'de' });
  await saveUserIntegrations({ strava: { accessToken: 'token' } });
  await saveUserIntegrations({});
  expect(stored()).toEqual({
    account: { env: 'beta', locale: 'de', uid: 'anna' },
    integrations: { strava: { accessToken: 'token' } },
  });
});

it('begins a new visit after three days, or when content was released', async () => {
  const day = 24 * 60 * 60 * 1000;
  const visit = { previousSignInTimestamp: day, currentSignInTimestamp: 10 * day };
  await setReleaseData(visit);
  setClock(() => 12 * day);
  await refreshReleaseData(visit, 0);
  expect(stored()).toEqual({ meta: { releaseData: visit } });

  const next = { previousSignInTimestamp: 10 * day, currentSignInTimestamp: 12 * day };
  await refreshReleaseData(visit, 11 * day);
  expect(stored()).toEqual({ meta: { releaseData: next } });
  setClock(() => 15 * day);
  await refreshReleaseData(next, 0);
  expect(stored()).toMatchObject({ meta: { releaseData: { previousSignInTimestamp: 12 * day } } });
  setClock();
});

it('orders versions by number', () => {
  expect(['', '9.4.1', '11.3.2', '11.3.12'].map(versionToNumber)).toEqual([0, 90401, 110302, 110312]);
});
