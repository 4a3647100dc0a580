import type { AccountBase, CreditCardLiability, LiabilitiesObject, MortgageLiability } from 'plaid';
import { countMonths } from '../frame/months.ts';
import { optionalCents, toBalance } from './accountTypes.ts';
import type { LastTold } from './tables.ts';

export type Terms = Pick<LastTold, 'minimumPaymentCents' | 'apr' | 'interestRate'>;

/** A card's yearly interest on purchases. Cash advances and the like mostly cost more. */
const findApr = ({ aprs }: CreditCardLiability) =>
  (aprs.find(({ apr_type }) => String(apr_type) === 'purchase_apr') ?? aprs[0])?.apr_percentage ?? null;

/** The payment that ends a loan in this many months. `rate` is a year's interest in percent. */
function toMonthlyCents(cents: number, rate: number, months: number) {
  const monthlyRate = rate / 1200;
  return Math.round(monthlyRate === 0 ? cents / months : (cents * monthlyRate) / (1 - (1 + monthlyRate) ** -months));
}

/** How long a mortgage runs as a whole. Its first payment is due a month or two after it was taken out. */
function countTermMonths({ origination_date: from, maturity_date: to, loan_term: term }: MortgageLiability) {
  const years = from && to ? Math.round(countMonths(from, to) / 12) : Number(/^(\d+) ?year/i.exec(term ?? '')?.[1]);
  return years > 0 ? 12 * years : undefined;
}

/** The payment that ends a mortgage in its time, as far as Plaid says enough of it. */
function findPaymentInTime(mortgage: MortgageLiability, owedCents: number | null, today: string) {
  const { interest_rate, origination_principal_amount, maturity_date, next_payment_due_date } = mortgage;
  const { percentage: rate, type } = interest_rate;
  const borrowedCents = optionalCents(origination_principal_amount);
  const termMonths = countTermMonths(mortgage);
  if (rate === null) return undefined;
  if (borrowedCents && termMonths && type !== 'variable') return toMonthlyCents(borrowedCents, rate, termMonths);
  const monthsLeft = maturity_date ? countMonths(next_payment_due_date ?? today, maturity_date) + 1 : 0;
  return owedCents && monthsLeft > 0 ? toMonthlyCents(owedCents, rate, monthsLeft) : undefined;
}

/**
 * What a mortgage's bill pays down, with its interest. Most lenders collect taxes and insurance with it, and Plaid doesn't say how much
 * of it they are. So no more counts than ends the loan in its time.
 */
function findPaydownCents(mortgage: MortgageLiability, owedCents: number | null, today: string) {
  const billCents = optionalCents(mortgage.next_monthly_payment);
  return billCents && Math.min(billCents, findPaymentInTime(mortgage, owedCents, today) ?? billCents);
}

/** The terms of each debt, by Plaid's id of its account. */
export function readTerms(
  { credit, mortgage, student }: Partial<LiabilitiesObject> = {},
  accounts: readonly AccountBase[],
  today: string,
) {
  const terms = new Map<string | null, Terms>();
  for (const card of credit ?? []) {
    terms.set(card.account_id, {
      minimumPaymentCents: optionalCents(card.minimum_payment_amount),
      apr: findApr(card),
    });
  }
  for (const each of mortgage ?? []) {
    const account = accounts.find(({ account_id }) => account_id === each.account_id);
    const cents = account && toBalance(account).cents;
    terms.set(each.account_id, {
      minimumPaymentCents: findPaydownCents(each, cents ? -cents : null, today),
      interestRate: each.interest_rate.percentage,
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
