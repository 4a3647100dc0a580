import type { Persistor } from 'redux-persist';

import type { AppStore } from './types';

// The middlewares need the clients and the clients read the store. This module imports neither, which breaks the circle.
let currentStore: AppStore | undefined;
let currentPersistor: Persistor | undefined;

export function setStore(store: AppStore): void {
  currentStore = store;
}

export function setPersistor(persistor: Persistor): void {
  currentPersistor = persistor;
}

/** The store, for code outside components. Call it when it is needed, never while a module loads. */
export function getStore(): AppStore {
  if (!currentStore) throw new Error('The store was asked for before it was made.');
  return currentStore;
}

/** For code that also runs without a store: formatters, and error reports during start-up. */
export function getStoreIfReady(): AppStore | undefined {
  return currentStore;
}

/** For code that may run before the stored state is back. */
export const getPersistor = () => currentPersistor;

/** Resolves once every change made so far is on the device. */
export async function flushStore(): Promise<void> {
  await currentPersistor?.flush();
}
