/*
 * Loads the receipts page by page and shows them as cards under an optional status filter, with
 * ways to add more at the top and bottom. Until the first data arrives the list is kept empty, so
 * that its empty slot can hold placeholders. While some loaded receipt is being read, one
 * `ReadingPoll` follows the one that started first; it is keyed by the receipt's id, so moving on
 * to the next one mounts a fresh poll. The plus button and the footer button both open the sheet
 * from `useChooseReceipts`, which has to be rendered here for that to work.
 */
import { sortBy } from 'es-toolkit';
import { useEffect, useRef, type ComponentRef } from 'react';
import { FlatList, RefreshControl } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { Screen } from '@/components/kit/layout/Screen';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useLoading } from '@/lib/hooks/useLoading';
import { useSafeAreaDimensions } from '@/lib/hooks/useSafeAreaDimensions';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { NavBar } from '@/navigation/bars/NavBar';
import { createScreenState } from '@/navigation/createScreenState';
import { useKeptPlace } from '@/navigation/useKeptPlace';
import { useNavigation } from '@/navigation/useNavigation';
import { columnPx, spacePx } from '@/theme/tokens';
import { RetailSyncStatus, RetailSyncVendor } from '@common/generated/graphql';
import { RECEIPTS } from '@common/copy/receipts';
import { ReadingPoll } from '../components/ReadingPoll';
import { MagicImportSettingsScreenRoute } from '../routes';
import { useReceiptScanningLaunch } from '../useReceiptScanningLaunch';
import { MagicImportListItem, MagicImportListItemSkeleton } from './MagicImportListItem';
import { ReceiptsEmpty } from './ReceiptsEmpty';
import { useChooseReceipts } from './useChooseReceipts';
import { usePaginatedRetailSyncs } from './usePaginatedRetailSyncs';

/**
 * Kept outside the component, so each render hands the query the same array.
 */
const VENDORS = [RetailSyncVendor.USER_IMPORT, RetailSyncVendor.EMAIL_IMPORT];
/**
 * An undefined value stands for no restriction by status, and is also what the filter starts with,
 * so "All Receipts" is selected at first.
 */
const FILTERS = [
  { title: 'All Receipts', value: undefined },
  { title: 'Unmatched', value: RetailSyncStatus.PENDING_MATCHES },
];
const SKELETON_HEIGHT = 82;

const useStatusFilter = createScreenState<RetailSyncStatus | undefined>();

type Props = {
  /** Off after a share, when the person came for that one receipt. */
  showAddButton?: boolean;
  /**
   * Decides whether the filter control is drawn; the query is given `status` either way.
   */
  allowFiltering?: boolean;
};

/** Opening the list counts as having seen the news of forwarded receipts. */
function useDismissLaunchBanner() {
  const isForwardingOn = useIsFeatureFlagOn('feat-email-forwarding', 'off');
  // With the flag off the launch query is skipped.
  const { shouldPromote, dismiss } = useReceiptScanningLaunch({ skip: !isForwardingOn });
  // A ref rather than state, because changing it should not cause another render.
  const isDismissed = useRef(false);
  useEffect(() => {
    // Once only: a refused dismissal brings the news back.
    if (!shouldPromote || isDismissed.current) return;
    // Set before the call, so that if `shouldPromote` goes back to true after a refusal, the
    // effect stops at the check above instead of asking again and again.
    isDismissed.current = true;
    dismiss();
  }, [shouldPromote, dismiss]);
}

function Placeholders() {
  const { width } = useSafeAreaDimensions();
  // Repeats in numbers what the list's classes do: full width up to the form column, less a gutter
  // on both sides. If the list's maximum width or padding changes, this must change too, or the
  // placeholders will not match the rows that replace them.
  const rowWidth = Math.min(width, columnPx.form) - 2 * spacePx.gutter;
  return (
    <QelView className="gap-sm">
      {Array.from({ length: 5 }, (_, index) => (
        <MagicImportListItemSkeleton key={index} width={rowWidth} height={SKELETON_HEIGHT} />
      ))}
    </QelView>
  );
}

