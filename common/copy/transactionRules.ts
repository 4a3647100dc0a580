/**
 * Holds the help text for rules that link transactions to a debt.
 */
export const TRANSACTION_RULES = {
  LINK_TO_PAYDOWN_BUDGET_HELP_TEXT: 'Matching transactions will count toward this debt’s payments in your budget.',
};
