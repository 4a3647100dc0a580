/*
 * Checks the filter helpers together: shortcut dates, query input, amount validity, the filter
 * count, deep links and review texts. The clock is frozen before each test, since shortcuts are
 * computed from today's date. Most cases are table rows that pair form values or a link's query
 * with the exact result. Shortcut positions are written as plain numbers, so the tables also
 * depend on the order of the shortcut list.
 */
import { BUSINESS_ENTITY_NONE_VALUE } from '../businessEntitySet';
import { OWNERSHIP_SHARED_VALUE } from '../ownershipSet';
import { AmountFilter, isAmountFilterValid } from './amountFilter';
import {
  getDateRangeForShortcut,
  getDefaultShortcuts,
  getSummaryTitleFromFilters,
  LAST_12_MONTHS_INDEX,
} from './dateRangeShortcuts';
import { getDeepLinkFilters } from './deepLinkFilters';
import { getFiltersCount } from './filtersCount';
import {
  INITIAL_FILTER_FORM_VALUES,
  INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS,
  type TransactionFilterFormValues,
} from './formValues';
import { convertFilterFormValuesToQueryInput } from './queryInput';
import { getDescriptionForReviewStatus } from './reviewStatus';

const options = (...values: string[]) => values.map((value) => ({ value, title: value }));
/**
 * The same timeframe that the "Last month" shortcut carries, which a test below relies on. `as
 * const` keeps the unit a literal that fits the generated type.
 */
const timeframePeriod = { unit: 'month', value: 1, includeCurrent: false } as const;

// Months count from 0, so this is 31 March 2024, 23:30 local time. Half an hour before midnight, a
// date taken in UTC would already be 1 April in zones behind UTC. The 31st also exercises months
// that are shorter.
beforeEach(() => jest.useFakeTimers({ now: new Date(2024, 2, 31, 23, 30) }));
afterEach(() => jest.useRealTimers());

describe('date-range shortcuts', () => {
  test('on 31 March 2024', () => {
    // The rows fix the order as well as the dates, so moving a shortcut fails here. "Last 60 days"
    // goes back 31 days to 29 February and 29 more to 31 January. For "Last month", 31 March less
    // one month is clamped to 29 February, and then widened to that whole month.
    expect(getDefaultShortcuts().map(({ title, startDate, endDate }) => [title, startDate, endDate])).toEqual([
      ['Last 7 days', '2024-03-24', '2024-03-31'],
      ['Last 14 days', '2024-03-17', '2024-03-31'],
      ['Last 30 days', '2024-03-01', '2024-03-31'],
      ['Last 60 days', '2024-01-31', '2024-03-31'],
      ['This month', '2024-03-01', '2024-03-31'],
      ['Last month', '2024-02-01', '2024-02-29'],
      ['This year', '2024-01-01', '2024-12-31'],
      ['Last year', '2023-01-01', '2023-12-31'],
      ['Last 12 months', '2023-03-31', '2024-03-31'],
      ['All time', null, null],
    ]);
    // Position 5 is "Last month". It lies one period back, so `includeCurrent` is false.
    expect(getDefaultShortcuts()[5]?.timeframePeriod).toEqual(timeframePeriod);
  });

  test('twelve months before a leap day', () => {
    // Replaces the time set before each test. February 2023 has no 29th, so Luxon falls back to
    // the 28th.
    jest.setSystemTime(new Date(2024, 1, 29));
    expect(getDateRangeForShortcut(LAST_12_MONTHS_INDEX).startDate).toBe('2023-02-28');
  });

  test('only a shortcut with dates leads the summary', () => {
    // Without an index the summary is the bare range. Comparing against that keeps the test
    // independent of how dates are formatted.
    const summarize = (index?: number) => getSummaryTitleFromFilters(index, '2024-03-01', '2024-03-31');
    expect(summarize(4)).toBe(`This month · ${summarize()}`);
    // Position 9 is all time, which has no dates of its own and so adds no title.
    expect(summarize(9)).toBe(summarize());
  });
});

