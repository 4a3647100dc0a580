/*
 * Turns allocation entries into bars for the chart, in the order in which they come. The security
 * type picks the colour, and the share gives both the width and part of the label at the right.
 */
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { masked } from '@/lib/privacy/formatMasks';
import type { Theme } from '@/theme/Theme';
import { SecurityType } from '@common/constants/investments';
import type { Maybe } from '@common/lib/guards';
import { PERCENT_TO_DECIMAL } from '@common/lib/percent';
import type { AllocationEntry } from './allocation';
import type { HorizontalBar } from './HorizontalBarChart';

/**
 * The values are keys of the theme's colours, so the bars follow the theme in use. Types can share
 * one: mutual funds and derivatives both have green9.
 */
const SECURITY_TYPE_COLORS: Partial<Record<string, keyof Theme['color']>> = {
  [SecurityType.EQUITY]: 'purple9',
  [SecurityType.MUTUAL_FUND]: 'green9',
  [SecurityType.ETF]: 'blue9',
  [SecurityType.DERIVATIVE]: 'green9',
  [SecurityType.OTHER]: 'yellow9',
  [SecurityType.CASH]: 'orange9',
  [SecurityType.CRYPTOCURRENCY]: 'red9',
  [SecurityType.FIXED_INCOME]: 'indigo9',
  [SecurityType.LOAN]: 'red9',
};

/**
 * Types outside the table get gray7.
 */
const getSecurityTypeColor = (type: string, theme: Theme) => theme.color[SECURITY_TYPE_COLORS[type] ?? 'gray7'];

const formatShare = masked((percent: number) => `${percent}%`, '**%');

/**
 * An entry holds 45.5 for 45.5%, while a bar wants a fraction, so its percent becomes 0.455. The
 * label still shows 45.5%.
 */
export const mapAllocationValuesToBarChartData = (entries: Maybe<readonly AllocationEntry[]>, theme: Theme) =>
  (entries ?? []).map(({ type, typeDisplay, allocationPercent, totalValue }): HorizontalBar => ({
    label: typeDisplay,
    percent: allocationPercent * PERCENT_TO_DECIMAL,
    color: getSecurityTypeColor(type, theme),
    rightLabel: `${formatCurrency(totalValue)} (${formatShare(allocationPercent)})`,
  }));
