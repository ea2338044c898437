import type { ThunkAction, ThunkDispatch } from 'redux-thunk';
import type { Action } from '../reducers/action-types';
import type { RootState } from '../reducers/root-state';

/** Asynchronous work on the store: `(…arguments) => async (dispatch, getState) => …`. */
export type Thunk<Result = void> = ThunkAction<Result, RootState, undefined, Action>;

export type Dispatch = ThunkDispatch<RootState, undefined, Action>;
