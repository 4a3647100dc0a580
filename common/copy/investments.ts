/**
 * Texts for investments: empty states for the page and its table, and a tooltip on gains.
 */
export const INVESTMENTS_EMPTY_STATE_TITLE_NEW =
  'Analyze your portfolio performance across all of your accounts and holdings';

export const INVESTMENTS_EMPTY_STATE_TITLE = 'See all of your investments in one place';

/**
 * Asks for an account, from which the holdings then follow.
 */
export const INVESTMENTS_TABLE_EMPTY_STATE = {
  TITLE: 'No holdings yet',
  SUBTITLE: 'Add an investment account to see its holdings here.',
  BUTTON_TITLE: 'Add an account',
};

/**
 * Has the same keys as INVESTMENTS_TABLE_EMPTY_STATE, so either can be passed to one component,
 * but its button offers a holding instead of an account.
 */
export const INVESTMENTS_TABLE_EMPTY_STATE_NEW = {
  TITLE: 'No holdings yet',
  SUBTITLE: 'Add your holdings to follow how they perform.',
  BUTTON_TITLE: 'Add a holding',
};

export const INVESTMENTS = {
  UNREALIZED_GAINS_AND_LOSSES_TOOLTIP:
    'The difference between what your holdings are worth today and what you paid for them.',
};
