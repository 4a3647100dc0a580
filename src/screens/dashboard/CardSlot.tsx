import { memo, useLayoutEffect } from 'react';
import { View } from 'react-native';
import { WIDGET_REFRESH_STARTED, WIDGET_UNMOUNTED } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { useLoader } from '@/lib/loader';
import { spacePx } from '@/theme/tokens';
import { DashboardCard } from './card/DashboardCard';
import { useDashboardWidgetLifecycle } from './card/useDashboardWidgetLifecycle';
import type { DashboardWidgetProps } from './widgetHelpers';
import { DASHBOARD_WIDGETS, type CardName } from './widgets';

const LOAD_ERROR = { message: 'Check your connection and try again.' };

function FailedCard({ name, onRetry }: { name: CardName; onRetry: () => void }) {
  const lifecycle = useDashboardWidgetLifecycle(name, false);
  return (
    <DashboardCard {...lifecycle} hideHeader widgetError={LOAD_ERROR} getData={() => Promise.resolve(onRetry())} />
  );
}

interface Props extends DashboardWidgetProps {
  name: CardName;
  /** From then on, the card's code and data load. */
  isDue: boolean;
}

/** The place of a card, which holds its room until its code has loaded. */
export const CardSlot = memo(function CardSlot({ name, isDue, ...props }: Props) {
  const { card, height } = DASHBOARD_WIDGETS[name];
  const { value: Card, hasFailed, retry } = useLoader(card, isDue);

  // Ahead of all that the cards themselves report, so that none of them passes for the last one to be ready.
  useLayoutEffect(() => {
    if (!isDue) return;
    events.emit(WIDGET_REFRESH_STARTED, { widgetName: name });
    return () => events.emit(WIDGET_UNMOUNTED, { widgetName: name });
  }, [isDue, name]);

  if (isDue && Card) return <Card {...props} />;
  if (hasFailed) return <FailedCard name={name} onRetry={retry} />;
  // The card's own margin is below it.
  return <DashboardCard hideHeader isLoading loadingView={<View style={{ height: height - spacePx.sm }} />} />;
});
