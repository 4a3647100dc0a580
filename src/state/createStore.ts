import { configureStore } from '@reduxjs/toolkit';

import { persistRoot } from './persistence/persistRoot';
import { createRootReducer } from './rootReducer';
import type { AppMiddleware, AppStore, RootState, ThunkExtra } from './types';

interface StoreOptions extends ThunkExtra {
  /** In the order in which they see an action, after the middleware for asynchronous actions. */
  middlewares?: AppMiddleware[];
  preloadedState?: RootState;
}

/** A fresh store. It touches the device's storage only once `startPersisting` is called for it. */
export function createStore({ api, middlewares = [], preloadedState }: StoreOptions): AppStore {
  const reducer = persistRoot(createRootReducer());
  return configureStore({
    reducer,
    preloadedState,
    middleware: (getDefaultMiddleware) =>
      getDefaultMiddleware({
        thunk: { extraArgument: { api } },
        // The reducers freeze the state already, and the persistence layer's actions carry functions.
        immutableCheck: false,
        serializableCheck: false,
      }).concat(middlewares),
    // A browser extension would be handed the token.
    devTools: __DEV__,
  });
}
