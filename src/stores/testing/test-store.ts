import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { rootReducer } from '../../reducers';
import type { RootState } from '../../reducers/root-state';
import { type AppStore, appStore } from '../app-store';

export type StateChanges = { [Slice in keyof RootState]?: Partial<RootState[Slice]> };

/** For tests: gives the application a fresh store whose slices differ from their initial values in the given fields. */
export function startTestStore(changes: StateChanges = {}): AppStore {
  const initial = createStore(rootReducer).getState();
  const slices = Object.entries(changes).map(([name, fields]) => [
    name,
    { ...initial[name as keyof RootState], ...fields },
  ]);
  const store = createStore(rootReducer, Object.fromEntries(slices), applyMiddleware(thunk));
  appStore.setStore(store);
  return store;
}
