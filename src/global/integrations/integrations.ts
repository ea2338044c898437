import type { UserIntegrations } from '../user-doc/user-doc';

/** The outside services and the phones' health platforms, by their keys. */
export const INTEGRATION_DISPLAY_NAMES: Readonly<Record<string, string | undefined>> = {
  strava: 'Strava',
  mfp: 'MyFitnessPal',
  fitbit: 'Fitbit',
  'apple-health': 'Apple Health',
  'google-fit': 'Google Fit',
  'health-connect': 'Health Connect',
};

/** Where a service keeps its connection in the member's `integrations`. Health platforms keep theirs on the device. */
export const INTEGRATION_FIELD_NAMES: Readonly<Record<string, string | undefined>> = {
  strava: 'strava',
  mfp: 'myFitnessPal',
  fitbit: 'fitbit',
};

/** Empty for a key that names no integration, as one from an address may. */
export const integrationName = (key = ''): string =>
  (Object.hasOwn(INTEGRATION_DISPLAY_NAMES, key) && INTEGRATION_DISPLAY_NAMES[key]) || '';

export const integrationIconUrl = (key: string): string => `/assets/img/apps/${key}-icon.svg`;

/** The member's document holds a token of the service. */
export function hasServiceToken(integrations: UserIntegrations, service: string): boolean {
  const connection = integrations[INTEGRATION_FIELD_NAMES[service] ?? service];
  return Boolean(connection?.access_token || connection?.accessToken);
}
