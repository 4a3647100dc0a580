import { readAmounts, type Amount } from './amounts.ts';

/** What a line's words make it. One that says nothing known may be an item. */
export type LineKind = 'note' | 'subtotal' | 'tax' | 'tip' | 'total' | 'change' | 'payment' | 'discount' | 'fee' | 'other';

export interface ReceiptLine {
  text: string;
  /** What stands before the amount at its end, or the whole line. */
  label: string;
  kind: LineKind;
  /** The one at its end. */
  amount?: Amount;
  /** All others. */
  others: Amount[];
}

/** Long words that a single misread letter must not hide. */
const WORDS = ['SUBTOTAL', 'TOTAL', 'BALANCE', 'CHANGE', 'CREDIT', 'AMOUNT', 'GRATUITY', 'DISCOUNT', 'COUPON', 'SAVINGS'];

const KINDS: [kind: LineKind, pattern: RegExp][] = [
  ['note', /\bYOU(R)? SAVED?\b|\bSAVED\b|TOTAL (SAVINGS|DISCOUNTS?|ITEMS?|QTY|POINTS|UNITS)|\bPOINTS\b|ITEMS? (SOLD|COUNT)|# ?ITEMS|SUGGESTED|TAXABLE|NON ?TAX|\d ?% (TIP|IS|=)|^\W*\d+ ?%\W*$|REGULAR PRICE|\b(REG|ORIG|WAS)\b.{0,8}$/],
  ['subtotal', /\bSUB\W{0,2}TOTAL|TOTAL (BEFORE|EXCL)|\bMERCHANDISE\b|ZWISCHENSUMME|SOUS\W?TOTAL|\bNET (SALES?|TOTAL|AMOUNT)|FOOD TOTAL|ITEMS? TOTAL/],
  ['tax', /\b(TAX(ES)?( ?\d)?|VAT|GST|HST|PST|QST|MWST|UST|TVA|IVA|BTW)\b/],
  ['tip', /^\W*(\w+ )?(TIPS?|GRATUITY|TRINKGELD)\b/],
  ['change', /\b(CHANGE|R.CKGELD|CASH BACK|WECHSELGELD)\b/],
  ['total', /\b((?<!\b(FUEL|GAS|PUMP) )TOTALE?|BALANCE( DUE| TO PAY)?|(AMOUNT|PAYMENT) DUE|TO PAY|SUMME|GESAMT\w*|A PAYER|IMPORTE|TO BE PAID)\b/],
  ['payment', /\b(CASH|BAR|VISA|MASTER ?CARD|MC|AMEX|AMERICAN EXPRESS|DISCOVER|DEBIT|CREDIT|EBT|TENDER(ED)?|PAID|PAYMENT|(APPLE|GOOGLE|SAMSUNG) PAY|GIFT ?CARD|CARD|CHECK|CHARGED?|EC.?KARTE|KARTE|ACCOUNT|AMOUNT|PURCHASE|SALE)\b/],
  ['discount', /\b(DISCOUNT|COUPON|SAVINGS|PROMO\w*|REWARDS?|RABATT|VOUCHER|MARKDOWN|OFF|MFR|MEMBER PRICE|LOYALTY)\b/],
  ['fee', /\b(DEPOSIT|SERVICE|SERV|DELIVERY|SHIPPING|SURCHARGE|FEE|CRV|BAG)\b/],
];

const isNearly = (word: string, wanted: string) => {
  if (Math.abs(word.length - wanted.length) > 1) return false;
  let start = 0;
  while (start < word.length && word[start] === wanted[start]) start++;
  const longer = Math.max(word.length, wanted.length);
  return longer - start <= 1 || word.slice(start + Number(word.length >= wanted.length)) === wanted.slice(start + Number(wanted.length >= word.length));
};

/** In capitals, with words put right that the reader got wrong by a letter: "T0TAI" is "TOTAL". */
const toWords = (label: string) =>
  label.toUpperCase().replace(/[\p{L}\d|\]]{4,}/gu, (word) => {
    const letters = word.replace(/0/g, 'O').replace(/[1|\]]/g, 'L').replace(/5/g, 'S').replace(/8/g, 'B');
    return WORDS.find((wanted) => isNearly(letters, wanted)) ?? word;
  });

/** A tax flag such as "F" or "T*", and stray marks of the paper's edge, may follow an amount. */
const AFTER_AMOUNT = /^[\s.,*|_'’"`;:)\]}¢-]*([A-Z]{1,2}\d?|[a-z]{1,2}|EUR|USD)?[\s.,*|_'’"`;:)\]}-]*$/;

export function readLine(raw: string): ReceiptLine {
  const text = raw.replace(/\s+/g, ' ').trim();
  const amounts = readAmounts(text);
  const last = amounts.at(-1);
  const amount = last && AFTER_AMOUNT.test(text.slice(last.end)) ? last : undefined;
  const label = amount ? text.slice(0, amount.start).trim() : text;
  const words = toWords(label);
  const kind = KINDS.find(([, pattern]) => pattern.test(words))?.[0] ?? 'other';
  return { text, label, kind, amount, others: amount ? amounts.slice(0, -1) : amounts };
}
