import * as numbers from '@common/lib/numbers';
import * as percent from '@common/lib/percent';
import { pluralize as pluralizeUnmasked, type PluralizeOptions } from '@common/lib/pluralize';

import { COUNT_MASK, masked, PERCENT_MASK } from './formatMasks';

export const formatPercent = masked(percent.formatPercent, PERCENT_MASK);
export const formatPercentNoDecimals = masked(percent.formatPercentNoDecimals, PERCENT_MASK);
export const formatPercentTwoDecimals = masked(percent.formatPercentTwoDecimals, PERCENT_MASK);
export const formatPercentNDecimals = masked(percent.formatPercentNDecimals, PERCENT_MASK);
export const formatPercentThousands = masked(percent.formatPercentThousands, PERCENT_MASK);

/** The share of a value in a total: `formatPercentOfTotal(25, 200)` is "13%". */
export const formatPercentOfTotal = masked(percent.formatStylePercent, PERCENT_MASK);

export const formatThousands = masked(numbers.formatThousands, COUNT_MASK);

/** Masks the count, unless the caller brings a `format` of its own. */
export function pluralize(word: string, count: number, options?: PluralizeOptions): string {
  return pluralizeUnmasked(word, count, { ...options, format: options?.format ?? formatThousands });
}
