import { mapValues, partition, range, sumBy, uniqBy } from 'es-toolkit';
import { findOtherTotal, MAX_ROUNDING_CENTS } from '../../../common/rules/receipts.ts';
import type { Amount } from './amounts.ts';
import { priceOf, type ReceiptItem } from './readItems.ts';

/** All in whole cents. What wasn't read is absent. */
export interface ReceiptFigures {
  items: ReceiptItem[];
  /** All discounts together, as a positive amount. */
  discount?: number;
  /** As printed: some shops take the discounts off before, some after. */
  subtotal?: number;
  tax?: number;
  tip?: number;
  /** What was added between the subtotal and the total, such as a service charge. */
  fees?: number;
  /** What gift cards have paid, where something was left to pay. */
  giftCard?: number;
  /** What was left to pay. */
  total?: number;
}

/** The figures of a receipt as they were read. Where a line has several amounts, the last one is the likeliest. */
export interface ReadFigures {
  items: ReceiptItem[];
  /** Discounts among the items. */
  reductions: Amount[];
  subtotals: Amount[][];
  taxes: { label: string; amounts: Amount[] }[];
  tips: Amount[];
  fees: Amount[];
  /** Discounts below the subtotal. */
  discounts: Amount[];
  /** What stands among the sums by a name that nobody knows. */
  unnamed: Amount[];
  totals: Amount[][];
  /** How many of them stand above a tip. Those below it may be written by hand. */
  totalsAboveTip: number;
  giftCards: Amount[];
  /** What was charged to cards, and the cash that was kept. */
  paid: number[];
  /** Whatever may be the total, by a misread name. */
  below: Amount[];
  /** Cash is rounded, and some shops round all else as well. */
  isRounded: boolean;
}

/** A larger share of the total is what was taxed. */
const MAX_TAX_SHARE = 0.3;

/** Which a receipt adds up each by itself. */
const MAX_SECTIONS = 3;
/** Of more of them, some would add up to anything. */
const MAX_UNNAMED = 3;

const add = (amounts: Amount[]) => sumBy(amounts, ({ cents }) => Math.abs(cents));
const orAbsent = (amounts: Amount[]) => (amounts.length > 0 ? add(amounts) : undefined);
const centsOf = (amounts: Amount[]) => amounts.map(({ cents }) => cents);
const sumItems = (items: ReceiptItem[]) => sumBy(items, ({ total }) => total);

/** The tax of each line, which may also tell what was taxed, and the sum of both. */
function addTaxes({ taxes, items, subtotals, totals, below }: ReadFigures) {
  const largest = Math.max(sumItems(items), ...centsOf([...subtotals, ...totals, below].flat()));
  const found = taxes.flatMap(({ label, amounts }) => {
    const tax = centsOf(amounts).findLast((cents) => Math.abs(cents) < largest * MAX_TAX_SHARE);
    return tax === undefined ? [] : { label, cents: Math.abs(tax) };
  });
  const sum = found.find(({ label }) => /total/i.test(label));
  // Some receipts tell their sums twice.
  const each = sum ? [sum] : uniqBy(found, ({ label, cents }) => `${label} ${cents}`);
  return each.length > 0 ? sumBy(each, ({ cents }) => cents) : undefined;
}

/** What a total was made of. */
interface Way {
  items: ReceiptItem[];
  /** One of the items that was no purchase. */
  leftOut?: ReceiptItem;
  subtotal?: number;
  /** Of the amounts without a known name. */
  unnamed: Amount[];
  giftCard: number;
  /** Needs neither a tip left out nor an amount without a known name. */
  isPlain: boolean;
}

/** Where a few items cost as much as all above them together. */
function findSections(items: ReceiptItem[], reduction: number) {
  const sums = [0];
  for (const { total } of items) sums.push(sums.at(-1)! + total);
  return items.flatMap((_, start) =>
    range(start + 1, Math.min(start + MAX_SECTIONS, items.length) + 1).flatMap((end) => {
      const cents = sums[end]! - sums[start]!;
      return start > 1 && cents === sums[start]! - reduction ? { start, end, cents } : [];
    }),
  );
}

