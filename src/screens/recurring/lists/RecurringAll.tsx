/*
 * Loads the household's recurring streams with the stored filters and hands them to the list,
 * sorted for the chosen grouping. The query runs again when the user pulls to refresh, retries
 * after an error, or when related data changes elsewhere. With disabled set, the query can be
 * mocked and the list is dimmed, which is how the sample for an empty household is shown.
 */
import { ERROR_MESSAGES } from '@common/copy/errors';
import { useMemo } from 'react';
import { Empty } from '@/components/kit/feedback/Empty';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { useLoading } from '@/lib/hooks/useLoading';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useSelector } from '@/state/hooks';
import {
  getRecurringActiveFilterCount,
  getRecurringFilters,
  getRecurringFiltersForQueryInput,
} from '@/state/recurring/selectors';
import { RECURRING } from '@common/copy/recurring';
import { Mobile_GetAllRecurringTransactionItemsDocument } from '@common/generated/graphql';
import { sortStreamsByGroupBy } from '@common/lib/recurring/lists';
import { AddRecurringButton } from '../components/AddRecurringButton';
import type { ItemHandlers } from '../components/useItemHandlers';
import { RecurringAllList } from './RecurringAllList';

interface Props {
  handlers: ItemHandlers;
  onPressAddRecurring: () => void;
  disabled: boolean;
}

/** Every recurring stream of the household, canceled ones too. */
export function RecurringAll({ handlers, onPressAddRecurring, disabled }: Props) {
  const { groupBy } = useSelector(getRecurringFilters);
  const filters = useSelector(getRecurringFiltersForQueryInput);
  const isFiltered = useSelector(getRecurringActiveFilterCount) > 0;
  const { data, error, isDataAvailable, refetch } = useMockableQuery(
    Mobile_GetAllRecurringTransactionItemsDocument,
    disabled,
    { variables: { filters, includeLiabilities: true } },
  );
  // The refresh indicator follows this wrapped call. The reloads below use refetch directly, so
  // they happen without the indicator.
  const [isRefreshing, refresh] = useLoading(refetch);
  useReloadOn(['recurring', 'transactions', 'merchants', 'categories', 'accounts'], refetch);

  const streams = data?.recurringTransactionStreams;
  // The fallback to an empty list sits inside the memo. Outside, it would be a new array on each
  // render and the sorting would run every time.
  const items = useMemo(() => sortStreamsByGroupBy(streams ?? [], groupBy), [streams, groupBy]);

  // An error takes over the screen only while there is nothing to show. If a later reload fails,
  // the streams that are already loaded stay visible.
  if (error && !isDataAvailable) {
    return <ErrorScreen screenError={{ description: ERROR_MESSAGES.RECURRING, onRetry: refetch }} />;
  }
  // Has to come after the error check, because a failed first load has no streams either and would
  // show the skeleton for good. An empty array passes this line and gets the empty view below.
  if (!streams) return <PageSkeleton shape="groups" />;
  // The empty view depends on the filters: with one active, it says that nothing matches, and
  // without any, that no recurring items were found.
  return (
    <Dimmed disabled={disabled} className="flex-1">
      <RecurringAllList
        items={items}
        groupBy={groupBy}
        onPressStream={handlers.onPressStream}
        onOpenActions={handlers.onOpenActions}
        isRefreshing={isRefreshing}
        onRefresh={() => void refresh()}
        footer={<AddRecurringButton onPress={onPressAddRecurring} />}
        empty={
          isFiltered ? (
            <Empty icon="filter" title="No recurring items match your filters" />
          ) : (
            <Empty icon="calendar" title={RECURRING.SEARCH.EMPTY_TITLE} subtitle={RECURRING.SEARCH.EMPTY_SUBTITLE} />
          )
        }
      />
    </Dimmed>
  );
}
