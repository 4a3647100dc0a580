/*
 * Holds the wording for recurring merchants, bill sync and the statements behind it. Nearly all of
 * it is fixed text that is read by key; one heading is a function, because it depends on how many
 * merchants a search added. Nothing here decides which text applies: the code that reads it picks
 * the empty state, toast or error entry.
 */
import { pluralize } from '@common/lib/pluralize';

/**
 * SEARCH covers one search from its running toast to its two outcomes, found and empty. Each
 * SPINWHEEL_ERRORS entry pairs a TITLE with a SUBTITLE, and the two belong together: the title
 * names the problem and only the subtitle says what to do. FRAUD asks for the flag to be removed
 * first, while MANUAL_REVIEW and GENERIC suggest another try later.
 */
export const RECURRING = {
  EMPTY_STATE_TITLE: 'Automatically identify and track your recurring transactions',
  EMPTY_ACCOUNTS_BUTTON_TEXT: 'Connect an account to get started',
  MARK_NOT_RECURRING_TOAST_TITLE: 'Marked merchant as not recurring',
  MARK_NOT_RECURRING_TOAST_SUBTITLE:
    'It will no longer show up on your recurring calendar and in the all merchants list',
  AMOUNT_ESTIMATE_TOOLTIP: 'This estimate is based on the most recent recurring transactions at this merchant',
  SEARCH: {
    EMPTY_TITLE: 'No recurring merchants found yet',
    EMPTY_SUBTITLE:
      'Quorvan will keep scanning for new recurring merchants with new transactions. You can also add more recurring merchants manually.',
    // The number and the noun take the same count, so 1 gives "1 recurring merchant added" and 3
    // gives "3 recurring merchants added". EMPTY_TITLE is the heading for a search without
    // results.
    FOUND_TITLE: (count: number) => `${count} recurring ${pluralize('merchant', count)} added`,
    FOUND_SUBTITLE:
      'All recurring merchants were added to the list and calendar. If any are missing you can add them manually.',
    TOAST_TITLE: 'Finding recurring merchants...',
    TOAST_SUBTITLE: 'This may take a few minutes. Feel free to leave this page and come back later.',
  },
  AWAITING_BALANCE: 'We will receive your next balance within 7 days of the statement issue date.',
  LIABILITY_ACCOUNT_SUBTITLE: 'Synced via credit report',
  LIABILITY_RECENT_BALANCES_HEADER: 'Recent Balances',
  LIABILITY_RECENT_BALANCES_EMPTY: 'There are no recent statements available for this account.',
  MERCHANT_TRANSACTIONS_EMPTY: 'There are no transactions yet for this merchant.',
  CREDIT_CARD_NO_CENTS: 'Note: We may not receive cent values for credit card statements.',
  RECURRING_ACCOUNT_TOOLTIP: 'Accounts synced with Spinwheel showing statement balances and due dates',
  RECURRING_MERCHANT_TOOLTIP: 'Recurring merchants',
  CREDIT_REPORT_STAND_IN: 'This credit report is a stand-in, made from your household’s own credit cards.',
  SPINWHEEL_ERRORS: {
    FRAUD: {
      TITLE: 'Fraudulent flag',
      SUBTITLE:
        'There seems to be a fraudulent flag on your Equifax credit report. In order to sync your bills with Quorvan, please remove your fraudulent flag by contacting Equifax.',
    },
    MANUAL_REVIEW: {
      TITLE: 'Manual Review Required',
      SUBTITLE:
        'Your credit report requires manual review by Equifax due to delivery issues or fraud alerts. This process may take some time to complete. You can try again later or contact Equifax directly for more information.',
    },
    GENERIC: {
      TITLE: 'Something went wrong',
      SUBTITLE:
        'There was an issue syncing with Spinwheel. Please try again later by clicking manage recurring in the recurring page.',
    },
  },
  NO_TRANSFER_IN_SUMMARY_DESCRIPTION: 'Does not include recurring transactions with transfer group categories',
  INCLUDES_SPINWHEEL_CREDIT_CARDS: 'Includes credit cards synced with Spinwheel',
  SUMMARY: {
    EMPTY_INCOME: 'Add recurring income',
    EMPTY_EXPENSES: 'Add recurring expenses',
    EMPTY_CREDIT_CARDS: 'Set up bill sync',
  },
};
