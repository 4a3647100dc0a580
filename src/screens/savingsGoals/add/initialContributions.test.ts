/*
 * Checks which shares are sent, and in which order, when the entered ones are compared with the
 * stored ones.
 */
import { getChangedContributions, type Shares } from './initialContributions';

const share = (amount: number) => ({ amount, useEntireBalance: false });
/**
 * The amount is 0 because a share of the whole balance is kept without a figure.
 */
const WHOLE = { amount: 0, useEntireBalance: true };

test.each<[string, Shares, Shares, object[]]>([
  // stored, entered, sent
  ['a new amount', { a: share(0) }, { a: share(50) }, [{ accountId: 'a', ...share(50) }]],
  ['an account that came since', {}, { a: share(0) }, []],
  ['going back and forth', { a: share(50), b: WHOLE }, { a: share(50), b: WHOLE }, []],
  ['the whole balance in place of an amount', { a: share(50) }, { a: WHOLE }, [{ accountId: 'a', ...WHOLE }]],
  [
    'an account in place of another',
    { a: share(0), b: WHOLE },
    { a: share(20), b: share(0) },
    [
      { accountId: 'b', ...share(0) },
      { accountId: 'a', ...share(20) },
    ],
  ],
])('%s', (_, stored, entered, sent) => {
  // The order counts in this comparison. In the last case b is sent before a, although a was
  // entered first, because b gives up its share.
  expect(getChangedContributions(entered, stored)).toEqual(sent);
});
