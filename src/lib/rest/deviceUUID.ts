import { once } from 'es-toolkit';

import { captureException } from '@/lib/errors/errorService';
import { storage } from '@/platform/storage';
import { randomUUID } from '@/platform/uuid';
import { getDeviceUUID as getStoredDeviceUUID } from '@/state/client/selectors';
import { getStore } from '@/state/storeRef';

const STORAGE_KEY = 'quorvanDeviceUUID';

/** The id by which the backend knows this device. It outlives a log-out, which resets the store's copy. */
export const getDeviceUUID = once(async (): Promise<string> => {
  try {
    const stored = await storage.getItem(STORAGE_KEY);
    const uuid = stored || getStoredDeviceUUID(getStore().getState()) || randomUUID();
    if (uuid !== stored) await storage.setItem(STORAGE_KEY, uuid);
    return uuid;
  } catch (error) {
    captureException(error);
    return randomUUID();
  }
});
