import { sum } from 'es-toolkit';

/**
 * Shares out an amount by weights, in whole dollars but for the rest, which goes to the largest: `shareOut(1000_50, [1, 1, 2])`
 * is `[250_00, 250_00, 500_50]`. Where the weights are amounts that add up to it, each gets its own.
 */
export function shareOut(cents: number, amounts: number[]) {
  if (sum(amounts) === cents) return amounts;
  const positive = amounts.map((amount) => Math.max(0, amount));
  const weights = sum(positive) > 0 ? positive : amounts.map(() => 1);
  const total = sum(weights);

  // Rounding the running sum keeps the last from paying for what all the others were rounded by.
  let passed = 0;
  let given = 0;
  const shares = weights.map((weight) => {
    passed += weight;
    const share = 100 * Math.trunc((cents * passed) / total / 100) - given;
    given += share;
    return share;
  });
  const largest = weights.indexOf(Math.max(...weights));
  return shares.map((share, index) => (index === largest ? share + cents - given : share));
}
