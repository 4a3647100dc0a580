import { normalize } from '../../../common/rules/names.ts';
import { readAmounts, type Amount } from './amounts.ts';

/** What a line's words make it. One that says nothing known may be an item. */
export type LineKind =
  | 'note'
  | 'subtotal'
  | 'tax'
  | 'tip'
  | 'total'
  | 'change'
  | 'partPayment'
  | 'giftCard'
  | 'paid'
  | 'payment'
  | 'discount'
  | 'fee'
  | 'other';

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
  'SERVICE',
  'INCLUSIVE',
];

const NAMES_OF_TOTALS =
  'GRAND|ORDER|REFUND|SALES?|INVOICE|CHECK|BILL|AMOUNT|YOUR|PURCHASE|FINAL|TRANSACTION|CARD|NET|ROUNDED|ESTIMATED';

/** The first that fits counts. Goods are called all sorts of things: toothpaste "Total", steak tips, New Balance shoes. */
const KINDS: [kind: LineKind, pattern: RegExp][] = [
  [
    'note',
    /\bYOUR? SAVED?\b|\bSAVED\b|TOTAL (SAVINGS?|DISCOUNTS?|ITEMS?|QTY|POINTS|UNITS)|(POINTS|CARD) (EARNED|BALANCE)|REMAINING/,
  ],
  [
    'note',
    /ITEMS? (SOLD|COUNT)|# ?ITEMS|SUGGESTED|RECOMMENDED|\d ?%.*\bTIP\b.*\bTOTAL\b|TAXABLE|NON ?TAX|\d ?% ?(IS|=)|^\W*\d+ ?%\W*$/,
  ],
  ['note', /\b(REG(ULAR)?|ORIG(INAL)?)\b\.? PRICE|^\W*(WAS|REG)\W*$|BASE IMPONIBLE|\bDI CUI\b/],
  [
    'subtotal',
    /\bSUB\W{0,2}TOTAL|TOTAL \d+ ?%|TOTAL\b(?:(?!TOTAL).)*\b(BEFORE|EXCL\w*)\b(?!.*\b(TIPS?|GRATUITY)\b)|\bMERCHANDISE\b|ZWISCHENSUMME|SOUS\W?TOTAL|SUBTOTAAL/,
  ],
  ['paid', /^\W*TOTAL (TENDER(ED)?|PAID|PAYMENTS?|CREDITS?)\b(?! DUE)/],
  ['tax', /\bINCLUDES\b.*\b(TAX|VAT|GST)\b/],
  ['total', /\bSUB W\W*TAX|(TOTAL|AMOUNT)\b.*\b(AFTER|INCL?|INCLU\w*|WITH)\b/],
  [
    'subtotal',
    /^\W*(NET (SALES?|TOTAL|AMOUNT)|(FOOD|BEVERAGE|BAR|ITEMS?|PARTS|LABOR|MATERIALS?) TOTAL)\b|\b(BEFORE|PRE)\W?TAX/,
  ],
  ['tax', /\b(TAX(ES)?( ?\d)?|VAT|GST|HST|PST|QST|TPS|TVQ|MWST|UST|TVA|IVA|BTW)\b/],
  ['tip', /^\W*((ADDED|AUTO|AUTOMATIC|CARD|CREDIT|\d+ ?%) )?(TIPS?|GRATUITY|TRINKGELD)\b/],
  ['change', /\b(CHANGE|CHG|RUCKGELD|CASH BACK|WECHSELGELD|MONNAIE|CAMBIO|RESTO)\b/],
  ['total', new RegExp(String.raw`^(\W|\d|[AP]M\b)*((${NAMES_OF_TOTALS}) )?(TOTAL|TOTALE|TOTAAL|TTL)\b`)],
  [
    'total',
    /^\W*((PATIENT|YOUR|TOTAL|ACCOUNT|FOLIO) )?BALANCE( DUE| TO PAY| OWED)?\W*$|\b((AMOUNT|AMT|PAYMENT) DUE|TO PAY|(YOU|PATIENT) (PAYS?|OWES?)|PAY THIS AMOUNT|PAYABLE|TO BE PAID|SUMME|GESAMT\w*|A PAYER|MONTANT DU|IMPORTE|TE BETALEN)\b/,
  ],
  // What somebody else has paid, or was paid before.
  ['partPayment', /^(?=.*\bINS(URANCE)?\b).*\b(PAID|PAYS?|PAYMENTS?|COVER\w*)\b|\bDEPOSIT (PAID|RECEIVED)\b/],
  ['giftCard', /\b(E\W?)?GIFT ?(CARDS?|CERT\w*|VOUCHER)\b|\bSTORE CREDIT\b/],
  ['fee', /\b(DEPOSIT|SERVICE|SERV|DELIVERY|SHIPPING|SURCHARGE|NON\W?CASH|FEE|CRV|BAG)\b/],
  ['paid', /\b(VISA|MASTER ?CARD|AMEX|AMERICAN EXPRESS|EBT|TENDER(ED)?|PAID|PAYMENT|RECEIVED)\b/],
  // Goods are called like these, too: chocolate bars, birthday cards.
  [
    'payment',
    /\b(CASH|BAR|COMPTANT|EFECTIVO|PIN|MASTER|MC|DISCOVER|DEBIT|CREDIT|(APPLE|GOOGLE|SAMSUNG) PAY|CARD|CHECK|CHARGED?|EC.?KARTE|KARTE|ACCOUNT|AMOUNT|PURCHASE|SALE)\b/,
  ],
  [
    'discount',
    /\b(DISCOUNT|COUPON|SAVINGS|PROMO\w*|REWARDS?|RABATT|VOUCHER|MARKDOWN|\d+ ?% OFF|MFR|MEMBER PRICE|LOYALTY)\b/,
  ],
];

