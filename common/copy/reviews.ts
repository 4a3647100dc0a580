/**
 * Holds the texts of a review that, whatever the export's name says, speaks of a month throughout.
 * SUCCESS.SUBTITLE puts the month into its sentence exactly as the caller has written it.
 */
export const WEEKLY_REVIEW = {
  INTRO: {
    CHECK_EMOJI: '✅',
    TITLE: 'Your monthly review',
    SUBTITLE: 'Take a few minutes to see how your month went.',
    STEPS_HEADER: 'What we’ll look at',
    STEPS: ['What came in and what went out', 'Where you spent the most', 'How your net worth changed'],
  },
  LOADING: { CURRENT_MONTH: 'Gathering your month so far...', PAST_MONTH: 'Looking back on your month...' },
  SUCCESS: { TITLE: 'Review complete!', SUBTITLE: (month: string) => `You’re all caught up on ${month}.` },
};

export const YEARLY_REVIEW = { LOADING: 'Looking back on your year...' };
