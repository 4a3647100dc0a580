/*
 * Sends the analytics events of the setup flow: its start, each step viewed, its completion, and
 * leaving before the end.
 */
import { useEffect, useRef } from 'react';
import { track } from '@/lib/analytics/analytics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { BusinessEntitiesEventNames as Events } from '@common/constants/analytics';
import { BusinessEntitySetupStep } from './setupSteps';

const COMPLETED: readonly BusinessEntitySetupStep[] = [
  BusinessEntitySetupStep.Success,
  BusinessEntitySetupStep.Education,
];

/** Tells how far people come, and where they leave. */
export function useBusinessEntitySetupFlowAnalytics(step: BusinessEntitySetupStep, source?: string) {
  // Going back to Success and reaching it again counts as another step view, but not as another
  // completion.
  const hasCompleted = useRef(false);
  const start = useStableCallback(() => track(Events.SetupFlowStarted, { source }));
  const leave = useStableCallback(() => {
    if (!COMPLETED.includes(step)) track(Events.SetupFlowAbandoned, { step, source });
  });

  // Means mount and unmount as long as both callbacks keep their identity; a change would report
  // leaving and starting again.
  useEffect(() => {
    start();
    return leave;
  }, [start, leave]);

  useEffect(() => {
    track(Events.SetupFlowStepViewed, { step, source });
    if (step !== BusinessEntitySetupStep.Success || hasCompleted.current) return;
    hasCompleted.current = true;
    track(Events.SetupFlowCompleted, { source });
  }, [step, source]);
}
