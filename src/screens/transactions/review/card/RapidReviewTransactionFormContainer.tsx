/*
 * Loads one card by its id and hands the result to the form, or shows why there is no form to
 * draw.
 */
import { memo } from 'react';
import { Empty } from '@/components/kit/feedback/Empty';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { TRANSACTIONS } from '@common/copy/transactions';
import { RapidReviewTransactionForm, type CardCallbacks } from './RapidReviewTransactionForm';
import { useRapidReviewTransactionFormQuery } from './useRapidReviewTransactionFormQuery';

type Props = CardCallbacks & { transactionId: string };

function RapidReviewTransactionFormContainer({ transactionId, ...callbacks }: Props) {
  const { data, isLoadingInitialData, refetch } = useRapidReviewTransactionFormQuery(transactionId);

  // The order of these checks matters: no data after loading means the request failed and can be
  // retried, while data with an empty `getTransaction` is an answer, so no retry is offered.
  if (isLoadingInitialData) return <LoadingArea />;
  if (!data) return <ErrorScreen screenError={{ onRetry: () => refetch() }} />;
  if (!data.getTransaction) {
    return <Empty icon="search" title={TRANSACTIONS.NOT_FOUND.TITLE} subtitle={TRANSACTIONS.NOT_FOUND.SUBTITLE} />;
  }
  return (
    <RapidReviewTransactionForm
      transaction={data.getTransaction}
      recommendedCategories={data.recommendedCategories.map(({ category }) => category)}
      {...callbacks}
    />
  );
}

/**
 * `memo` compares props shallowly, so a card skips its parent's renders only while the id and the
 * callbacks stay identical.
 */
export const RapidReviewTransactionFormContainerConnected = memo(RapidReviewTransactionFormContainer);