/** What the tax and all else is added to: the subtotal, or else the goods. */
function listBases({ items, reductions, subtotals, totals, paid }: ReadFigures) {
  const reduced = (some: ReceiptItem[]) => sumItems(some) - add(reductions);
  const named = subtotals.flatMap(centsOf);
  const bases: { cents: number; subtotal?: number; items: ReceiptItem[] }[] = [
    ...named.map((cents) => ({ cents, subtotal: cents, items })),
    // "Bar subtotal" and "Food subtotal" make one.
    ...(subtotals.length > 1 ? [{ cents: sumBy(subtotals, (amounts) => amounts.at(-1)!.cents), items }] : []),
  ];
  // Subtotals by any other name, such as "Food 28.95", or what the parts and the labor of a repair cost.
  for (const { start, end, cents } of named.length === 0 ? findSections(items, add(reductions)) : []) {
    const more = items.slice(end);
    const subtotal = more.length > 0 ? undefined : cents;
    bases.push({ cents: cents + sumItems(more), subtotal, items: [...items.slice(0, start), ...more] });
  }
  // Nor is what costs as much as all was: "Charges 480.22".
  const sums = [...paid, ...totals.flatMap(centsOf)];
  const goods = items.filter(({ total }) => !sums.includes(total));
  if (goods.length > 0 && goods.length < items.length) bases.push({ cents: reduced(goods), items: goods });
  if (items.length > 0) bases.push({ cents: reduced(items), items }, { cents: sumItems(items), items });
  return bases;
}

/** Each total that the figures can make, with the plainest way to it. */
function listWays(figures: ReadFigures, tax: number) {
  const { items, tips, fees, discounts, giftCards } = figures;
  const bases = listBases(figures);
  const some = figures.unnamed.slice(0, MAX_UNNAMED);
  const ways = new Map<number, Way>();
  for (const unnamed of [[], ...some.map((amount) => [amount]), some]) {
    for (const tip of [add(tips), 0]) {
      // Prices may include the tax.
      for (const taxed of [tax, 0]) {
        for (const giftCard of [0, add(giftCards)]) {
          const more = taxed + tip + add(fees) - add(discounts) - giftCard + sumBy(unnamed, ({ cents }) => cents);
          const isPlain = tip === add(tips) && unnamed.length === 0;
          for (const { cents, ...base } of bases) {
            if (!ways.has(cents + more)) ways.set(cents + more, { ...base, unnamed, giftCard, isPlain });
          }
        }
      }
    }
  }
  // "Miles 8.31" was no purchase.
  const all = sumItems(items) - add(figures.reductions) + tax + add(tips) + add(fees) - add(discounts);
  for (const item of items.length > 1 ? items : []) {
    const total = all - item.total;
    if (!ways.has(total)) ways.set(total, { items, leftOut: item, unnamed: [], giftCard: 0, isPlain: true });
  }
  return ways;
}

/** The total that most speaks for: what it is made of, and what was paid. */
function chooseTotal({ totals, totalsAboveTip, paid, below, isRounded }: ReadFigures, ways: Map<number, Way>) {
  const printed = totals.map((amounts) => centsOf(amounts).filter((cents) => cents > 0));
  const rate = (cents: number) => {
    const way = ways.get(cents);
    return (way?.isPlain ? 3 : way ? 2 : 0) + Number(paid.includes(cents));
  };
  // With a tip that was added below the total, only the payment may tell the sum.
  const likely = [...printed.flat(), ...paid.filter((cents) => cents > 0 && ways.get(cents)?.isPlain)];
  const best = Math.max(0, ...likely.map(rate));
  const total = best > 0 ? likely.findLast((cents) => rate(cents) === best) : undefined;
  if (total !== undefined) {
    return (isRounded && paid.find((cents) => Math.abs(cents - total) <= MAX_ROUNDING_CENTS)) || total;
  }
  return (
    // Its own line may be misread, but not what it adds up to and what was paid.
    centsOf(below).find((cents) => cents > 0 && ways.get(cents)?.isPlain) ??
    // It isn't corrected from the sums: a tip that wasn't read may be the difference.
    printed.slice(0, totalsAboveTip).flat().at(-1) ??
    printed.flat().at(-1) ??
    paid.find((cents) => cents > 0)
  );
}

