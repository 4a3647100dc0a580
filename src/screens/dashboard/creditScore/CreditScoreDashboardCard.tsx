/*
 * Draws the dashboard card for credit scores by joining three hooks: one reads the scores and
 * polls for them, one switches tracking, and one builds the card's menu. The status from the first
 * decides what the menu offers, and the second's toggle serves both the menu's pause action and
 * the buttons inside the card. With mock data the query is skipped and sample scores take its
 * place.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Icon } from '@/components/kit/media/Icon';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelText } from '@/components/qel/QelText';
import { useNavigation } from '@/navigation/useNavigation';
import { CreditScoreDashboardEnableModalRoute } from '@/screens/creditScore/routes';
import { SAMPLE_CREDIT_SCORES } from '@/screens/creditScore/sampleScores';
import { useToggleCreditScoreTracking } from '@/screens/creditScore/useToggleCreditScoreTracking';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { CreditScoreEnableSource } from '@common/generated/graphql';
import { DashboardCard } from '../card/DashboardCard';
import { titleStyle } from '../card/DashboardCardHeader';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import type { DashboardWidgetProps } from '../widgetHelpers';
import { CreditScoresDashboardCardContent } from './CreditScoresDashboardCardContent';
import { useCreditScoreDashboardWidget } from './useCreditScoreDashboardWidget';
import { useCreditScoreMenu } from './useCreditScoreMenu';

/** The member's credit score and how it moves, with the other members' behind a fold. */
export function CreditScoreDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const { showModal } = useNavigation();
  // The fold is kept here and not in the content, which is mounted only while there is data, so it
  // survives a spell without any.
  const [isOpen, setIsOpen] = useState(false);
  const { query, status, showNewBadge, hasReachedPollTimeout } = useCreditScoreDashboardWidget({
    skip: shouldUseMockData,
  });
  const tracking = useToggleCreditScoreTracking({ source: CreditScoreEnableSource.DASHBOARD });
  // Pausing is the same toggle as enabling, called with false. The menu is undefined while
  // tracking is off.
  const menu = useCreditScoreMenu(status, () => tracking.toggleCreditScoreTracking(false));
  // The other cards don't wait for this one.
  useDashboardWidgetLifecycle(DashboardWidgetName.CREDIT_SCORE, false);

  // What the card shows hangs on this value. Without data it is loading until the query reports an
  // error; with data an error is not passed on, so scores at hand are not replaced by a message.
  // Mock data is there from the first render, so it neither loads nor fails.
  const data = shouldUseMockData ? SAMPLE_CREDIT_SCORES : query.data;

  return (
    <DashboardCard
      testID="dashboard-credit-score"
      title={
        <View className="flex-row items-center gap-xs">
          <QelText {...titleStyle} role="heading" aria-level={2} numberOfLines={1}>
            Credit score
          </QelText>
          {showNewBadge && (
            <QelBadge color="brand" variant="solid">
              New
            </QelBadge>
          )}
        </View>
      }
      subtitle="Updated monthly"
      headerAccessory={
        <Touchable
          useMinimumArea
          aria-label="About credit scores"
          onPress={() => showModal(CreditScoreDashboardEnableModalRoute)}
        >
          <Icon name="info" color="content.secondary" />
        </Touchable>
      }
      contextMenu={menu}
      getData={shouldUseMockData ? undefined : () => query.refetch()}
      isLoading={!data && !query.error}
      loadingView={<LoadingArea className="h-90" />}
      widgetError={data ? undefined : query.error && { message: ERROR_MESSAGES.CREDIT_SCORE }}
      showEmptyState={shouldUseMockData}
    >
      {data && (
        <CreditScoresDashboardCardContent {...{ data, isOpen, setIsOpen, hasReachedPollTimeout }} {...tracking} />
      )}
    </DashboardCard>
  );
}
