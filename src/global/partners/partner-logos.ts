import { assetsBaseUrl, deployment, serviceAddresses } from '../deployment/deployment';

/** The logo of an employer or an insurer. Not all of them have one. */
export const sponsorLogoUrl = (partnerCode?: string): string | undefined =>
  partnerCode && `${serviceAddresses.storage}/${deployment.partnerLogoFolder}/${encodeURIComponent(partnerCode)}.png`;

/** The logo of a partner who hands out an access code. */
export const accessCodeLogoUrl = (code: string): string => `${assetsBaseUrl}/partners/${encodeURIComponent(code)}.svg`;
