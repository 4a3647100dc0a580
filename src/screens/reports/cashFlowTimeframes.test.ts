/*
 * Checks the functions that turn grouped sums into chart rows and sections, with plain objects and
 * no rendering. The inputs are deliberately out of order, since sorting is part of what is
 * promised.
 */
import { aggregatesDataAdapter, formatFilteredChartDataPoint, timeframesToChartSections } from './cashFlowTimeframes';

test('periods come out oldest first, with spending as a positive amount', () => {
  const byMonth = [
    {
      groupBy: { month: '2026-02-01' },
      summary: { sumIncome: 900, sumExpense: -250, savings: 650, savingsRate: 0.72 },
    },
    { groupBy: { month: '2026-01-01' }, summary: null },
  ];
  // January has no summary and still gets a row of zeros, so a period doesn't vanish from the
  // chart.
  expect(aggregatesDataAdapter({ byMonth }, 'month')).toEqual([
    {
      startDate: '2026-01-01',
      income: { amount: 0 },
      expense: { amount: 0 },
      savings: { amount: 0 },
      savingsRate: { amount: 0 },
    },
    {
      startDate: '2026-02-01',
      income: { amount: 900 },
      expense: { amount: 250 },
      savings: { amount: 650 },
      savingsRate: { amount: 0.72 },
    },
  ]);
  // A timeframe whose list is absent gives no rows, just as absent data does; neither throws.
  expect(aggregatesDataAdapter({ byMonth }, 'year')).toEqual([]);
  expect(aggregatesDataAdapter(undefined, 'year')).toEqual([]);
});

// The sum of -120 turns into 120, but the average stays at -40.
test('a detail negates the sum of spending, and keeps the sign of its average', () => {
  const quarter = { groupBy: { quarter: '2026-04-01' }, summary: { sum: -120, count: 3, avg: -40 } };
  expect(formatFilteredChartDataPoint('quarter', quarter, true)).toEqual({
    startDate: '2026-04-01',
    sum: 120,
    count: 3,
    avg: -40,
  });
  // The period is dated under its quarter, so asking for its month finds no start date. A detail
  // throws here, where the adapter's default rows would carry an empty date.
  expect(() => formatFilteredChartDataPoint('month', quarter, true)).toThrow('Missing start date');
});

// Months fall into sections by year and days into sections by month, while years share one section
// with an empty label.
test.each([
  [
    'month',
    ['2025-11-01', '2026-02-01', '2025-12-01', '2026-01-01'],
    [
      ['2026', 'Feb', 'Jan'],
      ['2025', 'Dec', 'Nov'],
    ],
  ],
  [
    'day',
    ['2025-01-31', '2025-02-01', '2025-02-02'],
    [
      ['Feb 2025', '2', '1'],
      ['Jan 2025', '31'],
    ],
  ],
  ['year', ['2024-01-01', '2026-01-01', '2025-01-01'], [['', '2026', '2025', '2024']]],
] as const)('the bars of each %s, newest first, in their sections', (timeframe, dates, expected) => {
  // Sections and the bars within them both run newest first, so each expected list reads as a
  // label followed by its bars.
  const rows = dates.map((startDate) => ({ startDate }));
  const sections = timeframesToChartSections(rows, timeframe);
  expect(sections.map(({ label, data }) => [label, ...data.map((bar) => bar.label)])).toEqual(expected);
});
