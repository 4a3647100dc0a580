import AsyncStorage from '@react-native-async-storage/async-storage';

export interface KeyValueStorage {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
}

/** The device's plain key-value storage (`localStorage` in a browser). Secrets belong in `credentials`. */
export const storage: KeyValueStorage = AsyncStorage;
