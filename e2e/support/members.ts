import { randomUUID } from 'node:crypto';
import { connectServices } from '../../local-cloud/cloud';
import { setAccountTimes, signIn } from '../../local-cloud/members/accounts';
import { activeSubscription, type MemberState, seedMember } from '../../local-cloud/members/seed-member';

export { activeSubscription };

/** A signed-in member that belongs to one test. */
export interface TestMember {
  uid: string;
  email: string;
  emailVerified: boolean;
  password: string;
  idToken: string;
  refreshToken: string;
}

/** Past the access rules: to arrange what a member can't, and to look at what was stored. */
export const services = connectServices();

/** Makes a member in the given state and signs it in. */
export async function createMember(state: MemberState = {}): Promise<TestMember> {
  const email = `${randomUUID()}@kavora.example`;
  const password = randomUUID();
  const uid = await seedMember(services, email, password, state);
  const { idToken, refreshToken } = await signIn(email, password);
  if (state.signedUpDaysAgo === 0) await setAccountTimes(uid, Date.now(), Date.now());
  return { uid, email, emailVerified: state.emailVerified ?? true, password, idToken, refreshToken };
}

/** A member who may play everything. */
export const createSubscriber = () => createMember({ userDoc: { currentAccountStatus: activeSubscription() } });