/** What an unknown line is among the sums, where nothing is sold: "Driver tip", "Take-Out Total". */
const KINDS_AMONG_SUMS: typeof KINDS = [
  ['tip', /\b(TIPS?|GRATUITY)\b/],
  ['total', /\bTOTAL\W*$/],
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
/** "GRANDTOTAL", "AMOUNTDUE", "TAX8%": blanks get lost. */
const GLUED =
  /(?<=GRAND|NET|SALES|STATE|AMOUNT|BALANCE|TOTAL)(?=TOTAL|TAX|DUE|WITH|GST)|(?<=TOTAL|TAX|TIP|\p{L}{4})(?=\d{2}|\d\W?%|\d\.)/gu;

/** In capitals, with words put right that the reader got wrong by a letter: "T0TAI" is "TOTAL". */
const toWords = (label: string) =>
  label
    .replace(ASTERISKS, '')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/(?<=\p{Ll})(?=\p{Lu})/gu, ' ')
    .toUpperCase()
    .replace(GLUED, ' ')
    .replace(/[\p{L}\d|\]]{4,}/gu, (word) => {
      const letters = word
        .replace(/0/g, 'O')
        .replace(/[1|\]]/g, 'L')
        .replace(/5/g, 'S')
        .replace(/8/g, 'B');
      return WORDS.find((known) => known === letters) ?? WORDS.find((known) => isNearly(letters, known)) ?? word;
    });

const findKind = (label: string, kinds = KINDS) => {
  const words = toWords(label);
  return kinds.find(([, pattern]) => pattern.test(words))?.[0] ?? 'other';
};

/** Marks of the paper's edge, tax flags such as "F" or "T*", and a stray digit may follow an amount; a unit may not. */
const AFTER_AMOUNT = /^\W*(?:(?!(?:ea|lbs?|kg|oz|x\W*\d)\b)(?:[A-Z]{1,3}\d?|[a-z]{1,2}|\d{1,2})(?!\s?%)\W*){0,2}$/i;
/** After a sum, whatever else lies in the picture at its height. */
const AFTER_SUM = /^\W*(?:[^\s\d%]+\W*){0,2}$/;
/** An amount that lost its point: "173", "S173" or "$1 73" for "$1.73". */
const INCOMPLETE = /\s[$S€]?\s?(\d{3,5}|\d{1,4}\s\d{2})$/;

