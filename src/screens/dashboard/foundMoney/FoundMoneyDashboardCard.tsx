/*
 * Connects the household's advice to its dashboard card. The hook supplies state, figures and the
 * calls to start and reload, the frame shows loading and failure, and the content gets the rest.
 * The one thing kept here is whether a search was started from this card, which decides if its
 * results are welcomed. Starting sets that flag, and following the results or a failed start
 * clears it.
 */
import { useState } from 'react';
import { AdviceScreenRoute } from '@/screens/advice/routes';
import { InsightsState } from '@/screens/advice/insightsState';
import { useAdvice } from '@/screens/advice/useAdvice';
import { AgenticSource } from '@common/constants/analytics';
import { DASHBOARD_WIDGET_LONG_NAMES } from '@common/copy/dashboard';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { FOUND_MONEY_WIDGET } from '@common/copy/foundMoneyWidget';
import { DashboardCard } from '../card/DashboardCard';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { useOpenFromWidget } from '../card/useOpenFromWidget';
import type { DashboardWidgetProps } from '../widgetHelpers';
import { FoundMoneyContent } from './FoundMoneyContent';

/**
 * One name for the title, the lifecycle and the navigation, so that they all speak of the same
 * widget.
 */
const WIDGET = DashboardWidgetName.FOUND_MONEY;
/**
 * Kept outside the component, so each render passes the same object.
 */
const TOOLTIP = { title: FOUND_MONEY_WIDGET.TITLE, text: FOUND_MONEY_WIDGET.ONBOARDING_AI_TOOLTIP };

/** The household's advice in small, and the way to start it. */
export function FoundMoneyDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const open = useOpenFromWidget(WIDGET);
  // Its whole result is spread into the content below, which takes the state, the figures and
  // isOptingIn from there. Renaming a field in the hook therefore reaches as far as
  // FoundMoneyContent.
  const advice = useAdvice(AgenticSource.DashboardWidget);
  const { state, isLoading, error, start, reload } = advice;
  const lifecycle = useDashboardWidgetLifecycle(WIDGET, isLoading);
  // The first results get a welcome, on the card from which the search was started.
  const [isAwaitingResults, setIsAwaitingResults] = useState(false);

  // Serves the frame's press, the "learn more" button and checkThemOut, so all three open the same
  // screen with a back button.
  const openAdvice = () => open(AdviceScreenRoute, { backButton: true });

  function find() {
    // Set before the start is awaited, so the flag is in place however soon the results arrive.
    setIsAwaitingResults(true);
    // A start that fails brings no first results. Without the reset, opportunities that turn up
    // later for another reason would get the welcome.
    start().catch(() => setIsAwaitingResults(false));
  }

  function checkThemOut() {
    // The welcome is shown once: on the way back from the advice, the card has the ordinary
    // figures.
    setIsAwaitingResults(false);
    openAdvice();
  }

  return (
    <DashboardCard
      {...lifecycle}
      testID="dashboard-found-money"
      title={DASHBOARD_WIDGET_LONG_NAMES[WIDGET]}
      subtitle={FOUND_MONEY_WIDGET.TITLE}
      tooltip={state === InsightsState.Onboarding ? TOOLTIP : undefined}
      pressLabel="See all advice"
      onPress={openAdvice}
      getData={reload}
      isLoading={isLoading}
      widgetError={error && { message: ERROR_MESSAGES.DEFAULT }}
      showEmptyState={shouldUseMockData}
    >
      <FoundMoneyContent
        {...advice}
        hasFirstResults={isAwaitingResults}
        onFind={find}
        onLearnMore={openAdvice}
        onCheckThemOut={checkThemOut}
      />
    </DashboardCard>
  );
}
