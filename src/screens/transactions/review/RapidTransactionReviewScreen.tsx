import { useEffect, useEffectEvent } from 'react';
import { SafeAreaView } from 'react-native-safe-area-context';
import { CardStackBackgroundGradient } from '@/components/cardStack/CardStackBackgroundGradient';
import { Screen } from '@/components/kit/layout/Screen';
import { track } from '@/lib/analytics/analytics';
import { objToKey } from '@/lib/graphQl/objToKey';
import { RapidReviewEventNames } from '@common/constants/analytics';
import type { TransactionFilterFormValues } from '@common/lib/transactionFilters/formValues';
import { RapidReviewSession } from './RapidReviewSession';
import { useRapidTransactionReviewFilters } from './useRapidTransactionReviewFilters';
import { useReviewDecisions } from './useReviewDecisions';

type RapidTransactionReviewScreenProps = {
  /** The transaction that the caller saw first, whose card can load together with the list. */
  firstTransactionId?: string;
  /** Laid over the stored filters for this visit. */
  additionalFilters?: TransactionFilterFormValues;
  entryPoint?: string;
};

export function RapidTransactionReviewScreen(props: RapidTransactionReviewScreenProps) {
  const { firstTransactionId, additionalFilters, entryPoint } = props;
  const filtering = useRapidTransactionReviewFilters(additionalFilters);
  const decisions = useReviewDecisions();

  useEffect(() => void track(RapidReviewEventNames.Opened, { entryPoint }), [entryPoint]);

  // Other filters are another list. What was skipped stays skipped, but no undo brings in a card of the old list.
  const listKey = objToKey({ filters: filtering.filters, orderBy: filtering.orderBy });
  const startOver = useEffectEvent(() => {
    decisions.history.clearHistory();
    decisions.forgetReturned();
  });
  useEffect(() => startOver(), [listKey]);

  return (
    <Screen style={{ overflow: 'hidden' }}>
      <CardStackBackgroundGradient />
      <SafeAreaView edges={['top', 'left', 'right']} style={{ flex: 1 }}>
        <RapidReviewSession
          key={listKey}
          {...filtering}
          decisions={decisions}
          preloadTransactionId={firstTransactionId}
        />
      </SafeAreaView>
    </Screen>
  );
}
