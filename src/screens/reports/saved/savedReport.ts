/*
 * Translates a saved report into what the reports screen works with: filter values, the tab to
 * open and that tab's view state. Filters and view are read independently, each from its own part
 * of the report, and either part may be null. What the view leaves out, or states in a way not
 * handled here, falls back to the defaults. The decoder of the hidden flag also serves the
 * comparison of filters, so both read the flag alike.
 */
import { findKey, isNil, omitBy, pick } from 'es-toolkit';
import {
  ReportsGroupByEntity,
  TransactionVisibility,
  type Mobile_GetReportConfigurationsQuery,
} from '@common/generated/graphql';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL, BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import type { FilterOption } from '@common/lib/filterOptions';
import type { Maybe } from '@common/lib/guards';
import { OWNERSHIP_SHARED_LABEL, OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { AmountFilter, type AmountFilterValue } from '@common/lib/transactionFilters/amountFilter';
import { ALL_TIME_INDEX } from '@common/lib/transactionFilters/dateRangeShortcuts';
import { BOOLEAN_KEYS, INITIAL_FILTER_FORM_VALUES } from '@common/lib/transactionFilters/formValues';
import { ANYONE_VALUE } from '@common/lib/transactionFilters/reviewStatus';
import { HIDDEN_FROM_REPORTS } from '@common/rules/savedFilters';
import type { ReportsFilterValues } from '../filters/reportsFilterValues';
import {
  CASH_FLOW_TIMEFRAME_OPTIONS,
  DEFAULT_CASH_FLOW_VIEW_STATE,
  DEFAULT_DISPLAY_VIEW_STATE,
  DISPLAY_OPTIONS,
  type CashFlowGroupKey,
  type CashFlowGroupMode,
  type CashFlowViewState,
  type DisplayViewState,
  type ReportTab,
} from './viewState';

export type ReportConfiguration = Mobile_GetReportConfigurationsQuery['reportConfigurations'][number];
export type SavedFilterSet = NonNullable<ReportConfiguration['transactionFilterSet']>;

const { CATEGORY, CATEGORY_GROUP, MERCHANT } = ReportsGroupByEntity;

type NamedRecord = { id: string; name?: Maybe<string>; displayName?: string };

/**
 * `displayName` wins over `name`. A record with neither keeps its id and gets an empty title.
 */
const toOptions = (records: Maybe<readonly NamedRecord[]>): FilterOption[] =>
  (records ?? []).map(({ id, name, displayName }) => ({ value: id, title: displayName ?? name ?? '' }));

/** An empty list means no filter, as an absent one does. */
const listOrNothing = (...options: FilterOption[]) => (options.length > 0 ? options : undefined);

/** Both bounds are magnitudes. */
function getAmountFilter(lower: Maybe<number>, upper: Maybe<number>): AmountFilterValue | undefined {
  // Only null and undefined mean no bound, so a lower bound of 0 alone gives `GreaterThan` 0.
  // Bounds of 50 and 50 give `EqualTo` 50, and 20 and 50 give `Between`, with 50 as
  // `betweenValueMax`.
  if (isNil(lower)) return isNil(upper) ? undefined : { filter: AmountFilter.LessThan, value: upper };
  if (isNil(upper)) return { filter: AmountFilter.GreaterThan, value: lower };
  if (lower === upper) return { filter: AmountFilter.EqualTo, value: lower };
  return { filter: AmountFilter.Between, value: lower, betweenValueMax: upper };
}

/**
 * Looks the flag up backwards, from value to key. A missing flag is read as null, and a value that
 * the table lacks gives all transactions.
 */
export const decodeTransactionVisibilityFromHiddenFromReports = (isHidden: Maybe<boolean>): TransactionVisibility =>
  findKey(HIDDEN_FROM_REPORTS, (each) => each === (isHidden ?? null)) ?? TransactionVisibility.ALL_TRANSACTIONS;

/** The filters of a saved report, for the screen to show, change and query with. */
export function getFiltersFromSavedReport({ transactionFilterSet: saved }: ReportConfiguration): ReportsFilterValues {
  // A copy, so that setting a key on the result doesn't change the shared initial values.
  if (!saved) return { ...INITIAL_FILTER_FORM_VALUES };

  const { ownershipSet, businessEntitySet, timeframePeriod: period } = saved;
  // Shared and household are flags in the saved set but options in the form, so each gets a fixed
  // value and goes ahead of the listed users or businesses.
  const shared = { value: OWNERSHIP_SHARED_VALUE, title: OWNERSHIP_SHARED_LABEL };
  const household = { value: BUSINESS_ENTITY_NONE_VALUE, title: BUSINESS_ENTITY_HOUSEHOLD_LABEL };

  // A relative period wins over saved dates, which are then not copied, and
  // `needsReviewUnassigned` wins over a named reviewer. Empty lists and an empty search become
  // undefined here.
  const values: ReportsFilterValues = {
    ...pick(saved, BOOLEAN_KEYS),
    ...pick(saved, ['categoryType', 'importedFromMint', 'isFlexSpending', 'isUncategorized', 'isUntagged']),
    categoryGroups: saved.categoryGroups?.length ? saved.categoryGroups.map(({ id }) => id) : undefined,
    search: saved.searchQuery || undefined,
    uploadedStatement: saved.uploadedStatement?.id,

    accounts: listOrNothing(...toOptions(saved.accounts)),
    categories: listOrNothing(...toOptions(saved.categories)),
    merchants: listOrNothing(...toOptions(saved.merchants)),
    tags: listOrNothing(...toOptions(saved.tags)),
    goals: listOrNothing(...toOptions(saved.goals)),
    savingsGoals: listOrNothing(...toOptions(saved.savingsGoals)),
    ownershipSet: listOrNothing(
      ...(ownershipSet?.includeJointlyOwned ? [shared] : []),
      ...toOptions(ownershipSet?.users),
    ),
    businessEntities: listOrNothing(
      ...(businessEntitySet?.includeUnassigned ? [household] : []),
      ...toOptions(businessEntitySet?.businessEntities),
    ),
    needsReviewByUser: saved.needsReviewUnassigned ? ANYONE_VALUE : saved.needsReviewByUser?.id,
    // Without hidden ones is the rule, and no filter.
    transactionVisibility:
      saved.hiddenFromReports === false
        ? undefined
        : decodeTransactionVisibilityFromHiddenFromReports(saved.hiddenFromReports),
    amounts: getAmountFilter(saved.absAmountGte, saved.absAmountLte),

    dateRangeShortcut: ALL_TIME_INDEX,
    ...(period
      ? { timeframePeriod: pick(period, ['unit', 'value', 'includeCurrent']) }
      : pick(saved, ['startDate', 'endDate'])),
  };
  // An unset filter thus is an absent key. `false` and 0 stay, as `isSplit: false` is a filter of
  // its own.
  return omitBy(values, isNil);
}

/**
 * Any other scope, and a report without a view, opens the cash flow.
 */
export function getTabFromSavedReport({ reportView }: ReportConfiguration): ReportTab {
  const scope = reportView?.analysisScope;
  return scope === 'spending' || scope === 'income' ? scope : 'cashFlow';
}

/**
 * Searching the options, instead of passing the saved value on, turns a timeframe that the screen
 * doesn't offer into undefined, so that the callers' default applies.
 */
const getTimeframe = (report: Maybe<ReportConfiguration>) =>
  CASH_FLOW_TIMEFRAME_OPTIONS.find(({ value }) => value === report?.reportView?.timeframe)?.value;

/**
 * Undefined when neither dimension is there, as with merchants alone, which leaves the choice to
 * the caller's default.
 */
function getGroupMode(dimensions: readonly ReportsGroupByEntity[]): CashFlowGroupMode | undefined {
  if (dimensions.includes(CATEGORY_GROUP)) return dimensions.includes(CATEGORY) ? 'both' : 'group';
  return dimensions.includes(CATEGORY) ? 'category' : undefined;
}

/**
 * The lists take a single breakdown, so the order of the checks decides: category together with
 * group gives 'group'.
 */
function getGroupKey(dimensions: readonly ReportsGroupByEntity[]): CashFlowGroupKey | undefined {
  if (dimensions.includes(CATEGORY_GROUP)) return 'group';
  if (dimensions.includes(MERCHANT)) return 'merchant';
  return dimensions.includes(CATEGORY) ? 'category' : undefined;
}

/** What a saved report leaves open, and all of it without a report, is the default. */
export function getCashFlowViewStateFromSavedReport(report?: Maybe<ReportConfiguration>): CashFlowViewState {
  const dimensions = report?.reportView?.dimensions ?? [];
  const initial = DEFAULT_CASH_FLOW_VIEW_STATE;
  return {
    chartMode: report?.reportView?.chartType === 'sankey' ? 'flow' : initial.chartMode,
    groupMode: getGroupMode(dimensions) ?? initial.groupMode,
    timeframe: getTimeframe(report) ?? initial.timeframe,
    groupKey: getGroupKey(dimensions) ?? initial.groupKey,
  };
}

export function getDisplayViewStateFromSavedReport(report?: Maybe<ReportConfiguration>): DisplayViewState {
  const initial = DEFAULT_DISPLAY_VIEW_STATE;
  // Only the first dimension counts: merchant gives position 1. For an unknown or missing one
  // `findIndex` gives -1, which `Math.max` raises to the default position 0.
  const [dimension] = report?.reportView?.dimensions ?? [];
  return {
    chartMode: report?.reportView?.chartType === 'bar' ? 'bar' : initial.chartMode,
    displayIndex: Math.max(
      initial.displayIndex,
      DISPLAY_OPTIONS.findIndex(({ groupBy }) => groupBy === dimension),
    ),
    timeframe: getTimeframe(report) ?? initial.timeframe,
  };
}
