import { getTodayISODate } from '@common/lib/dates';

export type OrderField = 'merchantName' | 'date' | 'grandTotal' | 'totalBeforeTax' | 'tax' | 'tip';

const MAX_MERCHANT_LENGTH = 255;

/** What is wrong with a corrected value of a receipt, in words for a person; nothing when it will do. */
export function validateField(field: string, value?: string | number | null): string | undefined {
  const amount = Number(value ?? 0);
  switch (field) {
    case 'merchantName':
      if (!String(value ?? '').trim()) return 'Merchant name is required';
      return String(value).length > MAX_MERCHANT_LENGTH ? 'Merchant name is too long' : undefined;
    case 'date':
      return String(value) > getTodayISODate() ? 'Date cannot be in the future' : undefined;
    case 'grandTotal':
      return amount > 0 ? undefined : 'Must be greater than zero';
    case 'totalBeforeTax':
    case 'tax':
    case 'tip':
      return amount < 0 ? 'Cannot be negative' : undefined;
    default:
      return undefined;
  }
}
