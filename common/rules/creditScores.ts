/** Between scores that lie further apart, a change says little about the last month. */
export const LONGEST_GAP = { days: 60 };

/** The bands of a score, lowest first. A band's `value` is its lower bound. */
export const CREDIT_SCORE_SEGMENTS = [
  { value: 300, label: 'Poor', key: 'poor' },
  { value: 580, label: 'Fair', key: 'fair' },
  { value: 670, label: 'Good', key: 'good' },
  { value: 740, label: 'Great', key: 'great' },
  { value: 800, label: 'Excellent', key: 'excellent' },
] as const;

export const findSegment = (score: number) => CREDIT_SCORE_SEGMENTS.findLast(({ value }) => value <= score);
