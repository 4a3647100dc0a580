import { readAmounts, type Amount } from './amounts.ts';

/** What a line's words make it. One that says nothing known may be an item. */
export type LineKind =
  'note' | 'subtotal' | 'tax' | 'tip' | 'total' | 'change' | 'payment' | 'discount' | 'fee' | 'other';

export interface ReceiptLine {
  text: string;
  /** What stands before the amount at its end, or the whole line. */
  label: string;
  kind: LineKind;
  /** The one at its end. */
  amount?: Amount;
  /** All others. */
  others: Amount[];
  /** What the amount at its end would be, had its point been lost. */
  guess?: Amount;
}

/** Long words that a single misread letter must not hide. */
const WORDS = [
  'SUBTOTAL',
  'TOTAL',
  'BALANCE',
  'CHANGE',
  'CHARGE',
  'CREDIT',
  'AMOUNT',
  'GRATUITY',
  'DISCOUNT',
  'COUPON',
  'SAVINGS',
];

const NAMES_OF_TOTALS = 'GRAND|ORDER|REFUND|SALES?|INVOICE|CHECK|BILL|AMOUNT|YOUR|PURCHASE|FINAL|TRANSACTION|CARD|NET';

/** The first that fits counts. Goods are called all sorts of things: toothpaste "Total", steak tips, New Balance shoes. */
const KINDS: [kind: LineKind, pattern: RegExp][] = [
  ['note', /\bYOUR? SAVED?\b|\bSAVED\b|TOTAL (SAVINGS|DISCOUNTS?|ITEMS?|QTY|POINTS|UNITS)|POINTS (EARNED|BALANCE)/],
  ['note', /ITEMS? (SOLD|COUNT)|# ?ITEMS|SUGGESTED|TAXABLE|NON ?TAX|\d ?% (TIP|IS|=)|^\W*\d+ ?%\W*$/],
  ['note', /\b(REG(ULAR)?|ORIG(INAL)?)\b\.? PRICE|^\W*WAS\W*$|BASE IMPONIBLE|\bDI CUI\b/],
  ['total', /TOTAL (AFTER|INCL\w*|WITH) /],
  ['subtotal', /\bSUB\W{0,2}TOTAL|TOTAL (BEFORE|EXCL)|\bMERCHANDISE\b|ZWISCHENSUMME|SOUS\W?TOTAL|SUBTOTAAL/],
  ['subtotal', /^\W*(NET (SALES?|TOTAL|AMOUNT)|(FOOD|ITEMS?) TOTAL)\b/],
  ['tax', /\b(TAX(ES)?( ?\d)?|VAT|GST|HST|PST|QST|TPS|TVQ|MWST|UST|TVA|IVA|BTW)\b/],
  ['tip', /^\W*((ADDED|AUTO|CARD|CREDIT|\d+ ?%) )?(TIPS?|GRATUITY|TRINKGELD)\b/],
  ['change', /\b(CHANGE|CHG|RUCKGELD|CASH BACK|WECHSELGELD|MONNAIE|CAMBIO|RESTO)\b/],
  ['total', new RegExp(String.raw`^\W*((${NAMES_OF_TOTALS}) )?(TOTAL|TOTALE|TOTAAL|TTL)\b`)],
  [
    'total',
    /^\W*BALANCE( DUE| TO PAY| OWED)?\W*$|\b((AMOUNT|PAYMENT) DUE|TO PAY|TO BE PAID|SUMME|GESAMT\w*|A PAYER|MONTANT DU|IMPORTE|TE BETALEN)\b/,
  ],
  ['fee', /\b(DEPOSIT|SERVICE|SERV|DELIVERY|SHIPPING|SURCHARGE|FEE|CRV|BAG)\b/],
  [
    'payment',
    /\b(CASH|BAR|COMPTANT|EFECTIVO|PIN|VISA|MASTER ?CARD|MC|AMEX|AMERICAN EXPRESS|DISCOVER|DEBIT|CREDIT|EBT|TENDER(ED)?|PAID|PAYMENT)\b/,
  ],
  ['payment', /\b((APPLE|GOOGLE|SAMSUNG) PAY|CARD|CHECK|CHARGED?|EC.?KARTE|KARTE|ACCOUNT|AMOUNT|PURCHASE|SALE)\b/],
  [
    'discount',
    /\b(DISCOUNT|COUPON|SAVINGS|PROMO\w*|REWARDS?|RABATT|VOUCHER|MARKDOWN|\d+ ?% OFF|MFR|MEMBER PRICE|LOYALTY)\b/,
  ],
];

/** Whether one letter was misread, added or lost. */
function isNearly(word: string, known: string) {
  let start = 0;
  while (start < known.length && word[start] === known[start]) start++;
  return [
    word.slice(start + 1) === known.slice(start + 1),
    word.slice(start + 1) === known.slice(start),
    word.slice(start) === known.slice(start + 1),
  ].some(Boolean);
}

/** "**** BALANCE", as it is often read. */
const ASTERISKS = /^[*%xks¥]{2,} /;

/** In capitals, with words put right that the reader got wrong by a letter: "T0TAI" is "TOTAL". */
const toWords = (label: string) =>
  label
    .replace(ASTERISKS, '')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toUpperCase()
    .replace(/[\p{L}\d|\]]{4,}/gu, (word) => {
      const letters = word
        .replace(/0/g, 'O')
        .replace(/[1|\]]/g, 'L')
        .replace(/5/g, 'S')
        .replace(/8/g, 'B');
      return WORDS.find((known) => known === letters) ?? WORDS.find((known) => isNearly(letters, known)) ?? word;
    });

/** A tax flag such as "F" or "T*", and stray marks of the paper's edge, may follow an amount. */
const AFTER_AMOUNT = /^[\s.,*|_'’"`;:)\]}¢€£-]*(?:([A-Za-z]{1,2}\d?|EUR|USD|CAD)[\s.,*|_'’"`;:)\]}-]*)?$/;
/** An amount that lost its point or a digit: "173" or "S173" for "$1.73", "1.9" for "1.19". */
const INCOMPLETE = /\s[$S€]?\s?(\d{3,5}|\d{1,3}[.,]\d)$/;

/** ".66", or "©.66", where the reader took the zero for a sign. */
const SHORT_CENTS = /(?<=[\s$])[©®]?\.(?=\d{2}(?!\d))/g;

export function readLine(raw: string): ReceiptLine {
  const text = raw.replace(/\s+/g, ' ').replace(SHORT_CENTS, '0.').trim();
  const amounts = readAmounts(text);
  const last = amounts.at(-1);
  const amount = last && AFTER_AMOUNT.test(text.slice(last.end)) ? last : undefined;
  const label = amount ? text.slice(0, amount.start).trim() : text;
  const words = toWords(label);
  const kind = KINDS.find(([, pattern]) => pattern.test(words))?.[0] ?? 'other';
  const guessed = amount ? null : INCOMPLETE.exec(text);
  const digits = guessed?.[1]!.replace(/\D/, '');
  const guess = guessed &&
    digits && { cents: Number(digits), digits, mayBeTime: false, start: guessed.index, end: text.length };
  return { text, label, kind, amount, others: amount ? amounts.slice(0, -1) : amounts, guess: guess || undefined };
}
