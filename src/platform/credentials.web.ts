import { storage, type KeyValueStorage } from './storage';

const prefixed = (key: string) => `credentials:${key}`;

/** A browser has no secure storage: secrets get keys of their own, apart from the stored state. */
export const credentials: KeyValueStorage = {
  getItem: (key) => storage.getItem(prefixed(key)),
  setItem: (key, value) => storage.setItem(prefixed(key), value),
  removeItem: (key) => storage.removeItem(prefixed(key)),
};
