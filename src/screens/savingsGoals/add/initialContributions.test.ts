import { getChangedContributions, type InitialContribution } from './initialContributions';

const of = (accountId: string, amount: number, useEntireBalance = false): InitialContribution => ({
  accountId,
  amount,
  useEntireBalance,
});

test.each([
  // saved, entered, sent
  ['a new amount', [], [of('a', 50)], [of('a', 50)]],
  ['an account without an amount', [], [of('a', 0)], []],
  ['going back and forth', [of('a', 50), of('b', 9, true)], [of('a', 50), of('b', 0, true)], []],
  ['an emptied amount', [of('a', 50)], [of('a', 0)], [of('a', 0)]],
  ['an account taken out', [of('a', 50), of('b', 20, true)], [of('a', 50)], [of('b', 0)]],
  ['the whole balance in place of an amount', [of('a', 50)], [of('a', 50, true)], [of('a', 50, true)]],
])('%s', (_, saved, entered, sent) => {
  expect(getChangedContributions(saved, entered)).toEqual(sent);
});
