/*
 * Ties the types of the store, its thunks and its middlewares to the state inferred from the root
 * reducer, so that they all agree on one state and one extra argument.
 */
import type { Middleware, Store, ThunkAction, ThunkDispatch, UnknownAction } from '@reduxjs/toolkit';
import type { PersistState } from 'redux-persist';

import type { ApiGroups } from '@/lib/rest/apiGroups';

import type { SlicesState } from './rootReducer';

/**
 * redux-persist keeps its own bookkeeping under this key; it is optional because a store without
 * persistence lacks it.
 */
export type RootState = SlicesState & { _persist?: PersistState };

/** The third argument of every asynchronous action. */
export interface ThunkExtra {
  api: ApiGroups;
}

export type AppDispatch = ThunkDispatch<RootState, ThunkExtra, UnknownAction>;
/**
 * A thunk resolves to nothing unless it names another result.
 */
export type AppThunk<Result = Promise<void>> = ThunkAction<Result, RootState, ThunkExtra, UnknownAction>;
/**
 * The plain `dispatch` type accepts only action objects, so it is taken out and replaced by one
 * that also accepts thunks and returns their result.
 */
export type AppStore = Omit<Store<RootState>, 'dispatch'> & { dispatch: AppDispatch };
export type AppMiddleware = Middleware<object, RootState, AppDispatch>;
export type Selector<Value> = (state: RootState) => Value;
