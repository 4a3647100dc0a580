import type { Maybe } from '@common/lib/guards';

/** The bands of a score, lowest first. A band's `value` is its lower bound. */
export const CREDIT_SCORE_SEGMENTS = [
  { value: 300, label: 'Poor', key: 'poor' },
  { value: 580, label: 'Fair', key: 'fair' },
  { value: 670, label: 'Good', key: 'good' },
  { value: 740, label: 'Great', key: 'great' },
  { value: 800, label: 'Excellent', key: 'excellent' },
] as const;

type CreditScoreSegment = (typeof CREDIT_SCORE_SEGMENTS)[number];
export type CreditScoreBand = CreditScoreSegment['key'];

export const CREDIT_SCORE_SEGMENT_VALUE_MIN = 300;
export const CREDIT_SCORE_SEGMENT_VALUE_MAX = 850;
export const CREDIT_SCORE_SEGMENT_VALUES = [
  ...CREDIT_SCORE_SEGMENTS.map(({ value }) => value),
  CREDIT_SCORE_SEGMENT_VALUE_MAX,
] as const;

export const findSegment = (score: number) => CREDIT_SCORE_SEGMENTS.findLast(({ value }) => value <= score);

/** Below the lowest bound a score is poor all the same. */
export const categorizeScore = (score: Maybe<number>): CreditScoreBand | null =>
  score == null ? null : (findSegment(score)?.key ?? 'poor');
