import type { Feature } from '../frame/feature.ts';
import { forwardingForm, forwardingRoute } from './forwarding.ts';
import { releaseReceipts } from './matches.ts';
import { followCreation, matchArrivals } from './matching.ts';
import { forgetUnstarted } from './receipts.ts';
import { followName, receiptReferences } from './references.ts';
import { resolvers } from './resolvers.ts';
import { addSampleReceipts } from './sample.ts';
import { scanReceipts } from './scanning.ts';
import { migrations } from './tables.ts';
import { deleteSender, deleteSendersOf } from './senders.ts';
import { uploadRoute } from './upload.ts';

/** Receipts that are read, itemised and matched to their transactions. */
export const receipts: Feature = {
  name: 'receipts',
  migrations,
  topics: {
    receipt: ['receipts'],
    receiptItem: ['receipts'],
    receiptSettings: ['receipts'],
    trustedSender: ['receipts'],
  },
  resolvers,
  takesBack: { createTrustedReceiptSender: deleteSender },
  routes: [uploadRoute, forwardingRoute],
  jobs: [scanReceipts, forgetUnstarted],
  flags: {
    'feat-email-forwarding': { treatment: 'on' },
    'feat-bulk-receipt-upload-mobile': { treatment: 'on' },
  },
  mailboxForm: forwardingForm,
  onMemberLeaving: deleteSendersOf,
  addSample: addSampleReceipts,
  references: receiptReferences,
  onMerchantRenamed: followName,
  onTransactionCreated: followCreation,
  async afterTransactionsAdded(scope, ids, cause) {
    // What is entered by hand may name its receipt, and parts of a split have none of their own.
    if (cause !== 'byHand') await matchArrivals(scope, ids);
  },
  async onTransactionsChanged(scope, ids, { pending, cents, date }) {
    if (pending === false || cents !== undefined || date) await matchArrivals(scope, ids);
  },
  beforeTransactionsDeleted: releaseReceipts,
};
