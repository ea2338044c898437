import {
  healthIntegrationsStore,
  isHealthIntegrationEnabled,
  isHealthPlatformIntegration,
} from '../../stores/health-integrations';
import type { UserIntegrations } from '../user-doc/user-doc';
import { hasServiceToken } from './integrations';

/** How the member stands with one integration. */
export interface Connection {
  isConnected: boolean;
  /** The member has it enabled, but the device doesn't offer it any more: it can be unlinked. */
  isGone?: boolean;
  sendsWorkouts: boolean;
  importsWorkouts: boolean;
}

/** A health platform's is kept on the device, a service's in the member's document. */
export function connectionOf(service: string, integrations: UserIntegrations): Connection {
  if (isHealthPlatformIntegration(service)) {
    const { availableIntegrations, writeEnabledIntegrations, readEnabledIntegrations } = healthIntegrationsStore;
    const isEnabled = isHealthIntegrationEnabled(service);
    const isOffered = availableIntegrations.includes(service);
    return {
      isConnected: isEnabled && isOffered,
      isGone: isEnabled && !isOffered,
      sendsWorkouts: writeEnabledIntegrations.includes(service),
      importsWorkouts: readEnabledIntegrations.includes(service),
    };
  }
  const isConnected = hasServiceToken(integrations, service);
  if (service !== 'fitbit') return { isConnected, sendsWorkouts: isConnected, importsWorkouts: false };
  const { writeWorkoutsTo, readWorkoutsFrom } = integrations.fitbit ?? {};
  return { isConnected, sendsWorkouts: Boolean(writeWorkoutsTo), importsWorkouts: Boolean(readWorkoutsFrom) };
}

/** These services only receive workouts: to stop sending is to disconnect. */
export const onlyReceives = (service: string): boolean => service === 'mfp' || service === 'strava';
