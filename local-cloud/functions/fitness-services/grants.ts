import { randomUUID } from 'node:crypto';
import type { Firestore } from 'firebase-admin/firestore';
import { hasServiceToken, INTEGRATION_FIELD_NAMES } from '../../../src/global/integrations/integrations';
import type { UserIntegrations } from '../../../src/global/user-doc/user-doc';
import { Refusal } from '../cloud-function';

const SERVICES = ['fitbit', 'strava', 'mfp'] as const;
export type Service = (typeof SERVICES)[number];

export const isService = (key: unknown): key is Service => SERVICES.some((service) => service === key);

/** What a member has allowed at a service, until its code is exchanged. */
interface Grant {
  service: Service;
  /** Of Fitbit's code only the application knows whose it is, as it began the visit. */
  uid?: string;
  redirectUri: string;
}

const grants = new Map<string, Grant>();

export function issueCode(grant: Grant): string {
  const code = randomUUID();
  grants.set(code, grant);
  return code;
}

const newTokens = (service: Service) =>
  ({
    fitbit: { access_token: randomUUID() },
    strava: { accessToken: randomUUID() },
    mfp: { accessToken: randomUUID(), refreshToken: randomUUID() },
  })[service];

/** Stores the member's tokens. A code is good once, and only for the grant that it was issued for. */
export async function exchangeCode(
  firestore: Firestore,
  code: string,
  { service, uid, redirectUri }: Required<Grant>,
): Promise<boolean> {
  const grant = grants.get(code);
  if (grant?.service !== service || (grant.uid ?? uid) !== uid || grant.redirectUri !== redirectUri) return false;
  grants.delete(code);
  const integrations = { [String(INTEGRATION_FIELD_NAMES[service])]: newTokens(service) };
  await firestore.doc(`users/${uid}`).set({ integrations }, { merge: true });
  return true;
}

/** The stored choices of a member who is connected with the service. Anybody else is refused. */
export async function readConnected(firestore: Firestore, uid: string, service: Service) {
  const member = await firestore.doc(`users/${uid}`).get();
  const integrations: UserIntegrations = member.get('integrations') ?? {};
  if (!hasServiceToken(integrations, service)) throw new Refusal('failed-precondition', `Connect ${service} first.`);
  return { integrations, stepSource: member.get('account.stepSource') as unknown };
}
