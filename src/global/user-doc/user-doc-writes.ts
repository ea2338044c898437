import type { User } from 'firebase/auth';
import { doc, setDoc, type Unsubscribe } from 'firebase/firestore';
import type { WorkoutSettings } from '../../packages/workout-engine';
import { now, today } from '../clock/clock';
import { callCloudFunction } from '../cloud/call-cloud-function';
import { getCurrentUid } from '../cloud/current-uid';
import { firebaseAuth, firestoreDb } from '../cloud/firebase';
import { type Failed, listenTo } from '../cloud/listen-to';
import { readFromCloud } from '../cloud/read';
import { QUIETLY, settleWrite, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';
import { removeUndefinedDeep } from '../utils/records';
import type { ReleaseData, StoredUserDoc, UserAccount, UserDoc, UserIntegrations, UserProfile } from './user-doc';

const LBS_PER_KG = 2.20462;

export const getCurrentUserEmail = (): string | undefined => firebaseAuth?.currentUser?.email ?? undefined;

/** Such accounts count as signed out: the partner moved its members to a new provider, which they have yet to link. */
export function isVirginPulseOnlyUser({ providerData }: Pick<User, 'providerData'>): boolean {
  const hasProvider = (name: string) => providerData.some(({ providerId }) => providerId.includes(name));
  return hasProvider('virgin-pulse') && !hasProvider('personify-health');
}

export async function verifyCurrentUser(): Promise<unknown> {
  const uid = getCurrentUid();
  const answer = uid && (await callCloudFunction('verifyUser', { uid }));
  if (!answer) throw new Error('something went wrong with validation');
  return answer;
}

/** Calls back with the member's document now and on every change. A missing document calls back with nothing. */
export function listenUserDoc(callback: (userDoc?: StoredUserDoc) => void, failed?: Failed): Unsubscribe | undefined {
  const uid = getCurrentUid();
  return uid && firestoreDb ? listenTo(doc(firestoreDb, 'users', uid), callback, failed) : undefined;
}

/**
 * The member's document as the cloud holds it now. Rejects offline. Until `whenMemberKnown` calls back, a field that was
 * just written may pass for all of it: what is missing then says nothing.
 */
export async function readUserDoc(): Promise<StoredUserDoc | undefined> {
  const uid = getCurrentUid();
  if (!uid || !firestoreDb) return undefined;
  return readFromCloud<StoredUserDoc>(doc(firestoreDb, 'users', uid));
}

/** Replaces the given fields of one record of the member's document and keeps the rest. */
export async function mergeIntoUserDoc<Field extends keyof UserDoc>(
  field: Field,
  record: Partial<UserDoc[Field]>,
  options?: WriteOptions,
): Promise<WriteOutcome> {
  const uid = getCurrentUid();
  // An empty record would empty the stored one.
  if (!uid || !firestoreDb || !Object.keys(record).length) return undefined;
  return settleWrite(setDoc(doc(firestoreDb, 'users', uid), { [field]: record }, { merge: true }), options);
}

export const setCurrentPlanSlug = (currentPlanSlug: string): Promise<WriteOutcome> =>
  mergeIntoUserDoc('plan', { currentPlanSlug });

/** Derives the weight in pounds from the one that the member typed, in the same record. */
export function withWeightInLbs<Profile extends Partial<UserProfile>>(profile: Profile): Profile {
  const { displayWeight, weightType } = profile;
  if (displayWeight !== undefined && displayWeight !== null) {
    profile.weightInLbs = weightType === 'kg' ? Math.round(displayWeight * LBS_PER_KG) : displayWeight;
  }
  return profile;
}

export async function updateUserProfile(profile: Partial<UserProfile>, options?: WriteOptions): Promise<WriteOutcome> {
  const update = withWeightInLbs(removeUndefinedDeep({ ...profile }));
  if (!Object.keys(update).length) {
    console.debug('no profile update, do not send an empty object to firestore as update');
    return undefined;
  }
  return mergeIntoUserDoc('profile', update, options);
}

/** Gives the profile the names that it lacks, from an account's display name. Names that the member has stay. */
export async function fillMissingNames(displayName: string): Promise<void> {
  const [firstName, ...others] = displayName.trim().split(/\s+/);
  const lastName = others.join(' ');
  const { profile } = (await readUserDoc()) ?? {};
  await updateUserProfile(
    {
      ...(firstName && !profile?.firstName && { firstName }),
      ...(lastName && !profile?.lastName && { lastName }),
    },
    QUIETLY,
  );
}

export async function updateUserAccountDoc(
  account?: Partial<UserAccount>,
  options?: WriteOptions,
): Promise<WriteOutcome> {
  return (
    account && mergeIntoUserDoc('account', { ...removeUndefinedDeep({ ...account }), uid: getCurrentUid() }, options)
  );
}

export const setCurrentAccountStatus = (status: Partial<UserDoc['currentAccountStatus']>): Promise<WriteOutcome> =>
  mergeIntoUserDoc('currentAccountStatus', removeUndefinedDeep({ ...status }), QUIETLY);

export const saveWorkoutSettingsDoc = (settings: Partial<WorkoutSettings>): Promise<WriteOutcome> =>
  mergeIntoUserDoc('workoutSettings', settings);

export const markEnjoyingWorkoutsAsked = (): Promise<WriteOutcome> =>
  mergeIntoUserDoc('meta', { lastEnjoyingWorkoutsAsked: now() }, QUIETLY);

export const markYearInReviewShareAsked = (): Promise<WriteOutcome> =>
  mergeIntoUserDoc('meta', { lastShareYearInReviewAsked: today().getFullYear() }, QUIETLY);

export const saveUserIntegrations = (integrations: UserIntegrations): Promise<WriteOutcome> =>
  mergeIntoUserDoc('integrations', integrations);

export const setReleaseData = (releaseData: ReleaseData): Promise<WriteOutcome> =>
  mergeIntoUserDoc('meta', { releaseData }, QUIETLY);
