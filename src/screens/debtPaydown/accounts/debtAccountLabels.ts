import { isNil } from 'es-toolkit';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { AccountTypeName } from '@common/constants/accounts';
import { isNotNil, type Maybe } from '@common/lib/guards';

export interface DebtTerms {
  accountTypeName: Maybe<string>;
  minimumPayment?: Maybe<number>;
  apr?: Maybe<number>;
  interestRate?: Maybe<number>;
  plannedPayment?: Maybe<number>;
  displayBalance?: Maybe<number>;
  /** Whether it is a card whose bill is paid in full each month. Then its terms cost nothing. */
  isPaidInFull?: boolean;
}

const isCredit = ({ accountTypeName }: DebtTerms) => accountTypeName === AccountTypeName.CREDIT;

/** What the plan needs to know of a debt and doesn't, as an invitation to set it up. A payment of 0 pays nothing off. */
export function getMissingRequiredInfoLabel(terms: DebtTerms) {
  const [rate, rateName] = isCredit(terms) ? [terms.apr, 'APR'] : [terms.interestRate, 'interest rate'];
  const payment = terms.plannedPayment ?? terms.minimumPayment;
  const isPaymentMissing = (terms.displayBalance ?? 0) > 0 ? !payment : isNil(payment);
  const missing = [isNil(rate) && rateName, isPaymentMissing && 'monthly payment'];
  const names = missing.filter((name) => name !== false);
  return names.length > 0 ? `Set up ${names.join(' & ')}` : undefined;
}

/** What is missing of a debt's terms; if nothing is, its rate and its monthly payment. */
export function useDebtAccountLabels(terms: DebtTerms) {
  if (terms.isPaidInFull) return { interestRateLabel: 'Paid in full each month' };
  const missingRequiredInfoLabel = getMissingRequiredInfoLabel(terms);
  if (missingRequiredInfoLabel) return { missingRequiredInfoLabel };

  const { apr, interestRate, plannedPayment, minimumPayment } = terms;
  const [rate, rateName] = isCredit(terms) ? [apr, 'APR'] : [interestRate, 'interest rate'];
  return {
    interestRateLabel: isNotNil(rate) ? `${rate}% ${rateName}` : undefined,
    minPaymentLabel: `${formatCurrency(plannedPayment ?? minimumPayment ?? 0)} monthly payment`,
  };
}
