import type { Reducer } from '@reduxjs/toolkit';
import { persistReducer, type PersistConfig } from 'redux-persist';

import { captureException } from '@/lib/errors/errorService';
import { isWeb } from '@/platform/device';
import { storage } from '@/platform/storage';

import { mergeStored } from './mergeStored';
import { shareStorage } from './shareStorage';

export const sharedStorage = shareStorage(storage);

export const SHARED_PERSIST_CONFIG = {
  storage: isWeb ? sharedStorage : storage,
  // After a time-out the library starts from nothing and overwrites the record that was merely slow to arrive.
  timeout: 0,
  writeFailHandler: (cause: unknown) => captureException(new Error('Failed to store the state', { cause })),
};

/** Keeps a slice, or its whitelisted fields, in a record of its own. */
export function persistSlice<Slice extends object>(
  config: Pick<PersistConfig<Slice>, 'key' | 'whitelist'>,
  reducer: Reducer<Slice>,
): Reducer<Slice> {
  const persisted = persistReducer<Slice>(
    {
      ...SHARED_PERSIST_CONFIG,
      ...config,
      stateReconciler: (stored, _before, current) => mergeStored(current, stored),
    },
    reducer,
  );
  // The wrapper's marker is its own business; readers see the plain slice.
  return persisted as unknown as Reducer<Slice>;
}
