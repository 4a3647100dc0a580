/*
 * Turns one due date into a short label and a badge colour. getItemStatus tries its cases from
 * most to least certain and returns at the first that fits, so their order decides the result. The
 * table of payment statuses is exported as well, so that a statement's own badge can use the same
 * words.
 */
import type { QelBadgeColor } from '@/components/qel/QelBadge';
import { LiabilityStatementPaymentStatus } from '@common/generated/graphql';
import { formatNextPaymentDateWithDaysAgo } from '@common/lib/recurring/dateTexts';
import type { Maybe } from '@common/lib/guards';

interface Occurrence {
  amount?: Maybe<number>;
  date?: Maybe<string>;
  isPast?: boolean;
  isMissed?: boolean;
  isCompleted?: boolean;
  paymentStatus?: Maybe<LiabilityStatementPaymentStatus>;
}

interface ItemStatus {
  label: string;
  color: QelBadgeColor;
}

/**
 * Keyed by the whole enum, so a payment status added to the schema fails to compile here until it
 * has a label.
 */
export const PAYMENT_STATUSES: Record<LiabilityStatementPaymentStatus, ItemStatus> = {
  [LiabilityStatementPaymentStatus.PAID]: { label: 'Paid', color: 'green' },
  [LiabilityStatementPaymentStatus.PARTIALLY_PAID]: { label: 'Partly paid', color: 'yellow' },
  [LiabilityStatementPaymentStatus.UNPAID]: { label: 'Unpaid', color: 'red' },
};

/** How it stands with one due date, in a word or two. An open one tells how far off it is. */
export function getItemStatus(item: Occurrence): ItemStatus | undefined {
  const { paymentStatus, isPast } = item;
  // A missing amount counts as 0 and so reads Paid; 5 reads Received and -5 reads Paid.
  if (item.isCompleted) return { label: (item.amount ?? 0) > 0 ? 'Received' : 'Paid', color: 'green' };
  // Part payment is worth telling before the due date too, so it comes ahead of the isPast check.
  if (paymentStatus === LiabilityStatementPaymentStatus.PARTIALLY_PAID) return PAYMENT_STATUSES[paymentStatus];
  // Must precede the isMissed check: a past item that is both missed and UNPAID reads Unpaid.
  // Before its date, an UNPAID one falls through to the day count.
  if (paymentStatus && isPast) return PAYMENT_STATUSES[paymentStatus];
  if (item.isMissed) return { label: 'Missed', color: 'red' };
  // Without a label from the date there is no status at all, and the caller gets undefined.
  const label = formatNextPaymentDateWithDaysAgo(item.date)?.daysUntilNextPaymentLabel;
  return label ? { label, color: 'gray-secondary' } : undefined;
}
