import * as SecureStore from 'expo-secure-store';

import type { KeyValueStorage } from './storage';

// Readable when the system wakes the app on a locked phone, and never part of a backup.
const OPTIONS = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

/** The platform's secure storage. Keys may hold letters, digits, ".", "-" and "_". */
export const credentials: KeyValueStorage = {
  getItem: (key) => SecureStore.getItemAsync(key, OPTIONS),
  setItem: (key, value) => SecureStore.setItemAsync(key, value, OPTIONS),
  removeItem: (key) => SecureStore.deleteItemAsync(key, OPTIONS),
};
