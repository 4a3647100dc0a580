import type { Reducer } from '@reduxjs/toolkit';
import { isPlainObject } from 'es-toolkit';
import {
  createMigrate,
  getStoredState,
  persistReducer,
  persistStore,
  type PersistConfig,
  type Persistor,
  type PersistState,
} from 'redux-persist';

import { captureException } from '@/lib/errors/errorService';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';

import type { SlicesState } from '../rootReducer';
import type { AppStore, RootState } from '../types';
import { mergeStored } from './mergeStored';
import { LATEST_VERSION, migrations } from './migrations';
import { SHARED_PERSIST_CONFIG } from './persistSlice';
import { keepTokenStored, readStoredToken } from './storedToken';
import {
  clearExpiredAssistantStateTransform,
  clearStaleForceRefreshStateTransform,
  omitTokenTransform,
} from './transforms';

const STORED_SLICES = [
  'user',
  'appSettings',
  'persistentUi',
  'dashboard',
  'appState',
  'widgets',
  'financeKit',
  'flags',
  'client',
] as const;

/** The "root" record with the token put back, or nothing when there is no record or it can't be read. */
async function readRootRecord(config: PersistConfig<SlicesState>) {
  try {
    const [record, token] = await Promise.all([getStoredState(config), readStoredToken()]);
    if (!isPlainObject(record)) return undefined;
    const user: unknown = record.user;
    return {
      _persist: record._persist as PersistState,
      ...record,
      user: isPlainObject(user) && user.id ? { ...user, token } : undefined,
    };
  } catch {
    // The parser's own message quotes the record, which holds personal data.
    captureException(new Error('Failed to read the stored state'));
    return undefined;
  }
}

function mergeRootRecord(record: Partial<SlicesState> | undefined, _before: SlicesState, current: SlicesState) {
  const slices = STORED_SLICES.map((name) => [name, mergeStored(current[name], record?.[name])] as const);
  return { ...current, ...Object.fromEntries(slices) };
}

export function persistRoot(reducer: Reducer<SlicesState>): Reducer<RootState> {
  const persisted = persistReducer<SlicesState>(
    {
      ...SHARED_PERSIST_CONFIG,
      key: 'root',
      whitelist: [...STORED_SLICES],
      version: LATEST_VERSION,
      migrate: createMigrate(migrations),
      transforms: [clearExpiredAssistantStateTransform, clearStaleForceRefreshStateTransform, omitTokenTransform],
      getStoredState: readRootRecord,
      stateReconciler: mergeRootRecord,
    },
    reducer,
  );
  // The library's types claim the marker from the start; it appears only once persisting has begun.
  return persisted as Reducer<RootState>;
}

/** Restores the stored records into the store and writes every later change back. `flush` covers the token too. */
export function startPersisting(store: AppStore): Persistor {
  const flushToken = keepTokenStored(store);
  const persistor = persistStore(store);
  const flush = () => Promise.all([persistor.flush(), flushToken()]);
  // Writes wait for an idle moment, and an app that is left or a page that is reloaded may have none any more.
  onAppStateChange((status) => {
    if (status === AppStateStatus.Background) void flush();
  });
  return { ...persistor, flush };
}

/** Resolves once every record is back, also when one of them could not be read. */
export function whenRestored(persistor: Persistor): Promise<void> {
  return new Promise((resolve) => {
    const check = () => {
      if (!persistor.getState().bootstrapped) return;
      unsubscribe();
      resolve();
    };
    const unsubscribe = persistor.subscribe(check);
    check();
  });
}
