/*
 * Lists the transactions that match the filters it is given, under a title chosen by the caller;
 * the filters reach the list unchanged, and nothing is fetched here.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { NavBar } from '@/navigation/bars/NavBar';
import { TransactionsListContainer } from '@/screens/transactions/components/TransactionsListContainer';
import type { TransactionFilterInput } from '@common/generated/graphql';

/** The transactions behind one figure of a report. */
export function ReportTransactionsScreen({ title, filters }: { title: string; filters: TransactionFilterInput }) {
  return (
    <Screen>
      <NavBar title={title} />
      <TransactionsListContainer filters={filters} />
    </Screen>
  );
}
