import { useState, type ComponentProps } from 'react';
import { ALL_WIDGETS_READY } from '@/lib/events/eventNames';
import { getWidgetsReadyTimestamp } from '@/lib/events/events';
import { useEventListener } from '@/lib/events/useEventListener';
import { InsightsButton } from '@/screens/aiFeatures/InsightsButton';

/** The sparkles of a card, which turn on all cards together once the dashboard has loaded. */
export function DashboardInsightsButton(props: Omit<ComponentProps<typeof InsightsButton>, 'animationKey'>) {
  const [readyAt, setReadyAt] = useState(getWidgetsReadyTimestamp);
  useEventListener(ALL_WIDGETS_READY, () => setReadyAt(Date.now()));
  return <InsightsButton {...props} animationKey={readyAt} />;
}
