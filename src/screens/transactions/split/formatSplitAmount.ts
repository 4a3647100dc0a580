/*
 * Writes a split's amount as a percentage without decimals if its type says so, and as currency
 * otherwise.
 */
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatPercentNoDecimals } from '@/lib/privacy/formatNumbers';
import type { SplitAmountType } from '@common/generated/graphql';
import { getIsSplitByPercentage } from '@common/lib/splitMath';

export const formatSplitAmount = (amount: number, type: SplitAmountType) =>
  getIsSplitByPercentage(type) ? formatPercentNoDecimals(amount) : formatCurrency(amount);
