/*
 * Holds the wording for deleting transactions, balance snapshots and credit data. The messages
 * with a count follow one deletion from button to confirmation to success, and share two helpers
 * so that number, noun and verb agree at each step.
 */
import type { Maybe } from '@common/lib/guards';
import { pluralize } from '@common/lib/pluralize';
import { countTransactions } from './transactions';

/**
 * Both words take the same count, giving "This transaction" for 1 and "These transactions" for 2.
 * The capital letter means that it can only open a sentence.
 */
const theseTransactions = (count: number) => `${pluralize('This', count)} ${pluralize('transaction', count)}`;

export const SETTINGS_DATA = {
  FIELDS: {
    DATE: { LABEL: 'Delete transactions before...', PLACEHOLDER: 'Select a date...' },
    INCLUDE_SYNCED: { LABEL: 'Include synced transactions' },
    INCLUDE_MANUAL: { LABEL: 'Include manually added transactions' },
    INCLUDE_UPLOADED: { LABEL: 'Include transactions uploaded via CSV' },
  },
  BUTTONS: {
    CANCEL: 'Cancel',
    DELETE: 'Delete',
    // A count that is null, undefined or 0 is falsy and gives the label without a number, so the
    // button never reads "Delete 0 transactions". A count of 3 gives "Delete 3 transactions".
    SUBMIT: (count?: Maybe<number>) =>
      count ? `Delete ${count} ${pluralize('transaction', count)}` : 'Delete transactions',
  },
  ERRORS: { DEFAULT: "We couldn't delete the transactions history. Please try again or report this issue." },
  CONFIRMATION_MESSAGE: {
    TITLE: (count: number) => `Are you sure you want to delete ${countTransactions(count)}?`,
    MESSAGE: (count: number) =>
      `${theseTransactions(count)} will be permanently removed from Quorvan, and this action cannot be undone.`,
  },
  SUCCESS_MESSAGE: {
    TITLE: (count: number) => `Successfully deleted ${countTransactions(count)}`,
    // The verb needs the count as well: "This transaction has" for 1, but "These transactions
    // have" for 2.
    MESSAGE: (count: number) => `${theseTransactions(count)} ${pluralize('has', count)} been permanently removed.`,
  },
  REMOVE_CREDIT_DATA_ACCESS: {
    TITLE: 'Remove credit data access',
    DISCLAIMER:
      'You will remove all credit data currently connected with your account through Spinwheel, including statement balances and credit scores.',
    CONFIRMATION: 'Are you sure you want to remove credit data access?',
    BUTTON: 'Remove access',
  },
  DELETE_TRANSACTION_HISTORY: {
    CONFIRMATION: {
      TITLE: 'Delete transaction history in synced accounts',
      TYPE_TO_CONFIRM: 'Delete transactions for all synced accounts',
    },
  },
  DELETE_SYNCED_SNAPSHOTS: {
    CONFIRMATION: {
      TITLE: 'Delete synced account balance snapshots',
      TYPE_TO_CONFIRM: 'Delete all synced account balance snapshots',
    },
  },
};
