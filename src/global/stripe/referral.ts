declare global {
  interface Window {
    /** The referral programme, on pages into which a deployment put it. */
    Rewardful?: { referral?: string; coupon?: { id?: string } };
  }
}

export const getRewardfulReferral = (): string | undefined => window.Rewardful?.referral || undefined;

export const getRewardfulCouponId = (): string | undefined => window.Rewardful?.coupon?.id;
