import { countBy, maxBy } from 'es-toolkit';
import { readAmounts } from './amounts.ts';

const DOLLAR = 'USD';

/** "€ 4.50", "4,50 kr": for words that mean something else elsewhere. */
const besideAmount = (word: string) =>
  new RegExp(String.raw`(?<!\p{L})${word}(?=\.?\s?\d+\s?[.,:]\s?\d\d)|(?<=\d[.,]\d\d\s?)${word}(?!\p{L})`, 'gu');
const code = (name: string) => new RegExp(String.raw`(?<!\p{L})${name}(?!\p{L})`, 'gu');

/** Whose dollars they are is mostly said only once. */
const DOLLAR_SIGN = '$';
const DOLLARS = [DOLLAR, 'CAD', 'AUD', 'NZD', 'HKD', 'SGD'];

type Sign = [currency: string, ...patterns: RegExp[]];

/** How receipts write currencies. "Kr" is that of several countries, and stays what it is. */
const SIGNS: Sign[] = [
  [DOLLAR_SIGN, /\$/g],
  ...DOLLARS.map((name): Sign => [name, code(name), code(String.raw`${name.slice(0, 2)}(?=\$)`)]),
  ['EUR', /€/g, code('EUR'), besideAmount('[Ee]uros?')],
  ['GBP', /£/g, code('GBP')],
  // The heading of a column has it in brackets.
  ['MYR', code('MYR'), besideAmount('RM'), /\(RM\)/g],
  ['kr', besideAmount('[Kk]r')],
  ['PLN', code('PLN'), besideAmount('zł')],
  ['CZK', code('CZK'), besideAmount('Kč')],
  ...['CHF', 'SEK', 'NOK', 'DKK', 'HUF', 'THB', 'PHP', 'INR', 'MXN', 'BRL', 'ZAR', 'CNY'].map((name): Sign => [
    name,
    code(name),
  ]),
];

/** The one that is written most often. */
function findMain(text: string) {
  const found = SIGNS.flatMap(([currency, ...patterns]) =>
    patterns.flatMap((pattern) => (text.match(pattern) ?? []).map(() => currency)),
  );
  const dollar = found.find((currency) => DOLLARS.includes(currency)) ?? DOLLAR;
  const counts = countBy(found, (currency) => (currency === DOLLAR_SIGN ? dollar : currency));
  return maxBy(Object.keys(counts), (currency) => counts[currency] ?? 0);
}

/** The currency of a receipt where it isn't the dollar: its ISO code, or else the receipt's own word for it. */
export function findCurrency(lines: readonly string[], total: number | undefined) {
  const ofTotal = lines.filter((line) =>
    readAmounts(line).some(({ cents }) => Math.abs(cents) === Math.abs(total ?? NaN)),
  );
  // A card's slip may tell the sum in dollars as well.
  const currency = findMain(ofTotal.join('\n')) ?? findMain(lines.join('\n'));
  return currency === DOLLAR ? undefined : currency;
}
