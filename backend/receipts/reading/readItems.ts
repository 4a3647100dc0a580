import { trimEnd } from 'es-toolkit';
import type { ReceiptLine } from './receiptLines.ts';

export interface ReceiptItem {
  title: string;
  /** Whole: what is weighed counts as one. */
  quantity: number;
  /** Of one, in cents. */
  price: number;
  /** In cents, as printed. */
  total: number;
}

/** "3 @ 6.98", "2 x 1,20", "3 EA 4.00" */
const UNITS = /(?:^|[\s(])(\d{1,3})\s?(?:@|x|×|\*|ea\b\.?|pcs?\b\.?|for|à|at)\s*(?:[$€£]\s*)?\d+\s?[.,]\s?\d{2}(?!\d)/i;
/** "Qty: 2" */
const QUANTITY = /\b(?:qty|quantity)\b\W*(\d{1,3})\b/i;
/** "2.34 lb @ $1.99/lb" */
const WEIGHT = /(?<![\dOl])[\dOl]+\s?[.,]\s?\d{2,3}\s?(?:[l1I\\|]bs?|kg|oz|g)\b.*/i;
/** "2 x Coffee", "2x Coffee", "2 Coffee" */
const COUNT = /^\W{0,2}(\d{1,2})\s?([x×]{1,2}\s)?\s*(?=\p{L})/iu;

const MARKS = [...' .,:;$€£@_~=|*-'];

/** Of a hotel's bill, each night has its own. */
const DAY =
  /^(\d{1,2}[/-]\d{1,2}([/-]\d{2,4})?|(Jan|Feb|Mar|Apr|May|Jun|Jul|Aug|Sep|Oct|Nov|Dec)\w* \d{1,2}(, \d{4})?)\s+(?=.*\p{L}{3})/iu;

/** Without days, article numbers, leaders and the marks of the paper's edge. */
const toTitle = (text: string) =>
  trimEnd(
    text
      .replace(/^[^\p{L}\d(]+/u, '')
      .replace(DAY, '')
      .replace(/^([A-Z]\s)?\d{5,}\s+(?=\S)(?=.*\p{L}{2})/u, '')
      .replace(/\s\d{8,}(\s?[A-Z]{1,2})?$(?<=\p{L}{3}.*)/u, ''),
    MARKS,
  );

/** "Coffee x 2" */
const COUNT_AFTER = /\s[x×]\s?(\d{1,2})$/i;

/** The price of one, where that of all follows. */
const UNIT_PRICE = /(?<![\s$€£])[\s$€£]*(?<!\d)\d+\s?[.,]\s?\d{2}\s*$/;

const hasWords = (text: string) => /\p{L}{2}/u.test(text);

/** A count that doesn't go into the total was misread, or is a weight. */
export const priceOf = (total: number, quantity: number) =>
  quantity > 0 && total % quantity === 0
    ? { quantity, price: total / quantity, total }
    : { quantity: 1, price: total, total };

/** The count of a line that says it with the price of one or by name, and the line's title without that. */
function readCount(label: string) {
  const units = UNITS.exec(label);
  const named = QUANTITY.exec(label);
  const [before, after] = units
    ? [label.slice(0, units.index), label.slice(units.index + units[0].length)]
    : [label.replace(QUANTITY, ' '), ''];
  const count = Number((units ?? named)?.[1] ?? 0);
  // "2 x 4.50 Gel Pens" has its name behind them.
  return { units, count, title: toTitle((hasWords(before) ? before : after).replace(WEIGHT, '')) };
}

/** Reads the lines between the heading and the sums. */
export function readItems(lines: ReceiptLine[]): ReceiptItem[] {
  const priced = lines.filter(({ amount, label }) => amount && hasWords(label));
  const counted = priced.filter(({ label }) => COUNT.test(label));
  // One "7 UP" among other drinks is no seven of them.
  const hasCounts = counted.length > priced.length / 2;
  const items: ReceiptItem[] = [];
  let waiting = { title: '', count: 0 };

  for (const { label, text, amount, others } of lines) {
    const { units, count, title } = readCount(amount ? label : text);

    if (!amount) {
      const above = items.at(-1);
      // "3 @ 6.98" or "Qty: 3" below its item says how the price came about.
      if (count > 0 && !hasWords(title)) {
        if (waiting.title) waiting.count = count;
        else if (above?.quantity === 1) Object.assign(above, priceOf(above.total, count));
      } else if (hasWords(title)) waiting = { title, count };
      continue;
    }
    const named = hasWords(title) ? title : waiting.title;
    const waitingCount = hasWords(title) ? 0 : waiting.count;
    waiting = { title: '', count: 0 };
    if (!named) continue;
    const counter =
      ((hasCounts || /^\W*\d+\s?[x×]{1,2}\s/i.test(named)) && COUNT.exec(named)) || COUNT_AFTER.exec(named);
    // "2 AA Batteries 9.49 18.98"
    const before = others.at(-1);
    let quantity = count || waitingCount || (counter && Number(counter[1])) || 1;
    if (before && before.cents > 0 && amount.cents % before.cents === 0 && (counter || !units)) {
      const times = amount.cents / before.cents;
      if (times > 1 && times < 100) quantity = times;
    }
    const ownTitle = named.replace(counter?.[0] ?? new RegExp(`^${quantity}\\s(?=\\p{L})`, 'u'), '');
    items.push({
      title: toTitle(
        before && !units ? ownTitle.replace(UNIT_PRICE, '').replace(new RegExp(`\\s${quantity}$`), '') : ownTitle,
      ),
      ...priceOf(amount.cents, quantity),
    });
  }
  return items;
}
