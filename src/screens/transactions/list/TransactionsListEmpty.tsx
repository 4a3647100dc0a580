/*
 * Chooses what stands in place of the rows: a loading area, a message about a fruitless search, or
 * a general one. Loading wins over the search, and the search over the rest. Only the general
 * message looks into whether a bank is still sending.
 */
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { BANK_IS_SENDING, useIsBankSending } from '@/screens/accounts/shared/useIsBankSending';
import type { TransactionFilterInput } from '@common/generated/graphql';

export type EmptyAction = { title: string; onPress: () => void };

type Reason = { accountIds?: TransactionFilterInput['accounts']; emptyMessage?: string; action?: EmptyAction };
type Props = Reason & { isLoading?: boolean; searchValue?: string };

function NoTransactions({ accountIds, emptyMessage, action }: Reason) {
  // The hook lives in this inner component so that it runs only when the list is neither loading
  // nor searched.
  const isBankSending = useIsBankSending(accountIds);
  // The bank's message takes the place of emptyMessage, while the button stays if an action was
  // given.
  return (
    <Empty
      icon="dollar-sign"
      title="No transactions"
      subtitle={isBankSending ? BANK_IS_SENDING : emptyMessage}
      buttonTitle={action?.title}
      onPressButton={action?.onPress}
    />
  );
}

export function TransactionsListEmpty({ isLoading, searchValue, ...reason }: Props) {
  if (isLoading) return <LoadingArea isInList />;
  if (!searchValue) return <NoTransactions {...reason} />;
  return (
    <Empty
      icon="search"
      title="No transactions found"
      subtitle={`We couldn't find any transactions matching your search of "${searchValue}".`}
    />
  );
}
