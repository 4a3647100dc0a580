/** What a saved report's filters say under the same names as those of a query. */
export const SAVED_FILTER_KEYS = [
  'absAmountGte',
  'absAmountLte',
  'categoryType',
  'creditsOnly',
  'debitsOnly',
  'endDate',
  'hasAttachments',
  'hasNotes',
  'importedFromMint',
  'isFlexSpending',
  'isInvestmentAccount',
  'isPending',
  'isRecurring',
  'isSplit',
  'isUncategorized',
  'isUntagged',
  'needsReview',
  'needsReviewUnassigned',
  'startDate',
  'syncedFromInstitution',
] as const;

/** A saved report's `hiddenFromReports` for each choice of transactions. */
export const HIDDEN_FROM_REPORTS = {
  all_transactions: null,
  hidden_transactions_only: true,
  non_hidden_transactions_only: false,
} as const;