// Each row holds a name, the form values and the expected input apart from the default visibility.
// Shortcut 4, "This month", has dates and beats both the timeframe and the 2020 date. Shortcut 9,
// all time, has none, so the timeframe goes through and the custom end date is dropped.
test.each<[string, TransactionFilterFormValues, object]>([
  ['nothing', INITIAL_FILTER_FORM_VALUES, {}],
  [
    'a shortcut over other dates',
    { dateRangeShortcut: 4, timeframePeriod, startDate: '2020-01-01' },
    { startDate: '2024-03-01', endDate: '2024-03-31' },
  ],
  [
    'a timeframe over custom dates',
    { dateRangeShortcut: 9, timeframePeriod, endDate: '2020-01-01' },
    { timeframePeriod },
  ],
  ['an open range', { startDate: '2020-01-01', endDate: null }, { startDate: '2020-01-01' }],
  ['options', { tags: options('a', 'b'), accounts: [], goals: null }, { tags: ['a', 'b'], accounts: [], goals: [] }],
  [
    'owners',
    { ownershipSet: options(OWNERSHIP_SHARED_VALUE, 'ada'), businessEntities: [] },
    { ownershipSet: { includeJointlyOwned: true, userIds: ['ada'] } },
  ],
  [
    'businesses',
    { businessEntities: options(BUSINESS_ENTITY_NONE_VALUE, 'shop'), ownershipSet: [] },
    { businessEntitySet: { includeUnassigned: true, businessEntityIds: ['shop'] } },
  ],
  [
    'review by anyone',
    { needsReview: true, needsReviewByUser: 'anyone' },
    { needsReview: true, needsReviewUnassigned: true },
  ],
  ['anyone without review', { needsReviewByUser: 'anyone' }, {}],
  ['review by a member', { needsReviewByUser: 'ada' }, { needsReviewByUser: 'ada' }],
  ['a lower bound', { amounts: { filter: AmountFilter.GreaterThan, value: 0 } }, { absAmountGte: 0 }],
  ['an upper bound', { amounts: { filter: AmountFilter.LessThan, value: 5 } }, { absAmountLte: 5 }],
  ['an exact amount', { amounts: { filter: AmountFilter.EqualTo, value: 5 } }, { absAmountGte: 5, absAmountLte: 5 }],
  [
    'two bounds',
    { amounts: { filter: AmountFilter.Between, value: 50, betweenValueMax: 200 } },
    { absAmountGte: 50, absAmountLte: 200 },
  ],
  [
    'plain keys',
    { isSplit: false, search: 'tea', transactionVisibility: 'all_transactions' },
    { isSplit: false, search: 'tea', transactionVisibility: 'all_transactions' },
  ],
])('the query input for %s', (_name, values, input) => {
  // The strict comparison also fails on keys that are present but undefined, which proves that
  // unset filters are really left out. A row with its own visibility overrides the default here.
  expect(convertFilterFormValuesToQueryInput(values)).toStrictEqual({
    transactionVisibility: 'non_hidden_transactions_only',
    ...input,
  });
});

// Zero is a real amount, so it completes the filter. `Between` needs both bounds but accepts 5 to
// 1, and a value without a kind is incomplete.
test.each([
  [{ filter: AmountFilter.EqualTo, value: 0 }, true],
  [{ filter: AmountFilter.EqualTo }, false],
  [{ filter: AmountFilter.Between, value: 5 }, false],
  [{ filter: AmountFilter.Between, value: 5, betweenValueMax: 1 }, true],
  [{ value: 5 }, false],
])('the amount filter %j is valid: %s', (amount, isValid) => {
  expect(isAmountFilterValid(amount)).toBe(isValid);
});

// Undefined defaults fall back to the initial form values. In the third row two accounts,
// `isSplit: false` and the reviewer make 2 + 1 + 1 = 4. Two custom dates count once, as one range.
// `needsReview` alone adds nothing, so the last row's 1 comes from the 60-day shortcut differing
// from all time.
test.each<[TransactionFilterFormValues, TransactionFilterFormValues | undefined, number]>([
  [INITIAL_FILTER_FORM_VALUES, undefined, 0],
  [{ needsReview: true, amounts: null, tags: [], startDate: null }, undefined, 0],
  [{ accounts: options('a', 'b'), isSplit: false, needsReviewByUser: 'anyone' }, undefined, 4],
  [{ startDate: '2024-01-01', endDate: '2024-02-01' }, undefined, 1],
  [{ accounts: options('a') }, { accounts: options('a') }, 0],
  [INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS, INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS, 0],
  [INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS, undefined, 1],
])('%j against %j counts %d', (values, defaults, count) => {
  expect(getFiltersCount(values, defaults)).toBe(count);
});

describe("a link's filters", () => {
  // A list value stays one option, so '1,2' is not split. Any boolean text but 'true' reads as
  // false, while an empty one is ignored. Position 10 is past the last shortcut, 9, and '1e0'
  // fails the digits-only check although `Number` would read it as 1.
  test.each([
    [
      { accounts: '1,2', isSplit: 'yes', tags: '' },
      { accounts: [{ value: '1,2', label: '' }], isSplit: false },
    ],
    [
      { needsReview: 'true', needsReviewUnassigned: 'true', needsReviewByUser: 'ada' },
      { needsReview: true, needsReviewByUser: 'anyone' },
    ],
    [
      { dateRangeShortcut: '0', transactionVisibility: 'all_transactions' },
      { dateRangeShortcut: 0, transactionVisibility: 'all_transactions' },
    ],
    [{ dateRangeShortcut: '10', transactionVisibility: 'some', amounts: '5' }, {}],
    [{ dateRangeShortcut: '1e0', isRecurring: 'true', deepLinkId: 'x' }, {}],
  ])('%j', (query, filters) => {
    expect(getDeepLinkFilters({ path: 'transactions', query })).toStrictEqual(filters);
  });

  // The path must match as a whole. Another path gives undefined rather than an empty set of
  // filters.
  test('count only on the way to the list', () => {
    expect(getDeepLinkFilters({ path: 'transactions/1', query: { accounts: '1' } })).toBeUndefined();
  });
});

// The unassigned flag wins over a name, and without either the text names no reviewer.
test.each([
  ['needs_review', 'Ada', true, 'Needs review by anyone'],
  ['needs_review', 'Ada', false, 'Needs review by Ada'],
  ['needs_review', undefined, false, 'Needs review'],
  ['reviewed', 'Ada', false, 'Reviewed'],
  ['other', 'Ada', false, ''],
])('%s, %s, unassigned %s reads "%s"', (status, name, unassigned, text) => {
  expect(getDescriptionForReviewStatus(status, name, unassigned)).toBe(text);
});
