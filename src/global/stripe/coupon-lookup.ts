/*
 * Asks the cloud function for a coupon and sorts what comes back: an empty or plain text answer
 * becomes an invalid coupon, one with an error becomes a failure, and anything else is passed on
 * as the coupon.
 */
import { serviceAddresses } from '../deployment/deployment';
import { requestJson } from '../http/request-json';
import type { StripeCoupon } from './coupon';

export interface CouponFailure {
  /** The server's message. */
  error: string;
  /**
   * CODE_NOT_FOUND or CODE_EXPIRED where the server's code is known here, else that code
   * unchanged.
   */
  code: string;
}

type CouponAnswer = StripeCoupon | { error: unknown; message: string; code: string };

const OUR_CODES: Record<string, string> = { resource_missing: 'CODE_NOT_FOUND', coupon_expired: 'CODE_EXPIRED' };

/** The coupon, or why there is none. Rejects when nobody answers. */
export async function validateStripeCoupon(couponId: string): Promise<StripeCoupon | CouponFailure> {
  const url = `${serviceAddresses.cloudFunctions}/getStripeCoupon?couponId=${encodeURIComponent(couponId)}`;
  const answer = await requestJson<CouponAnswer | null>({ method: 'GET', url });
  if (!answer || typeof answer === 'string') return { valid: false };
  if ('error' in answer && answer.error) return { error: answer.message, code: OUR_CODES[answer.code] ?? answer.code };
  return answer as StripeCoupon;
}
