/*
 * Checks the pure helpers behind the investment screens: regrouping and sorting holdings, thinning
 * and pairing chart points, choosing benchmarks, pricing, ticker matching, masked number input and
 * asset classes. The regrouping tests share two aggregates, `fund` and `coin`, and the chart tests
 * share one list of points. The rest are tables of inputs and expected results, with no rendering
 * and no server.
 */
import { getAssetClass } from './allocation/allocation';
import {
  getHoldingSections,
  sortByNullablePath,
  sortHoldingsBySecurityType,
  transformHoldings,
  type Aggregate,
} from './holdings/holdings';
import { maskNumericValue } from './numericInput';
import { deduplicateBenchmarks, mapBenchmarkToOption } from './benchmarks';
import { historicalPerformanceQueryToLineChartDataAdapter as toChartData } from './performance/chartData';
import { getHoldingPricingInfo, getHoldingValue, isMatchingTicker } from './pricing';

describe('regrouping holdings', () => {
  const zenith = { id: 'z', name: 'Zenith' };
  // Ten shares worth 1000 make each share worth 100 at a cost of 50, so the expected amounts can
  // be read off the quantities. Holding `b` has an account without order or institution, which
  // sends it to the end by account and to the manual group by institution.
  const fund: Aggregate = {
    security: { id: 'fund', type: 'etf', typeDisplay: 'ETF' },
    quantity: 10,
    totalValue: 1000,
    costBasis: 500,
    holdings: [
      { id: 'a', quantity: 4, typeDisplay: 'Other', account: { order: 2, institution: zenith } },
      { id: 'b', quantity: 1, account: {} },
      { id: 'c', quantity: 5, account: { order: 1, institution: zenith } },
    ],
  };
  // Has neither a security nor an account, so the grouping key falls back to the ticker and the
  // type to the holding's own.
  const coin: Aggregate = {
    quantity: 2,
    totalValue: 80,
    costBasis: 60,
    holdings: [{ id: 'd', ticker: 'GLMR', type: 'cryptocurrency', typeDisplay: 'Cryptocurrency', quantity: 2 }],
  };

  // By institution, `a` and `c` merge to 9 of 10 shares: 900 in value, 450 in cost. "Manual
  // Holdings" sorts before "Zenith", which puts `b` and `d` first. The coin's cost becomes 0
  // wherever it is split, since crypto costs are dropped there, but stays 60 by security, where
  // aggregates pass through unchanged.
  test.each([
    // grouping, then of each entry: holdings, value, cost
    [
      'account',
      [
        ['c', 500, 250],
        ['a', 400, 200],
        ['b', 100, 50],
        ['d', 80, 0],
      ],
    ],
    [
      'institution',
      [
        ['b', 100, 50],
        ['d', 80, 0],
        ['a,c', 900, 450],
      ],
    ],
    [
      'security',
      [
        ['a,b,c', 1000, 500],
        ['d', 80, 60],
      ],
    ],
  ] as const)('by %s', (grouping, entries) => {
    const regrouped = transformHoldings([fund, coin], grouping);
    expect(
      regrouped.map(({ holdings, totalValue, costBasis }) => [
        holdings.map(({ id }) => id).join(),
        totalValue,
        costBasis,
      ]),
    ).toEqual(entries);
  });

  // The holding still claims 2 shares, so dividing by the aggregate's 0 would give Infinity
  // without the check in `getWeightedValue`.
  test('an aggregate of no shares is worth nothing in each account', () => {
    expect(transformHoldings([{ ...coin, quantity: 0 }], 'account')).toMatchObject([{ totalValue: 0 }]);
  });

  // The fund's security says "ETF" but its first holding says "Other", and the section follows the
  // holding. Sections keep the order of the display type table, so the coin leads although it was
  // passed second.
  test("sorting goes by the security's type, sections by the first holding's", () => {
    expect(sortHoldingsBySecurityType([coin, fund])).toEqual([fund, coin]);
    expect(getHoldingSections([fund, coin])).toEqual([
      { title: 'Cryptocurrency', aggregates: [coin] },
      { title: 'Other', aggregates: [fund] },
    ]);
  });

  // A `gain` of null must not throw on the way to `amount`; it counts as having no number.
  test('records without the value sort first', () => {
    const records = [{ gain: { amount: 5 } }, { gain: null }, { gain: { amount: -1 } }];
    const sorted = records.sort((one, other) => sortByNullablePath(['gain', 'amount'], one, other));
    expect(sorted.map(({ gain }) => gain?.amount)).toEqual([undefined, -1, 5]);
  });
});

