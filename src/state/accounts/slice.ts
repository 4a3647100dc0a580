import { createAction, createReducer } from '@reduxjs/toolkit';

interface AccountsState {
  /** Absent until the server has confirmed it, and again after an account was deleted. */
  hasAddedAccounts?: boolean;
  /** What the server last said of a week's recap. */
  hasRecap?: boolean;
  /** The first day of that week. */
  recapWeek?: string;
  collapsedAccountGroups: Record<string, boolean>;
}

const INITIAL_STATE: AccountsState = { collapsedAccountGroups: {} };

export const accountsPersistConfig = { key: 'accounts' };

export const setHasAddedAccounts = createAction<boolean | undefined>('ACCOUNTS/SET_HAS_ADDED_ACCOUNTS');
export const setHasRecap = createAction<{ hasRecap: boolean; week: string }>('ACCOUNTS/SET_HAS_RECAP');
export const toggleAccountGroupCollapsed = createAction<string>('ACCOUNTS/TOGGLE_ACCOUNT_GROUP_COLLAPSED');

export const accountsReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setHasAddedAccounts, (state, { payload }) => {
      state.hasAddedAccounts = payload;
      if (!payload) state.hasRecap = undefined;
    })
    .addCase(setHasRecap, (state, { payload }) => {
      state.hasRecap = payload.hasRecap;
      state.recapWeek = payload.week;
    })
    .addCase(toggleAccountGroupCollapsed, (state, { payload: key }) => {
      state.collapsedAccountGroups[key] = !state.collapsedAccountGroups[key];
    });
});
