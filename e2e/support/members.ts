import { randomUUID } from 'node:crypto';
import { ports } from '../../local-cloud/addresses';
import { connectServices } from '../../local-cloud/cloud';
import { type MemberState, seedMember } from '../../local-cloud/members/seed-member';
import { deployment } from '../../src/global/deployment/deployment';

export { activeSubscription } from '../../local-cloud/members/seed-member';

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
  const signIn = `identitytoolkit.googleapis.com/v1/accounts:signInWithPassword?key=${deployment.firebase.apiKey}`;
  const response = await fetch(`http://localhost:${ports.authentication}/${signIn}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ email, password, returnSecureToken: true }),
  });
  const { idToken, refreshToken } = await response.json();
  return { uid, email, emailVerified: state.emailVerified ?? true, password, idToken, refreshToken };
}
