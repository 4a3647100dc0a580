/**
 * Holds the texts for an account's balance graph, for closing an account, for refreshing all
 * accounts and for choosing a data provider. What closing leads to is written once and used by
 * both versions of the closing text.
 */
const CLOSING_CONSEQUENCES = [
  'The balance will be $0 from the closing date on',
  'New transactions will no longer sync',
  'It will move to your hidden accounts and keep its history',
];

/**
 * `WHAT_WILL_CHANGE` copies the three shared lines and adds a fourth about savings goals. The
 * other version is the shared array itself, so callers must not change it in place.
 */
export const ACCOUNTS = {
  ACCOUNT_DETAIL_GRAPH_TITLE: 'Current balance',
  ACCOUNT_DETAIL_GRAPH_TITLE_SELECTED_DATE: 'Balance',
  CLOSE_ACCOUNT: {
    WHAT_WILL_CHANGE: [...CLOSING_CONSEQUENCES, 'Its money will no longer count toward your savings goals'],
    WHAT_WILL_CHANGE_PRE_SAVINGS_GOALS: CLOSING_CONSEQUENCES,
  },
  REFRESH_ALL_TOAST_TITLE: 'Refreshing your accounts',
  REFRESH_ALL_TOAST_SUBTITLE: 'This can take a few minutes. We’ll let you know when it’s done.',
  REFRESH_ALL_TOAST_BUTTON: 'Dismiss',
  REFRESH_ALL_FAILED_TOAST_TITLE: "We couldn't refresh your accounts",
  REFRESH_ALL_FAILED_TOAST_SUBTITLE: 'Please try again in a moment.',
  REFRESHED_ALL_ACCOUNTS_TOAST_TITLE: 'The refresh has finished',
  REFRESHED_ALL_ACCOUNTS_TOAST_SUBTITLE: 'Your latest balances and transactions are ready.',
  REFRESHED_ALL_ACCOUNTS_TOAST_CTA: 'Show latest',
  SELECT_DATA_PROVIDER: {
    TITLE: 'Choose how to connect',
    DESCRIPTION: "We work with several data providers. If one can't reach your institution, another often can.",
    // The name goes in as given, so an empty one would leave the title ending in "with".
    ISSUES_REPORTED_DEFAULT_TITLE: (institutionName: string) => `Issues reported with ${institutionName}`,
  },
};
