/*
 * Checks the arithmetic behind the charts on inputs small enough to work out by hand: axis ticks
 * and labels, the room around bars, their colours, offsets in a scrolling list and the path of the
 * spending line. The functions take plain numbers and rows and return plain values, so nothing is
 * rendered. Expected pixels follow from the sizes passed in, which means that a changed margin or
 * bar width shows up here as a changed number.
 */
import { formatCurrencyThousandsDecimal } from '@common/lib/money';
import { lightTheme } from '@/theme/Theme';
import { getValueTicks, thinLabels } from './axes';
import { getItemLayout, getListDataFromSections } from './scrollingBars/barChartItems';
import {
  calculateBottomTop,
  getDoubleSidedEdges,
  getMaxVisibleBars,
  getTrailingBarRange,
  getYAxisDomainBounds,
  toPercent,
} from './scrollingBars/barGeometry';
import { getBarColor } from './scrollingBars/getBarColor';
import { getLegendItemsForLines } from './lines/lineOptions';
import { getLatestPoint, getLeftMargin, layOutSpending } from './lines/spendingLine';

describe('value ticks', () => {
  // The bounds move outwards to whole steps, so -900 to 2100 becomes -$1K to $3K. Close values
  // needn't start at zero: 5046 to 5130 gets steps of 100 from $5K. A single value is measured
  // from zero, and an empty list still gets a usable axis up to $100.
  test.each([
    ['round steps around the values', [0, 1240], ['$0', '$500', '$1K', '$1.5K']],
    ['negative values', [-900, 2100], ['-$1K', '$0', '$1K', '$2K', '$3K']],
    ['close values read differently', [5046, 5130], ['$5K', '$5.1K', '$5.2K']],
    ['one value', [80], ['$0', '$20', '$40', '$60', '$80']],
    ['no values', [], ['$0', '$20', '$40', '$60', '$80', '$100']],
  ])('%s', (_, values, labels) => {
    expect(getValueTicks(values, formatCurrencyThousandsDecimal).labels).toEqual(labels);
  });

  test('masked labels do not stretch the axis', () => {
    // A mask makes all labels alike, so no choice of step could tell them apart. The bounds must
    // stay those that 0 and 1240 get with readable labels.
    expect(getValueTicks([0, 1240], () => '$****')).toMatchObject({ min: 0, max: 1500 });
  });
});

test('crowded labels are thinned around the one that must show', () => {
  const positions = [0, 1, 2, 3, 4, 5, 6];
  // Counting goes outwards from position 4, which must show. At 20 every third label fits, leaving
  // 4 and 1; at 80 none has to go.
  expect(positions.filter(thinLabels(['MAR ’26'], 20, 4))).toEqual([1, 4]);
  expect(positions.filter(thinLabels(['MAR ’26'], 80, 4))).toEqual(positions);
});

test.each([
  [-50, [-100, 100], ['25%', '50%']],
  [150, [0, 100], ['0%', '0%']],
  [0, [0, 100], ['0%', '99%']],
] as const)('a bar of %d in %j leaves %j below and above', (value, range, room) => {
  // From -100 to 100, a bar of -50 hangs from zero: 50 of 200 is free below it and 100 of 200
  // above. A value beyond the range is cut off at its edge, and zero still leaves a sliver of 1%.
  expect(calculateBottomTop(value, range).map(toPercent)).toEqual(room);
});

test.each([
  [{ topValue: 80, bottomValue: 10, range: [20, 80] }, ['0%', '21%', '81%', '10%']],
  [{ topValue: 0, bottomValue: 0, range: [20, 80], minTopBarPercent: 0.03 }, ['78%', '21%', '81%', '19%']],
  [{ topValue: 0, bottomValue: 0, range: [0, 0] }, ['49%', '51%', '51%', '49%']],
] as const)('the double-sided bar %j has the edges %j', (values, edges) => {
  // With 20 below zero and 80 above, the zero line lies 80% down. The inner edges, 21% from the
  // bottom and 81% from the top, keep each bar 1% away from it. An empty range puts the line in
  // the middle.
  const { upper, lower } = getDoubleSidedEdges(values);
  expect([upper.top, upper.bottom, lower.top, lower.bottom]).toEqual(edges);
});