/** The household's receipts, newest first. */
export function MagicImportsScreen({ showAddButton = true, allowFiltering = true }: Props) {
  const { goBack, push } = useNavigation();
  const [status, setStatus] = useStatusFilter(() => undefined);
  const { choiceSheet, chooseReceipts, canTakeSeveral } = useChooseReceipts();
  useDismissLaunchBanner();

  const list = usePaginatedRetailSyncs({ vendors: VENDORS, status });
  // `isDataAvailable` tells "not loaded yet" from "loaded and empty": the first shows
  // placeholders, the second `ReceiptsEmpty`.
  const { retailSyncs, isDataAvailable, error } = list;
  const view = useRef<ComponentRef<typeof FlatList<(typeof retailSyncs)[number]>>>(null);
  // Passed as a function because the ref is still null during the first render; the list is looked
  // up when it is needed.
  useKeptPlace(() => view.current);
  // An error takes over the whole screen only while there is nothing to show. Once there is data,
  // the receipts stay visible.
  const { screenError } = useScreenRetry({ error: !isDataAvailable && error, retryFn: list.refresh });
  // Wraps the refetch so that `isRefreshing` belongs to the pull gesture alone; a reload started
  // elsewhere doesn't show the pull spinner.
  const [isRefreshing, refresh] = useLoading(list.refetch);
  // The server reads them in the order in which they were started.
  const [reading] = sortBy(
    retailSyncs.filter((receipt) => receipt.status === RetailSyncStatus.IN_PROGRESS),
    ['startedAt', 'id'],
  );

  // The error is checked first, because a page that failed to load may leave `hasNextPage` true,
  // and the spinner would then hide the retry button. With no error and no further page, there is
  // no footer.
  function renderFooter() {
    if (list.nextPageError) {
      return <InlineError message="We couldn't load more receipts." onRetry={list.fetchNextPage} />;
    }
    return list.hasNextPage ? <LoadingArea /> : undefined;
  }

  return (
    <Screen screenError={screenError}>
      <NavBar
        right={[
          showAddButton
            ? { icon: 'plus', accessibilityLabel: 'Add receipts', onPress: chooseReceipts }
            : { icon: 'x', onPress: goBack },
          { icon: 'settings', onPress: () => push(MagicImportSettingsScreenRoute) },
        ]}
      />
      {reading && <ReadingPoll key={reading.id} syncId={reading.id} />}
      {allowFiltering && (
        <QelView className="w-full max-w-form self-center px-gutter pt-default pb-xs">
          <SegmentedControl background="base" options={FILTERS} value={status} onChange={setStatus} />
        </QelView>
      )}
      <FlatList
        ref={view}
        data={isDataAvailable ? retailSyncs : []}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <MagicImportListItem retailSync={item} />}
        onEndReachedThreshold={0.25}
        onEndReached={list.hasNextPage ? list.fetchNextPage : undefined}
        refreshControl={<RefreshControl refreshing={isRefreshing} onRefresh={() => void refresh()} />}
        contentContainerClassName="w-full max-w-form grow gap-sm self-center p-gutter pt-xs"
        ListHeaderComponent={
          isDataAvailable && retailSyncs.length > 0 ? (
            <QelText size="sm" color="secondary" className="text-center">
              {RECEIPTS.LIST_HINT}
            </QelText>
          ) : undefined
        }
        ListEmptyComponent={isDataAvailable ? <ReceiptsEmpty isFiltered={!!status} /> : <Placeholders />}
        ListFooterComponent={renderFooter()}
      />
      <PageFooter>
        <QelButton size="lg" variant="primary" onPress={chooseReceipts}>
          {canTakeSeveral ? 'Scan receipts' : 'Scan receipt'}
        </QelButton>
      </PageFooter>
      {choiceSheet}
    </Screen>
  );
}
