/*
 * Joins the names of connected services in a fixed order, judging cloud services by their stored
 * token and the health platform by the device's store.
 */
import type { RootState } from '../../reducers/root-state';
import { healthIntegrationsStore } from '../../stores/health-integrations';
import { healthPlatformName } from '../environment/device';

/** The services that the member's workouts reach, as workout logs name them. */
export function connectedIntegrationsText({ user }: Pick<RootState, 'user'>): string {
  const { myFitnessPal, strava, fitbit } = user.integrations ?? {};
  const healthPlatform = healthPlatformName();
  const { availableIntegrations, writeEnabledIntegrations } = healthIntegrationsStore;
  // A platform enabled earlier but no longer offered by the device does not count.
  const writesToHealth =
    healthPlatform &&
    writeEnabledIntegrations.includes(healthPlatform) &&
    availableIntegrations.includes(healthPlatform);
  // Missing tokens leave falsy entries, which are filtered out; with none connected the text is
  // empty.
  return [
    myFitnessPal?.accessToken && 'mfp',
    strava?.accessToken && 'strava',
    fitbit?.access_token && 'fitbit',
    writesToHealth && healthPlatform,
  ]
    .filter(Boolean)
    .join(', ');
}
