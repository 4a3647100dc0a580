import { UNKNOWN_CURRENCY } from '../../../common/rules/receipts.ts';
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

/** A tax that the US doesn't have, told with its rate or the shop's number for it: "Gst 4" are four guests. */
const FOREIGN_TAX = String.raw`(?<!\p{L})(?:GST|SST|HST|QST|TPS|TVQ|VAT|TVA|IVA|MwSt|USt|BTW|KDV)`;
const RATE = String.raw`\d{1,2}(?:[.,]\d{1,2})?\s?%`;
const ABROAD = [
  new RegExp(String.raw`${FOREIGN_TAX}(?!\p{L})(?:\W{0,3}${RATE}|[^\d%]{0,14}\d{6})`, 'iu'),
  new RegExp(String.raw`(?:%|(?<!\p{L})incl?\p{L}*\W)\s?${FOREIGN_TAX}(?!\p{L})`, 'iu'),
  /(?<!\p{L})(?:Sdn\.?\s?Bhd|GmbH|Pty\.?\s?Ltd)(?!\p{L})/iu,
];
/** Its taxes, and postal codes such as "T5P 4A9". */
const CANADA = /(?<![\p{L}\d])(?:HST|QST|TPS|TVQ|[A-Z]\d[A-Z]\s?\d[A-Z]\d)(?![\p{L}\d])/u;
/** The reader takes a point for a comma now and then, but not everywhere. */
const MIN_COMMAS = 3;

function isAbroad(text: string) {
  const count = (pattern: RegExp) => text.match(pattern)?.length ?? 0;
  const hasCommas = count(/\d,\d\d(?!\d)/g) >= MIN_COMMAS && count(/\d\.\d\d(?!\d)/g) === 0;
  return hasCommas || ABROAD.some((pattern) => pattern.test(text));
}

/** What a bare "$" means, or no sign at all. */
function guessCurrency(text: string) {
  if (!isAbroad(text)) return DOLLAR;
  return CANADA.test(text) ? 'CAD' : UNKNOWN_CURRENCY;
}

/** The one that is written most often. */
function findMain(text: string, ownDollar: string) {
  const found = SIGNS.flatMap(([currency, ...patterns]) =>
    patterns.flatMap((pattern) => (text.match(pattern) ?? []).map(() => currency)),
  );
  const dollar = found.find((currency) => DOLLARS.includes(currency)) ?? ownDollar;
  const counts = countBy(found, (currency) => (currency === DOLLAR_SIGN ? dollar : currency));
  return maxBy(Object.keys(counts), (currency) => counts[currency] ?? 0);
}

/**
 * The currency of a receipt where it isn't the US dollar: its ISO code, or else the receipt's own word for it. What only
 * tells that the shop is in another country leaves it unknown.
 */
export function findCurrency(lines: readonly string[], total: number | undefined) {
  const ofTotal = lines.filter((line) =>
    readAmounts(line).some(({ cents }) => Math.abs(cents) === Math.abs(total ?? NaN)),
  );
  // A card's slip may tell the sum in dollars as well.
  const text = lines.join('\n');
  const ofCountry = guessCurrency(text);
  const currency = findMain(ofTotal.join('\n'), ofCountry) ?? findMain(text, ofCountry) ?? ofCountry;
  return currency === DOLLAR ? undefined : currency;
}
