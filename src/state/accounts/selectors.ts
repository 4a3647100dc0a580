/*
 * Gives access to the accounts state, as a whole or by single field.
 */
import type { RootState } from '../types';

export const getAccountsState = (state: RootState) => state.accounts;
/**
 * Undefined means that the server hasn't confirmed it, which is not the same as false.
 */
export const getHasAddedAccounts = (state: RootState) => state.accounts.hasAddedAccounts;
export const getHasRecap = (state: RootState) => state.accounts.hasRecap;
export const getRecapWeek = (state: RootState) => state.accounts.recapWeek;
export const getCollapsedAccountGroups = (state: RootState) => state.accounts.collapsedAccountGroups;
