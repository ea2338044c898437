import { samlCustomer } from '../../../src/global/partners/saml-customers';
import { type Grant, grantAccess } from '../../access/grant-access';
import type { CloudServices } from '../../cloud';
import { callable, Refusal } from '../cloud-function';

export const PERSONIFY_ACCESS: Grant = { source: 'personify-health', display_source: 'Personify Health' };
export const VIRGIN_PULSE_ACCESS: Grant = { source: 'virgin-pulse', display_source: 'Virgin Pulse' };

/**
 * Gives a provider's member the access that it pays for, and answers a token to sign in with. There is no provider here
 * to ask about the request's token: the account's own providers say whose member it is. A real backend must ask, since the
 * phone apps call this before anybody is signed in.
 */
async function grantToMemberOf(providerIds: string[], grant: Grant, uid: string, cloud: CloudServices) {
  const { providerData } = await cloud.auth.getUser(uid);
  if (!providerData.some(({ providerId }) => providerIds.includes(providerId))) {
    throw new Refusal('permission-denied', 'This account has not signed in with the partner.');
  }
  await grantAccess(cloud, uid, grant, { source: grant.source });
  return cloud.auth.createCustomToken(uid);
}

export const personifyEnhanceUser = callable((_data, { uid }, cloud) =>
  grantToMemberOf(['oidc.personify-health', 'oidc.personify-pilot'], PERSONIFY_ACCESS, uid, cloud),
);

export const virginPulseEnhanceUser = callable((_data, { uid }, cloud) =>
  grantToMemberOf(['oidc.virgin-pulse'], VIRGIN_PULSE_ACCESS, uid, cloud),
);

export const applySamlDataToUser = callable(async ({ signInProvider }, { uid }, cloud) => {
  const { providerId: source, name } = samlCustomer(String(signInProvider));
  if (!name) throw new Refusal('not-found', 'There is no such customer.');
  const customToken = await grantToMemberOf([`saml.${source}`], { source, display_source: name }, uid, cloud);
  await cloud.firestore.doc(`users/${uid}`).set({ account: { authType: `saml.${source}` } }, { merge: true });
  return { customToken };
});
