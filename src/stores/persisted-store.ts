import type { ObservableMap } from '@stencil/store';
import { getPreference, setPreference } from './preferences';

/** A small store that keeps some of its fields on the device, each under the field's own name. */
export interface PersistedFields {
  persistedKeys: readonly string[];
}

/** Brings back what an earlier run stored; a field without a stored value stays as it is. */
export async function loadPersistedStoreKeys<State extends PersistedFields>(state: State): Promise<void> {
  await Promise.all(
    state.persistedKeys.map(async (key) => {
      try {
        const stored: unknown = JSON.parse((await getPreference(key)) ?? 'null');
        if (stored !== null) Object.assign(state, { [key]: stored });
      } catch (error) {
        // One unreadable field must not keep the application from starting.
        console.error(`error loading stored ${key}`, error);
      }
    }),
  );
}

/** From now on writes each persisted field to the device when it changes. */
export function persistStoreKeys<State extends PersistedFields>({ state, on }: ObservableMap<State>) {
  on('set', (key, value) => {
    if (!state.persistedKeys.includes(String(key))) return;
    setPreference(String(key), JSON.stringify(value)).catch((error) =>
      console.error(`error storing ${String(key)}`, error),
    );
  });
}
