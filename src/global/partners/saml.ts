import { callCloudFunction } from '../cloud/call-cloud-function';
import { firebaseAuth } from '../cloud/firebase';

/** The customers with a path of their own, by their provider ids. */
const SAML_CUSTOMERS = new Map([
  ['quellmark-physicians', 'Quellmark Physicians'],
  ['brenmoor-county', 'Brenmoor County'],
  ['tvs', 'Tessaly Virtual Schools'],
]);

export interface SamlCustomer {
  providerId: string;
  /** Unknown for a customer who only has the general address. */
  name?: string;
  /** Where its members sign in. */
  path: string;
}

export function samlCustomer(providerId: string): SamlCustomer {
  const knownId = providerId.toLowerCase();
  const name = SAML_CUSTOMERS.get(knownId);
  return name
    ? { providerId: knownId, name, path: `/${knownId}` }
    : { providerId, path: `/saml/${encodeURIComponent(providerId)}` };
}

/** Lets the backend apply what the customer said about the member. It may answer a token for the phone app. */
export async function applySamlData({ providerId }: SamlCustomer): Promise<string | undefined> {
  const idToken = await firebaseAuth?.currentUser?.getIdToken();
  const answer = await callCloudFunction<{ customToken?: string }>('applySamlDataToUser', {
    signInProvider: providerId,
    idToken,
  });
  return answer?.customToken;
}
