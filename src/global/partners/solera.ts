import { trackEvent } from '../analytics/analytics';
import { callCloudFunction, callUntilAnswered } from '../cloud/call-cloud-function';

export interface SoleraUser {
  email?: string;
  given_name?: string;
  enrollmentId?: string;
  programId?: string;
}

export interface SoleraAuthResult {
  user?: SoleraUser;
  /** Signs in to the account that was prepared for the member. There is none once the key was redeemed. */
  customToken?: string;
  /** The key was refused. */
  error?: unknown;
}

/** Asks whose key it is. A call that fails counts as a refusal. */
export async function lookUpSoleraKey(lookupKey: string): Promise<SoleraAuthResult> {
  try {
    const answer = await callCloudFunction<SoleraAuthResult>('soleraAuth', { lookupKey, env: 'prod' });
    if (!answer?.user) throw answer?.error ?? new Error('no answer');
    return answer;
  } catch (error) {
    console.error('Solera key not accepted', error);
    return { error };
  }
}

/** The key goes along as the proof: anybody could make up the ids. */
export async function applySoleraAccess({ enrollmentId, programId }: SoleraUser, lookupKey: string): Promise<void> {
  if (!enrollmentId && !programId) throw new Error('The Solera member has no ids.');
  const soleraUid = `solera:${enrollmentId ?? ''}:${programId ?? ''}`;
  await callUntilAnswered('applySoleraAccessToUser', { soleraUid, lookupKey });
  trackSoleraAccess();
}

export const trackSoleraAccess = () => void trackEvent('enabled_external_provider_access', { source: 'solera' });
