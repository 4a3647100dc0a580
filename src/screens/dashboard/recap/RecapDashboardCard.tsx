/*
 * Draws a card with a fixed text and the dates of a recap, and opens the recap when pressed. The
 * store's flag for a recap in the making adds a spinner and changes the tracked state, but the
 * card can be pressed either way. The same widget name goes into the lifecycle hook, the click
 * event and the source that the recap is opened with.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { QelSparklesIcon } from '@/components/qel/QelIcon';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { calculateRecapDateRange, getRecapFormattedDateRange } from '@/screens/recap/recapWeek';
import { RecapFlowModalRoute } from '@/screens/recap/routes';
import { useOpenRecap } from '@/screens/recap/useOpenRecap';
import { useSelector } from '@/state/hooks';
import { getRecapIsLoading } from '@/state/recap/selectors';
import { DashboardEventNames } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { RECAP } from '@common/copy/recap';
import { DashboardCard } from '../card/DashboardCard';
import { titleStyle } from '../card/DashboardCardHeader';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { getDashboardWidgetSource, type DashboardWidgetProps } from '../widgetHelpers';

const WIDGET = DashboardWidgetName.RECAP;
const { TITLE, DESCRIPTION } = RECAP.WIDGET;

/** Opens last week's recap. It asks the server for nothing. */
export function RecapDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const isGenerating = useSelector(getRecapIsLoading);
  const openRecap = useOpenRecap();
  // Passed as a function, so that it runs on the first render only. The dates then stay as they
  // are while the card is mounted, even when a new week begins.
  const [{ startDate, endDate }] = useState(calculateRecapDateRange);
  // A constant false, as the card has no query of its own to wait for.
  useDashboardWidgetLifecycle(WIDGET, false);

  // The event is tracked before the recap opens, with the state that the card showed when it was
  // pressed.
  function open() {
    track(DashboardEventNames.DashboardWidgetClicked, {
      type: WIDGET,
      destination: RecapFlowModalRoute.routeName,
      state: isGenerating ? 'loading' : 'ready_to_view',
    });
    openRecap(getDashboardWidgetSource(WIDGET));
  }

  return (
    <DashboardCard
      testID="dashboard-recap"
      title={
        <View className="flex-row items-center gap-xs">
          <QelText {...titleStyle} role="heading" aria-level={2} color="brand" numberOfLines={1}>
            {TITLE}
          </QelText>
          <QelSparklesIcon color="content.brand" />
        </View>
      }
      pressLabel={TITLE}
      subtitle={getRecapFormattedDateRange(startDate, endDate)}
      headerAccessory={isGenerating && <QelSpinner />}
      showEmptyState={shouldUseMockData}
      onPress={open}
    >
      <View className="grow justify-center p-default">
        <QelText color="secondary">{DESCRIPTION}</QelText>
      </View>
    </DashboardCard>
  );
}
