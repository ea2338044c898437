import { callCloudFunction } from '../cloud/call-cloud-function';
import { firebaseAuth } from '../cloud/firebase';
import type { SamlCustomer } from './saml-customers';

/** Lets the backend apply what the customer said about the member. It may answer a token for the phone app. */
export async function applySamlData({ providerId }: SamlCustomer): Promise<string | undefined> {
  const idToken = await firebaseAuth?.currentUser?.getIdToken();
  const answer = await callCloudFunction<{ customToken?: string }>('applySamlDataToUser', {
    signInProvider: providerId,
    idToken,
  });
  return answer?.customToken;
}
