/**
 * Turns a number into US English text with an optional sign, currency or percent mark and compact
 * suffix. The absolute value is divided by 1000 until it is short enough, then formatted, and the
 * sign and suffix are put around the result.
 */
export type NumberFormat = {
  style?: 'decimal' | 'currency' | 'percent';
  notation?: 'standard' | 'compact';
  signDisplay?: 'auto' | 'always' | 'exceptZero' | 'never';
};

const MAX_DECIMALS = { decimal: 3, currency: 2, percent: 2 };
/**
 * The index is the number of divisions by 1000. The list's end stops the loop, so 1e15 reads
 * "1,000T".
 */
const COMPACT_SUFFIXES = ['', 'K', 'M', 'B', 'T'];
/**
 * Filled on first use and kept, one formatter for each pair of style and compactness.
 */
const formatters = new Map<string, Intl.NumberFormat>();

function getFormatter(style: keyof typeof MAX_DECIMALS, compact: boolean) {
  const key = `${style} ${compact}`;
  const formatter =
    formatters.get(key) ??
    new Intl.NumberFormat('en-US', {
      style,
      currency: 'USD',
      minimumFractionDigits: style === 'currency' && !compact ? 2 : 0,
      maximumFractionDigits: compact ? 1 : MAX_DECIMALS[style],
    });
  formatters.set(key, formatter);
  return formatter;
}

/**
 * `showsZero` is about the rounded digits, not the value, and is tested before the minus: -0.001
 * as currency shows "$0.00", never "-$0.00".
 */
function getSign(value: number, showsZero: boolean, signDisplay: NumberFormat['signDisplay']) {
  if (signDisplay === 'never') return '';
  if (showsZero) return signDisplay === 'always' ? '+' : '';
  if (value < 0) return '-';
  return signDisplay === 'auto' ? '' : '+';
}

/** Formats 0.145 as "14.5%" or 1250 as "$1.3K". Signs and suffixes are added here: Intl on iPhones ignores both. */
export function formatNumberValue(
  value: number,
  { style = 'decimal', notation, signDisplay = 'auto' }: NumberFormat = {},
) {
  const compact = notation === 'compact';
  let magnitude = Math.abs(value);
  let step = 0;
  // From 999.95 on, one decimal would round to "1,000".
  while (compact && style !== 'percent' && magnitude >= 999.95 && step < COMPACT_SUFFIXES.length - 1) {
    magnitude /= 1000;
    step += 1;
  }
  // For -2,430,000 in compact currency, two divisions leave 2.43, the formatter gives "$2.4", and
  // the line below makes it "-$2.4M".
  const digits = getFormatter(style, compact).format(magnitude);
  return `${getSign(value, !/[1-9]/.test(digits), signDisplay)}${digits}${COMPACT_SUFFIXES[step]}`;
}
