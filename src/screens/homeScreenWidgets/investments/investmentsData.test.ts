/*
 * Checks which benchmark's figures the widget data carries for a given choice, and that missing
 * figures come out as 0. Small builders make the query answer, so each row states only the
 * benchmarks, the choice and the expected numbers.
 */
import { getBenchmark, processInvestmentsData } from './investmentsData';

/**
 * The last point is ten times the day's change, so VTI at 2 must give 2 and 20.
 */
const benchmark = (ticker: string, percent: number) => ({
  security: { id: ticker, ticker, oneDayChangePercent: percent },
  historicalChart: [{ returnPercent: 0 }, { returnPercent: 10 * percent }],
});
const answerWith = (benchmarks: ReturnType<typeof benchmark>[], historicalChart = [{ returnPercent: 4 }]) => {
  const performance = { oneDayChangePercent: 1, historicalChart, benchmarks };
  return { allTime: { performance }, last30Days: { performance } };
};
/**
 * The default is second here, so picking the first by mistake would fail.
 */
const both = [benchmark('VTI', 2), benchmark('^GSPC', 3)];

test.each([
  // the benchmarks, the choice; today and in 30 days
  [both, 'VTI', 2, 20],
  [both, undefined, 3, 30],
  [both.slice(0, 1), undefined, 2, 20],
  // Never another one's figures.
  [both, 'AGG', 0, 0],
  [[], undefined, 0, 0],
])('%#: the figures of %s', (benchmarks, ticker, today, past30Days) => {
  expect(processInvestmentsData(answerWith(benchmarks), ticker)).toEqual({
    portfolioTodayChange: 1,
    portfolio30DayChange: 4,
    benchmarkTodayChange: today,
    benchmark30DayChange: past30Days,
  });
});

test('a portfolio without a history has not changed', () => {
  expect(processInvestmentsData(answerWith([], []))).toMatchObject({ portfolio30DayChange: 0 });
  expect(getBenchmark([])).toBeUndefined();
});
