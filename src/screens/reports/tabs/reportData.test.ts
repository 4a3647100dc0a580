/*
 * Checks the path of a report's rows from the server's shape to what the charts show. Rows built
 * by the fixtures go through adaptReportsData, and its groups are then split into visible and left
 * over, turned into bars, or summed up for a selection. The last tests need no rows: they cover
 * the filters for one entity and the days that a bar stands for.
 */
import { BudgetVariability, CategoryGroupType, ReportsGroupByEntity, Timeframe } from '@common/generated/graphql';
import type { QuickViewFilters } from '../filters/useReportsQuickFilter';
import { adaptReportsData, partitionGroups, type ReportRow } from './adaptReportsData';
import { makeReportBars, OTHER_SERIES_ID } from './reportBars';
import { makeReport, makeRow } from './reports.fixtures';
import { barBucketDateRange, entityFiltersForGroupBy, getSelectedEntityId, HOUSEHOLD_DATUM_ID } from './reportEntities';
import { summarizeSelection } from './summarizeReport';

const { CATEGORY, MERCHANT, BUSINESS_ENTITY, CATEGORY_GROUP, BUDGET_VARIABILITY } = ReportsGroupByEntity;

// makeReportBars drops empty bars after today, so the day has to be fixed. Without an offset the
// time is local, which makes it 15 April in whatever time zone the tests run.
jest.useFakeTimers({ now: new Date('2026-04-15T12:00:00') });

/**
 * Takes the spending as a positive number and stores it negative, as the server's sums have it.
 * The id doubles as the name.
 */
const merchantRow = (id: string, spent: number, date?: string): ReportRow =>
  makeRow({ merchant: { id, name: id }, date }, { sum: -spent, sumExpense: -spent, count: 1, largest: -spent });

/**
 * One grouping is asked for, so the first list of the result is the one that the tests need.
 */
const adaptMerchants = (rows: ReportRow[], startDate?: string) =>
  adaptReportsData({
    reportsData: makeReport(rows),
    filters: { startDate },
    groupBy: [MERCHANT],
    isSpendingReport: true,
    includeAllGroups: true,
  })[0];

test('a spending report counts spending positive, sorts it, and keeps expense categories only', () => {
  const category = (id: string, type: CategoryGroupType) => ({ id, name: id, icon: '', group: { id, type } });
  const [groups] = adaptReportsData({
    reportsData: makeReport([
      makeRow({ category: category('coffee', CategoryGroupType.EXPENSE) }, { sumExpense: -30, sum: -30 }),
      makeRow({ category: category('pay', CategoryGroupType.INCOME) }, { sumIncome: 500, sum: 500 }),
      makeRow({ category: category('food', CategoryGroupType.EXPENSE) }, { sumExpense: -120, sum: -120 }),
      makeRow({ category: category('refunded', CategoryGroupType.EXPENSE) }, { sumExpense: 10, sum: 10 }),
    ]),
    groupBy: [CATEGORY],
    isSpendingReport: true,
  });
  // The signs are flipped: -120 becomes 120, and a refund of 10 becomes -10 and sorts last. The
  // income category is gone although its sum is the largest.
  expect(groups.map(({ entities, total }) => [entities?.category?.id, total])).toEqual([
    ['food', 120],
    ['coffee', 30],
    ['refunded', -10],
  ]);
});

// The row for what is left over takes one of the twelve places. Twelve groups therefore fit as
// they are, while thirteen leave eleven and put two together.
test.each([
  // groups, shown one by one, left over
  [12, 12, 0],
  [13, 11, 2],
])('of %i groups %i are shown, and %i together', (count, visibleCount, otherCount) => {
  const groups = adaptMerchants(Array.from({ length: count }, (_, index) => merchantRow(`m${index}`, 100 - index)));
  const [visible, other] = partitionGroups(groups, 0, 12);
  expect([visible.length, other.otherGroups.length]).toEqual([visibleCount, otherCount]);
});

test('bars have a series for each of the twelve largest entities and one for the rest', () => {
  // In March the merchants spend 100 down to 87. The extra 1000.1 in February lifts m13 from the
  // smallest to the largest, which shows that the ranking goes by the total over all periods.
  const rows = Array.from({ length: 14 }, (_, index) => merchantRow(`m${index}`, 100 - index, '2026-03-01'));
  const { data, series } = makeReportBars(
    adaptMerchants(
      [...rows, merchantRow('m13', 1000.1, '2026-02-01'), merchantRow('m0', 0, '2026-05-01')],
      '2026-02-10',
    ),
  );

  // Twelve are named: m13 and then m0 to m10. That leaves m11 and m12 for the rest, whose March
  // amounts are 89 + 88 = 177.
  expect(series.map(({ id }) => id)).toEqual([
    'm13',
    ...rows.slice(0, 11).map((_, index) => `m${index}`),
    OTHER_SERIES_ID,
  ]);
  expect(data).toEqual([
    // Its first day lies before the range. The empty bar of a month to come is left out.
    { date: '2026-02-10', total: 1000.1, amounts: { m13: 1000.1 } },
    { date: '2026-03-01', total: 1309, amounts: expect.objectContaining({ m13: 87, [OTHER_SERIES_ID]: 177 }) },
  ]);
});

// A selection can narrow by entity, by dates or by both. February alone has 20 from a and 5 from
// b, hence 25 in two transactions; one that matches nothing gives zeros.
test.each<[QuickViewFilters, number, number]>([
  // selection, total, transactions
  [{ merchants: ['a'] }, 30, 2],
  [{ startDate: '2026-02-01', endDate: '2026-02-28' }, 25, 2],
  [{ merchants: ['a'], startDate: '2026-02-01', endDate: '2026-02-28' }, 20, 1],
  [{ merchants: ['nobody'] }, 0, 0],
])('%j sums up to %d', (selection, total, count) => {
  const groups = adaptMerchants([
    merchantRow('a', 10, '2026-01-01'),
    merchantRow('a', 20, '2026-02-01'),
    merchantRow('b', 5, '2026-02-01'),
  ]);
  const average = count > 0 ? total / count : 0;
  expect(summarizeSelection(groups, selection)).toMatchObject({ total, count, average });
});

// The household has no business id of its own: its filter holds an empty list and
// includeUnassigned, and has to be read back from that flag.
test.each([
  [CATEGORY, 'c'],
  [CATEGORY_GROUP, 'g'],
  [MERCHANT, 'm'],
  [BUDGET_VARIABILITY, BudgetVariability.FIXED],
  [BUSINESS_ENTITY, 'b'],
  [BUSINESS_ENTITY, HOUSEHOLD_DATUM_ID],
])('the filter on one %s leads back to it', (groupBy, id) => {
  expect(getSelectedEntityId(entityFiltersForGroupBy(groupBy, id))).toBe(id);
});

test.each([
  ['2026-01-10', Timeframe.MONTH, '2026-01-10', '2026-01-31'],
  ['2026-04-01', Timeframe.MONTH, '2026-04-01', '2026-04-20'],
  ['2026-02-02', Timeframe.WEEK, '2026-02-02', '2026-02-08'],
])('the bar of %s by %s covers %s to %s', (date, timeframe, startDate, endDate) => {
  // The range starts and ends within a month, so the January bar begins on the 10th and the April
  // bar stops on the 20th. The week lies inside it and stays whole.
  const range = { startDate: '2026-01-10', endDate: '2026-04-20' };
  expect(barBucketDateRange(date, timeframe, range)).toEqual({ startDate, endDate });
});
