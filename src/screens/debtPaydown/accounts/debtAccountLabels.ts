import { isNil } from 'es-toolkit';
import { useMemo } from 'react';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { AccountTypeName } from '@common/constants/accounts';
import { isNotNil, type Maybe } from '@common/lib/guards';

export interface DebtTerms {
  accountTypeName: Maybe<string>;
  minimumPayment?: Maybe<number>;
  apr?: Maybe<number>;
  interestRate?: Maybe<number>;
  plannedPayment?: Maybe<number>;
  /** Whether it is a card whose bill is paid in full each month. Then its terms cost nothing. */
  isPaidInFull?: boolean;
}

const isCredit = ({ accountTypeName }: DebtTerms) => accountTypeName === AccountTypeName.CREDIT;

/** What the plan needs to know and doesn't, as an invitation to set it up. */
function getMissingRequiredInfoLabel(terms: DebtTerms) {
  const [rate, rateName] = isCredit(terms) ? [terms.apr, 'APR'] : [terms.interestRate, 'interest rate'];
  const missing = [isNil(rate) && rateName, isNil(terms.plannedPayment ?? terms.minimumPayment) && 'monthly payment'];
  const names = missing.filter((name) => name !== false);
  return names.length > 0 ? `Set up ${names.join(' & ')}` : undefined;
}

/** What is missing of a debt's terms; if nothing is, its rate and its monthly payment. */
export function useDebtAccountLabels(terms: DebtTerms) {
  const { accountTypeName, minimumPayment, apr, interestRate, plannedPayment, isPaidInFull } = terms;
  const missingRequiredInfoLabel = useMemo(
    () => getMissingRequiredInfoLabel({ accountTypeName, minimumPayment, apr, interestRate, plannedPayment }),
    [accountTypeName, minimumPayment, apr, interestRate, plannedPayment],
  );
  if (isPaidInFull) return { interestRateLabel: 'Paid in full each month' };
  if (missingRequiredInfoLabel) return { missingRequiredInfoLabel };

  const [rate, rateName] = isCredit(terms) ? [apr, 'APR'] : [interestRate, 'interest rate'];
  return {
    interestRateLabel: isNotNil(rate) ? `${rate}% ${rateName}` : undefined,
    minPaymentLabel: `${formatCurrency(plannedPayment ?? minimumPayment ?? 0)} monthly payment`,
  };
}
