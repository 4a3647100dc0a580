import { mapValues } from 'es-toolkit';

import { apiGroups } from '@/lib/rest/apiGroups';
import { createStore } from '@/state/createStore';
import { createRootReducer, type SlicesState } from '@/state/rootReducer';
import { setStore } from '@/state/storeRef';
import type { AppMiddleware, AppStore } from '@/state/types';

/** Fields to lay over each slice's initial ones. */
export type TestState = { [Name in keyof SlicesState]?: Partial<SlicesState[Name]> };

/** A fresh store that stores nothing, which `getStore()` gives from now on. Spy on `apiGroups` to answer thunks. */
export function createTestStore(state: TestState = {}, middlewares: AppMiddleware[] = []): AppStore {
  const initialState = createRootReducer()(undefined, { type: 'TEST/INIT' });
  const preloadedState = mapValues(initialState, (slice, name) => ({ ...slice, ...state[name] })) as SlicesState;
  const store = createStore({ api: apiGroups, middlewares, preloadedState });
  setStore(store);
  return store;
}
