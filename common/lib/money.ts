// These formatters never mask. Screens use their twins in `@/lib/privacy/formatCurrency`.
import { roundHalfAway, roundToCents, toFractionalCents } from '../rules/money';
import { UNKNOWN_CURRENCY } from '../rules/receipts';
import type { Maybe } from './guards';
import { formatUpToDecimals, groupThousands, parseNumber, replaceNanWithZero } from './numbers';

const CENTS_PER_DOLLAR = 100;

const COMPACT_UNITS = [
  { size: 1e12, suffix: 'T' },
  { size: 1e9, suffix: 'B' },
  { size: 1e6, suffix: 'M' },
  { size: 1e3, suffix: 'K' },
];

type FormatMoneyOptions = {
  decimalCount?: number;
  showPlus?: boolean;
  showMinus?: boolean;
  /** Writes a negative amount with "+". */
  invertNegative?: boolean;
};

function toAmount(amount: Maybe<number>): number {
  return replaceNanWithZero(amount ?? 0);
}

/** The sign is that of the unrounded amount, so -0.004 reads "-$0.00". */
export function formatMoney(amount: Maybe<number>, options: FormatMoneyOptions = {}): string {
  const { decimalCount = 2, showPlus = false, showMinus = true, invertNegative = false } = options;
  const value = toAmount(amount);
  const decimals = Number.isNaN(decimalCount) ? 2 : Math.abs(decimalCount);

  let sign = '';
  if (value < 0 && showMinus) sign = invertNegative ? '+' : '-';
  if (value > 0 && showPlus) sign = '+';

  return `${sign}$${groupThousands(Math.abs(value).toFixed(decimals))}`;
}

/** "$1,234.50", "-$12.00" */
export function formatCurrency(amount: Maybe<number>): string {
  return formatMoney(roundToNearestCent(toAmount(amount)));
}

/** "$1,235" */
export function formatCurrencyNoCents(amount: Maybe<number>): string {
  return formatMoney(maybeRoundNumber(toAmount(amount), true), { decimalCount: 0 });
}

/** "$12" but "$12.50" */
export function formatCurrencyCentsOptional(amount: Maybe<number>): string {
  const rounded = roundToNearestCent(toAmount(amount));
  return formatMoney(rounded, { decimalCount: Number.isInteger(rounded) ? 0 : 2 });
}

/** "+$12.00", "-$12.00" */
export function formatCurrencyWithPlusForIncome(amount: Maybe<number>): string {
  return formatMoney(roundToNearestCent(toAmount(amount)), { showPlus: true });
}

/** The short form of chart axes: "$950", "$1.2K", "$15K", "-$2.5M". */
export function formatCurrencyThousandsDecimal(amount: Maybe<number>): string {
  const value = toAmount(amount);
  // A unit takes over where the smaller one would round to a thousand: 999,960 is "$1M", not "$1000K".
  const unit = COMPACT_UNITS.find(({ size }) => Math.round(Math.abs(value)) >= size * 0.99995);
  if (!unit) return formatCurrencyNoCents(value);
  return `${value < 0 ? '-' : ''}$${formatUpToDecimals(Math.abs(value) / unit.size, 1)}${unit.suffix}`;
}

/** In full below $10,000, short from there on. */
export function formatCurrencyMaybeThousands(amount: Maybe<number>): string {
  return Math.abs(toAmount(amount)) < 10_000
    ? formatCurrencyCentsOptional(amount)
    : formatCurrencyThousandsDecimal(amount);
}

/** Short, but small steps keep their cents so that neighbouring labels differ. */
export function formatCurrencyForYAxis(amount: Maybe<number>): string {
  return Math.abs(toAmount(amount)) < 100
    ? formatCurrencyCentsOptional(amount)
    : formatCurrencyThousandsDecimal(amount);
}

const formatsByCode = new Map<string, Intl.NumberFormat>();
const CURRENCY_CODE = /^[a-z]{3}$/i;

/** "€12.00". A code that is no ISO code, such as a coin's ticker, follows the number. */
export function formatCurrencyWithCode(amount: Maybe<number>, code: Maybe<string>): string {
  if (!code) return formatCurrency(amount);
  const number = formatCurrency(amount).replace('$', '');
  // Some engines write this code out, others a sign for it.
  if (code === UNKNOWN_CURRENCY) return number;
  if (!CURRENCY_CODE.test(code)) return `${number} ${code}`;

  const format = formatsByCode.get(code) ?? new Intl.NumberFormat('en-US', { style: 'currency', currency: code });
  formatsByCode.set(code, format);
  return format.format(toAmount(amount));
}

/** Spending reads without a sign and income with "+", as in the transaction list. */
export function getTransactionDisplayAmount(amount: Maybe<number>, options?: FormatMoneyOptions): string {
  return formatMoney(amount, { showPlus: true, showMinus: false, ...options });
}

/** The amount of a savings goal. */
export const formatGoalAmount = formatCurrencyCentsOptional;

export function getSign(amount: number): '+' | '-' | '' {
  if (amount === 0 || Number.isNaN(amount)) return '';
  return amount > 0 ? '+' : '-';
}

/** The direction of an amount: 1, -1 or 0. */
export function unitValue(amount: number): number {
  return Math.sign(amount) || 0;
}

/** "-$1,234.50" gives -1234.5; a text without digits gives 0. */
export function parseCurrency(text: Maybe<string | number>): number {
  return replaceNanWithZero(parseNumber(text));
}

export function maybeRoundNumber(amount: number, round: Maybe<boolean>): number {
  return round ? roundHalfAway(amount) : amount;
}

export function roundToNearestCent(amount: number): number {
  return roundToCents(amount) / CENTS_PER_DOLLAR;
}

export function roundUpToNearestCent(amount: number): number {
  return Math.ceil(toFractionalCents(amount)) / CENTS_PER_DOLLAR + 0;
}

/** Adds in whole cents, so 0.1 and 0.2 give exactly 0.3. */
export function sumCurrencyAmounts(amounts: readonly Maybe<number>[]): number {
  return amounts.reduce<number>((cents, amount) => cents + roundToCents(toAmount(amount)), 0) / CENTS_PER_DOLLAR;
}
