/*
 * Pins down the text and the rounding of the money helpers, mostly through tables of input and
 * exact result. Many rows sit on an edge: half cents, amounts that round to zero, and values just
 * below the next unit.
 */
import * as money from './money';

// 1.005 is stored slightly below its written value, so toFixed gives "1.00" here, while
// roundToNearestCent below gives 1.01. A decimal count of -1 is read as 1.
test.each([
  [1234.567, {}, '$1,234.57'],
  [-1234.5, {}, '-$1,234.50'],
  [1234.5, { showPlus: true }, '+$1,234.50'],
  [0, { showPlus: true }, '$0.00'],
  [-50, { invertNegative: true }, '+$50.00'],
  [-50, { showMinus: false, invertNegative: true }, '$50.00'],
  [1234567.891, { decimalCount: 0 }, '$1,234,568'],
  [12.5, { decimalCount: -1 }, '$12.5'],
  [1234.5678, { decimalCount: 4 }, '$1,234.5678'],
  [1.005, {}, '$1.00'],
  [-0.004, {}, '-$0.00'],
  [undefined, {}, '$0.00'],
])('formatMoney(%p, %j) is %s', (amount, options, text) => {
  expect(money.formatMoney(amount, options)).toBe(text);
});

// 0.3 - 0.1 - 0.2 leaves a tiny negative number, which has to lose its minus sign by being rounded
// before it is formatted. The literal types from "as const" let each name index the module.
test.each([
  ['formatCurrency', -1234.5, '-$1,234.50'],
  ['formatCurrency', 0.3 - 0.1 - 0.2, '$0.00'],
  ['formatCurrency', null, '$0.00'],
  ['formatCurrencyNoCents', -2.5, '-$3'],
  ['formatCurrencyNoCents', -0.4, '$0'],
  ['formatCurrencyCentsOptional', 11.999, '$12'],
  ['formatCurrencyCentsOptional', 12.5, '$12.50'],
  ['formatCurrencyWithPlusForIncome', 12, '+$12.00'],
  ['formatCurrencyThousandsDecimal', 950, '$950'],
  ['formatCurrencyThousandsDecimal', 999.6, '$1K'],
  ['formatCurrencyThousandsDecimal', 1240, '$1.2K'],
  ['formatCurrencyThousandsDecimal', 999_960, '$1M'],
  ['formatCurrencyThousandsDecimal', -2_500_000, '-$2.5M'],
  ['formatCurrencyMaybeThousands', 9999, '$9,999'],
  ['formatCurrencyMaybeThousands', 100_040, '$100K'],
  ['formatCurrencyForYAxis', 2.5, '$2.50'],
  ['getTransactionDisplayAmount', -8, '$8.00'],
  ['getTransactionDisplayAmount', 8, '+$8.00'],
] as const)('%s(%p) is %s', (name, amount, text) => {
  expect(money[name](amount)).toBe(text);
});

// USDC has four letters and so fails the three-letter pattern, which puts it after the number.
test.each([
  ['EUR', '€1,200.00'],
  ['USDC', '1,200.00 USDC'],
  ['XXX', '1,200.00'],
  [null, '$1,200.00'],
])('1200 in %s is %s', (code, text) => {
  expect(money.formatCurrencyWithCode(1200, code)).toBe(text);
});

test.each([
  ['$1,234.50', 1234.5],
  ['-$1,234.50', -1234.5],
  ['$-3', -3],
  ['+$.5', 0.5],
  ['-$0.00', 0],
  ['', 0],
])('parseCurrency(%j) is %d', (text, amount) => {
  // toBe tells -0 from 0, so "-$0.00" has to come out as plain 0.
  expect(money.parseCurrency(text)).toBe(amount);
});

// Up means towards positive infinity, so -1.005 goes to -1. The 1.1 row guards against 1.1 * 100
// being 110.00000000000001, which a bare ceiling would lift to 1.11.
test.each([
  // amount, nearest, up
  [1.005, 1.01, 1.01],
  [-1.005, -1.01, -1],
  [1.1, 1.1, 1.1],
  [3.331, 3.33, 3.34],
  [-0.001, 0, 0],
])('%d rounds to %d, and up to %d', (amount, nearest, up) => {
  expect([money.roundToNearestCent(amount), money.roundUpToNearestCent(amount)]).toEqual([nearest, up]);
});

test('a sum is exact to the cent', () => {
  expect(money.sumCurrencyAmounts([0.1, 0.2, null])).toBe(0.3);
});
