/*
 * Defines the interface state that outlives a restart, with its starting values, its actions and
 * the reducer that applies them. A dispatched action changes one part of the slice, and the
 * persistence transforms correct the stored copy when it is restored: they reset an assistant
 * state from another day and drop a forced refresh. In the browser, changes made in another tab
 * arrive as a partial state that is laid over this one. Because the slice is stored as JSON, its
 * values have to survive being turned into text and back.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import type { DebtPaydownMethod, TransactionOrdering } from '@common/generated/graphql';
import {
  INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS,
  type TransactionFilterFormValues,
} from '@common/lib/transactionFilters/formValues';

import type { UiThemePreference } from '@/theme/Theme';
import {
  DEFAULT_PROFIT_LOSS_EXPANDED_STATE,
  getNextProfitLossExpandedState,
  type ProfitLossExpandedState,
  type ProfitLossScope,
} from './profitLossExpanded';

/**
 * The toggle switches between exactly these two, so a third column would need a new rule in the
 * reducer.
 */
type BudgetListColumn = 'remaining' | 'actual';
type BudgetOverviewTab = 'summary' | 'income' | 'expenses';

/** `TabRoute` values. A stored list may name tabs that no longer exist, so readers keep only those they know. */
interface NavigationPreference {
  tabs: string[];
  sideMenu: string[];
}

/**
 * Every field is optional, so the empty object stands for a calculator without any input.
 */
interface SavingsCalculatorState {
  additionalMonthlyPayment?: number;
  additionalOneTimePayment?: number;
  debtPaydownMethod?: DebtPaydownMethod;
}

/**
 * A new field also needs a value in `EMPTY_ASSISTANT_STATE`, from which `getAssistantState` fills
 * in what an older stored state lacks.
 */
interface AssistantState {
  threadId: string | null;
  /** Epoch milliseconds, like `rateLimitExpiresAt`. */
  openedAt: number | null;
  /**
   * Null means that no limit is set.
   */
  rateLimitExpiresAt: number | null;
  scrollIndex: number | null;
}

export interface ForceRefreshAccount {
  id: string;
  displayName: string;
  institutionLogoUrl: string | null;
  dataProvider: string | null;
}

const DEFAULT_THEME_PREFERENCE: UiThemePreference = 'system';
const DEFAULT_BUDGET_LIST_ACTIVE_COLUMN: BudgetListColumn = 'remaining';
const EMPTY_SAVINGS_CALCULATOR_STATE: SavingsCalculatorState = {};
/**
 * Serves as the initial state, as the reset for a new day and as the defaults behind
 * `getAssistantState`, so a change here affects all three.
 */
export const EMPTY_ASSISTANT_STATE: AssistantState = {
  threadId: null,
  openedAt: null,
  rateLimitExpiresAt: null,
  scrollIndex: null,
};

export interface PersistentUiState {
  uiThemePreference: UiThemePreference;
  /** Absent until the tab bar has been customised. */
  navigationPreference?: NavigationPreference;
  isPrivacyMode: boolean;
  /**
   * By group id; true means collapsed, and a missing id counts as not collapsed.
   */
  collapsedBudgetGroups: Record<string, boolean>;
  profitLossExpanded: ProfitLossExpandedState;
  budgetListActiveColumn: BudgetListColumn;
  budgetOverviewExpanded: boolean;
  budgetOverviewTab: BudgetOverviewTab;
  /** How far the budget's list was scrolled when it was left, in points. */
  budgetListOffset: number;
  rapidTransactionReviewFilters: TransactionFilterFormValues;
  rapidTransactionReviewOrderBy?: TransactionOrdering;
  reviewTransactionsDashboardButtonEnabled: boolean;
  alternateAppIconName?: string;
  savingsCalculatorState: SavingsCalculatorState;
  assistantState: AssistantState;
  showGoalAdjustments: boolean;
  showSavingsPercent: boolean;
  /**
   * This, the ordered accounts and the rate limit error are cleared on every restore. The
   * dismissed id below is not, so it is still known after a restart.
   */
  activeForceRefreshOperationId: string | null;
  forceRefreshOrderedAccounts: ForceRefreshAccount[];
  /** The last refresh whose progress the user closed. */
  dismissedForceRefreshOperationId: string | null;
  forceRefreshRateLimitError: boolean;
}

/**
 * The optional fields are left out, so they read as undefined until an action sets them.
 */
export const INITIAL_STATE: PersistentUiState = {
  uiThemePreference: DEFAULT_THEME_PREFERENCE,
  isPrivacyMode: false,
  collapsedBudgetGroups: {},
  profitLossExpanded: DEFAULT_PROFIT_LOSS_EXPANDED_STATE,
  budgetListActiveColumn: DEFAULT_BUDGET_LIST_ACTIVE_COLUMN,
  budgetOverviewExpanded: true,
  budgetOverviewTab: 'summary',
  budgetListOffset: 0,
  rapidTransactionReviewFilters: INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS,
  reviewTransactionsDashboardButtonEnabled: true,
  savingsCalculatorState: EMPTY_SAVINGS_CALCULATOR_STATE,
  assistantState: EMPTY_ASSISTANT_STATE,
  showGoalAdjustments: true,
  showSavingsPercent: false,
  activeForceRefreshOperationId: null,
  forceRefreshOrderedAccounts: [],
  dismissedForceRefreshOperationId: null,
  forceRefreshRateLimitError: false,
};

