/*
 * Derives the band names and the meter's bounds from the shared segments, so both follow a change
 * made there.
 */
import type { Maybe } from '@common/lib/guards';
import { CREDIT_SCORE_SEGMENTS, findSegment } from '@common/rules/creditScores';

type CreditScoreSegment = (typeof CREDIT_SCORE_SEGMENTS)[number];
export type CreditScoreBand = CreditScoreSegment['key'];

export const CREDIT_SCORE_SEGMENT_VALUE_MIN = 300;
export const CREDIT_SCORE_SEGMENT_VALUE_MAX = 850;
/**
 * Entry index + 1 is the upper end of segment index, which holds as long as the segments are
 * listed in ascending order.
 */
export const CREDIT_SCORE_SEGMENT_VALUES = [
  ...CREDIT_SCORE_SEGMENTS.map(({ value }) => value),
  CREDIT_SCORE_SEGMENT_VALUE_MAX,
] as const;

/** Below the lowest bound a score is poor all the same. */
export const categorizeScore = (score: Maybe<number>): CreditScoreBand | null =>
  score == null ? null : (findSegment(score)?.key ?? 'poor');
