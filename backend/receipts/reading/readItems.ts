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

export interface ReadItem extends ReceiptItem {
  digits: string;
}

/** "3 @ 6.98", "2 x 1,20", "3 EA 4.00" */
const UNITS = /(?:^|\s)(\d{1,3})\s?(?:@|x|×|ea\b\.?|pcs?\b\.?|for|à|at)\s*(?:[$€£]\s*)?(?=\d+\s?[.,]\s?\d{2})/i;
/** "2.34 lb @ $1.99/lb" */
const WEIGHT = /(?<![\dOl])[\dOl]+\s?[.,]\s?\d{2,3}\s?(?:[l1I\\|]bs?|kg|oz|g)\b.*/i;
/** "2 x Coffee", "2x Coffee", "2 Coffee" */
const COUNT = /^\W{0,2}(\d{1,2})\s?([x×]{1,2}\s)?\s*(?=\p{L})/iu;

const MARKS = [...' .,:;$€£@_~=|*-'];

/** Without article numbers, leaders and the marks of the paper's edge. */
const toTitle = (text: string) =>
  trimEnd(
    text
      .replace(/^[^\p{L}\d(]+/u, '')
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

/** Reads the lines between the heading and the sums. */
export function readItems(lines: ReceiptLine[]): ReadItem[] {
  const priced = lines.filter(({ amount, label }) => amount && hasWords(label));
  const counted = priced.filter(({ label }) => COUNT.test(label));
  // One "7 UP" among other drinks is no seven of them.
  const hasCounts = counted.length > priced.length / 2;
  const items: ReadItem[] = [];
  let waiting = '';

  for (const { label, text, amount, others } of lines) {
    const units = UNITS.exec(text);
    const unitPrice = units && others.find(({ start }) => start >= units.index);
    const count = Number(units?.[1]);
    const title = toTitle((units ? label.slice(0, units.index) : label).replace(WEIGHT, ''));

    if (!amount) {
      // "3 @ 6.98" below its item says how the price came about.
      const above = items.at(-1);
      if (units && unitPrice && above?.total === count * unitPrice.cents) {
        Object.assign(above, { quantity: count, price: unitPrice.cents });
      } else if (hasWords(title)) waiting = title;
      continue;
    }
    const named = hasWords(title) ? title : waiting;
    waiting = '';
    if (!named) continue;
    const counter =
      ((hasCounts || /^\W*\d+\s?[x×]{1,2}\s/i.test(named)) && COUNT.exec(named)) || COUNT_AFTER.exec(named);
    // "2 AA Batteries 9.49 18.98"
    const before = others.at(-1);
    let quantity = (units && count) || (counter && Number(counter[1])) || 1;
    if (before && before.cents > 0 && amount.cents % before.cents === 0 && (counter || !units)) {
      const times = amount.cents / before.cents;
      if (times > 1 && times < 100) quantity = times;
    }
    const ownTitle = counter ? named.replace(counter[0], '') : named;
    items.push({
      title: toTitle(
        before && !units ? ownTitle.replace(UNIT_PRICE, '').replace(new RegExp(`\\s${quantity}$`), '') : ownTitle,
      ),
      ...priceOf(amount.cents, quantity),
      digits: amount.digits,
    });
  }
  return items;
}
