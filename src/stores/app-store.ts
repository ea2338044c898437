import type { Store } from 'redux';
import type { Dispatch, Thunk } from '../actions/thunk';
import type { Action } from '../reducers/action-types';
import type { RootState } from '../reducers/root-state';

export type AppStore = Store<RootState, Action> & { dispatch: Dispatch };

type ActionCreator = (...values: never[]) => Thunk<unknown> | Action;

/** How a component declares the method that it gets for a thunk: `play!: Dispatched<typeof play>`. */
export type Dispatched<Creator extends ActionCreator> = (
  ...values: Parameters<Creator>
) => ReturnType<Creator> extends Thunk<infer Result> ? Result : ReturnType<Creator>;

let store: AppStore | undefined;

/** Joins components to the store, which they never hold themselves. */
export const appStore = {
  setStore(newStore: AppStore) {
    store = newStore;
  },

  getStore: (): AppStore | undefined => store,

  /** Undefined until the application has started. */
  getState: (): RootState | undefined => store?.getState(),

  /**
   * Keeps fields of a component equal to what the mapper picks from the state, beginning at once. The component calls the
   * returned function when it leaves the page. Mappers run on every action, so they pick references and compute nothing.
   */
  mapStateToProps<Mapped extends object>(
    component: NoInfer<{ [Field in keyof Mapped]: unknown }>,
    mapper: (state: RootState) => Mapped,
  ): () => void {
    const boundStore = startedStore();
    const map = () => {
      const mapped = mapper(boundStore.getState());
      for (const field of Object.keys(mapped) as (keyof Mapped)[]) {
        if (component[field] !== mapped[field]) component[field] = mapped[field];
      }
    };
    const release = boundStore.subscribe(map);
    map();
    return release;
  },

  /** Gives a component a method for each thunk creator: it dispatches what the creator makes of its arguments. */
  mapDispatchToProps<Creators extends Record<string, ActionCreator>>(
    component: NoInfer<{ [Name in keyof Creators]: unknown }>,
    creators: Creators,
  ) {
    for (const [name, creator] of Object.entries(creators)) {
      Object.defineProperty(component, name, {
        enumerable: true,
        configurable: true,
        value: (...values: never[]) => startedStore().dispatch(creator(...values) as Thunk<unknown>),
      });
    }
  },
};

function startedStore(): AppStore {
  if (!store) throw new Error('The store is not set yet');
  return store;
}

/** First and last name with a blank between them, also when one is missing; an empty text without either. */
export function getUserFullName(): string {
  const { firstName, lastName } = appStore.getState()?.user.profile ?? {};
  return firstName || lastName ? `${firstName ?? ''} ${lastName ?? ''}` : '';
}
