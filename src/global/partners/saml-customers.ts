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
