import type { CreditCardLiability, LiabilitiesObject } from 'plaid';
import { optionalCents } from './accountTypes.ts';
import type { LastTold } from './tables.ts';

export type Terms = Pick<LastTold, 'minimumPaymentCents' | 'apr' | 'interestRate'>;

/** What purchases cost. Cash advances and the like mostly cost more. */
const findApr = ({ aprs }: CreditCardLiability) =>
  (aprs.find(({ apr_type }) => String(apr_type) === 'purchase_apr') ?? aprs[0])?.apr_percentage ?? null;

/** The terms of each debt, by Plaid's id of its account. */
export function readTerms({ credit, mortgage, student }: Partial<LiabilitiesObject> = {}) {
  const terms = new Map<string | null, Terms>();
  for (const card of credit ?? []) {
    terms.set(card.account_id, {
      minimumPaymentCents: optionalCents(card.minimum_payment_amount),
      apr: findApr(card),
    });
  }
  for (const { account_id, next_monthly_payment, interest_rate } of mortgage ?? []) {
    terms.set(account_id, {
      minimumPaymentCents: optionalCents(next_monthly_payment),
      interestRate: interest_rate.percentage,
    });
  }
  for (const { account_id, minimum_payment_amount, interest_rate_percentage } of student ?? []) {
    terms.set(account_id, {
      minimumPaymentCents: optionalCents(minimum_payment_amount),
      interestRate: interest_rate_percentage,
    });
  }
  return terms;
}

/** When a house's loan was taken out. */
export const findOrigination = (debts: LiabilitiesObject | undefined, plaidId: string) =>
  debts?.mortgage?.find(({ account_id }) => account_id === plaidId)?.origination_date;
