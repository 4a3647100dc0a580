import type { Entry } from '../../common/rules/statements/reading.ts';
import type { SystemCategory } from '../categories/defaults.ts';

// "Card payment to Tesco" is a purchase, and so is a "PayPal inst xfer".
const CARD_BILL =
  /\b(credit ?|cr)(card|crd) ?(bill ?)?(payment|pmt|pymt|auto ?pay)\b|\bpayment to .{0,40}\bcard ending in\b/i;
/** These write their own name instead. A city's "epayment" may be for water. */
const CARD_ISSUER = /\b(amex|american express|discover) (e-?payment|ach pmt)\b/i;
const OWN_ACCOUNT = /\b(transfer|xfer|tfr) (to|from) (my )?(sav|ch(ec)?k|acc(oun)?t|money market|[x*.#]*\d{3,})/i;

const PAYMENT = /\b(payment|pmt|pymt|autopay)\b/i;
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
  if (CARD_BILL.test(text) || CARD_ISSUER.test(text)) return 'credit_card_payment';
  if (OWN_ACCOUNT.test(text)) return 'transfer';
  if (cents <= 0 || MONEY_BACK.test(text)) return 'uncategorized';
  // What else comes in on a card is money back, too.
  if (!isAsset) return PAYMENT.test(text) ? 'credit_card_payment' : 'uncategorized';
  if (WAGES.test(text)) return 'paychecks';
  if (TRANSFER.test(text)) return 'transfer';
  return INTEREST.test(text) ? 'interest' : 'other_income';
}
