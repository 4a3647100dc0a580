/*
 * Sample pending streams, shared by the review screen's stories and tests.
 */
import type { Common_GetRecurringStreamsQuery } from '@common/generated/graphql';
import type { DeepPartial } from '@common/mocks/types';

type Item = DeepPartial<Common_GetRecurringStreamsQuery['recurringTransactionStreams'][number]>;

/**
 * Also the base of the second stream, which replaces just what makes it a bill. It has no
 * merchant, and it inherits the empty dayOfTheMonth, so its due date starts out following the
 * statement.
 */
const GYM = {
  id: 'gym',
  name: 'Ironwood Gym',
  logoUrl: null,
  reviewStatus: 'pending',
  recurringType: 'expense',
  frequency: 'monthly',
  amount: -64,
  baseDate: '2025-01-04',
  dayOfTheMonth: null,
  merchant: { id: 'm1' },
  creditReportLiabilityAccount: null,
} as const;

/** Two streams that wait for a review: regular charges, and the bill of a card. */
export const PENDING_STREAMS: Item[] = [
  { stream: GYM },
  {
    stream: {
      ...GYM,
      id: 'card',
      name: 'Travel Card',
      recurringType: 'credit_card',
      amount: null,
      merchant: null,
      creditReportLiabilityAccount: { id: 'l1', account: null, lastStatement: { dueDate: '2025-01-23' } },
    },
  },
];
