import { deployment } from './deployment';

export const termsOfServiceUrl = `${deployment.productSiteUrl}/terms-of-service`;

export const privacyPolicyUrl = `${deployment.productSiteUrl}/privacy-policy`;

/** Our domain and what lies below it. A host that merely ends in the same letters is somebody else's. */
export const isProductHost = (host: string): boolean =>
  host === deployment.productDomain || host.endsWith(`.${deployment.productDomain}`);
