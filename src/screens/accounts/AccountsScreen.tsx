/*
 * Puts together the accounts screen: a navigation bar above a list of account groups, with the net
 * worth chart in the list's header. The chosen filters feed the overview, and the overview's
 * groups feed the list, the chart and the refresh of all accounts. A household without accounts
 * gets the same list under an overlay. A failed chart is reported inside the header, whereas a
 * failure of the overview itself replaces the list.
 */
import { ERROR_MESSAGES } from '@common/copy/errors';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { Screen } from '@/components/kit/layout/Screen';
import { ScreenOverlay } from '@/components/privacy/ScreenOverlay';
import { useHasAccounts } from '@/lib/hooks/useHasAccounts';
import { useLoading } from '@/lib/hooks/useLoading';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { BusinessInvitation } from '@/screens/businessEntities/BusinessInvitation';
import { SharedViewsInvitation } from '@/screens/household/shared/SharedViewsInvitation';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { ForceRefreshSource } from '@common/constants/accounts';
import { TEST_IDS } from '@common/constants/testIds';
import { MayBeClosedNotice } from './shared/MayBeClosedNotice';
import { OnboardingToast } from './shared/OnboardingToast';
import type { AccountFilterFormValues } from './filters/accountFilterValues';
import { useAccountFilters } from './filters/useAccountFilters';
import { AccountsListNew } from './list/AccountsListNew';
import { AccountsNavBar } from './list/AccountsNavBar';
import { useAccountsOverview } from './list/useAccountsOverview';
import { AccountsListChartHeader } from './netWorth/AccountsListChartHeader';
import { useIsSyncTransparencyOn } from './shared/refresh/useIsSyncTransparencyOn';
import { useRefreshAllAccounts } from './shared/useRefreshAllAccounts';
import { useSyncTransparencyToast } from './refresh/useSyncTransparencyToast';
import { NetWorthBreakdownModalRoute } from './routes';
import type { AccountGroupOverview } from './shared/useAccountGroups';
import { useLinkAccount } from './shared/useLinkAccount';
import { useOpenAccount } from './useOpenAccount';

/**
 * Joins two hooks that need each other: the toast starts the refresh, and the refresh reports its
 * errors to the toast.
 */
function useRefreshAll(sortedGroupedAccounts: readonly AccountGroupOverview[]) {
  // `refreshAll` is declared only below, so it must be wrapped in a function that reads it when
  // called; passing it directly would throw at render. The written return type keeps TypeScript
  // from inferring the two in a circle.
  const progress = useSyncTransparencyToast({ sortedGroupedAccounts, onRefresh: (): Promise<void> => refreshAll() });
  const [refreshAll] = useRefreshAllAccounts({
    source: ForceRefreshSource.MobileAccounts,
    skipGlobalRateLimitHandler: useIsSyncTransparencyOn(),
    onError: progress.handleRefreshError,
  });
  return progress;
}

interface Props {
  initialFilters?: Partial<AccountFilterFormValues>;
  backButton?: boolean;
}

export function AccountsScreen({ initialFilters }: Props) {
  const { showModal } = useNavigation();
  const openAccount = useOpenAccount();
  const addAccount = useLinkAccount();
  const [isEmpty] = useShowEmptyState();
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  // `hasAccounts` can be undefined, which means not known yet and is kept apart from a plain no
  // when deciding whether samples are awaited.
  const { hasAccounts, isLoadingInitialData: isAsking, refetch: refetchHasAccounts } = useHasAccounts();
  const hasOwners = !!useHouseholdPreference('collaborationToolsEnabled');

  const filtering = useAccountFilters({ showOwnershipFilter: hasOwners, initialFilters });
  // The breakdown modal is opened with these same filters, so it starts from the selection that
  // the overview uses.
  const filters = { ownershipSet: filtering.ownershipSet, businessEntitySet: filtering.businessEntitySet };
  const overview = useAccountsOverview(filters, isEmpty);
  const { groups, refetch } = overview;
  // A household without accounts is about to get samples.
  const isAwaitingSamples = hasAccounts === undefined && isAsking && groups.length === 0;
  // Needs the groups, so it has to follow the overview.
  const { isRefreshOperationInProgress, handleForceRefresh } = useRefreshAll(groups);
  // Pulling the list down only fetches the overview again. The forced refresh of all accounts
  // starts from the navigation bar, and has a progress flag of its own.
  const [isPulled, handlePull] = useLoading(refetch);

  // In the empty state the question is whether there are accounts by now, so that is asked again
  // instead of reloading the overview.
  useReloadOn(['accounts'], () => (isEmpty ? refetchHasAccounts() : refetch()));

  // False unless the snapshots failed. It goes to the chart's header only, so the groups below
  // stay usable, and its retry fetches the whole overview again.
  const chartFailure = overview.haveSnapshotsFailed && (
    <InlineError message="We couldn't load this chart." className="min-h-74" onRetry={refetch} />
  );

  // The chart and the rows both treat the wait for samples as loading, so neither looks finished
  // and empty before it is known whether the household has accounts.
  const list = (
    <AccountsListNew
      header={
        <>
          <AccountsListChartHeader
            aggregateSnapshots={overview.snapshots}
            accountGroups={groups}
            selectedAccountType={overview.accountType}
            onChangeSelectedAccountType={overview.setAccountType}
            selectedDateRange={overview.dateRange}
            setSelectedDateRange={overview.setDateRange}
            isLoading={overview.isLoadingSnapshots || isAwaitingSamples}
            failure={chartFailure}
          />
          <MayBeClosedNotice className="mx-gutter mb-default" accounts={groups.flatMap(({ accounts }) => accounts)} />
          {/* One at a time, since the accounts are below. */}
          {!isEmpty && <SharedViewsInvitation otherwise={<BusinessInvitation />} />}
        </>
      }
      groups={groups}
      previousAmountsByAccountType={overview.startAmounts}
      timeframeDisplay={overview.dateRange.longDisplay}
      isLoading={overview.isLoading || isAwaitingSamples}
      isRefreshing={isPulled}
      onRefresh={() => void handlePull()}
      onPressAccount={openAccount}
      onPressShare={() => showModal(NetWorthBreakdownModalRoute, { filters })}
      onPressAddAccount={addAccount}
    />
  );

  // The navigation bar stands outside the error branch, so filtering, linking and refreshing
  // remain within reach when the overview fails. The overlay is hidden as soon as there is
  // something real to show, and the onboarding toast also stays away in privacy mode.
  return (
    <>
      <AccountsNavBar
        hasAccounts={!isEmpty}
        hasOwners={hasOwners}
        hasBusinessEntities={filtering.hasBusinessEntities}
        hasFilters={filtering.hasFilters}
        filterCount={filtering.filterCount}
        isRefreshInProgress={isRefreshOperationInProgress}
        onOpenFilters={filtering.openFilters}
        onLinkAccount={addAccount}
        onRefreshAll={handleForceRefresh}
      />
      <Screen testID={TEST_IDS.ACCOUNTS.SCREEN}>
        {overview.error ? (
          <ErrorScreen screenError={{ description: ERROR_MESSAGES.ACCOUNTS, onRetry: refetch }} />
        ) : (
          <ScreenOverlay hidden={!isEmpty}>{list}</ScreenOverlay>
        )}
        {isEmpty && !isPrivacyMode && <OnboardingToast title="See everything you own and owe in one place" />}
      </Screen>
    </>
  );
}
