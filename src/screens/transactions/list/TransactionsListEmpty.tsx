import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';

export type EmptyAction = { title: string; onPress: () => void };

type Props = { isLoading?: boolean; searchValue?: string; emptyMessage?: string; action?: EmptyAction };

export function TransactionsListEmpty({ isLoading, searchValue, emptyMessage, action }: Props) {
  if (isLoading) return <LoadingArea isInList />;
  if (!searchValue) {
    return (
      <Empty
        icon="dollar-sign"
        title="No transactions"
        subtitle={emptyMessage}
        buttonTitle={action?.title}
        onPressButton={action?.onPress}
      />
    );
  }
  return (
    <Empty
      icon="search"
      title="No transactions found"
      subtitle={`We couldn't find any transactions matching your search of "${searchValue}".`}
    />
  );
}
