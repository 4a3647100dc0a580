/*
 * Checks how a saved report becomes filters and view state for the reports screen. The saved
 * filter sets go full circle: to form values, to a query input, and into a comparison with the set
 * they came from. The other tables cover what a saved view opens on and which size of bars a range
 * gets.
 */
import { CategoryType, ReportsGroupByEntity, Timeframe, TransactionVisibility } from '@common/generated/graphql';
import { getOptionValues } from '@common/lib/filterOptions';
import { convertFilterFormValuesToQueryInput } from '@common/lib/transactionFilters/queryInput';
import { INITIAL_REPORTS_FILTER_VALUES } from '../filters/reportsFilterValues';
import { areFiltersEquivalent } from './areFiltersEquivalent';
import {
  getCashFlowViewStateFromSavedReport,
  getDisplayViewStateFromSavedReport,
  getFiltersFromSavedReport,
  getTabFromSavedReport,
  type ReportConfiguration,
  type SavedFilterSet,
} from './savedReport';
import { computeAutoTimeframe } from './viewState';

const { CATEGORY, CATEGORY_GROUP, MERCHANT, BUSINESS_ENTITY } = ReportsGroupByEntity;

/**
 * Either part may be null, as in a report without filters or without a view.
 */
const save = (transactionFilterSet: SavedFilterSet | null, reportView: ReportConfiguration['reportView'] = null) => ({
  id: 'saved',
  displayName: 'Saved',
  transactionFilterSet,
  reportView,
});

/**
 * No two of these may be equivalent, as the test below expects each to match itself alone. Among
 * the edges are ids out of order, an empty list, equal bounds of 50, and a lower bound of 0 that
 * must not pass for no bound.
 */
const SAVED_SETS: SavedFilterSet[] = [
  {},
  { hiddenFromReports: false, startDate: '2026-01-01', endDate: '2026-03-31' },
  { timeframePeriod: { unit: Timeframe.MONTH, value: 1, includeCurrent: true }, hiddenFromReports: true },
  {
    accounts: [
      { id: 'b', displayName: 'B' },
      { id: 'a', displayName: 'A' },
    ],
    tags: [],
  },
  { ownershipSet: { includeJointlyOwned: true, users: [] } },
  { ownershipSet: { includeJointlyOwned: null, users: [{ id: 'ada', name: 'Ada' }] } },
  { businessEntitySet: { includeUnassigned: true, businessEntities: [{ id: 'shop', name: 'Shop' }] } },
  { categoryGroups: [{ id: 'food' }], searchQuery: 'rent', categoryType: CategoryType.EXPENSE, isUntagged: true },
  { absAmountGte: 50, absAmountLte: 50 },
  { absAmountGte: 0 },
  { absAmountLte: 20, isSplit: false, needsReview: true, needsReviewUnassigned: true },
];

test.each(SAVED_SETS)('%j opens with just these filters, and is recognised until they change', (saved) => {
  const filters = getFiltersFromSavedReport(save(saved));
  const input = convertFilterFormValuesToQueryInput(filters);

  expect(areFiltersEquivalent(input, saved)).toBe(true);
  // A comparison that ignored a field could pass the check above, but would let a second set match
  // here.
  expect(SAVED_SETS.filter((other) => areFiltersEquivalent(input, other))).toEqual([saved]);
});

test('"Shared" and "Household" are options like any other', () => {
  const filters = getFiltersFromSavedReport(
    save({ ownershipSet: { includeJointlyOwned: true }, businessEntitySet: { includeUnassigned: true } }),
  );
  expect([filters.ownershipSet, filters.businessEntities].map((options) => options?.[0]?.title)).toEqual([
    'Shared',
    'Household',
  ]);
  expect(getOptionValues(filters.ownershipSet ?? [])).toHaveLength(1);
});

test('a report without filters covers all time, the screen itself twelve months without hidden transactions', () => {
  // The key itself has to be absent, not just undefined.
  expect(getFiltersFromSavedReport(save(null))).not.toHaveProperty('transactionVisibility');
  const input = convertFilterFormValuesToQueryInput(INITIAL_REPORTS_FILTER_VALUES);
  expect(input.transactionVisibility).toBe(TransactionVisibility.NON_HIDDEN_TRANSACTIONS_ONLY);
  expect(areFiltersEquivalent(input, null)).toBe(false);
});

// After the view come the tab, chart mode, group mode, group key and position in
// `DISPLAY_OPTIONS`. Merchants alone say nothing of the Sankey's levels, so the default 'both'
// remains. Business is at position 4, and without a view the failed lookup's -1 is raised to 0.
test.each([
  [{ chartType: 'sankey', dimensions: [CATEGORY, CATEGORY_GROUP] }, 'cashFlow', 'flow', 'both', 'group', 0],
  [
    { chartType: 'bar', dimensions: [MERCHANT], timeframe: Timeframe.WEEK },
    'cashFlow',
    'changes',
    'both',
    'merchant',
    1,
  ],
  [
    { analysisScope: 'income', chartType: 'pie', dimensions: [BUSINESS_ENTITY] },
    'income',
    'changes',
    'both',
    'category',
    4,
  ],
  [null, 'cashFlow', 'changes', 'both', 'category', 0],
] as const)('%j opens on %s', (reportView, tab, chartMode, groupMode, groupKey, displayIndex) => {
  // `as const` makes the dimensions readonly, so they are copied into a mutable array.
  const report = save(null, reportView && { ...reportView, dimensions: [...reportView.dimensions] });
  const timeframe = reportView && 'timeframe' in reportView ? reportView.timeframe : 'month';
  expect(getTabFromSavedReport(report)).toBe(tab);
  expect(getCashFlowViewStateFromSavedReport(report)).toEqual({ chartMode, groupMode, groupKey, timeframe });
  expect(getDisplayViewStateFromSavedReport(report)).toMatchObject({ displayIndex, timeframe });
});

// These sit at the thresholds: 28 days are under 30, 30 days are under 3 months, 3 full months
// reach the monthly size and 24 the yearly one. A missing start gives months.
test.each([
  ['2026-01-01', '2026-01-29', 'day'],
  ['2026-01-01', '2026-01-31', 'week'],
  ['2026-01-01', '2026-04-01', 'month'],
  ['2024-01-01', '2026-01-01', 'year'],
  [undefined, '2026-01-01', 'month'],
])('from %s to %s bars are by %s', (startDate, endDate, timeframe) => {
  expect(computeAutoTimeframe(startDate, endDate)).toBe(timeframe);
});
