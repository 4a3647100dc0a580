import { sum } from 'es-toolkit';
import { shareOut } from './shares.ts';

test.each([
  // cents, amounts that it is shared out by, the shares
  [1000_50, [1, 1, 2], [250_00, 250_00, 500_50]],
  [100_00, [1, 1, 1], [33_00, 33_00, 34_00]],
  [280_25, [180_20, 100_05], [180_20, 100_05]],
  [10_00, [0, 0], [5_00, 5_00]],
  [60, [50, 0, 50], [60, 0, 0]],
  [3142_00, [815_00, 756_00], [1630_00, 1512_00]],
  [-90_10, [3000, -500, 6000], [-30_00, 0, -60_10]],
])('%d cents shared out by %j are %j', (cents, amounts, expected) => {
  const shares = shareOut(cents, amounts);
  expect(shares.map((share) => share + 0)).toEqual(expected);
  expect(sum(shares)).toBe(cents);
});
