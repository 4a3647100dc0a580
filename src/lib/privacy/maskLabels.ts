/*
 * Hides ready-made labels, scores and point changes in privacy mode. Otherwise labels pass
 * through, a missing score reads "0" and 5 reads "+5 points".
 */
import type { Maybe } from '@common/lib/guards';

import { COUNT_MASK, masked } from './formatMasks';

const unchanged = (text: string) => text;

export const maskShareCount = masked(unchanged, '*** shares');

export const maskSegmentLabel = masked(unchanged, 'Hidden');

export const maskScore = masked((score: Maybe<number>) => String(score ?? 0), '***');

export const maskPointsChange = masked(
  (points: number) => (points === 0 ? 'No change' : `${points > 0 ? '+' : ''}${points} points`),
  COUNT_MASK,
);
