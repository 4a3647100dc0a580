/*
 * Reads the `persistentUi` slice out of the root state. Nearly all of these selectors hand back
 * the stored value itself, so its reference changes only when the reducer changes that field. The
 * assistant's state is the exception: it is completed with defaults first, and its rate limit is
 * read through that completed form.
 */
import { createSelector } from '@reduxjs/toolkit';

import type { RootState } from '../types';
import { EMPTY_ASSISTANT_STATE } from './slice';

export const getUiThemePreference = (state: RootState) => state.persistentUi.uiThemePreference;
export const getNavigationPreference = (state: RootState) => state.persistentUi.navigationPreference;
export const getIsPrivacyMode = (state: RootState) => state.persistentUi.isPrivacyMode;
/**
 * Holds only groups that were set or toggled; a missing id reads as undefined, which counts as not
 * collapsed.
 */
export const getCollapsedBudgetGroups = (state: RootState) => state.persistentUi.collapsedBudgetGroups;
export const getProfitLossExpanded = (state: RootState) => state.persistentUi.profitLossExpanded;
export const getBudgetListActiveColumn = (state: RootState) => state.persistentUi.budgetListActiveColumn;
export const getBudgetOverviewExpanded = (state: RootState) => state.persistentUi.budgetOverviewExpanded;
export const getBudgetOverviewTab = (state: RootState) => state.persistentUi.budgetOverviewTab;
export const getBudgetListOffset = (state: RootState) => state.persistentUi.budgetListOffset;
export const getRapidTransactionReviewFilters = (state: RootState) => state.persistentUi.rapidTransactionReviewFilters;
export const getRapidTransactionReviewOrderBy = (state: RootState) => state.persistentUi.rapidTransactionReviewOrderBy;
export const getReviewTransactionsDashboardButtonEnabled = (state: RootState) =>
  state.persistentUi.reviewTransactionsDashboardButtonEnabled;
export const getAlternateAppIconName = (state: RootState) => state.persistentUi.alternateAppIconName;
export const getSavingsCalculatorState = (state: RootState) => state.persistentUi.savingsCalculatorState;
export const getShowGoalAdjustments = (state: RootState) => state.persistentUi.showGoalAdjustments;
export const getShowSavingsPercent = (state: RootState) => state.persistentUi.showSavingsPercent;
export const getActiveForceRefreshOperationId = (state: RootState) => state.persistentUi.activeForceRefreshOperationId;
export const getForceRefreshOrderedAccounts = (state: RootState) => state.persistentUi.forceRefreshOrderedAccounts;
export const getDismissedForceRefreshOperationId = (state: RootState) =>
  state.persistentUi.dismissedForceRefreshOperationId;
export const getForceRefreshRateLimitError = (state: RootState) => state.persistentUi.forceRefreshRateLimitError;

/**
 * The spread builds a new object, so it is memoised: as long as the stored object is the same,
 * callers get the same result and don't rerender for nothing. A stored `{ threadId: 'a' }` comes
 * out with the other three fields null, and a missing state as all defaults.
 */
export const getAssistantState = createSelector(
  [(state: RootState) => state.persistentUi.assistantState],
  (stored) => ({ ...EMPTY_ASSISTANT_STATE, ...stored }),
);
/**
 * The time may already have passed, since no clock is checked here; compare it with `Date.now()`.
 */
export const getAssistantRateLimitExpiresAt = (state: RootState) => getAssistantState(state).rateLimitExpiresAt;
