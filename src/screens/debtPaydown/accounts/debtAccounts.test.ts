/*
 * Checks the labels that a debt's terms produce, and the order and size of the account groups. The
 * table runs the hook once per row, while the second test calls the grouping function directly.
 */
import { renderHook } from '@testing-library/react-native';
import { groupDebtAccounts } from './debtAccountGroups';
import { useDebtAccountLabels, type DebtTerms } from './debtAccountLabels';

const credit = (terms: Partial<DebtTerms>) => ({ accountTypeName: 'credit', ...terms });
const loan = (terms: Partial<DebtTerms>) => ({ accountTypeName: 'loan', ...terms });

// A rate under the wrong name counts as missing: a card with an interestRate of 5 is still asked
// for its APR. A payment of 0 is enough while no balance is given, but not against a
// displayBalance of 900.
test.each<[DebtTerms, string[]]>([
  [credit({ interestRate: 5 }), ['Set up APR & monthly payment']],
  [credit({ minimumPayment: 25 }), ['Set up APR']],
  [loan({ apr: 20 }), ['Set up interest rate & monthly payment']],
  [loan({ plannedPayment: 0 }), ['Set up interest rate']],
  [loan({ interestRate: 5, minimumPayment: 0, displayBalance: 900 }), ['Set up monthly payment']],
  [loan({ interestRate: 5 }), ['Set up monthly payment']],
  [credit({ apr: 0, minimumPayment: 25, plannedPayment: 80 }), ['0% APR', '$80.00 monthly payment']],
  [loan({ interestRate: 4.5, minimumPayment: 25.5 }), ['4.5% interest rate', '$25.50 monthly payment']],
])('%j reads %j', async (terms, labels) => {
  const { result } = await renderHook(() => useDebtAccountLabels(terms));
  // Drops undefined labels. The rest come in the order of the returned object's keys.
  expect(Object.values(result.current).filter(Boolean)).toEqual(labels);
});

test('mortgages come first, credit cards last, and the others by name', () => {
  const make = (name: string, display: string) => ({ subtype: { name, display } });
  // The empty display of 'auto' makes its group fall back to the name, whose small 'a' sorts after
  // the capitals.
  const groups = groupDebtAccounts([
    make('credit_card', 'Credit Card'),
    make('student', 'Student Loan'),
    make('auto', ''),
    make('mortgage', 'Mortgage'),
    make('student', 'Student Loan'),
    make('home_equity', 'Home Equity'),
  ]);
  expect(groups.map(({ displayName, accounts }) => [displayName, accounts.length])).toEqual([
    ['Mortgage', 1],
    ['Home Equity', 1],
    ['Student Loan', 2],
    ['auto', 1],
    ['Credit Card', 1],
  ]);
});
