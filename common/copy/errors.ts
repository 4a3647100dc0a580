/**
 * Titles and messages for failures to load. A title says only that something failed, while the
 * message below it names what could not be loaded.
 */
export const ERROR_TITLES = {
  DEFAULT: 'Something went wrong',
  OOPS_SOMETHING_WENT_WRONG: 'Oops! Something went wrong',
};

/**
 * Keyed by the part of the app that failed, with DEFAULT for a place that has no entry of its own.
 * The messages speak of loading, so they do not suit a write that failed. SAVINGS_GOALS is for the
 * whole list and GOAL_DETAIL for a single goal.
 */
export const ERROR_MESSAGES = {
  DEFAULT: "We couldn't load this right now. Please try again in a moment.",
  ACCOUNTS: "We couldn't load your accounts. Please try again in a moment.",
  BUDGET: "We couldn't load your budget. Please try again in a moment.",
  BUSINESSES: "We couldn't load your businesses. Please try again in a moment.",
  CASH_FLOW: "We couldn't load your cash flow. Please try again in a moment.",
  CREDIT_SCORE: "We couldn't load your credit score. Please try again in a moment.",
  INVESTMENTS: "We couldn't load your investments. Please try again in a moment.",
  RECURRING: "We couldn't load your recurring transactions. Please try again in a moment.",
  SAVINGS_GOALS: "We couldn't load your savings goals. Please try again in a moment.",
  REVIEW: "We couldn't load your review. Please try again in a moment.",
  SPENDING: "We couldn't load your spending. Please try again in a moment.",
  GOAL_DETAIL: "We couldn't load this goal. Please try again in a moment.",
  TRANSACTIONS: "We couldn't load your transactions. Please try again in a moment.",
};