/**
 * Puts the one price right that was read with a digit too many. None is made larger, since what is missing may be a line that
 * wasn't read, and none smaller by a round sum, which may be a discount.
 */
function dropDigit(items: ReceiptItem[], excess: number) {
  if (excess <= 0 || excess % 1000 === 0) return items;
  const found = items.filter(({ total }) => {
    const [digits, wanted] = [String(total), String(total - excess)];
    return (
      wanted.length > 2 && [...digits].some((_, index) => digits.slice(0, index) + digits.slice(index + 1) === wanted)
    );
  });
  const [item] = found;
  if (!item || found.length > 1) return items;
  return items.map((other) => (other === item ? { ...item, ...priceOf(item.total - excess, item.quantity) } : other));
}

/** Settles what was paid, and how that came about. Each sum is one that was printed, or adds printed ones of its kind. */
export function agree(figures: ReadFigures): ReceiptFigures {
  const { reductions, fees, discounts, giftCards, tips, paid } = figures;
  const tax = addTaxes(figures);
  const ways = listWays(figures, tax ?? 0);
  const chosen = chooseTotal(figures, ways);
  const way = chosen === undefined ? undefined : ways.get(chosen);
  const items = (way?.items ?? figures.items).filter((item) => item !== way?.leftOut);
  const subtotal = way ? way.subtotal : figures.subtotals[0]?.at(-1)?.cents;
  const [added, taken] = partition(way?.unnamed ?? [], ({ cents }) => cents > 0);

  // Some shops print a price with its discount taken off, and then the discount for information.
  const goods = sumItems(items);
  const isInformation = reductions.every(({ cents }) => cents > 0) && (subtotal ?? chosen) === goods;
  const excess = subtotal === undefined || !way ? 0 : goods - (isInformation ? 0 : add(reductions)) - subtotal;
  const rest = chosen === undefined || way?.giftCard ? undefined : chosen - add(giftCards);
  const isPartlyPaid = rest !== undefined && giftCards.length > 0 && paid.includes(rest);
  return {
    items: goods === chosen ? items : dropDigit(items, excess),
    discount: orAbsent([...(isInformation ? [] : reductions), ...discounts, ...taken]),
    subtotal,
    tax,
    tip: orAbsent(tips),
    fees: orAbsent([...fees, ...added]),
    ...(way?.giftCard || isPartlyPaid || (!chosen && giftCards.length > 0) ? { giftCard: add(giftCards) } : {}),
    total: isPartlyPaid ? rest : chosen,
  };
}

/** Of `rateFigures`: the sums make the total, and the items make those as well. */
export const SUMS_AGREE = 3;
export const ALL_AGREE = 4;

/** How far the figures of one reading are to be believed, to choose among several. Without a total that was read it is 0. */
export function rateFigures({ items, isTotalGuessed, ...sums }: ReceiptFigures & { isTotalGuessed?: boolean }) {
  const { total, subtotal, discount = 0 } = sums;
  if (total === undefined || isTotalGuessed) return 0;
  const goods = sumItems(items);
  if (findOtherTotal(mapValues({ goods, ...sums }, (cents) => cents && cents / 100)) !== undefined) return 1;
  if (subtotal === undefined && items.length === 0) return 2;
  return items.length > 0 && [goods, goods - discount].includes(subtotal ?? goods) ? ALL_AGREE : SUMS_AGREE;
}

/** Where neither a total nor a payment was read, what the rest adds up to stands for it. */
export function guessTotal({
  items,
  subtotal,
  tax = 0,
  tip = 0,
  fees = 0,
  discount = 0,
  giftCard = 0,
}: ReceiptFigures) {
  const goods = sumItems(items);
  // Most subtotals have the discounts taken off.
  const base = subtotal === undefined || subtotal === goods ? goods - discount : subtotal;
  const total = base + tax + tip + fees - giftCard;
  return total === 0 ? {} : { total, isTotalGuessed: true };
}
