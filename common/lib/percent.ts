// These formatters never mask. Screens use their twins in `@/lib/privacy/formatNumbers`.
import type { Maybe } from './guards';
import { groupThousands } from './numbers';

const DECIMAL_TO_PERCENT = 100;
export const PERCENT_TO_DECIMAL = 0.01;

type FormatPercentOptions = { showPlus?: boolean };

export function decimalToPercent(fraction: number): number {
  return fraction * DECIMAL_TO_PERCENT;
}

export function percentToDecimal(percent: number): number {
  return percent * PERCENT_TO_DECIMAL;
}

/** A share of nothing is 0. */
function shareOf(value: Maybe<number>, total: Maybe<number>): number {
  return total ? (value ?? 0) / total : 0;
}

/** A fraction as a percentage. What rounds to zero has no sign. */
export function formatPercentNDecimals(
  fraction: Maybe<number>,
  decimals: number,
  { showPlus }: FormatPercentOptions = {},
): string {
  const percent = fraction && Number.isFinite(fraction) ? decimalToPercent(fraction) : 0;
  const rounded = Number(percent.toFixed(decimals));
  return `${showPlus && rounded > 0 ? '+' : ''}${rounded.toFixed(decimals)}%`;
}

/** 0.1234 gives "12.3%". */
export function formatPercent(fraction: Maybe<number>): string {
  return formatPercentNDecimals(fraction, 1);
}

export function formatPercentNoDecimals(fraction: Maybe<number>): string {
  return formatPercentNDecimals(fraction, 0);
}

export function formatPercentTwoDecimals(fraction: Maybe<number>, options?: FormatPercentOptions): string {
  return formatPercentNDecimals(fraction, 2, options);
}

/** 12.345 gives "1,234.5%". */
export function formatPercentThousands(fraction: Maybe<number>): string {
  return groupThousands(formatPercent(fraction));
}

/** The share of `value` in `total` as a style length, such as a bar's width: 25 of 200 gives "13%". */
export function formatStylePercent(value: Maybe<number>, total: Maybe<number>, decimals = 0): `${number}%` {
  return formatPercentNDecimals(shareOf(value, total), decimals) as `${number}%`;
}

/** A copy of `item` with `percent`, the share of its `key` in `total` as a fraction. */
export function withPercent<Key extends string, Item extends Partial<Record<Key, Maybe<number>>>>({
  item,
  key,
  total,
}: {
  item: Item;
  key: Key;
  total: number;
}): Item & { percent: number } {
  return { ...item, percent: shareOf(item[key], total) };
}
