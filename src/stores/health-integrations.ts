import { createStore } from '@stencil/store';
import { type PersistedFields, persistStoreKeys } from './persisted-store';

/** The services and health platforms that exchange workouts with the application, by their keys. */
export interface HealthIntegrationsState extends PersistedFields {
  /** What the device offers. */
  availableIntegrations: string[];
  /** Where the member lets the application write workouts to, and read them from. */
  writeEnabledIntegrations: string[];
  readEnabledIntegrations: string[];
  /**
   * By member, the platforms' ids of the workouts that became logs, the latest last. Their logs may be deleted since, and
   * the platform still has them when the member has signed out and in again.
   */
  healthImports: Record<string, string[] | undefined>;
  /** Some integration that takes part in the sync is enabled. */
  hasHealthSyncIntegrations: boolean;
}

type IntegrationList = 'availableIntegrations' | 'writeEnabledIntegrations' | 'readEnabledIntegrations';

const SYNC_INTEGRATIONS = ['health-connect', 'apple-health', 'fitbit'];
const HEALTH_PLATFORMS = ['apple-health', 'google-fit', 'health-connect'];

const store = createStore<HealthIntegrationsState>({
  availableIntegrations: [],
  writeEnabledIntegrations: [],
  readEnabledIntegrations: [],
  healthImports: {},
  persistedKeys: ['writeEnabledIntegrations', 'readEnabledIntegrations', 'availableIntegrations', 'healthImports'],
  hasHealthSyncIntegrations: false,
});

export const healthIntegrationsStore = store.state;

persistStoreKeys(store);

const updateHasSyncIntegrations = () => {
  healthIntegrationsStore.hasHealthSyncIntegrations = SYNC_INTEGRATIONS.some(isHealthIntegrationEnabled);
};
store.onChange('readEnabledIntegrations', updateHasSyncIntegrations);
store.onChange('writeEnabledIntegrations', updateHasSyncIntegrations);

export function addHealthIntegration(list: IntegrationList, integration: string) {
  if (healthIntegrationsStore[list].includes(integration)) return;
  healthIntegrationsStore[list] = [...healthIntegrationsStore[list], integration];
}

export function removeHealthIntegration(list: IntegrationList, integration: string) {
  if (!healthIntegrationsStore[list].includes(integration)) return;
  healthIntegrationsStore[list] = healthIntegrationsStore[list].filter((key) => key !== integration);
}

/** For a platform that the member unlinks, or that no longer exists. */
export function forgetHealthPlatform(integration: string) {
  removeHealthIntegration('writeEnabledIntegrations', integration);
  removeHealthIntegration('readEnabledIntegrations', integration);
}

/** Those of a list that the device still offers: a platform may be switched off there, or removed. */
export const availableOf = (list: 'writeEnabledIntegrations' | 'readEnabledIntegrations'): string[] =>
  healthIntegrationsStore[list].filter((key) => healthIntegrationsStore.availableIntegrations.includes(key));

/** What the device offers, and what is gone from it while the member still has it enabled. */
export function healthPlatformsInUse(): string[] {
  const { availableIntegrations, writeEnabledIntegrations, readEnabledIntegrations } = healthIntegrationsStore;
  const enabled = [...writeEnabledIntegrations, ...readEnabledIntegrations].filter(isHealthPlatformIntegration);
  return [...new Set([...availableIntegrations, ...enabled])];
}

/** The member lets the application read from the integration or write to it. */
export function isHealthIntegrationEnabled(integration: string): boolean {
  const { readEnabledIntegrations, writeEnabledIntegrations } = healthIntegrationsStore;
  return readEnabledIntegrations.includes(integration) || writeEnabledIntegrations.includes(integration);
}

export const isHealthPlatformIntegration = (integration?: string | null): boolean =>
  HEALTH_PLATFORMS.includes(integration ?? '');