/**
 * Each action needs a type text of its own: the reducer's builder throws when two cases share one.
 */
export const setUiThemePreference = createAction<UiThemePreference>('PERSISTENT_UI/SET_UI_THEME_PREFERENCE');
/**
 * Undefined takes the customisation away again, which brings back the absent state.
 */
export const setNavigationPreference = createAction<NavigationPreference | undefined>(
  'PERSISTENT_UI/SET_NAVIGATION_PREFERENCE',
);
export const setPrivacyMode = createAction<boolean>('PERSISTENT_UI/SET_PRIVACY_MODE');
export const setCollapsedBudgetGroups = createAction<Record<string, boolean>>(
  'PERSISTENT_UI/SET_COLLAPSED_BUDGET_GROUPS',
);
export const toggleCollapsedBudgetGroup = createAction<string>('PERSISTENT_UI/TOGGLE_COLLAPSED_BUDGET_GROUP');
export const toggleBudgetListActiveColumn = createAction('PERSISTENT_UI/TOGGLE_BUDGET_LIST_ACTIVE_COLUMN');
export const toggleBudgetSummaryVisibility = createAction('PERSISTENT_UI/TOGGLE_BUDGET_SUMMARY_VISIBILITY');
export const setBudgetOverviewTab = createAction<BudgetOverviewTab>('PERSISTENT_UI/SET_BUDGET_OVERVIEW_TAB');
export const setBudgetListOffset = createAction<number>('PERSISTENT_UI/SET_BUDGET_LIST_OFFSET');
/**
 * For the scope 'section', the key is the name of one of the three section flags; for the other
 * scopes, it is the row's key in that scope's map.
 */
export const toggleProfitLossExpansion = createAction<{ scope: ProfitLossScope; key: string }>(
  'PERSISTENT_UI/TOGGLE_PROFIT_LOSS_EXPANSION',
);
export const toggleShowSavingsPercent = createAction('PERSISTENT_UI/TOGGLE_SHOW_SAVINGS_PERCENT');
export const setRapidTransactionReviewFilters = createAction<TransactionFilterFormValues>(
  'PERSISTENT_UI/SET_RAPID_TRANSACTION_REVIEW_FILTERS',
);
export const setRapidTransactionReviewOrderBy = createAction<TransactionOrdering | undefined>(
  'PERSISTENT_UI/SET_RAPID_TRANSACTION_REVIEW_ORDER_BY',
);
export const setReviewTransactionsDashboardButtonEnabled = createAction<boolean>(
  'PERSISTENT_UI/SET_REVIEW_TRANSACTIONS_DASHBOARD_BUTTON_ENABLED',
);
export const setAlternateAppIconName = createAction<string | undefined>('PERSISTENT_UI/SET_ALTERNATE_APP_ICON_NAME');
export const setSavingsCalculatorState = createAction<SavingsCalculatorState>(
  'PERSISTENT_UI/SET_SAVINGS_CALCULATOR_STATE',
);
export const clearSavingsCalculatorState = createAction('PERSISTENT_UI/CLEAR_SAVINGS_CALCULATOR_STATE');
export const setShowGoalAdjustments = createAction<boolean>('PERSISTENT_UI/SET_SHOW_GOAL_ADJUSTMENTS');
/**
 * The time is taken while the action is being made, because a reducer must give the same result
 * for the same input. Callers pass only the thread's id.
 */
export const openThread = createAction('PERSISTENT_UI/OPEN_THREAD', (threadId: string) => ({
  payload: threadId,
  meta: { openedAt: Date.now() },
}));
export const closeThread = createAction('PERSISTENT_UI/CLOSE_THREAD');
export const saveScrollIndex = createAction<number>('PERSISTENT_UI/SAVE_SCROLL_INDEX');
export const setAssistantRateLimit = createAction<number | null>('PERSISTENT_UI/SET_ASSISTANT_RATE_LIMIT');
export const setActiveForceRefreshOperationId = createAction<string | null>(
  'PERSISTENT_UI/SET_ACTIVE_FORCE_REFRESH_OPERATION_ID',
);
export const setForceRefreshOrderedAccounts = createAction<ForceRefreshAccount[]>(
  'PERSISTENT_UI/SET_FORCE_REFRESH_ORDERED_ACCOUNTS',
);
/**
 * Takes no null, unlike the active id: a dismissal is not withdrawn but replaced by the id of the
 * next one.
 */
export const setDismissedForceRefreshOperationId = createAction<string>(
  'PERSISTENT_UI/SET_DISMISSED_FORCE_REFRESH_OPERATION_ID',
);
export const setForceRefreshRateLimitError = createAction<boolean>('PERSISTENT_UI/SET_FORCE_REFRESH_RATE_LIMIT_ERROR');

/** What another browser tab has changed. */
export const followOtherTab = createAction<Partial<PersistentUiState>>('PERSISTENT_UI/FOLLOW_OTHER_TAB');

