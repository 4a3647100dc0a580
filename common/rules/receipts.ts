import { roundToCents } from './money.ts';

/** The ISO code for "none": of amounts that aren't in dollars, but nobody knows in what. */
export const UNKNOWN_CURRENCY = 'XXX';

/** How a sentence names it. */
export const nameCurrency = (currency: string) => (currency === UNKNOWN_CURRENCY ? 'another currency' : currency);

type Amount = number | null | undefined;

export interface ReceiptContents {
  /** Where it isn't the dollar. */
  currency?: string | null;
  subtotal?: Amount;
  tax?: Amount;
  tip?: Amount;
  items: readonly { title?: string | null; quantity?: number | null; price?: number | null }[];
}

const SEPARATOR = `\n${'_'.repeat(15)}\n`;
const MAX_MERCHANT_LENGTH = 255;

/** A receipt in words, for the notes of its transaction. */
export function describeReceipt({ currency, subtotal, tax, tip, items }: ReceiptContents) {
  const amounts = [
    currency && `In ${nameCurrency(currency)}`,
    subtotal && `Subtotal: ${subtotal}`,
    tax && tax > 0 && `Tax: ${tax}`,
    tip && tip > 0 && `Tip: ${tip}`,
  ];
  const lines = items.flatMap(({ quantity, title, price }) =>
    title && quantity && price ? `${quantity} x ${title} - ${price}` : [],
  );
  return [amounts.filter(Boolean).join('  |  '), lines.join('\n')].filter(Boolean).join(SEPARATOR);
}

/** In dollars. */
interface ReceiptSums {
  /** All items together. */
  goods?: Amount;
  subtotal?: Amount;
  tax?: Amount;
  tip?: Amount;
  fees?: Amount;
  /** What was taken off, and what a gift card has paid, as positive amounts. */
  discount?: Amount;
  giftCard?: Amount;
  total?: Amount;
}

/** Cash is paid to the nearest five cents in some places. */
export const MAX_ROUNDING_CENTS = 2;

/** What the parts of a receipt add up to, where that isn't its total; nothing when it is, or when there are no parts. */
export function findOtherTotal({ goods, subtotal, tax, tip, fees, discount, giftCard, total }: ReceiptSums) {
  const more = (tip ?? 0) + (fees ?? 0) - (giftCard ?? 0);
  // Prices may include the tax, and discounts.
  const sums = [subtotal, goods].flatMap((base) =>
    base
      ? [tax ?? 0, 0].flatMap((taxed) =>
          [discount ?? 0, 0].map((reduced) => roundToCents(base + taxed + more - reduced)),
        )
      : [],
  );
  const [sum] = sums;
  if (sum === undefined || !total) return undefined;
  return sums.some((cents) => Math.abs(cents - roundToCents(total)) <= MAX_ROUNDING_CENTS) ? undefined : sum / 100;
}

/** What is wrong with a corrected value of a receipt, in words for a person; nothing when it will do. */
export function findReceiptProblem(field: string, value: string | Amount, today: string): string | undefined {
  const cents = roundToCents(Number(value ?? 0));
  switch (field) {
    case 'merchantName':
      if (!String(value ?? '').trim()) return 'Merchant name is required';
      return String(value).length > MAX_MERCHANT_LENGTH ? 'Merchant name is too long' : undefined;
    case 'date':
      return value && String(value) > today ? 'Date cannot be in the future' : undefined;
    case 'grandTotal':
      return cents > 0 ? undefined : 'Must be greater than zero';
    case 'totalBeforeTax':
    case 'tax':
    case 'tip':
      return cents < 0 ? 'Cannot be negative' : undefined;
    default:
      return undefined;
  }
}
