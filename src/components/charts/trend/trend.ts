import { roundToNearestCent } from '@common/lib/money';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { formatPercentTwoDecimals } from '@/lib/privacy/formatNumbers';
import type { BaseTheme } from '@/theme/Theme';
import type { IconName } from '@/components/kit/media/Icon';

// Below this a percentage reads 0.00%; from the upper bound on it says nothing.
const SMALLEST_FRACTION = 0.00005;
const LARGEST_FRACTION = 10;

/** Green for a change for the better: an asset that grew or a debt that shrank. `balance` is the signed change. */
export function getTrendIndicatorLineColor({
  isAsset = true,
  balance,
  theme,
}: {
  isAsset?: boolean;
  balance: number;
  theme: BaseTheme;
}) {
  const change = roundToNearestCent(balance);
  const { content } = theme.variables.color;
  if (!change) return content.secondary;
  return change > 0 === isAsset ? content.success : content.danger;
}

export function getTrendIndicatorIconGivenChange(change: number): IconName | undefined {
  if (!roundToNearestCent(change)) return undefined;
  return change > 0 ? 'arrow-up-right' : 'arrow-down-right';
}

export type TrendInput = {
  startAmount?: number | null;
  endAmount?: number | null;
  /** A fraction that replaces the computed one. */
  percentChange?: number | null;
  /** Replaces the amount; the empty text hides it. */
  customTitle?: string | null;
  showPercentage?: boolean;
  amountFormatter?: (amount: number) => string;
  percentFormatter?: (fraction: number) => string;
};

export function getTrendFigures({
  startAmount,
  endAmount,
  percentChange,
  customTitle,
  showPercentage = true,
  amountFormatter = formatCurrencyNoCents,
  percentFormatter = formatPercentTwoDecimals,
}: TrendInput) {
  const start = startAmount ?? 0;
  const change = (endAmount ?? 0) - start || 0;
  const fraction = percentChange ?? change / Math.abs(start);
  const amountText = customTitle ?? amountFormatter(Math.abs(change));

  const hasPercent = showPercentage && Math.abs(fraction) >= SMALLEST_FRACTION && Math.abs(fraction) < LARGEST_FRACTION;
  const percent = hasPercent ? percentFormatter(fraction) : '';
  return { change, amountText, percentText: percent && amountText ? `(${percent})` : percent };
}
