/*
 * Shows the net worth over a chosen range together with the accounts behind it. Two sources feed
 * it: the snapshots, which depend on the range, and the account groups, which don't. The card
 * waits for both at first, but a change of range concerns the snapshots alone and leaves the rest
 * of the card standing. The range lives here, and the chart, the insights prompt and the analytics
 * all read it from here.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { track } from '@/lib/analytics/analytics';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { AccountsScreenRoute } from '@/screens/accounts/routes';
import { MayBeClosedNotice } from '@/screens/accounts/shared/MayBeClosedNotice';
import { useAccountGroups } from '@/screens/accounts/shared/useAccountGroups';
import { AppScreenSource, DashboardEventNames } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { Common_GetAggregateSnapshotsDocument } from '@common/generated/graphql';
import { getDateRanges, type DateRange } from '@common/lib/accounts/dateRanges';
import { getInsightsTimePeriodText, getNetWorthInsightsPrompt } from '@common/lib/dashboard/insightsPrompts';
import { AddAccountEmpty } from '../card/AddAccountEmpty';
import { DashboardCard } from '../card/DashboardCard';
import { DashboardInsightsButton } from '../card/DashboardInsightsButton';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { useOpenFromWidget } from '../card/useOpenFromWidget';
import type { DashboardWidgetProps } from '../widgetHelpers';
import { getSnapshotsVariables } from './askForNetWorth';
import { NET_WORTH_WIDGET_HEIGHT, NetWorthWidget } from './NetWorthWidget';

const WIDGET = DashboardWidgetName.NET_WORTH;

/**
 * Has the height of the finished widget, so the cards below don't move when the figures arrive. As
 * it is made of shapes only, the role and label tell a screen reader what is going on.
 */
function NetWorthSkeleton() {
  return (
    <View role="progressbar" aria-label="Loading" className="p-default" style={{ height: NET_WORTH_WIDGET_HEIGHT }}>
      <QelSkeleton.Text className="my-2xs h-6 w-52" />
      <QelSkeleton.Text className="mt-2xs h-4 w-36" />
      <QelSkeleton className="mt-lg flex-1 rounded-md" />
    </View>
  );
}

export function AccountsDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const open = useOpenFromWidget(WIDGET);
  // The first of the ranges is the default. The function form works it out at the first render
  // only, and the state then holds that same range until another is chosen.
  const [range, setRange] = useState(() => getDateRanges()[0]);
  // The variables follow the range, so setting another range is all it takes to ask for other
  // snapshots.
  const history = useMockableQuery(Common_GetAggregateSnapshotsDocument, shouldUseMockData, {
    variables: getSnapshotsVariables(range),
  });
  const groups = useAccountGroups({ shouldUseMockData });

  // Either source can hold up the first display, since the widget needs the history and the groups
  // together.
  const isLoading = history.isLoadingInitialData || groups.isLoadingInitialData;
  // Until then the snapshots are still those of the previous range.
  const isChangingRange = !history.isDataAvailable && history.isNetworkRequestInFlight;
  // The lifecycle counts a change of range as loading too, while the frame below gets only
  // isLoading. That way the skeleton isn't brought back for it, and the widget shows the wait by
  // itself.
  const lifecycle = useDashboardWidgetLifecycle(WIDGET, isLoading || isChangingRange);

  function changeRange(chosen: DateRange) {
    // Here range is still the old one, which gives the event both ends of the change.
    const change = { type: WIDGET, filter_name: 'timeframe', from: range.display, to: chosen.display };
    track(DashboardEventNames.DashboardWidgetUpdated, change);
    setRange(chosen);
  }

  // A refresh asks both sources again and waits until both have settled. With allSettled a failure
  // of one neither cuts the wait for the other short nor rejects; it is shown through the error of
  // its query instead. The history's error is looked at first, then that of the groups, and both
  // lead to the same message. Whether there is anything to show is decided by the groups alone:
  // without accounts the card invites to link one, even if there are snapshots.
  return (
    <DashboardCard
      {...lifecycle}
      hideHeader
      testID="dashboard-net-worth"
      getData={() => Promise.allSettled([history.refetch(), groups.refetch()])}
      isLoading={isLoading}
      loadingView={<NetWorthSkeleton />}
      widgetError={(history.error ?? groups.error) && { message: ERROR_MESSAGES.ACCOUNTS }}
      showEmptyState={shouldUseMockData}
    >
      {groups.sortedGroupedAccounts.length === 0 ? (
        <AddAccountEmpty
          icon="layers"
          title="No accounts"
          description="Link an account to see your net worth here."
          buttonTitle="Link account"
        />
      ) : (
        <>
          <NetWorthWidget
            isLoading={isChangingRange}
            snapshots={history.data?.aggregateSnapshots ?? []}
            accountGroups={groups.accountGroups}
            selectedDateRange={range}
            onChangedDateRange={changeRange}
            onPressAccount={() => open(AccountsScreenRoute, { backButton: true })}
            headerAccessory={
              <DashboardInsightsButton
                content={getNetWorthInsightsPrompt(getInsightsTimePeriodText(range))}
                source={AppScreenSource.DashboardWidgetAccounts}
                widgetState={{ date_range: range.display }}
              />
            }
          />
          <MayBeClosedNotice
            className="m-default mt-0"
            accounts={groups.sortedGroupedAccounts.flatMap(({ accounts }) => accounts)}
          />
        </>
      )}
    </DashboardCard>
  );
}