/**
 * The cases get an Immer draft, so their assignments produce a new state and leave the old one and
 * the shared default constants untouched. A case either changes the draft or returns a new state,
 * not both.
 */
export const persistentUiReducer = createReducer(INITIAL_STATE, (builder) => {
  // The first case merges one level deep: a nested object such as `assistantState` is replaced
  // whole by the one in the payload. A field that is present but undefined also overwrites, which
  // is how a field cleared in another tab gets cleared here.
  builder
    .addCase(followOtherTab, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(setUiThemePreference, (state, { payload }) => {
      state.uiThemePreference = payload;
    })
    .addCase(setNavigationPreference, (state, { payload }) => {
      state.navigationPreference = payload;
    })
    .addCase(setPrivacyMode, (state, { payload }) => {
      state.isPrivacyMode = payload;
    })
    .addCase(setCollapsedBudgetGroups, (state, { payload }) => {
      state.collapsedBudgetGroups = payload;
    })
    .addCase(toggleCollapsedBudgetGroup, (state, { payload: groupId }) => {
      // A group that isn't in the map yet gives `!undefined`, so its first toggle stores true and
      // collapses it. The second stores false rather than removing the id.
      state.collapsedBudgetGroups[groupId] = !state.collapsedBudgetGroups[groupId];
    })
    .addCase(toggleBudgetListActiveColumn, (state) => {
      state.budgetListActiveColumn = state.budgetListActiveColumn === 'remaining' ? 'actual' : 'remaining';
    })
    .addCase(toggleBudgetSummaryVisibility, (state) => {
      state.budgetOverviewExpanded = !state.budgetOverviewExpanded;
    })
    .addCase(setBudgetOverviewTab, (state, { payload }) => {
      state.budgetOverviewTab = payload;
    })
    .addCase(setBudgetListOffset, (state, { payload }) => {
      state.budgetListOffset = payload;
    })
    .addCase(toggleProfitLossExpansion, (state, { payload: { scope, key } }) => {
      // The helper copies instead of assigning, so its result has to be put back. For an unknown
      // section it returns the same object, and the state stays as it is.
      state.profitLossExpanded = getNextProfitLossExpandedState(state.profitLossExpanded, scope, key);
    })
    .addCase(toggleShowSavingsPercent, (state) => {
      state.showSavingsPercent = !state.showSavingsPercent;
    })
    .addCase(setRapidTransactionReviewFilters, (state, { payload }) => {
      state.rapidTransactionReviewFilters = payload;
    })
    .addCase(setRapidTransactionReviewOrderBy, (state, { payload }) => {
      state.rapidTransactionReviewOrderBy = payload;
    })
    .addCase(setReviewTransactionsDashboardButtonEnabled, (state, { payload }) => {
      state.reviewTransactionsDashboardButtonEnabled = payload;
    })
    .addCase(setAlternateAppIconName, (state, { payload }) => {
      state.alternateAppIconName = payload;
    })
    .addCase(setSavingsCalculatorState, (state, { payload }) => {
      state.savingsCalculatorState = payload;
    })
    .addCase(clearSavingsCalculatorState, (state) => {
      // Replaces the whole object, so no input from before is left over.
      state.savingsCalculatorState = EMPTY_SAVINGS_CALCULATOR_STATE;
    })
    .addCase(setShowGoalAdjustments, (state, { payload }) => {
      state.showGoalAdjustments = payload;
    })
    .addCase(openThread, (state, { payload, meta }) => {
      state.assistantState.threadId = payload;
      // Set together with the thread, as the restore goes by this time: a thread opened at 23:50
      // and restored at 00:10 is from another calendar day, so the assistant's state is reset.
      // Opening a thread again renews the time.
      state.assistantState.openedAt = meta.openedAt;
    })
    .addCase(closeThread, (state) => {
      state.assistantState.threadId = null;
      // The position belongs to the thread being closed. `openedAt` and the rate limit stay, so
      // closing a thread does not lift a limit.
      state.assistantState.scrollIndex = null;
    })
    .addCase(saveScrollIndex, (state, { payload }) => {
      state.assistantState.scrollIndex = payload;
    })
    .addCase(setAssistantRateLimit, (state, { payload }) => {
      // Null lifts the limit. Nothing here reacts when the time passes; the restore transform
      // drops a limit that has run out.
      state.assistantState.rateLimitExpiresAt = payload;
    })
    .addCase(setActiveForceRefreshOperationId, (state, { payload }) => {
      // Touches only the id. The accounts and the error have actions of their own, so whoever
      // starts or ends a refresh must dispatch those as well.
      state.activeForceRefreshOperationId = payload;
    })
    .addCase(setForceRefreshOrderedAccounts, (state, { payload }) => {
      state.forceRefreshOrderedAccounts = payload;
    })
    .addCase(setDismissedForceRefreshOperationId, (state, { payload }) => {
      state.dismissedForceRefreshOperationId = payload;
    })
    .addCase(setForceRefreshRateLimitError, (state, { payload }) => {
      state.forceRefreshRateLimitError = payload;
    });
});
