type WithCategory = { id: string; category?: { id: string; systemCategory?: string | null } | null };

/** The answer that `updateTransaction` is expected to give, for a document that selects the given fields. */
export function updateTransactionOptimisticResponse<Transaction extends WithCategory>(transaction: Transaction) {
  const { category } = transaction;
  return {
    __typename: 'Mutation' as const,
    updateTransaction: {
      __typename: 'UpdateTransactionMutation' as const,
      transaction: category
        ? { ...transaction, category: { ...category, systemCategory: category.systemCategory ?? null } }
        : transaction,
      errors: null,
    },
  };
}