describe('chart points', () => {
  // Positions in `DATE_RANGE_SHORTCUTS`, the form in which the filters hold a range.
  const [ONE_MONTH, ONE_YEAR] = [1, 5];
  // The first two days are the Saturday and Sunday that end ISO week 52 of 2024. The last two both
  // belong to week 1 of 2025, although 30 December is still in the old year, so grouping by
  // calendar year would split them.
  const points = ['2024-12-28', '2024-12-29', '2024-12-30', '2025-01-03'].map((date, index) => ({
    date,
    value: 100 + index,
    returnPercent: index,
  }));

  test('a year keeps the last point of each ISO week, also across New Year', () => {
    expect(toChartData(ONE_YEAR, points).map(({ date }) => date)).toEqual(['2024-12-29', '2025-01-03']);
    expect(toChartData(ONE_MONTH, points)).toEqual(points);
  });

  // The dates differ on purpose, as pairing ignores them. One benchmark point cuts four points
  // down to one, and a return of NaN becomes null.
  test('a benchmark is paired by position, as far as it goes', () => {
    expect(toChartData(ONE_MONTH, points, [{ date: '2020-01-01', value: 7, returnPercent: NaN }])).toEqual([
      { date: '2024-12-28', value: 100, returnPercent: 0, benchmarkValue: 7, benchmarkReturnPercent: null },
    ]);
  });
});

// The result follows a fixed preference, not the input: VTI wins over VTSAX, which comes earlier,
// and ORVX isn't offered.
test('each benchmark is offered once, under its preferred ticker', () => {
  const benchmarks = ['AGG', 'VTSAX', 'IVV', 'ORVX', 'VTI'].map((ticker) => ({ security: { id: ticker, ticker } }));
  expect(deduplicateBenchmarks(benchmarks).map(mapBenchmarkToOption)).toEqual([
    { value: 'IVV', label: 'S&P 500' },
    { value: 'VTI', label: 'US Stocks' },
    { value: 'AGG', label: 'US Bonds' },
  ]);
});

// A current price of 0 is a real price and must not fall through to a closing price. Between two
// closing prices the holding's own wins, and the security's steps in when there is no holding.
test.each([
  [{ closingPrice: 2 }, { currentPrice: 0, closingPrice: 3 }, 0],
  [{ closingPrice: 2 }, { closingPrice: 3 }, 2],
  [null, { closingPrice: 3 }, 3],
])('the price of holding %j of security %j is %d', (holding, security, price) => {
  expect(getHoldingPricingInfo(holding, security).price).toBe(price);
});

// A missing quantity counts as one share, a missing price makes the value 0, and a tiny remainder
// of a share is worth nothing.
test.each([
  [null, 5, 5],
  [2, null, 0],
  [0.0000001, 1, 0],
  [2.5, 4, 10],
])('%p shares at %p are worth %d', (quantity, price, value) => {
  expect(getHoldingValue(quantity, price)).toBe(value);
});

// Case doesn't matter, and a suffix after the dash is ignored when just one side has it. Two
// different suffixes don't match.
test.each([
  ['BRK', 'brk-b', true],
  ['BTC-USD', 'btc', true],
  ['BRK', 'BRKB', false],
  ['BRK-A', 'BRK-B', false],
])('%s matches %s: %p', (one, other, matches) => {
  expect(isMatchingTicker(one, other)).toBe(matches);
});

test.each([
  ['', 2, '0.00'],
  ['-123456', 2, '1,234.56'],
  ['1.5', 6, '0.000015'],
])('"%s" typed with %d decimals shows %s', (text, decimalPlaces, shown) => {
  expect(maskNumericValue(text, { decimalPlaces })).toBe(shown);
});

test.each([
  ['etf', null, 'Equity'],
  ['etf', 'Bonds', 'Bonds'],
  [null, '', 'Unclassified'],
])('type %p with class %p is "%s"', (type, given, assetClass) => {
  expect(getAssetClass(type, given)).toBe(assetClass);
});
