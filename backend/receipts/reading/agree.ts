import { sumBy } from 'es-toolkit';
import { isMisreading, type Amount } from './amounts.ts';
import type { ReadItem, ReceiptItem } from './readItems.ts';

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
}

const add = (amounts: Amount[]) => sumBy(amounts, ({ cents }) => Math.abs(cents));
const orAbsent = (amounts: Amount[]) => (amounts.length > 0 ? add(amounts) : undefined);

/** The only figure that one misread digit turns into what is missing, if there is just one. */
function findMisread<T extends { digits: string }>(figures: T[], toCents: (figure: T) => number, missing: number) {
  const found = figures.filter((figure) => isMisreading(figure.digits, toCents(figure) + missing));
  return found.length === 1 ? found[0] : undefined;
}

function chooseTotal({ totals, paid }: ReadFigures, sums: number[]) {
  const printed = totals.map(({ cents }) => cents).filter((cents) => cents > 0);
  const votes = [...printed, ...paid, ...sums];
  const count = (cents: number) => votes.filter((vote) => vote === cents).length;
  const best = Math.max(0, ...votes.map(count));
  const confirmed = printed.findLast((cents) => count(cents) === best);
  if (confirmed !== undefined) return confirmed;
  // A misread total gives way to what two others say.
  if (best > 1) return votes.find((cents) => count(cents) === best);
  return printed.at(-1) ?? paid[0];
}

/** Settles the figures so that they add up, where a misread digit explains why they didn't. */
export function agree(figures: ReadFigures): ReceiptFigures {
  const { reductions, subtotal, tax, tip, fees, discounts } = figures;
  const items = figures.items.map((item) => ({ ...item }));
  const goods = sumBy(items, (item) => item.total);
  const reduced = goods - add(reductions);
  const extra = add(tax) + add(tip) + add(fees) - add(discounts);

  const sums = [...new Set([...(subtotal ? [subtotal.cents + extra] : []), ...(items.length > 0 ? [reduced + extra] : [])])];
  const total = chooseTotal(figures, items.length > 0 && subtotal?.cents === reduced ? [sums[0]!, sums[0]!] : sums);

  const result = {
    subtotal: subtotal?.cents,
    tax: orAbsent(tax),
    tip: orAbsent(tip),
    fees: orAbsent(fees),
    total,
  };
  if (total !== undefined && subtotal && total !== subtotal.cents + extra) {
    const missing = total - subtotal.cents - extra;
    const wrong = findMisread([subtotal, ...tax, ...tip], ({ cents }) => cents, missing);
    if (wrong === subtotal) result.subtotal! += missing;
    else if (wrong && tax.includes(wrong)) result.tax! += missing;
    else if (wrong) result.tip! += missing;
  }

  // Some shops print a price with its discount taken off, and then the discount for information.
  const wanted = result.subtotal ?? (total !== undefined && extra >= 0 ? total - extra : undefined);
  const isInformation = reductions.length > 0 && reductions.every(({ cents }) => cents > 0) && wanted === goods;
  const missing = wanted === undefined ? 0 : wanted - (isInformation ? goods : reduced);
  const misread = missing !== 0 && wanted !== goods ? findMisread(items, (item) => item.total, missing) : undefined;
  if (misread) {
    misread.total += missing;
    const isWhole = misread.total % misread.quantity === 0;
    Object.assign(misread, isWhole ? { price: misread.total / misread.quantity } : { quantity: 1, price: misread.total });
  }
  return {
    ...result,
    items: items.map(({ digits: _, ...item }) => item),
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
