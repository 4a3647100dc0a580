import type { AccountBase, LiabilitiesObject, MortgageLiability } from 'plaid';
import { PLANNED, simulate } from '../debtPaydown/simulation.ts';
import { readTerms } from './debts.ts';

const TODAY = '2026-12-20';

/** $400,000 at 6.5 % for 30 years. Its payment is $2,528.27, and $720 of taxes and insurance are billed with it. */
const HOUSE = {
  account_id: 'house',
  interest_rate: { percentage: 6.5, type: 'fixed' },
  origination_date: '2024-10-14',
  origination_principal_amount: 400_000,
  maturity_date: '2054-11-01',
  loan_term: '30 year',
  next_monthly_payment: 3248.27,
  next_payment_due_date: '2027-01-01',
};

function readHouse(changes: object, owed: number) {
  const account = { account_id: 'house', type: 'loan', subtype: 'mortgage', balances: { current: owed } };
  const debts: LiabilitiesObject = {
    credit: null,
    student: null,
    mortgage: [{ ...HOUSE, ...changes } as MortgageLiability],
  };
  const { minimumPaymentCents: cents, interestRate } = readTerms(debts, [account as AccountBase], TODAY).get('house')!;
  const [course] = simulate([{ cents: owed * 100, rate: interestRate!, paymentCents: cents! }], PLANNED);
  return [cents! / 100, course?.payments.length];
}

test.each<[string, object, number, [payment: number, months: number]]>([
  ['without its taxes', {}, 390_347.17, [2528.27, 335]],
  ['as it is billed where that has no taxes', { next_monthly_payment: 2528.27 }, 390_347.17, [2528.27, 335]],
  ['by its term where its end isn’t told', { maturity_date: null }, 390_347.17, [2528.27, 335]],
  [
    'by what is owed where nobody tells what was borrowed',
    { origination_principal_amount: null },
    390_347.17,
    [2528.27, 335],
  ],
  ['sooner after a large payment', {}, 300_000, [2528.27, 191]],
  [
    'by the new payment after its rate has changed',
    { interest_rate: { percentage: 8, type: 'variable' } },
    390_347.17,
    [2917.29, 335],
  ],
  ['as it is billed where its time isn’t known', { maturity_date: null, loan_term: null }, 390_347.17, [3248.27, 195]],
])('a mortgage is paid down %s', (_, changes, owed, expected) => {
  expect(readHouse(changes, owed)).toEqual(expected);
});
