import { toCents } from './money.ts';

test.each([NaN, Infinity, -1e11])('%d is refused', (amount) => {
  expect(() => toCents(amount)).toThrow('too large');
});
