import { difference, mapValues, partition, sortBy, sumBy } from 'es-toolkit';
import type { Amount } from './amounts.ts';
import { agree, guessTotal, rateFigures, ALL_AGREE, type ReceiptFigures } from './agree.ts';
import { findCurrency } from './findCurrency.ts';
import { findDate } from './findDate.ts';
import { findMerchant } from './findMerchant.ts';
import { isStatement } from './isStatement.ts';
import { readItems, type ReceiptItem } from './readItems.ts';
import { joinSums, nameAmongSums, readLine, type LineKind, type ReceiptLine } from './receiptLines.ts';

export type { ReceiptItem };

export interface ReceiptContent extends ReceiptFigures {
  merchantName?: string;
  /** yyyy-MM-dd */
  date?: string;
  /** Where it isn't the dollar: an ISO code, or the receipt's own word. */
  currency?: string;
  /** No total was read: it is what all else adds up to. */
  isTotalGuessed?: boolean;
  /** Its picture seems to show a further receipt, which couldn't be told apart. */
  mayHideAnother?: boolean;
}

/** A mail may hold anything. */
const MAX_LINES = 1000;
const MAX_LINE_LENGTH = 200;

const PARTS: LineKind[] = ['subtotal', 'tax', 'tip', 'fee', 'discount', 'giftCard', 'partPayment'];
const NO_ITEMS: LineKind[] = ['note', 'discount', 'tax', 'tip', 'partPayment', 'paid'];
const NO_REDUCTIONS: LineKind[] = ['note', 'giftCard', 'partPayment', 'paid'];
/** What was taxed at which rate, told again below the total. */
const TAX_TABLE = /\b(TAX|GST|VAT|HST)\W*(SUMMARY|ANALYSIS|BREAKDOWN|CODES?|DETAILS?|TABLE)\b/i;

/** The goods end with the first sum, which the payment follows. */
function splitLines(lines: ReceiptLine[]) {
  const find = (...kinds: LineKind[]) => lines.findIndex(({ kind, amount }) => amount && kinds.includes(kind));
  const end = [find('subtotal', 'total'), find('payment', 'paid'), lines.length].find((index) => index >= 0)!;
  const firstPrice = lines.findIndex(({ amount, kind }) => amount && !amount.mayBeTime && kind !== 'note');
  const start = firstPrice === -1 ? end : Math.min(firstPrice, end);
  // The name of the first item may stand above its price, and above its count.
  const title = lines.slice(Math.max(0, start - 2), start).filter(({ amount }) => !amount);
  const sums = lines.slice(end).map(nameAmongSums);
  const firstTotal = sums.findIndex(({ kind, amount }) => kind === 'total' && amount);
  const table = sums.findIndex(({ text }, index) => firstTotal >= 0 && index > firstTotal && TAX_TABLE.test(text));
  return { goods: [...title, ...lines.slice(start, end)], sums: table === -1 ? sums : sums.slice(0, table) };
}

const ofKind = (lines: ReceiptLine[], kind: LineKind) => lines.filter((line) => line.kind === kind && line.amount);
const amountsOf = (lines: ReceiptLine[], kind: LineKind) => ofKind(lines, kind).map(({ amount }) => amount!);
/** The likeliest last. Without a currency sign, it may belong to what lies beside the receipt. */
const allAmountsOf = ({ amount, others }: ReceiptLine) => sortBy([...others, amount!], ['isMoney']);

function readPurchase(lines: ReceiptLine[]) {
  const { goods, sums } = splitLines(lines);
  const lastTotal = sums.findLastIndex(({ kind, amount }) => kind === 'total' && amount);
  const firstTotal = sums.findIndex(({ kind, amount }) => kind === 'total' && amount);
  const tipBelow = sums.findIndex(({ kind }, index) => kind === 'tip' && index > firstTotal);
  const toTotal = sums.slice(0, lastTotal + 1);
  const tips = ofKind([...goods, ...sums], 'tip');
  const shares = tips.filter(({ label }) => label.includes('%'));
  const below = tips.filter((tip) => firstTotal >= 0 && sums.indexOf(tip) > firstTotal);
  // "18% tip 6.40" suggests one, if there are several such lines, or the total is above.
  const suggested = [
    ...(shares.length > 1 || sums.indexOf(shares[0]!) > lastTotal ? shares : []),
    ...(below.length > 1 ? below : []),
  ];

  const change = amountsOf(sums, 'change')[0]?.cents;
  // Without its change, cash says little.
  // "Charges 480.22, Credits 480.22, Balance 0.00"
  const isSettled = sums[lastTotal]?.amount?.cents === 0;
  const payments = [
    ...ofKind([...goods, ...sums], 'paid'),
    ...ofKind(isSettled ? [...goods, ...sums] : sums, 'payment'),
  ].filter(({ label }) => change !== undefined || !/\bcash\b/i.test(label));
  const paid = payments.map(({ amount }) => Math.abs(amount!.cents));
  return agree({
    items: readItems(goods.filter(({ kind, amount }) => !NO_ITEMS.includes(kind) && !(amount && amount.cents <= 0))),
    reductions: goods.flatMap(({ kind, amount }) =>
      amount && (kind === 'discount' || (amount.cents < 0 && !NO_REDUCTIONS.includes(kind))) ? amount : [],
    ),
    subtotals: ofKind(sums, 'subtotal').map(allAmountsOf),
    taxes: ofKind([...goods, ...sums], 'tax').map((line) => ({ label: line.label, amounts: allAmountsOf(line) })),
    tips: difference(tips, suggested).map(({ amount }) => amount!),
    // What follows the total was part of it, or tells what the shop's card has saved.
    fees: amountsOf(toTotal, 'fee').filter(({ cents }) => cents > 0),
    discounts: [...amountsOf(toTotal, 'discount'), ...amountsOf(toTotal, 'fee').filter(({ cents }) => cents < 0)],
    unnamed: amountsOf(toTotal, 'other'),
    totals: ofKind(sums, 'total').map(allAmountsOf),
    totalsAboveTip: ofKind(tipBelow === -1 ? sums : sums.slice(0, tipBelow), 'total').length,
    giftCards: [...amountsOf(sums, 'giftCard'), ...amountsOf([...goods, ...sums], 'partPayment')],
    paid: change ? [sumBy(paid, (cents) => cents) - Math.abs(change)] : paid,
    isRounded: sums.some(({ text }) => /\bround/i.test(text)),
    below: sums.flatMap(({ kind, amount }) => (amount && !PARTS.includes(kind) ? amount : [])),
  });
}

