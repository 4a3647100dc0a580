/*
 * Picks the closing title and subtitle from the visit's counts; the first case that fits wins.
 */
import { countTransactions } from '@common/copy/transactions';

type Tally = { reviewedCount: number; skippedCount: number };

/** Says "all caught up" only when that is so: skipped and filtered-out transactions still wait. */
export function getCompletionWords({ reviewedCount, skippedCount }: Tally, filterCount: number) {
  // Skipped cards come first, whatever was reviewed. With 0 reviewed and 2 skipped the subtitle is
  // just "The 2 you skipped will be here next time."
  if (skippedCount > 0) {
    const reviewed = reviewedCount > 0 ? `You reviewed ${countTransactions(reviewedCount)}. ` : '';
    return {
      title: 'That’s all for now',
      subtitle: `${reviewed}The ${skippedCount} you skipped will be here next time.`,
    };
  }
  if (reviewedCount > 0) return { title: 'Nice work!', subtitle: `You reviewed ${countTransactions(reviewedCount)}.` };
  // Filters are mentioned only when nothing was reviewed or skipped.
  if (filterCount > 0)
    return { title: 'Nothing to review', subtitle: 'No transactions that need review match your filters.' };
  return {
    title: 'You’re all caught up',
    subtitle: 'No transactions of the last 60 days need your review.',
  };
}
