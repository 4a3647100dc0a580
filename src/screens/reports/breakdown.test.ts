/*
 * Checks how the rows of a report become entries of one side of the cash flow, and how an entry
 * becomes a filter for transactions. The rows are plain objects with little more than the fields
 * that the functions read.
 */
import { byCategoryAsEntries, byMerchantAsEntries, getEntryFilters } from './breakdown';

const category = (id: string, type: 'income' | 'expense' | 'transfer', sum: number) => ({
  groupBy: { category: { id, name: id, icon: '🍎', group: { type } } },
  summary: { sum },
});

test('a side holds its own categories, in its own direction, without those that come to nothing', () => {
  const rows = [
    category('Salary', 'income', 5000),
    category('Clothes', 'expense', 20),
    category('Food', 'expense', -300),
    category('Gifts', 'expense', 0),
    category('Card payment', 'transfer', -900),
  ];
  const read = (type: 'income' | 'expense') =>
    byCategoryAsEntries(rows, type).map((entry) => [entry.name, entry.type, entry.value]);

  expect(read('income')).toEqual([['Salary', 'income', 5000]]);
  // An expense's sign is turned round: -300 becomes 300, and 20 of refunds becomes -20. Gifts drop
  // out with a sum of 0, and the transfer belongs to neither side.
  expect(read('expense')).toEqual([
    ['Clothes', 'expense', -20],
    ['Food', 'expense', 300],
  ]);
});

test('a merchant can stand on both sides', () => {
  const rows = [
    { groupBy: { merchant: { id: '1', name: 'Market' } }, summary: { sumIncome: 40, sumExpense: -75 } },
    { groupBy: { merchant: null }, summary: { sumIncome: 1, sumExpense: -1 } },
  ];
  // The row without a merchant has sums for both sides, yet adds no entry to either.
  expect(byMerchantAsEntries(rows, 'income').map(({ value }) => value)).toEqual([40]);
  expect(byMerchantAsEntries(rows, 'expense').map(({ value }) => value)).toEqual([75]);
});

// What counts is how many of the three sums are there. With one, the merchant's id is enough; with
// two, the filter must name the side too, or the 900 of transfers would be listed with the 75
// spent.
test.each([
  ['only spends at', { sumExpense: -75 }, undefined],
  ['also gets income from', { sumExpense: -75, sumIncome: 40 }, 'expense'],
  ['also pays a card at', { sumExpense: -75, sumTransfer: 900 }, 'expense'],
])('of a merchant that the household %s, an expense counts the expenses', (_case, summary, categoryType) => {
  const rows = [{ groupBy: { merchant: { id: '1', name: 'Market' } }, summary }];
  const [entry] = byMerchantAsEntries(rows, 'expense');
  expect(entry && getEntryFilters({ accounts: ['9'] }, 'merchant', entry)).toEqual({
    accounts: ['9'],
    merchants: ['1'],
    ...(categoryType && { categoryType }),
  });
});
