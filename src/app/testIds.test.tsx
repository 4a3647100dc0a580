/*
 * Renders screens and checks that each carries the test ID by which automation finds it. A row
 * holds the ID, a name for the test's title, the element and, where the defaults don't do,
 * options.
 */
import { screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { TEST_IDS } from '@common/constants/testIds';
import { Mobile_GetHasAccountsDocument } from '@common/generated/graphql';
import { AccountDetailScreen } from '@/screens/accounts/detail/AccountDetailScreen';
import { AccountsScreen } from '@/screens/accounts/AccountsScreen';
import { DashboardScreen } from '@/screens/dashboard/DashboardScreen';
import { CashFlowScreen } from '@/screens/reports/cashFlow/CashFlowScreen';
import { TransactionDetailScreen } from '@/screens/transactions/detail/TransactionDetailScreen';
import { TransactionsScreen } from '@/screens/transactions/TransactionsScreen';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';

const { DASHBOARD, SPENDING, ACCOUNTS, TRANSACTIONS } = TEST_IDS;
const withAccounts = (hasAccounts: boolean) => [answer(Mobile_GetHasAccountsDocument, { hasAccounts })];

// Two IDs stand in two rows each, because the screen must be found in either form: the reports
// with the flag on or off, the transactions with accounts or with samples.
test.each<[string, string, ReactElement, AppOptions?]>([
  [DASHBOARD.SCREEN, 'the dashboard', <DashboardScreen key="" />],
  [SPENDING.SCREEN, 'the reports', <CashFlowScreen key="" />, { flags: { 'reports-mobile': 'on' } }],
  [SPENDING.SCREEN, 'the older cash flow', <CashFlowScreen key="" />, { flags: { 'reports-mobile': 'off' } }],
  [ACCOUNTS.SCREEN, 'the accounts', <AccountsScreen key="" />],
  [ACCOUNTS.DETAIL_SCREEN, 'an account', <AccountDetailScreen key="" accountId="a" />],
  [TRANSACTIONS.SCREEN, 'the transactions', <TransactionsScreen key="" />],
  [TRANSACTIONS.SCREEN, 'samples of transactions', <TransactionsScreen key="" />, { answers: withAccounts(false) }],
  [TRANSACTIONS.DETAIL_SCREEN, 'a transaction', <TransactionDetailScreen key="" transactionId="t" />],
])('automation finds %s: %s', async (testId, _name, element, options = {}) => {
  // A row's options are spread last, so its `answers` replace the default list as a whole. The row
  // with samples thus gets only `hasAccounts: false`.
  await renderWithApp(element, { answers: withAccounts(true), ...options });
  expect(await screen.findByTestId(testId)).toBeOnTheScreen();
});
