import { type FieldPolicy, InMemoryCache } from '@apollo/client';

import introspection from '@common/generated/possibleTypes';

import { objToKey } from './objToKey';

/**
 * For a field that `usePagedQuery` pages. Each page gets an entry of its own, and since the key is
 * declared, writing one no longer makes the cache read all the others again.
 */
const pagedField: FieldPolicy = {
  keyArgs: (args, { variables }) => objToKey({ ...args, offset: variables?.offset as unknown }),
};

export const createCache = () =>
  new InMemoryCache({
    possibleTypes: introspection.possibleTypes,
    typePolicies: {
      Query: { fields: { allTransactions: pagedField, merchants: pagedField } },
      BudgetMonthTotals: { keyFields: ['month'] },
      AccountType: { keyFields: ['name'] },
      AccountSubtype: { keyFields: ['name'] },
      // These have no id, and queries that select different parts of one must not replace each other.
      TransactionList: { merge: true },
      Portfolio: { merge: true },
      PortfolioPerformance: { merge: true },
    },
  });
