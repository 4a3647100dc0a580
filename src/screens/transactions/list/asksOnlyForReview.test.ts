/*
 * Checks which filters still count as asking for nothing but review. Empty values and the choice
 * of a reviewer do; a search, a tag or another filter does not.
 */
import { TransactionVisibility, type TransactionFilterInput } from '@common/generated/graphql';
import { asksOnlyForReview } from './asksOnlyForReview';

test.each<[TransactionFilterInput, boolean]>([
  [
    { needsReviewByUser: 'u1', search: '', tags: [], transactionVisibility: TransactionVisibility.ALL_TRANSACTIONS },
    true,
  ],
  [{ needsReview: false }, false],
  [{ search: 'rent' }, false],
  [{ tags: ['tax'] }, false],
  [{ isPending: false }, false],
  [{ transactionVisibility: TransactionVisibility.HIDDEN_TRANSACTIONS_ONLY }, false],
])('needs review and %j: %s', (filters, expected) => {
  // Each case is spread over needsReview: true, so the one with needsReview: false replaces it.
  expect(asksOnlyForReview({ needsReview: true, ...filters })).toBe(expected);
});
