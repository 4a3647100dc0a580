import { createAction, createReducer } from '@reduxjs/toolkit';

interface AccountsState {
  /** Absent until the server has confirmed it, and again after an account was deleted. */
  hasAddedAccounts?: boolean;
  /** Whether their balances go back to a week that is over. As lasting as `hasAddedAccounts`. */
  hasRecap?: boolean;
  collapsedAccountGroups: Record<string, boolean>;
}

const INITIAL_STATE: AccountsState = { collapsedAccountGroups: {} };

export const accountsPersistConfig = { key: 'accounts' };

export const setHasAddedAccounts = createAction<boolean | undefined>('ACCOUNTS/SET_HAS_ADDED_ACCOUNTS');
export const setHasRecap = createAction<boolean>('ACCOUNTS/SET_HAS_RECAP');
export const toggleAccountGroupCollapsed = createAction<string>('ACCOUNTS/TOGGLE_ACCOUNT_GROUP_COLLAPSED');

export const accountsReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setHasAddedAccounts, (state, { payload }) => {
      state.hasAddedAccounts = payload;
      if (!payload) state.hasRecap = undefined;
    })
    .addCase(setHasRecap, (state, { payload }) => {
      state.hasRecap = payload;
    })
    .addCase(toggleAccountGroupCollapsed, (state, { payload: key }) => {
      state.collapsedAccountGroups[key] = !state.collapsedAccountGroups[key];
    });
});
