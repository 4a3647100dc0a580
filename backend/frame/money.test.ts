import { toCents } from './money.ts';

test.each([
  [19.99, 1999],
  [1.005, 101],
  [-1.005, -101],
  [0.1 + 0.2, 30],
  [-0.001, 0],
  [9_999_999_999.99, 999_999_999_999],
])('%d is %d cents', (amount, cents) => {
  expect(toCents(amount)).toBe(cents);
});

test.each([NaN, Infinity, -1e11])('%d is refused', (amount) => {
  expect(() => toCents(amount)).toThrow('too large');
});
