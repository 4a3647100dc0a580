/**
 * Texts around the credit score: where it comes from, when it may be stale and how to turn
 * tracking on. TOOLTIP and STAND_IN make opposite statements about a connected bureau, so they do
 * not belong beside the same score.
 */
export const CREDIT_SCORE = {
  TOOLTIP: 'Your VantageScore 3.0 (Equifax) updates monthly, based on when you connected your credit data.',
  STAND_IN: 'Made-up scores: no credit bureau is connected here.',
  OUTDATED:
    'This score may not be up to date due to credit data syncing issues. The most recent available score is shown below.',
  ENABLE_MODAL: {
    TITLE: 'Credit score tracking is here ✨',
    DESCRIPTION:
      'Quorvan now provides credit score tracking, so you can quickly see your credit score on your dashboard and receive notifications if it changes significantly from the previous month.',
    SETUP: 'You can turn it on in the credit score card of your dashboard.',
  },
};