/** ".66", or "©.66", where the reader took the zero for a sign. */
const SHORT_CENTS = /(?<=^|[\s$])(?<!\D\s?\d\s)[©®]?\.(?=\d{2}(?!\d))/g;

/** What is asked of a purchase below its goods. */
const NO_SUMS: LineKind[] = ['note', 'other'];
const isSum = ({ kind }: ReceiptLine) => !NO_SUMS.includes(kind);

function toLine(text: string): ReceiptLine {
  const amounts = readAmounts(text);
  const last = amounts.at(-1);
  const label = last ? text.slice(0, last.start).trim() : text;
  const kind = findKind(label);
  const rest = last && text.slice(last.end);
  const isAtEnd = rest !== undefined && (AFTER_AMOUNT.test(rest) || (!NO_SUMS.includes(kind) && AFTER_SUM.test(rest)));
  if (isAtEnd) return { text, label, kind, amount: last, others: amounts.slice(0, -1) };

  const guessed = INCOMPLETE.exec(text);
  const guess = guessed && {
    cents: Number(guessed[1]!.replace(/\D/g, '')),
    mayBeTime: false,
    isMoney: false,
    start: guessed.index,
    end: text.length,
  };
  return { text, label: text, kind: findKind(text), others: amounts, guess: guess ?? undefined };
}

/** Between goods side by side, such as the parts and the work of a garage: "Oil filter  12.50  Oil change  35.00". */
const COLUMN = /(?<=\p{L}{3}.*[.,]\d{2})\s{2,}(?=(?!each|per|ea\b)\P{L}{0,4}\p{L}{3}.*\d[.,]\d{2}\b)/u;

/** Reads a line of text, which may say several things: "Tax 1.19 Total due 13.07". */
export function readLine(raw: string): ReceiptLine[] {
  const [first, ...columns] = raw.split(COLUMN);
  if (columns.length > 0) return [first!, ...columns].flatMap(readLine);
  const text = normalize(raw, 'NFKC').replace(/\s+/g, ' ').replace(SHORT_CENTS, '0.').trim();
  const amounts = readAmounts(text);
  // "18%: (Tip $14.40 Total $100.80)" says one thing only.
  if (findKind(text) === 'note') return [toLine(text)];
  const cuts = amounts.slice(0, -1).flatMap(({ end }, index) => {
    const between = text.slice(end, amounts[index + 1]!.start);
    return /\p{L}{3}/u.test(between) && !NO_SUMS.includes(findKind(between)) ? end : [];
  });
  return [0, ...cuts].map((start, index) => toLine(text.slice(start, cuts[index]).trim()));
}

/** Names what stands among the sums by what it can only be there. */
export const nameAmongSums = (line: ReceiptLine): ReceiptLine =>
  line.kind === 'other' ? { ...line, kind: findKind(line.label, KINDS_AMONG_SUMS) } : line;

const isWord = (line: ReceiptLine | undefined) =>
  line !== undefined && isSum(nameAmongSums(line)) && line.others.length === 0 && !line.amount;
const isBareAmount = (line: ReceiptLine | undefined) =>
  line?.amount !== undefined && line.others.length === 0 && !/[\p{L}%]/u.test(line.label);

/** Brings sums and their amounts together that were read as lines of their own, mostly the words first. */
export function joinSums(lines: ReceiptLine[]): ReceiptLine[] {
  const joined: ReceiptLine[] = [];
  for (let index = 0; index < lines.length; index++) {
    const line = lines[index]!;
    const before = joined.at(-1);
    if (isBareAmount(line) && isWord(before)) {
      // The words of a column, and then its amounts.
      let count = 1;
      while (isWord(joined.at(-count - 1)) && isBareAmount(lines[index + count])) count++;
      for (let word = 0; word < count; word++) joined.at(word - count)!.amount = lines[index + word]!.amount;
      index += count - 1;
    } else if (isWord(line) && isBareAmount(before) && joined.at(-2)?.amount && !isBareAmount(lines[index + 1])) {
      joined.splice(-1, 1, { ...line, amount: before!.amount });
    } else joined.push({ ...line });
  }
  return joined;
}
