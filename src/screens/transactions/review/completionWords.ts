import { TRANSACTIONS } from '@common/copy/transactions';
import { pluralize } from '@common/lib/pluralize';

type Tally = { reviewedCount: number; skippedCount: number };

const transactions = (count: number) => pluralize('transaction', count, { inclusive: true });

/** Says "all caught up" only when that is so: skipped and filtered-out transactions still wait. */
export function getCompletionWords({ reviewedCount, skippedCount }: Tally, filterCount: number) {
  if (skippedCount > 0) {
    const reviewed = reviewedCount > 0 ? `You reviewed ${transactions(reviewedCount)}. ` : '';
    return {
      title: 'That’s all for now',
      subtitle: `${reviewed}The ${skippedCount} you skipped will be here next time.`,
    };
  }
  if (reviewedCount > 0) return { title: 'Nice work!', subtitle: `You reviewed ${transactions(reviewedCount)}.` };
  if (filterCount > 0)
    return { title: 'Nothing to review', subtitle: 'No transactions that need review match your filters.' };
  return {
    title: TRANSACTIONS.NEEDS_REVIEW_EMPTY_TITLE,
    subtitle: 'No transactions of the last 60 days need your review.',
  };
}
