import type { ThunkAction, ThunkDispatch } from 'redux-thunk';
import type { RootState } from '../reducers/root-state';
import type { Action } from './action-types';

/** Asynchronous work on the store: `(…arguments) => async (dispatch, getState) => …`. */
export type Thunk<Result = void> = ThunkAction<Result, RootState, undefined, Action>;

export type Dispatch = ThunkDispatch<RootState, undefined, Action>;
