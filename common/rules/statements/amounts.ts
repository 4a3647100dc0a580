import { roundToCents } from '../money.ts';

export type DecimalSign = '.' | ',';

/** Signs, brackets, blanks and the names of currencies, around a number with any marks in it. */
const AMOUNT = /^([^\d.,]{0,10})([.,]?\d[\d.,'’ \u00a0\u202f]{0,30})([^\d.,]{0,10})$/;
const PLAIN = /^(-?)(\d{1,12}[.,]\d\d)$/;
const MINUS = /[-−–]/;
const MAX_CENTS = 10 ** 12;

function split(text: string) {
  // Nearly all amounts are plain, and read faster so.
  const plain = PLAIN.exec(text);
  if (plain) return { before: plain[1] ?? '', digits: plain[2] ?? '', after: '' };
  // The dot of "Rs.1200" belongs to the currency, not to the number.
  const [, before, digits, after] = AMOUNT.exec(text.trim().replace(/(?<=[\p{L}/])\./gu, '')) ?? [];
  if (before === undefined || digits === undefined || after === undefined) return undefined;
  return { before, digits: digits.replace(/['’ \u00a0\u202f]/g, ''), after };
}

/** Letters behind an amount: debit, credit, and what German banks write for them. */
const OUT = /^ ?(d[rb]?|s)\b/i;
const IN = /^ ?(cr?|h)\b/i;

const isNegative = (before: string, after: string) =>
  MINUS.test(before) || MINUS.test(after) || (before.includes('(') && after.includes(')')) || OUT.test(after);

/** Which way a row's own mark says that money went: "500.00 CR" and "+500.00" came in. */
export function readMark(text: string): 'in' | 'out' | 'plus' | undefined {
  const { before = '', after = '' } = split(text) ?? {};
  if (IN.test(after)) return 'in';
  if (OUT.test(after)) return 'out';
  return before.includes('+') ? 'plus' : undefined;
}

/** Whole cents; undefined for a text that isn't an amount with this decimal sign. "(1,234.50)" and "1,234.50-" are less than 0. */
export function readCents(text: string, decimal: DecimalSign): number | undefined {
  const found = split(text);
  if (!found) return undefined;
  const mark = decimal === '.' ? ',' : '.';
  const [whole = '', fraction = '', ...others] = found.digits.split(decimal);
  const groups = whole.split(mark);
  const isGrouped = groups.length === 1 || (groups[0] !== '' && groups.at(-1)?.length === 3);
  if (others.length > 0 || !isGrouped || fraction.includes(mark)) return undefined;
  const cents = roundToCents(Number(`${groups.join('')}.${fraction || 0}`));
  if (!(cents <= MAX_CENTS)) return undefined;
  return isNegative(found.before, found.after) ? -cents + 0 : cents;
}

/** What one amount says of its file's decimal sign. "1,234" could mean either. */
function judge(digits: string): DecimalSign | 'either' | undefined {
  const last = Math.max(digits.lastIndexOf('.'), digits.lastIndexOf(','));
  if (last < 0) return undefined;
  const sign = digits[last] as DecimalSign;
  const other = sign === '.' ? ',' : '.';
  if (digits.includes(other)) return sign;
  if (digits.indexOf(sign) !== last) return other;
  const [whole = '', fraction = ''] = digits.split(sign);
  return fraction.length === 3 && /^[1-9]\d{0,2}$/.test(whole) ? 'either' : sign;
}

/** The decimal sign of these amounts; both where nothing tells them apart. */
export function findDecimalSigns(texts: readonly string[]): DecimalSign[] {
  const counts = { '.': 0, ',': 0, either: 0 };
  for (const text of texts) {
    const verdict = judge(split(text)?.digits ?? '');
    if (verdict) counts[verdict] += 1;
  }
  if (counts['.'] === counts[',']) return counts.either + counts['.'] > 0 ? ['.', ','] : ['.'];
  return counts['.'] > counts[','] ? ['.'] : [','];
}
