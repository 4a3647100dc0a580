import { sumBy } from 'es-toolkit';
import { agree, type ReceiptFigures } from './agree.ts';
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

const NO_ITEMS: LineKind[] = ['note', 'discount', 'tax', 'tip'];

/** The goods end with the first sum, which the payment follows. */
function splitLines(lines: ReceiptLine[]) {
  const sum = lines.findIndex(({ kind, amount }) => amount && (kind === 'subtotal' || kind === 'total'));
  const end = sum === -1 ? lines.length : sum;
  const firstPrice = lines.findIndex(({ amount, kind }) => amount && !amount.mayBeTime && kind !== 'note');
  const start = firstPrice === -1 ? end : Math.min(firstPrice, end);
  // The name of the first item may stand above its price.
  const title = lines.slice(Math.max(0, start - 1), start).filter(({ amount }) => !amount);
  return { goods: [...title, ...lines.slice(start, end)], sums: lines.slice(end) };
}

const amountsOf = (lines: ReceiptLine[], kind: LineKind) =>
  lines.flatMap((line) => (line.kind === kind && line.amount ? line.amount : []));

/** Reads what a photographed or forwarded receipt says. Where figures disagree, those win that others confirm. */
export function parseReceipt(text: string, today: string): ReceiptContent {
  const lines = text
    .split('\n')
    .map(readLine)
    .filter((line) => /[\p{L}\d]/u.test(line.text));
  const texts = lines.map((line) => line.text);
  const { goods, sums } = splitLines(lines);

  const taxLines = lines.filter(({ kind, amount }) => kind === 'tax' && amount);
  const taxSum = taxLines.find(({ label }) => /total/i.test(label));
  const payments = amountsOf(sums, 'payment').map(({ cents }) => cents);
  const change = amountsOf(sums, 'change')[0]?.cents;
  const figures = agree({
    items: readItems(goods.filter(({ kind, amount }) => !NO_ITEMS.includes(kind) && !(amount && amount.cents <= 0))),
    reductions: goods.flatMap(({ kind, amount }) =>
      amount && (kind === 'discount' || (amount.cents < 0 && kind !== 'note')) ? amount : [],
    ),
    subtotal: amountsOf(sums, 'subtotal')[0],
    tax: (taxSum ? [taxSum] : taxLines).map(({ amount }) => amount!),
    tip: amountsOf(lines, 'tip'),
    fees: amountsOf(sums, 'fee'),
    discounts: amountsOf(sums, 'discount'),
    totals: amountsOf(sums, 'total'),
    paid: change ? [sumBy(payments, (cents) => cents) - change] : payments,
  });
  return { merchantName: findMerchant(texts), date: findDate(texts, today, /€|\bEUR\b/.test(text)), ...figures };
}
