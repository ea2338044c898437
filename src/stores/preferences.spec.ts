/*
 * Fills a map that stands in for the device's storage, clears it as a sign-out does, and reads
 * what is left into a fresh state.
 */
import { expect, it, vi } from 'vitest';
import { healthIntegrationsStore } from './health-integrations';
import { loadPersistedStoreKeys } from './persisted-store';
import { clearPreferences, setPreference } from './preferences';

const stored = vi.hoisted(() => new Map<string, string>());

vi.mock('@capacitor/preferences', () => ({
  Preferences: {
    keys: async () => ({ keys: [...stored.keys()] }),
    get: async ({ key }: { key: string }) => ({ value: stored.get(key) ?? null }),
    // The map is filled before the promise returns, so the store's own writes, which nobody can
    // await, are there when the keys are listed.
    set: async ({ key, value }: { key: string; value: string }) => void stored.set(key, value),
    remove: async ({ key }: { key: string }) => void stored.delete(key),
  },
}));

it('after signing out, the device still knows what a member imported from its health platform, and no more', async () => {
  healthIntegrationsStore.healthImports = { anna: ['run-1'] };
  healthIntegrationsStore.readEnabledIntegrations = ['apple-health'];
  await setPreference('kv:state', '{}');
  await clearPreferences();
  expect([...stored.keys()]).toEqual(['healthImports']);
  // A new object, since healthIntegrationsStore still holds the imports in memory and would pass
  // without any load.
  const next = { persistedKeys: ['healthImports'], healthImports: {} };
  await loadPersistedStoreKeys(next);
  expect(next.healthImports).toEqual({ anna: ['run-1'] });
});
