import { workOutWallet } from './dailyBalances.ts';

test.each([
  // What came and went each day, and the balances since the day before. The last one was told when the wallet was linked.
  ['pays by a bank', [-50, -20, 0, -30], [0, 0, 0, 0, 0]],
  ['pays a part by a bank', [30, 0, -50, 20, -5], [15, 45, 45, 0, 20, 15]],
  ['passes on what it gets', [80, 40, -90], [0, 80, 120, 30]],
  ['pays from what it has', [-25, 0, -10], [95, 70, 70, 60]],
  ['pays out what it doesn’t list', [50, 0, 50], [0, 0, 0, 0]],
  ['owes when it is linked', [-20, -45], [0, 0, -45]],
])('a wallet that %s', (_, moved, balances) => {
  const moves = [...moved, -40].map((cents, index) => ({ day: index + 1, cents, toldBefore: null }));
  const linked = { day: moved.length, cents: balances.at(-1)! };
  expect(workOutWallet(linked, moves.reverse())).toEqual({ firstDay: 0, dailyCents: balances });
});
