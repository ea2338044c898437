import type { AssessmentLog } from '../../src/global/assessments/assessment-logs';
import type { AuthClaims } from '../../src/global/auth/auth-user';
import type { CustomWorkoutDoc } from '../../src/global/custom-workouts/custom-workout';
import type { CurrentAccountStatus } from '../../src/global/purchases/account-status';
import type { StepLogDoc } from '../../src/global/steps/step-log';
import { DEFAULT_USER_DOC, type StoredUserDoc, type UserDoc } from '../../src/global/user-doc/user-doc';
import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';
import type { CloudServices } from '../cloud';
import { writeDocuments } from '../documents';
import { keepMemberTotals } from '../effects/keep-member-totals';
import { YEARLY_PRICE } from '../payments/checkout-session';
import type { PaymentCustomer } from '../payments/customer';
import { setAccountTimes } from './accounts';

const DAY_MS = 24 * 60 * 60 * 1000;

/** Until then the home page prompts a member for nothing, whatever the date. Who wants a prompt sets its field. */
const FAR_FUTURE = new Date(3000, 0);

/** The state that a member is to be in. What is left out has its default value. */
export interface MemberState {
  /** A random one unless it must be known beforehand. */
  uid?: string;
  firstName?: string;
  lastName?: string;
  emailVerified?: boolean;
  /** 100 unless told otherwise. With 0 the application greets a new member. */
  signedUpDaysAgo?: number;
  claims?: Omit<AuthClaims, 'firebase'>;
  /** Fields of the member's document: account, profile, settings, entitlements. */
  userDoc?: StoredUserDoc;
  workoutLogs?: WorkoutLog[];
  learningLibraryLogs?: WorkoutLog[];
  assessmentLogs?: AssessmentLog[];
  stepLogs?: StepLogDoc[];
  /** Slugs. */
  favorites?: string[];
  customWorkouts?: CustomWorkoutDoc[];
}

/** What a member with a running yearly subscription has on record. */
export const activeSubscription = (): Partial<CurrentAccountStatus> => ({
  subscription_status: 'active',
  is_active_subscriber: true,
  is_paying_customer: true,
  auto_renew_status: true,
  source: 'stripe',
  display_source: 'Kavora',
  subscription_translation_id: 'KAVORA_YEARLY',
  product_id: 'kavora-yearly',
  purchase_date: Date.now() - 100 * DAY_MS,
  original_purchase_date: Date.now() - 100 * DAY_MS,
  expires_date: Date.now() + 265 * DAY_MS,
});

/** Makes an account with its documents. Resolves with the uid. */
export async function seedMember(
  { auth, firestore }: CloudServices,
  email: string,
  password: string,
  state: MemberState,
): Promise<string> {
  const { firstName = null, lastName = null, emailVerified = true, claims = {}, userDoc = {} } = state;
  const displayName = [firstName, lastName].filter(Boolean).join(' ') || undefined;
  const { uid } = await auth.createUser({ uid: state.uid, email, password, emailVerified, displayName });
  await auth.setCustomUserClaims(uid, claims);
  const signUpDate = Date.now() - (state.signedUpDaysAgo ?? 100) * DAY_MS;
  await setAccountTimes(uid, signUpDate, signUpDate);

  const member = `users/${uid}`;
  const documents = new Map<string, object>([
    [
      member,
      {
        ...DEFAULT_USER_DOC,
        ...userDoc,
        // The page of the local cloud shows this environment too, so signing in loads no content again.
        account: {
          ...DEFAULT_USER_DOC.account,
          env: 'alpha',
          email,
          uid,
          signUpDate,
          ...(userDoc.currentAccountStatus?.source === 'stripe' && { stripeId: `cus_${uid}` }),
          nextOnboardingPrompt: FAR_FUTURE.getTime(),
          ...userDoc.account,
        },
        meta: {
          lastFeatureAnnouncementSeen: FAR_FUTURE.getTime(),
          lastFeatureAnnouncementVersionSeen: '99.99.99',
          lastShareYearInReviewAsked: FAR_FUTURE.getFullYear(),
          ...userDoc.meta,
        },
        profile: { ...DEFAULT_USER_DOC.profile, firstName, lastName, ...userDoc.profile },
        currentAccountStatus: { ...DEFAULT_USER_DOC.currentAccountStatus, uid, email, ...userDoc.currentAccountStatus },
      },
    ],
  ]);
  const bought = documents.get(member) as UserDoc;
  if (bought.currentAccountStatus.source === 'stripe') {
    const customer: PaymentCustomer = { nextPayment: YEARLY_PRICE.cents, status: bought.currentAccountStatus };
    documents.set(`paymentCustomers/${uid}`, customer);
  }
  if (state.favorites) {
    documents.set(`${member}/collections/favorites`, { workouts: state.favorites.map((slug) => ({ slug })) });
  }
  for (const log of state.workoutLogs ?? []) documents.set(`${member}/workoutLogs/${log.id}`, log);
  for (const log of state.learningLibraryLogs ?? []) documents.set(`${member}/learningLibraryLogs/${log.id}`, log);
  for (const log of state.assessmentLogs ?? []) documents.set(`${member}/assessmentLogs/${log.timestampMillis}`, log);
  for (const log of state.stepLogs ?? []) documents.set(`${member}/stepLogs/${log.stepDay}`, log);
  for (const workout of state.customWorkouts ?? []) documents.set(`${member}/customWorkouts/${workout.id}`, workout);
  await writeDocuments(firestore, documents);
  await keepMemberTotals.update({ auth, firestore }, uid);
  return uid;
}
