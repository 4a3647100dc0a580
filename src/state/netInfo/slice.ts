/*
 * Keeps the last network state that was dispatched; its fields are undefined until then.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import type { NetworkState } from '@/platform/netInfo';

interface NetInfoState {
  connectionType?: string;
  isConnected?: boolean;
  isInternetReachable?: boolean;
}

const INITIAL_STATE: NetInfoState = {};

export const setNetInfo = createAction<NetworkState>('NET_INFO/SET_NET_INFO');

export const netInfoReducer = createReducer(INITIAL_STATE, (builder) => {
  // Replaces the whole slice, so a field missing from the new report doesn't keep its old value.
  // Null becomes undefined as well.
  builder.addCase(setNetInfo, (_state, { payload }) => ({
    connectionType: payload.type ?? undefined,
    isConnected: payload.isConnected ?? undefined,
    isInternetReachable: payload.isInternetReachable ?? undefined,
  }));
});
