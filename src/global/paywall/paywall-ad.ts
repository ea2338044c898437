import { deployment, serviceAddresses } from '../deployment/deployment';
import { translate } from '../translations/translate';

/** What the paywall shows above the plans. */
export interface PaywallAd {
  id: string;
  heading?: string;
  /** "WORKOUTS_LEFT" stands for a sentence that shows once the free workouts are used up. */
  subheading?: string | null;
  img?: string;
  review?: { stars?: number; review?: string; name?: string; subtext?: string };
  /** Under the picture. */
  imgText?: string;
}

const PICTURES = `${serviceAddresses.storage}/${deployment.marketingBucket}/app-ads/before-and-after`;

/** Experiments are written in English only. */
export function getPaywallAd(
  experimentAd: PaywallAd | null | undefined,
  gender: string | null,
  language: string,
): PaywallAd {
  if (experimentAd && language === 'en') return experimentAd;
  return {
    id: 'default-ad',
    heading: translate('START_RISK_FREE'),
    subheading: null,
    img: `${PICTURES}/${gender === 'MALE' ? 'vessa' : 'pria'}.jpg`,
    imgText: translate('JOIN_TODAY'),
  };
}
