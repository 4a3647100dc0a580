/*
 * Checks how a write's variables become a short subject for people, using names and dates of
 * records in the cache. An id that leads to nothing nameable gives undefined.
 */
import { createCache } from './cache';
import { describeWrite } from './describeWrite';

/**
 * `restore` takes records in the cache's own form, under type and id, with `__ref` for links
 * between them. The stream and the first account share a name on purpose of the cases below.
 */
const cache = createCache().restore({
  'Category:11': { __typename: 'Category', id: '11', name: 'Groceries' },
  'Category:12': { __typename: 'Category', id: '12', name: 'Travel' },
  'Merchant:21': { __typename: 'Merchant', id: '21', name: 'Aspen' },
  'Transaction:31': {
    __typename: 'Transaction',
    id: '31',
    date: '2026-05-03',
    merchant: { __ref: 'Merchant:21' },
    category: { __ref: 'Category:11' },
  },
  'RecurringTransactionStream:51': { __typename: 'RecurringTransactionStream', id: '51', name: 'Travel Card' },
  'Account:61': { __typename: 'Account', id: '61', displayName: 'Travel Card' },
  'Account:62': { __typename: 'Account', id: '62', displayName: 'Wallet' },
  'TransactionRuleV2:41': { __typename: 'TransactionRuleV2', id: '41' },
});

// A start date gives a month, a transaction's own date a day. Two records called "Travel Card" are
// named once, and rule 41 is found but has no name.
test.each([
  [{ input: { categoryId: '11', amount: 5, startDate: '2026-05-01' } }, 'Groceries, May 2026'],
  [{ input: { fromCategoryId: '11', toCategoryId: '12', startDate: '2026-05-01' } }, 'Groceries, Travel, May 2026'],
  // What it is changed to isn't what it is about.
  [{ input: { id: '31', categoryId: '12' } }, 'Aspen, May 3'],
  [{ id: '11', moveToCategoryId: '12' }, 'Groceries'],
  [{ input: { merchantName: 'Corner Shop', categoryId: '11' } }, 'Corner Shop'],
  [{ input: { merchantId: '21', name: 'Birch' } }, 'Aspen'],
  [{ input: { streamId: '51', accountId: '61' } }, 'Travel Card'],
  [{ input: { fromAccountId: '61', toAccountId: '62' } }, 'Travel Card, Wallet'],
  [{ id: '41' }, undefined],
  [{ id: 'gone' }, undefined],
  [{}, undefined],
])('a write of %j is about %j', (variables, subject) => {
  expect(describeWrite(cache, variables)).toBe(subject);
});
