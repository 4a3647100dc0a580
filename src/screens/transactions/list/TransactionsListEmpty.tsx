import { Empty } from '@/components/kit/Empty';
import { LoadingArea } from '@/components/kit/LoadingArea';

type Props = { isLoading?: boolean; searchValue?: string; emptyMessage?: string };

export function TransactionsListEmpty({ isLoading, searchValue, emptyMessage }: Props) {
  if (isLoading) return <LoadingArea className="py-4xl" />;
  if (!searchValue) return <Empty icon="dollar-sign" title="No transactions" subtitle={emptyMessage} />;
  return (
    <Empty
      icon="search"
      title="No transactions found"
      subtitle={`We couldn't find any transactions matching your search of "${searchValue}".`}
    />
  );
}
