import { sumBy, without } from 'es-toolkit';
import { isMisreading, type Amount } from './amounts.ts';
import { priceOf, type ReadItem, type ReceiptItem } from './readItems.ts';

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
  total?: number;
}

/** The figures of a receipt as they were read, each possibly wrong. */
interface ReadFigures {
  items: ReadItem[];
  /** Discounts among the items. */
  reductions: Amount[];
  subtotal?: Amount;
  tax: Amount[];
  tip: Amount[];
  fees: Amount[];
  /** Discounts below the subtotal. */
  discounts: Amount[];
  totals: Amount[];
  /** What was charged to cards, and the cash that was kept. */
  paid: number[];
  /** Whatever may be the total, by a misread name. */
  below: Amount[];
}

const add = (amounts: Amount[]) => sumBy(amounts, ({ cents }) => Math.abs(cents));
const orAbsent = (amounts: Amount[]) => (amounts.length > 0 ? add(amounts) : undefined);

type Figure = Pick<Amount, 'cents' | 'digits'>;

/** The only figure that one misread digit turns into what is missing, if there is just one. */
function findMisread<T extends Figure>(figures: T[], missing: number) {
  const found = figures.filter(({ digits, cents }) => isMisreading(digits, cents + missing));
  return found.length === 1 ? found[0] : undefined;
}

function chooseTotal({ totals, paid, below }: ReadFigures, sums: number[], unnamedSum?: number) {
  const printed = totals.map(({ cents }) => cents).filter((cents) => cents > 0);
  const isConfirmed = (cents: number, index: number) =>
    sums.includes(cents) || paid.includes(cents) || printed.indexOf(cents) !== index;
  return (
    printed.findLast(isConfirmed) ??
    // Its own line may be misread, but not what it adds up to and what was paid.
    below.find(({ cents }) => cents > 0 && sums.includes(cents))?.cents ??
    // It isn't corrected from the sums: a tip that wasn't read may differ from it by a single digit.
    printed.at(-1) ??
    unnamedSum ??
    paid.find((cents) => cents > 0)
  );
}

/** Settles the figures so that they add up, where a misread digit explains why they didn't. */
export function agree(figures: ReadFigures): ReceiptFigures {
  const { reductions, tax, tip, fees, discounts } = figures;
  const items = figures.items.map((item) => ({ ...item }));
  const reduction = add(reductions);
  // A subtotal by any other name, such as "Food 28.95", or the total itself.
  const isSum = items.length > 2 && items.at(-1)!.total === sumBy(items.slice(0, -1), (item) => item.total) - reduction;
  const lastItem = !figures.subtotal && isSum ? items.pop() : undefined;
  const sum = lastItem && { cents: lastItem.total, digits: lastItem.digits };
  const subtotal: Figure | undefined = sum ?? figures.subtotal;
  const goods = sumBy(items, (item) => item.total);
  const reduced = goods - reduction;
  const extra = add(tax) + add(tip) + add(fees) - add(discounts);
  const sums = [...(subtotal ? [subtotal.cents + extra] : []), ...(items.length > 0 ? [reduced + extra, reduced] : [])];
  const total = chooseTotal(figures, sums, sum?.cents);

  const isSumTotal = sum && sum.cents === total && figures.totals.length === 0;
  const result = {
    subtotal: isSumTotal ? undefined : subtotal?.cents,
    tax: orAbsent(tax),
    tip: orAbsent(tip),
    fees: orAbsent(fees),
    total,
  };
  if (total !== undefined && subtotal && !isSumTotal && total !== subtotal.cents + extra) {
    const missing = total - subtotal.cents - extra;
    const parts = [
      { name: 'subtotal' as const, ...subtotal },
      ...tax.map((amount) => ({ name: 'tax' as const, ...amount })),
      ...tip.map((amount) => ({ name: 'tip' as const, ...amount })),
    ];
    const misread = findMisread(parts, missing);
    if (misread) result[misread.name]! += missing;
  }

  // Some shops print a price with its discount taken off, and then the discount for information.
  const wanted = result.subtotal ?? (total !== undefined && extra >= 0 ? total - extra : undefined);
  const isInformation = reductions.length > 0 && reductions.every(({ cents }) => cents > 0) && wanted === goods;
  const missing = wanted === undefined ? 0 : wanted - (isInformation ? goods : reduced);
  // Prices may include the tax.
  const isOff = missing !== 0 && ![wanted, total].includes(goods);
  const misread = isOff
    ? findMisread(
        items.map((item) => ({ item, digits: item.digits, cents: item.total })),
        missing,
      )
    : undefined;
  if (misread) Object.assign(misread.item, priceOf(misread.cents + missing, misread.item.quantity));
  // "Miles 8.31": what the sums leave out was no purchase.
  const needless = isOff && !misread ? items.filter((item) => item.total === -missing) : [];
  const bought = needless.length === 1 && items.length > 1 ? without(items, ...needless) : items;
  return {
    ...result,
    items: bought.map(({ digits: _, ...item }) => item),
    discount: orAbsent([...(isInformation ? [] : reductions), ...discounts]),
  };
}

/** How far the figures confirm each other, from 0 to 2: the items the subtotal, and both the total. */
export function countAgreements({ items, discount = 0, subtotal, tax = 0, tip = 0, fees = 0, total }: ReceiptFigures) {
  if (total === undefined) return 0;
  const goods = sumBy(items, (item) => item.total);
  const before = subtotal ?? total - tax - tip - fees;
  const sums = [before, before - discount].map((sum) => sum + tax + tip + fees);
  return Number(sums.includes(total)) + Number(goods === before || goods - discount === before || goods === total);
}