test.each([
  [
    [200, 100],
    [0, 220],
  ],
  [
    [-200, 100],
    [-220, 110],
  ],
  [[-200], [-220, 1]],
  [[], [0, 1]],
])('the bars %j have the domain %j', (values, domain) => {
  // The last two arguments are the bounds that remain when no value reaches past them, so [-200]
  // still ends at 1. Rounding is needed because 200 * 1.1 isn't exactly 220 in floating point.
  expect(getYAxisDomainBounds(values, 1.1, 0, 1).map(Math.round)).toEqual(domain);
});

test('a chart that can’t be scrolled keeps its newest bars', () => {
  // A width of 528 has room for 13 bars, so 24 of them start at 24 - 13 = 11. The end is
  // exclusive. Even a plot 5 wide keeps one bar.
  const visible = (dataLength: number, plotWidthPx: number) =>
    getTrailingBarRange({ dataLength, maxBars: getMaxVisibleBars({ plotWidthPx }) });
  expect(visible(24, 528)).toEqual({ start: 11, end: 24 });
  expect(visible(6, 528)).toEqual({ start: 0, end: 6 });
  expect(visible(6, 5)).toEqual({ start: 5, end: 6 });
});

test.each([
  [true, 50, 'green'],
  [true, -50, 'red'],
  [false, 50, 'red'],
  [false, -50, 'green'],
])('income %s of %d is %s', (isIncome, amount, name) => {
  const colors = { green: lightTheme.variables.color.chart.incomeActive, red: lightTheme.color.red9 };
  const color = getBarColor({ amount, isIncome, isActive: true, theme: lightTheme });
  expect(color).toBe(colors[name as keyof typeof colors]);
  expect(getBarColor({ amount, isIncome, isActive: false, theme: lightTheme })).not.toBe(color);
});

test('sections become one list, in which dividers have their own width', () => {
  const items = getListDataFromSections([
    { data: [{ key: 'jan', label: 'Jan' }] },
    { data: [] },
    { data: [{ key: 'dec', label: 'Dec' }] },
  ]);
  // The empty section adds no bar but doesn't swallow a divider, hence two in a row. The offset of
  // 'dec' is 24 at the start, one bar of 46 and two dividers of 25, which makes 120.
  expect(items.map(({ key }) => key)).toEqual(['jan', 'divider-0', 'divider-1', 'dec']);
  expect(getItemLayout(25)(items, 3)).toEqual({ index: 3, length: 46, offset: 24 + 46 + 25 + 25 });
});

describe('the spending line', () => {
  test.each([
    [0, undefined],
    [1, { index: 0, align: 'left', text: '$0.00' }],
    [16, { index: 15, align: 'center', text: '$15.00' }],
    [17, { index: 16, align: 'right', text: '$16.00' }],
  ])('after %d days it marks %j', (days, mark) => {
    // Each balance equals its index and the days to come are null, so the mark belongs at days -
    // 1. Its text changes sides after index 15.
    const data = Array.from({ length: 30 }, (_, index) => ({ balance: index < days ? index : null }));
    expect(getLatestPoint(data)).toEqual(mark);
  });

  test('a line ends with its last known day, and keeps to the plot', () => {
    const data = [{ balance: 0, previousBalance: 0 }, { balance: 50, previousBalance: 100 }, { previousBalance: 100 }];
    const lineOptions = [{ lineColor: 'gray' }, { lineColor: 'orange' }];
    const { lines, latest } = layOutSpending(
      { data, yDataKeys: ['previousBalance', 'balance'], lineOptions },
      254,
      144,
    );
    // The plot runs from x 36 to 236 and from y 118 up to 18, so a balance of 50 out of 100 lies
    // at y 68. The third row has no balance, which ends that line at x 136.
    expect(lines.map(({ linePath }) => linePath)).toEqual(['M36,118L136,18L236,18', 'M36,118L136,68']);
    expect(latest).toMatchObject({ x: 136, y: 68, text: '$50.00' });
  });

  test('long amounts widen the margin', () => {
    // `String` writes every digit, so the labels outgrow the 36 that a chart without data gets.
    expect([[], [{ previousBalance: 12_345_678 }]].map((data) => getLeftMargin(data, String))).toEqual([36, 54]);
  });
});

test('lines without a name are named after their keys', () => {
  const items = getLegendItemsForLines([
    ['previousBalance', { lineColor: 'red' }],
    ['real_estate', { lineColor: 'red' }],
    ['balance', { lineColor: 'red', legendName: 'This month' }],
  ]);
  expect(items.map(({ name }) => name)).toEqual(['Previous balance', 'Real estate', 'This month']);
});
