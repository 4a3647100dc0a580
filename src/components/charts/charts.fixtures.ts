/*
 * Builds the sample rows that charts can be shown with: daily balances and spending, and monthly
 * spending and net worth. Dates count back from fixed days and the noise comes from generators
 * with fixed seeds, so that the data doesn't depend on the day it is made. The values share these
 * generators in order, so adding or moving a draw changes the numbers after it.
 */
import { parseISODate, toISODate } from '@common/lib/dates';
import { noisySeries, seededRandom } from '@common/lib/random';

const daysBefore = (date: string, days: number) => toISODate(parseISODate(date).minus({ days }));
const monthsBefore = (date: string, months: number) => toISODate(parseISODate(date).minus({ months }));
const noise = (random: () => number, spread: number) => (random() - 0.5) * spread;

/**
 * Adds up the steps and rounds only what it returns, so rounding errors don't pile up. The start
 * itself is left out: from 5030 with a first step of 16, the first value is 5046.
 */
function walk(start: number, count: number, getStep: (index: number) => number) {
  let level = start;
  return Array.from({ length: count }, (_, index) => Math.round((level += getStep(index))));
}

/**
 * The last balance falls on `lastDate`: 90 of them up to 31 March begin on 1 January. Forecasts
 * are matched by index, so both lists need the same length.
 */
const toBalanceRows = (lastDate: string, balances: number[], forecasts: number[]) =>
  balances.map((balance, index) => ({
    date: daysBefore(lastDate, balances.length - 1 - index),
    balance,
    forecast: forecasts[index],
  }));

const [balanceRandom, forecastRandom] = [seededRandom(90210), seededRandom(90211)];
export const dailyBalances = toBalanceRows(
  '2026-03-31',
  walk(6000, 90, () => 18 + noise(balanceRandom, 220)),
  walk(6300, 90, () => 22 + noise(forecastRandom, 180)),
);

/** So close together that they read alike in thousands. */
export const narrowBalances = toBalanceRows(
  '2026-03-01',
  walk(5030, 12, (index) => 25 + ((index * 7) % 19) - 9),
  walk(5075, 12, (index) => 24 + ((index * 13) % 9) - 4),
);

export const dailySpending = noisySeries(30, 525252, (index, random) => ({
  balance: 100 + 35 * index + noise(random, 160),
  previousBalance: 80 + 30 * index + noise(random, 120),
}));

export const monthlySpending = noisySeries(6, 606060, (index, random) => ({
  month: monthsBefore('2026-03-01', 5 - index),
  groceries: Math.round(320 + 18 * index + noise(random, 70)),
  dining: Math.round(180 + 12 * index + noise(random, 50)),
  shopping: Math.round(110 + 8 * index + noise(random, 40)),
}));

const driftRandom = seededRandom(424242);
/**
 * Each step is at most 4500 either way and adds to the ones before, which lets the brokerage
 * balance wander rather than jitter around its trend.
 */
const drifts = walk(0, 12, () => noise(driftRandom, 9000));
export const monthlyNetWorth = noisySeries(12, 31337, (index, random) => {
  const balances = {
    depository: Math.round(38_000 + 500 * index + noise(random, 8000)),
    brokerage: Math.round(205_000 + 2200 * index + (drifts[index] ?? 0) + noise(random, 28_000)),
    real_estate: Math.round(445_000 + 1300 * index + noise(random, 4800)),
    vehicle: Math.round(31_000 * 0.99 ** index + noise(random, 2400)),
    credit: -Math.round(6500 + noise(random, 7200)),
    loan: -Math.round(388_000 - 900 * index + noise(random, 4000)),
  };
  // Debts are already negative, so a plain sum gives the net. It is taken before the month joins
  // the row.
  const net = Object.values(balances).reduce((total, balance) => total + balance);
  return { month: monthsBefore('2026-03-01', 11 - index).slice(0, 7), ...balances, net };
});
