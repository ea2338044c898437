import { callCloudFunction, callUntilAnswered } from '../cloud/call-cloud-function';

/** The insurers' names by their codes, which are also their paths and the sources of their members' access. */
export const INSURER_NAMES: Record<string, string> = { zorvan: 'Zorvan', pimlow: 'Pimlow', morvalen: 'Morvalen' };

export interface ZorvanSignupResponse {
  /** The membership; absent when nothing matched. */
  subscriptionUid?: string;
  redeemedByUid?: string;
  /** Signs in to the account that was prepared for the membership. */
  tokenToCreateLogin?: string;
}

/** Zorvan's own members are offered the access anew each time. */
export const isSettledInsurerSource = (source: string): boolean => source === 'pimlow' || source === 'morvalen';

export const verifyMembership = async (uniqueId: string, lastName: string): Promise<ZorvanSignupResponse> =>
  (await callCloudFunction<ZorvanSignupResponse>('verifyZorvanSignup', { lastName, uniqueId })) ?? {};

export const applyMembership = ({ subscriptionUid }: ZorvanSignupResponse): Promise<unknown> =>
  callUntilAnswered('applyZorvanAccessToUser', { zorvanUid: subscriptionUid });
