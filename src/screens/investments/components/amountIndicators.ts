/*
 * Keeps the arrow icons for rises and falls together, straight ones for amounts and slanted ones
 * for trends.
 */
import type { IconName } from '@/components/kit/media/Icon';

export const POSITIVE_AMOUNT_INDICATOR_ICON: IconName = 'arrow-up';
export const NEGATIVE_AMOUNT_INDICATOR_ICON: IconName = 'arrow-down';
export const POSITIVE_TREND_AMOUNT_INDICATOR_ICON: IconName = 'arrow-up-right';
export const NEGATIVE_TREND_AMOUNT_INDICATOR_ICON: IconName = 'arrow-down-right';
