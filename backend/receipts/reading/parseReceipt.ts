import { mapValues, sumBy } from 'es-toolkit';
import type { Amount } from './amounts.ts';
import { agree, countAgreements, type ReceiptFigures } from './agree.ts';
import { findDate } from './findDate.ts';
import { findMerchant } from './findMerchant.ts';
import { readItems, type ReceiptItem } from './readItems.ts';
import { readLine, type LineKind, type ReceiptLine } from './receiptLines.ts';

export type { ReceiptItem };

export interface ReceiptContent extends ReceiptFigures {
  merchantName?: string;
  /** yyyy-MM-dd */
  date?: string;
}

/** A mail may hold anything. */
const MAX_LINES = 1000;
const MAX_LINE_LENGTH = 200;

const PARTS: LineKind[] = ['subtotal', 'tax', 'tip', 'fee', 'discount'];
const NO_ITEMS: LineKind[] = ['note', 'discount', 'tax', 'tip'];

/** The goods end with the first sum, which the payment follows. */
function splitLines(lines: ReceiptLine[]) {
  const find = (...kinds: LineKind[]) => lines.findIndex(({ kind, amount }) => amount && kinds.includes(kind));
  const end = [find('subtotal', 'total'), find('payment'), lines.length].find((index) => index >= 0)!;
  const firstPrice = lines.findIndex(({ amount, kind }) => amount && !amount.mayBeTime && kind !== 'note');
  const start = firstPrice === -1 ? end : Math.min(firstPrice, end);
  // The name of the first item may stand above its price.
  const title = lines.slice(Math.max(0, start - 1), start).filter(({ amount }) => !amount);
  return { goods: [...title, ...lines.slice(start, end)], sums: lines.slice(end) };
}

const amountsOf = (lines: ReceiptLine[], kind: LineKind) =>
  lines.flatMap((line) => (line.kind === kind && line.amount ? line.amount : []));

function readPurchase(lines: ReceiptLine[]) {
  const { goods, sums } = splitLines(lines);
  const lastTotal = sums.findLastIndex(({ kind, amount }) => kind === 'total' && amount);
  const taxLines = lines.filter(({ kind, amount }) => kind === 'tax' && amount);
  const taxSum = taxLines.find(({ label }) => /total/i.test(label));
  const change = amountsOf(sums, 'change')[0]?.cents;
  // Without its change, cash says little.
  const payments = sums.filter(({ label }) => change !== undefined || !/\bcash\b/i.test(label));
  const paid = amountsOf(payments, 'payment').map(({ cents }) => cents);
  return agree({
    items: readItems(goods.filter(({ kind, amount }) => !NO_ITEMS.includes(kind) && !(amount && amount.cents <= 0))),
    reductions: goods.flatMap(({ kind, amount }) =>
      amount && (kind === 'discount' || (amount.cents < 0 && kind !== 'note')) ? amount : [],
    ),
    subtotal: amountsOf(sums, 'subtotal')[0],
    tax: (taxSum ? [taxSum] : taxLines).map(({ amount }) => amount!),
    tip: amountsOf(lines, 'tip'),
    // What follows the total was part of it, or tells what the shop's card has saved.
    fees: amountsOf(sums.slice(0, lastTotal + 1), 'fee'),
    discounts: amountsOf(sums.slice(0, lastTotal + 1), 'discount'),
    totals: amountsOf(sums, 'total'),
    below: sums.flatMap(({ kind, amount }) => (amount && !PARTS.includes(kind) ? amount : [])),
    paid: change ? [sumBy(paid, (cents) => cents) - change] : paid,
  });
}

/** Some refunds are printed like a purchase, and some with a minus before each amount. Here they are negative. */
function readFigures(lines: ReceiptLine[]): ReceiptFigures {
  const totals = lines.filter(({ kind, amount }) => kind === 'total' && amount);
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

/** Believes in an amount without a point, but not in a heading with numbers. */
function guessAmount(line: ReceiptLine, index: number, lines: ReceiptLine[]) {
  const isHeading = index < lines.findIndex(({ amount }) => amount && !amount.mayBeTime);
  return line.guess && !isHeading ? { ...line, amount: line.guess, label: line.text.slice(0, line.guess.start) } : line;
}

/** On the slip of a card, the "Amount" above the tip and the total is what both begin with. */
const nameBaseAmount = (line: ReceiptLine, index: number, lines: ReceiptLine[]): ReceiptLine =>
  /^\W*((base|sale) )?(amount|purchase|sale)\W*$/i.test(line.label) &&
  !line.amount?.mayBeTime &&
  lines.slice(index).some(({ kind, amount }) => kind === 'total' && amount)
    ? { ...line, kind: 'subtotal' }
    : line;

/** Where cents follow a comma, days come before months. */
const isEuropean = (text: string) =>
  /[€£]|\bEUR\b/.test(text) || text.split(/\d,\d\d(?!\d)/).length > text.split(/\d\.\d\d(?!\d)/).length;

/** Reads what a photographed or forwarded receipt says. Where figures disagree, those win that others confirm. */
export function parseReceipt(text: string, today: string): ReceiptContent {
  const lines = text
    .split('\n', MAX_LINES)
    .map((line) => readLine(line.slice(0, MAX_LINE_LENGTH)))
    .filter((line) => /[\p{L}\d]/u.test(line.text))
    .map(nameBaseAmount);
  const texts = lines.map((line) => line.text);
  const figures = readFigures(lines);
  const guessed = countAgreements(figures) < 2 ? readFigures(lines.map(guessAmount)) : figures;
  return {
    merchantName: findMerchant(texts),
    date: findDate(texts, today, isEuropean(text)),
    ...(countAgreements(guessed) > countAgreements(figures) ? guessed : figures),
  };
}
