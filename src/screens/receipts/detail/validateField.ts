import { getTodayISODate } from '@common/lib/dates';
import { findReceiptProblem } from '@common/rules/receipts';

export type OrderField = 'merchantName' | 'date' | 'grandTotal' | 'totalBeforeTax' | 'tax' | 'tip';

/** What is wrong with a corrected value of a receipt, in words for a person; nothing when it will do. */
export const validateField = (field: string, value?: string | number | null) =>
  findReceiptProblem(field, value, getTodayISODate());