/** Some refunds are printed like a purchase, and some with a minus before each amount. Here they are negative. */
function readFigures(lines: ReceiptLine[]): ReceiptFigures {
  const totals = ofKind(lines, 'total');
  const hasMinus = totals.length > 0 && totals.every(({ amount }) => amount!.cents < 0);
  if (!hasMinus && !totals.some(({ label }) => /refund/i.test(label))) return readPurchase(lines);

  const turn = (amount?: Amount) => amount && { ...amount, cents: -amount.cents };
  const purchase = hasMinus ? lines.map((line) => ({ ...line, amount: turn(line.amount) })) : lines;
  const { items, ...sums } = readPurchase(purchase);
  return {
    ...mapValues(sums, (cents) => cents && -cents),
    items: items.map((item) => ({ ...item, price: -item.price, total: -item.total })),
  };
}

/** Believes in amounts without a point, but not in a heading with numbers. */
function guessAmounts(lines: ReceiptLine[]) {
  const firstPrice = lines.findIndex(({ amount }) => amount && !amount.mayBeTime);
  return lines.map((line, index) =>
    line.guess && index >= firstPrice
      ? { ...line, amount: line.guess, label: line.text.slice(0, line.guess.start) }
      : line,
  );
}

/** Some mails begin with the total. */
const putTotalsLast = (lines: ReceiptLine[]) => partition(lines, ({ kind }) => kind !== 'total').flat();

/** Some shops add up each counter before the whole, whose total is then the last. */
function leaveOutCounters(lines: ReceiptLine[]) {
  const totals = ofKind(lines, 'total');
  const last = totals.pop();
  const isSum = totals.length > 1 && sumBy(totals, ({ amount }) => amount!.cents) === last?.amount?.cents;
  return isSum ? lines.filter((line) => !totals.includes(line)) : lines;
}

/** "Accepted total", where no other line tells one. */
const nameTotals = (lines: ReceiptLine[]) =>
  lines.map((line) => (nameAmongSums(line).kind === 'total' ? nameAmongSums(line) : line));

/** On the slip of a card, the "Amount" above the tip and the total is what both begin with. */
const nameBaseAmount = (line: ReceiptLine, index: number, lines: ReceiptLine[]): ReceiptLine =>
  /^\W*((base|sale) )?(amount|purchase|sale)\W*$/i.test(line.label) &&
  !line.amount?.mayBeTime &&
  lines.slice(index).some(({ kind }) => kind === 'total')
    ? { ...line, kind: 'subtotal' }
    : line;

/** In the US and in Canada, months mostly come before days. */
const MONTH_FIRST = [undefined, 'CAD'];

/** Where cents follow a comma, days come before months. */
function isEuropean(text: string) {
  const count = (pattern: RegExp) => text.match(pattern)?.length ?? 0;
  if (count(/\$/g) > count(/[€£]|\b(EUR|RM|VAT)\b/g)) return false;
  return /[€£]|\b(EUR|RM|VAT)\b/.test(text) || count(/\d,\d\d(?!\d)/g) > count(/\d\.\d\d(?!\d)/g);
}

/** Reads what a photographed or forwarded receipt says. Where figures disagree, those win that others confirm. */
export function parseReceipt(text: string, today: string): ReceiptContent {
  if (isStatement(text)) return { items: [] };
  const printed = text
    .split('\n', MAX_LINES)
    .map((line) => line.slice(0, MAX_LINE_LENGTH))
    .filter((line) => /[\p{L}\d]/u.test(line));
  const read = printed.flatMap(readLine).slice(0, MAX_LINES);
  const texts = read.map((line) => line.text);
  const lines = leaveOutCounters(joinSums(read).map(nameBaseAmount));
  let figures = readFigures(lines);
  for (const change of [putTotalsLast, guessAmounts, nameTotals]) {
    if (rateFigures(figures) === ALL_AGREE) break;
    const other = readFigures(change(lines));
    const isBetter = rateFigures(other) > rateFigures(figures);
    // Many a number would be an amount, if it only had a point.
    if (isBetter && (change !== guessAmounts || rateFigures(other) === ALL_AGREE)) figures = other;
  }
  const currency = findCurrency(texts, figures.total);
  const isDayFirst = isEuropean(text) || !MONTH_FIRST.includes(currency);
  const date = findDate(texts, today, isDayFirst);
  // A menu has prices, too, but no day.
  const isPurchase = figures.subtotal !== undefined || date !== undefined;
  return {
    merchantName: findMerchant(printed),
    date,
    currency,
    ...figures,
    ...(figures.total === undefined && isPurchase && guessTotal(figures)),
  };
}
