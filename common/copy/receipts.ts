/*
 * Supplies the fixed texts about receipts and builds the notice for one in another currency. That
 * builder puts the currency sentence first and adds the advice to choose a transaction only while
 * the receipt is unmatched. Both parts are joined with one space, so a matched receipt gets a
 * single sentence without a trailing blank.
 */
import { nameCurrency } from '@common/rules/receipts';

/**
 * PENDING and WAITING are separate entries with separate labels, so neither can be used in place
 * of the other.
 */
export const RECEIPT_STATUS = {
  SCANNING: 'Scanning in background...',
  FAILED: 'Unable to scan',
  MATCHED: 'Match found',
  CREATED: 'Manual transaction created',
  PENDING: 'Pending',
  WAITING: 'Waiting for match',
  UNMATCHED: 'No match',
  UNKNOWN: 'Unknown',
};

/** Of a receipt that isn't in dollars. */
export const describeForeignReceipt = (currency: string, isMatched: boolean) =>
  [
    `These amounts are in ${nameCurrency(currency)}, and are never converted.`,
    ...(isMatched ? [] : ['Your bank has the purchase in dollars, so choose its transaction yourself.']),
  ].join(' ');

export const RECEIPTS = {
  LIST_HINT: 'Scan a receipt and we’ll find the match, or keep searching as new transactions sync.',
  EMPTY_TITLE: 'Turn receipts into insights',
  EMPTY_TEXT:
    'Quorvan scans your receipt, finds the purchase, and adds item details automatically—no manual entry required.',
  UNREADABLE_HINT: 'Poor lighting, wrinkled paper, and smudges on camera lens can cause text to be unreadable.',
  SECOND_HINT: 'This picture seems to show a second receipt. Add that one with a picture of its own.',
  COPY: 'Looks like a receipt that is matched already',
  SECOND: "Shows a second receipt, which wasn't read",
  CHECK_TOTAL: 'Check the total',
  FORWARDING_NEWS: 'You can now forward receipt emails to Quorvan! Check it out.',
};
