import { createAction, createReducer } from '@reduxjs/toolkit';

interface AccountsState {
  /** Absent until the server has confirmed it, and again after an account was deleted. */
  hasAddedAccounts?: boolean;
  collapsedAccountGroups: Record<string, boolean>;
}

const INITIAL_STATE: AccountsState = { collapsedAccountGroups: {} };

export const accountsPersistConfig = { key: 'accounts' };

export const setHasAddedAccounts = createAction<boolean | undefined>('ACCOUNTS/SET_HAS_ADDED_ACCOUNTS');
export const toggleAccountGroupCollapsed = createAction<string>('ACCOUNTS/TOGGLE_ACCOUNT_GROUP_COLLAPSED');

export const accountsReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setHasAddedAccounts, (state, { payload }) => {
      state.hasAddedAccounts = payload;
    })
    .addCase(toggleAccountGroupCollapsed, (state, { payload: key }) => {
      state.collapsedAccountGroups[key] = !state.collapsedAccountGroups[key];
    });
});
