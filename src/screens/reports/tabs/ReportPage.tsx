/*
 * Chooses how the body of a report scrolls. The sample state comes first and wins over the rest;
 * next, given filters, the chart becomes the header of a transactions list; otherwise it stands in
 * a plain scroll view with pull to refresh. Both hooks run before the first return, so their order
 * holds when the state changes between renders.
 */
import { noop } from 'es-toolkit';
import type { ComponentRef, ReactNode, Ref } from 'react';
import { RefreshControl, View, type ScrollView as NativeScrollView } from 'react-native';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { useLoading } from '@/lib/hooks/useLoading';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { TransactionsListContainer } from '@/screens/transactions/components/TransactionsListContainer';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import type { TransactionFilterInput } from '@common/generated/graphql';

type Props = {
  onRefresh: () => unknown;
  /** Lists the transactions behind the report under it. */
  transactionFilters?: TransactionFilterInput;
  /** Offered where there are no transactions. */
  clearFilters?: () => void;
  /**
   * Attached only to the plain scroll view; with `transactionFilters` or samples it stays unset.
   */
  scrollViewRef?: Ref<ComponentRef<typeof NativeScrollView>>;
  children: ReactNode;
};

/** The body of a report's tab. A household without accounts sees a faint sample, which nothing reaches. */
export function ReportPage({ onRefresh, transactionFilters, clearFilters, scrollViewRef, children }: Props) {
  const [showsSamples] = useShowEmptyState();
  const [isRefreshing, refresh] = useLoading(onRefresh);

  if (showsSamples) {
    return (
      <View className="flex-1 overflow-hidden">
        <Dimmed disabled>
          <View style={PAGE_COLUMN}>{children}</View>
        </Dimmed>
      </View>
    );
  }
  // The list scrolls by itself, so the report goes in as its header instead of being wrapped in a
  // second scroll view. Without `clearFilters` both the message and the action are undefined.
  if (transactionFilters) {
    return (
      <TransactionsListContainer
        keepsPlace
        showTotal={false}
        filters={transactionFilters}
        emptyMessage={clearFilters && 'Nothing matches these filters.'}
        emptyAction={clearFilters && { title: 'Clear filters', onPress: clearFilters }}
        onRefresh={onRefresh}
        ListHeaderComponent={<>{children}</>}
      />
    );
  }
  // A failed refresh is swallowed here, as the rejected promise would otherwise go unhandled.
  return (
    <ScrollView
      ref={scrollViewRef}
      contentContainerClassName="pb-xl"
      contentContainerStyle={PAGE_COLUMN}
      refreshControl={<RefreshControl refreshing={isRefreshing} onRefresh={() => void refresh().catch(noop)} />}
    >
      {children}
    </ScrollView>
  );
}
