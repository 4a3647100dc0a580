/*
 * Shows what the investments are worth, how that changed today, and up to four of the day's top
 * movers. One query feeds the title, the subtitle and the rows, and with mock data the same query
 * hook supplies samples. The title and subtitle fall back to plain words until there is a value to
 * show, while the body falls back to an invitation to add an account if there are no movers.
 */
import { View } from 'react-native';
import { TimeframeTrendIndicator } from '@/components/charts/trend/TimeframeTrendIndicator';
import { RowsSkeleton } from '@/components/kit/feedback/RowsSkeleton';
import { QelText } from '@/components/qel/QelText';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { InvestmentsScreenRoute } from '@/screens/investments/routes';
import { Font } from '@/theme/typography';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { Mobile_GetInvestmentsDashboardCardDocument } from '@common/generated/graphql';
import { AddAccountEmpty } from '../card/AddAccountEmpty';
import { DashboardCard } from '../card/DashboardCard';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { useOpenFromWidget } from '../card/useOpenFromWidget';
import { getInvestmentsDashboardWidgetTitle, type DashboardWidgetProps } from '../widgetHelpers';
import { TOP_MOVER_HEIGHT, TopMoverRow } from './TopMoverRow';

const WIDGET = DashboardWidgetName.INVESTMENTS;
/**
 * Used for the skeleton as well as for the list. Four rows of 60 make 240 in both, so a full list
 * takes the place of the skeleton without a jump.
 */
const MOVER_COUNT = 4;

/**
 * One element for the loading view and the list, which keeps the label in place when the rows
 * arrive. It depends on no props, so it can be made once.
 */
const MOVERS_LABEL = (
  <View className="h-9 justify-end px-default pb-2xs">
    <QelText size="xs" weight="medium" color="secondary">
      Top movers today
    </QelText>
  </View>
);

/**
 * The indicator wants two amounts and not a difference, so the start of the day is worked out
 * backwards. With a value of 1050 and a change of 50 it gets 1000 and 1050; with a change of -50
 * it gets 1100 and 1050.
 */
function DayChange({ value, change }: { value: number; change: number }) {
  return (
    <TimeframeTrendIndicator
      startAmount={value - change}
      endAmount={value}
      timeframeDisplay="Today"
      uppercaseTimeframe={false}
      timeframeStyle={Font.small}
      timeframeTitleStyle={Font.small}
    />
  );
}

export function InvestmentsDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const open = useOpenFromWidget(WIDGET);
  const query = useMockableQuery(Mobile_GetInvestmentsDashboardCardDocument, shouldUseMockData);
  const isLoading = query.isLoadingInitialData;
  // The lifecycle and the frame are given the same loading flag, which is about the first data and
  // not about a later refetch.
  const lifecycle = useDashboardWidgetLifecycle(WIDGET, isLoading);

  // The empty object covers both a missing answer and a missing performance, so the title and rows
  // need no checks of their own. The defaults fill in only for undefined; a null in one of the
  // fields would pass through.
  const { totalValue = 0, oneDayChangeDollars = 0, topMovers = [] } = query.data?.portfolio.performance ?? {};
  // Zero stands for a portfolio without value as well as for no data yet, and neither should be
  // shown as an amount. After an error the amount is dropped too, even if an earlier answer is
  // still there.
  const hasValue = totalValue !== 0 && !query.error;

  // The movers keep the order of the answer and are only cut after the fourth. With fewer than
  // four the card is shorter than its skeleton. The list alone decides between rows and the
  // invitation, so a portfolio with a value but no movers gets the amount in its title and the
  // invitation below.
  return (
    <DashboardCard
      {...lifecycle}
      testID="dashboard-investments"
      title={hasValue ? getInvestmentsDashboardWidgetTitle({ currentAmount: totalValue, isLoading }) : 'Investments'}
      subtitle={hasValue ? <DayChange value={totalValue} change={oneDayChangeDollars} /> : 'Your portfolio'}
      pressLabel="See all investments"
      onPress={() => open(InvestmentsScreenRoute, { backButton: true })}
      getData={() => query.refetch()}
      isLoading={isLoading}
      loadingView={
        <View className="pb-2xs">
          {MOVERS_LABEL}
          <RowsSkeleton count={MOVER_COUNT} rowHeight={TOP_MOVER_HEIGHT} />
        </View>
      }
      widgetError={query.error && { message: ERROR_MESSAGES.INVESTMENTS }}
      showEmptyState={shouldUseMockData}
    >
      {topMovers.length > 0 ? (
        <View className="pb-2xs">
          {MOVERS_LABEL}
          {topMovers.slice(0, MOVER_COUNT).map((security) => (
            <TopMoverRow key={security.id} security={security} />
          ))}
        </View>
      ) : (
        <AddAccountEmpty
          icon="trending-up"
          title="No stocks or funds yet"
          description="Add an investment account with its holdings to see how they move each day."
        />
      )}
    </DashboardCard>
  );
}
