import type { Maybe } from './guards';

const MORE_THAN_THREE_DIGITS = /\b\d{4,}$/;
const TRAILING_ZEROS = /\.0*$|(\.\d*[1-9])0+$/;
const NOT_PART_OF_A_NUMBER = /[^\d.]/g;
const MINUS_BEFORE_DIGITS = /^[^\d.]*[-−]/;

/** Puts commas into the whole part of a number's text: "1234.5678" gives "1,234.5678". */
export function groupThousands(numberText: string): string {
  const [whole = '', decimals] = numberText.split('.');
  const grouped = whole.replace(MORE_THAN_THREE_DIGITS, (digits) => {
    const firstLength = digits.length % 3 || 3;
    return digits.slice(0, firstLength) + digits.slice(firstLength).replace(/\d{3}/g, ',$&');
  });
  return decimals === undefined ? grouped : `${grouped}.${decimals}`;
}

export function formatThousands(value: Maybe<number>): string {
  return groupThousands(String(value ?? 0));
}

/** At most `decimals` decimals, and only those the number has: 1.5 gives "1.5", 2 gives "2". */
export function formatUpToDecimals(value: number, decimals: number): string {
  // `toFixed` would show the binary noise of a large number: 123456.1 has "123456.100000000006".
  const shortest = String(value);
  const fits = !shortest.includes('e') && (shortest.split('.')[1] ?? '').length <= decimals;
  const text = fits ? shortest : value.toFixed(decimals).replace(TRAILING_ZEROS, '$1');
  return text === '-0' ? '0' : text;
}

export function formatNumberOptionalDecimals(value: Maybe<number>, decimals = 2): string {
  return groupThousands(formatUpToDecimals(value ?? 0, decimals));
}

/** A quantity as a form field shows it: up to five decimals, no separators. */
export function formatFiveDecimalPlaces(value: Maybe<number>): string {
  return formatUpToDecimals(value ?? 0, 5);
}

/** A quantity as a form field shows it: up to twelve decimals, no separators. */
export function formatTwelveDecimalPlaces(value: Maybe<number>): string {
  return formatUpToDecimals(value ?? 0, 12);
}

/** Reads a typed number and ignores signs of currency and separators. `NaN` when the text holds none. */
export function parseNumber(text: Maybe<string | number>): number {
  if (typeof text === 'number') return text;
  const typed = text ?? '';
  const size = parseFloat(typed.replace(NOT_PART_OF_A_NUMBER, ''));
  return MINUS_BEFORE_DIGITS.test(typed) && size !== 0 ? -size : size;
}

/** The letters after a day of the month: "st" for 21, "th" for 11. */
export function getOrdinalIndicator(number: number): string {
  const isTeen = Math.trunc(number / 10) % 10 === 1;
  return (!isTeen && ['th', 'st', 'nd', 'rd'][number % 10]) || 'th';
}

export function isNilOrZero(value: Maybe<number>): value is 0 | null | undefined {
  return (value ?? 0) === 0;
}

/** Compares whole parts only. */
export function isIntGreaterThan(value: number, other: number): boolean {
  return Math.trunc(value) > Math.trunc(other);
}

/** Compares whole parts only. */
export function isIntLessThan(value: number, other: number): boolean {
  return Math.trunc(value) < Math.trunc(other);
}

export function replaceNanWithUndefined(value: number): number | undefined {
  return Number.isNaN(value) ? undefined : value;
}

export function replaceNanWithZero(value: number): number {
  return Number.isNaN(value) ? 0 : value;
}
