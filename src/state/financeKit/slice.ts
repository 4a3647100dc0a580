/*
 * Remembers when FinanceKit was last synced. The time is absent until the first one is set, and
 * each later one replaces it unchecked.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

interface FinanceKitState {
  /** ISO date and time. */
  lastSyncedFinanceKitAt?: string;
}

const INITIAL_STATE: FinanceKitState = {};

export const setLastSyncedFinanceKitAt = createAction<string>('FINANCE_KIT/SET_LAST_SYNCED_FINANCE_KIT_AT');

export const financeKitReducer = createReducer(INITIAL_STATE, (builder) => {
  builder.addCase(setLastSyncedFinanceKitAt, (state, { payload }) => {
    state.lastSyncedFinanceKitAt = payload;
  });
});
