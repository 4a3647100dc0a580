import type { Entry } from '../../common/rules/statements/reading.ts';
import type { SystemCategory } from '../categories/defaults.ts';

const CARD_PAYMENT = /\b(credit ?|cr)?card ?(payment|pmt|pymt|autopay)|\bpayment[ ,-]*thank you\b/i;
const TRANSFER = /\b(transfer|xfer|tfr)\b/i;
const MONEY_BACK = /\b(refund|return|returned|reversal|reversed|rebate|cash ?back|chargeback)\b/i;
const INTEREST = /\b(interest|dividend)\b/i;
const WAGES = /\b(payroll|salary|wages|pay ?check|dir(ect)? ?dep(osit)?)\b/i;

/**
 * Whether a bank's line is income, or money on its way between accounts, as far as it says so. What was bought is for the
 * household to say. But wages without a category would count as money back, and lower what was spent.
 */
export function findKind(
  { merchant, statement, cents }: Pick<Entry, 'merchant' | 'statement' | 'cents'>,
  { isAsset }: { isAsset: boolean },
): SystemCategory {
  const text = `${merchant} ${statement}`;
  if (CARD_PAYMENT.test(text)) return 'credit_card_payment';
  if (TRANSFER.test(text)) return 'transfer';
  // What comes in on a card is money back, too.
  if (cents <= 0 || !isAsset || MONEY_BACK.test(text)) return 'uncategorized';
  if (WAGES.test(text)) return 'paychecks';
  return INTEREST.test(text) ? 'interest' : 'other_income';
}
