/*
 * Joins the legal pages' addresses to the deployment's site, once, at load.
 */
import { deployment } from '../deployment/deployment';

export const termsOfServiceUrl = `${deployment.productSiteUrl}/terms-of-service`;

export const privacyPolicyUrl = `${deployment.productSiteUrl}/privacy-policy`;
