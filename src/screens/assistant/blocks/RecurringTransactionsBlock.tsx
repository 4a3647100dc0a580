/*
 * Loads the recurring streams that a block names and lists them as rows. The ids go from the block
 * through whenIdsAreKnown, which holds back an empty list, into the query. The result is put into
 * the block's order by pickByIds and handed to RecordRows, which covers loading, failure and
 * missing records.
 */
import { noop } from 'es-toolkit';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { RecurringItem } from '@/screens/recurring/components/RecurringItem';
import { canOpenStream, useItemHandlers } from '@/screens/recurring/components/useItemHandlers';
import { getFrequencyLabel } from '@common/lib/recurring/frequencies';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { RecurringTransactionsBlock, type IdsData } from './blockDefinitions';
import { pickByIds, RecordRows, whenIdsAreKnown } from './RecordRows';

/**
 * The fields of the stream feed both the row and the handlers that open it. The date and amount
 * come from the next forecast, which may be absent.
 */
export const GET_STREAMS = gql(`
  query Mobile_RecurringMessageBlock($ids: [ID!]!) {
    recurringTransactionStreams(filters: { ids: $ids }, includeLiabilities: true, includePending: true) {
      stream {
        id
        frequency
        isActive
        isApproximate
        name
        logoUrl
        merchant {
          id
        }
        creditReportLiabilityAccount {
          id
          account {
            id
          }
        }
      }
      nextForecastedTransaction {
        date
        amount
      }
    }
  }
`);

function Streams({ ids }: IdsData) {
  const { onPressStream } = useItemHandlers(noop);
  const { data, error, refetch } = useQuery(GET_STREAMS, { variables: { ids } });
  // Fetches again on the 'recurring' reload signal, with the same refetch that the retry button
  // uses.
  useReloadOn(['recurring'], refetch);

  // The id sits inside the stream, but pickByIds looks for it at the top level, so it is lifted
  // there. Before the first data this is undefined, which RecordRows takes as still loading or,
  // with an error, as failed.
  const items = data?.recurringTransactionStreams.map((item) => ({ ...item, id: item.stream.id }));
  return (
    <RecordRows
      items={pickByIds(ids, items)}
      expectedCount={ids.length}
      rowHeight={RecurringItem.heightPx}
      hasFailed={!!error}
      onRetry={refetch}
      name="These recurring items"
      renderRow={({ stream, nextForecastedTransaction: next }, isFirst) => (
        <RecurringItem
          key={stream.id}
          name={stream.name}
          frequency={getFrequencyLabel(stream.frequency)}
          logoUrl={stream.logoUrl}
          amount={next?.amount}
          isApproximate={stream.isApproximate}
          date={next?.date}
          isActive={stream.isActive}
          hasCreditReportLiabilityAccount={!!stream.creditReportLiabilityAccount && stream.isActive}
          hideTopBorder={isFirst}
          onPress={canOpenStream(stream) ? () => onPressStream(stream) : undefined}
        />
      )}
    />
  );
}

/**
 * The wrapper keeps Streams unmounted until there are ids, so its query never starts with none.
 */
export const RecurringTransactionsBlockRenderer = makeBlockRenderer(RecurringTransactionsBlock)(
  whenIdsAreKnown(Streams),
);
