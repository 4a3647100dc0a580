/*
 * Puts the dashboard together: the bar with its buttons, the scrolling content, the greeting and
 * the cards. A refresh, by button or by pull, goes through useDashboardRefresh, whose request
 * count brings in AskBanks and whose day decides when the content is mounted afresh. The cards
 * pass two gates before they are drawn: firstAnswers must have a value, and then it must be known
 * whether the household has accounts. Until both are through, the same skeleton stands in their
 * place.
 */
import { Fragment, useMemo } from 'react';
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { CardSkeleton } from '@/components/pages/PageSkeleton';
import { DASHBOARD_REFRESH } from '@/lib/events/eventNames';
import { useEventListener } from '@/lib/events/useEventListener';
import { useHasAccounts } from '@/lib/hooks/useHasAccounts';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { createLoader, useLoader } from '@/lib/loader';
import { useDemoHousehold } from '@/lib/privacy/useDemoHousehold';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { isWeb } from '@/platform/device';
import { ReviewTransactionsDashboardButton } from '@/screens/transactions/components/ReviewTransactionsDashboardButton';
import { useYearlyReviewPrompt } from '@/screens/reviews/useYearlyReviewPrompt';
import { useSelector } from '@/state/hooks';
import { getReviewTransactionsDashboardButtonEnabled } from '@/state/persistentUi/selectors';
import { TEST_IDS } from '@common/constants/testIds';
import { getWidgetOrder } from '@common/lib/dashboard/config';
import { ConnectAccountPanel } from './ConnectAccountPanel';
import { DashboardContent } from './DashboardContent';
import { DashboardScrollProvider } from './DashboardScrollContext';
import { DashboardWidgetList } from './DashboardWidgetList';
import { firstAnswers } from './firstAnswers';
import { Greeting } from './Greeting';
import { InlineInAppMessage } from './messages/InlineInAppMessage';
import { OutageBanner } from './messages/OutageBanner';
import { RevealWhenReady } from './RevealWhenReady';
import { CustomizeDashboardScreenRoute } from './routes';
import { useDashboardConfig } from './useDashboardConfig';
import { useDashboardRefresh } from './useDashboardRefresh';
import { ReportsAnnouncement } from './whatsNew/ReportsAnnouncement';
import { WhatsNewDashboardCard } from './whatsNew/WhatsNewDashboardCard';

/** Nobody needs it before the first request. */
const askBanks = createLoader(() => import('./AskBanks').then((m) => m.AskBanks));

/**
 * Both gates show this one, so passing from the first to the second doesn't change the picture.
 */
const CardsSkeleton = () => (
  <View className="gap-sm">
    <CardSkeleton rows={1} />
    <CardSkeleton rows={4} />
    <CardSkeleton rows={4} />
  </View>
);

/**
 * Mounted only after firstAnswers is through, so its queries and its refresh listener start then
 * and not with the screen.
 */
function Cards() {
  const [config, , { refetch: refetchConfig }] = useDashboardConfig('mobile');
  // Kept while the config is the same: DashboardWidgetList is memoized, and a new array on each
  // draw would make it draw again.
  const layout = useMemo(() => getWidgetOrder(config), [config]);
  const hasReviewButton = useSelector(getReviewTransactionsDashboardButtonEnabled);
  const [showEmptyState] = useShowEmptyState();
  // The answer is undefined until it arrives. If the request fails it stays so, and the error then
  // lets the cards through instead of leaving the skeleton up. On a refresh it is asked again only
  // while no accounts are known; otherwise the entry is `false`, which allSettled takes as done.
  const { hasAccounts, error, refetch: refetchHasAccounts } = useHasAccounts();

  // Another member may have rearranged the cards, or added the first account.
  useEventListener(DASHBOARD_REFRESH, () =>
    Promise.allSettled([refetchConfig(), !hasAccounts && refetchHasAccounts()]),
  );

  // It decides whether the cards ask the server or show samples.
  if (hasAccounts === undefined && !error) return <CardsSkeleton />;

  // The list must be inside RevealWhenReady, as it reads from that context when the cards below
  // the fold may load. While the empty state is on, the connect panel takes the place of the
  // review button, even if that button is enabled.
  return (
    <RevealWhenReady>
      <OutageBanner />
      <InlineInAppMessage />
      {showEmptyState ? <ConnectAccountPanel /> : hasReviewButton && <ReviewTransactionsDashboardButton />}
      <WhatsNewDashboardCard />
      <DashboardWidgetList layout={layout} widgets={config.widgets} showEmptyState={showEmptyState} />
      <ReportsAnnouncement />
    </RevealWhenReady>
  );
}

export function DashboardScreen() {
  const { showModal } = useNavigation();
  // The day is the key of the content below: when it changes, the greeting and the cards are
  // mounted anew, and whatever they fixed at their first draw, such as the budget's month, is
  // worked out again.
  const { day, isRefreshing, refresh, requestCount } = useDashboardRefresh();
  const { isDemoHousehold } = useDemoHousehold();
  // The count is 0 until the first request, so at the start AskBanks is neither loaded nor drawn,
  // and for a demo household it never is. The count is its key too: going from 1 to 2 drops the
  // old instance and mounts a fresh one for the new request.
  const asksBanks = requestCount > 0 && !isDemoHousehold;
  const { value: AskBanks } = useLoader(askBanks, asksBanks);
  const { value: hasWaited } = useLoader(firstAnswers);
  useYearlyReviewPrompt();

  return (
    <Screen testID={TEST_IDS.DASHBOARD.SCREEN}>
      <NavBar
        title="Dashboard"
        right={[
          // A browser has no pull to refresh.
          isWeb && { icon: 'refresh-cw', accessibilityLabel: 'Refresh', pending: isRefreshing, onPress: refresh },
          {
            icon: 'sliders',
            accessibilityLabel: 'Customize dashboard',
            onPress: () => showModal(CustomizeDashboardScreenRoute),
          },
        ]}
      />
      {AskBanks && asksBanks && <AskBanks key={requestCount} />}
      <DashboardScrollProvider>
        <DashboardContent isRefreshing={isRefreshing} onRefresh={refresh}>
          <Fragment key={day}>
            <Greeting />
            {hasWaited ? <Cards /> : <CardsSkeleton />}
          </Fragment>
        </DashboardContent>
      </DashboardScrollProvider>
    </Screen>
  );
}
