/*
 * Checks the vertical range of the savings graph and the points of its line within single cells.
 */
import { getSpendingRange } from './components/SpendingGraph';
import { savingsLineAdapter } from './savingsLine';

const row = (savings: number, income = 0, expense = 0) => ({
  startDate: '2026-01-01',
  income: { amount: income },
  expense: { amount: expense },
  savings: { amount: savings },
  savingsRate: { amount: 0 },
});

// In the third case the bars set the range, -800 from the expense and 900 from the income, as
// savings of 500 and -700 lie inside it.
test.each([
  [[], [0, 0]],
  [[row(0)], [-1, 1]],
  [
    [row(500, 900, 400), row(-700, 100, 800)],
    [-800, 900],
  ],
  // Savings can lie beyond all bars.
  [
    [row(1200, 900, -300), row(-950, 50, 900)],
    [-950, 1200],
  ],
])('the domain of %j', (rows, range) => {
  expect(getSpendingRange(rows)).toEqual(range);
});

test('the pieces of neighbouring cells meet, also over the line between two years', () => {
  const [older, newer] = [row(100), row(300)];
  // Equal maxima put the zero line half-way down the 160 points. Savings of 100 then lie at (0.5 -
  // 100 / 400 * 0.5) * 160 = 60, and 300 at 20.
  const getPoints = savingsLineAdapter({
    chartSections: [{ data: [newer] }, { data: [older] }],
    maxExpense: 400,
    maxIncome: 400,
  });
  const divider = { itemType: 'Divider', key: 'divider-0', beforeSectionIndex: 0, afterSectionIndex: 1 } as const;

  // 80 is the zero line, and the divider lies half-way.
  expect(getPoints({ current: older, next: divider })).toEqual([
    { x: 23, y: 60 },
    { x: 58.5, y: 40 },
  ]);
  // The divider takes the mean of its neighbours, 200, so y is 40 in both cells. Its x of 12.5
  // here is the 58.5 above less the older cell's width of 46.
  expect(getPoints({ current: divider, previous: older, next: newer })).toEqual([
    { x: -23, y: 60 },
    { x: 12.5, y: 40 },
    { x: 48, y: 20 },
  ]);
});
