import type { Common_GetRecurringStreamsQuery, ReviewRecurringStreamInput } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { USE_STATEMENT_DUE_DATE_VALUE } from '@common/rules/recurring';
import { getAmountWithSign, getInitialType } from '@common/lib/recurring/streams';

export type ReviewedStream = Common_GetRecurringStreamsQuery['recurringTransactionStreams'][number]['stream'];

/** What a card lets a person correct before the decision. */
export type ReviewValues = {
  accountId?: Maybe<string>;
  /** Without a sign, which the type gives it. */
  amount?: Maybe<number>;
  baseDate: string;
  dayOfTheMonth?: string;
  frequency: string;
  type: string;
};

/** A bill of the credit report, rather than regular transactions of one merchant. */
export const isSyncedBill = ({ merchant }: Pick<ReviewedStream, 'merchant'>) => !merchant;

export function getReviewValues(stream: ReviewedStream): ReviewValues {
  const { amount, baseDate, dayOfTheMonth, frequency, creditReportLiabilityAccount } = stream;
  const defaultDay = isSyncedBill(stream) ? USE_STATEMENT_DUE_DATE_VALUE : undefined;
  return {
    accountId: creditReportLiabilityAccount?.account?.id,
    amount: amount == null ? amount : Math.abs(amount),
    baseDate,
    dayOfTheMonth: dayOfTheMonth == null ? defaultDay : String(dayOfTheMonth),
    frequency,
    type: getInitialType(amount),
  };
}

/** An empty or zero amount isn't sent, and the stream keeps its own. */
export const getReviewInput = (
  streamId: string,
  reviewStatus: string,
  { type, amount, ...values }: ReviewValues,
): ReviewRecurringStreamInput => ({
  streamId,
  reviewStatus,
  ...values,
  amount: getAmountWithSign(amount || undefined, type),
});
