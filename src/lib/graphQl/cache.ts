import { type Cache, type FieldPolicy, InMemoryCache, type Reference } from '@apollo/client';

import introspection from '@common/generated/possibleTypes';

import { objToKey } from './objToKey';

/**
 * For a field that `usePagedQuery` pages. Each page gets an entry of its own. Without a declared key, the cache would read all
 * the others again to write one.
 */
const pagedField: FieldPolicy = {
  keyArgs: (args, { variables }) => objToKey({ ...args, offset: variables?.offset as unknown }),
};

/** For a record that someone may delete: until a reload says who holds its place, nobody does. */
const deletableField: FieldPolicy = {
  read: (record: Reference | null | undefined, { canRead }) => (record && !canRead(record) ? null : record),
};
const OWNED = { ownedByUser: deletableField, businessEntity: deletableField };
const REVIEWED = { needsReviewByUser: deletableField, reviewedByUser: deletableField };

/** Answers that were asked ahead and stand in the cache, before the query that they are for has brought them again. */
export const answersInCache = new WeakSet<object>();

class AnswerCache extends InMemoryCache {
  /** Writing the same answer again would take a start as long as the first time, and undo what has come since. */
  override write(options: Cache.WriteOptions) {
    return answersInCache.has(options.result as object) ? undefined : super.write(options);
  }
}

export const createCache = () =>
  new AnswerCache({
    possibleTypes: introspection.possibleTypes,
    typePolicies: {
      Query: {
        fields: {
          allTransactions: pagedField,
          merchants: pagedField,
          retailSyncsWithTotal: pagedField,
          transactionRulePreview: pagedField,
        },
      },
      Account: { fields: OWNED },
      Transaction: { fields: { ...OWNED, ...REVIEWED } },
      BudgetMonthTotals: { keyFields: ['month'] },
      AccountType: { keyFields: ['name'] },
      AccountSubtype: { keyFields: ['name'] },
      GoalAccountCurrentContributionAmounts: { keyFields: ['goalId', 'account', ['id']] },
      // Its count is that of the block that names it.
      ReviewMerchant: { keyFields: false },
      // These have no id, and queries that select different parts of one must not replace each other.
      CategoryDeletionInfo: { merge: true },
      TransactionList: { merge: true },
      Portfolio: { merge: true },
      PortfolioPerformance: { merge: true },
    },
  });
