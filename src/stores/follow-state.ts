import type { RootState } from '../reducers/root-state';
import { appStore } from './app-store';

/** Calls back whenever what is picked from the state is no longer what it was. Returns the function that ends it. */
export function followState<Picked>(
  pick: (state: RootState) => Picked,
  changed: (now: Picked, before: Picked) => void,
): () => void {
  const state = appStore.getState();
  if (!state) return () => {};
  let latest = pick(state);
  const look = () => {
    const before = latest;
    latest = pick(appStore.getState() ?? state);
    if (latest !== before) changed(latest, before);
  };
  return appStore.getStore()!.subscribe(look);
}
