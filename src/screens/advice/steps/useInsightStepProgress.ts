import { noop, range } from 'es-toolkit';
import { useRef, useState } from 'react';
import { InsightStatusEnum } from '@common/generated/graphql';
import { deriveInsightStatusFromSteps, type DiyStep } from './steps';

interface Options {
  steps: readonly DiyStep[];
  /** As last loaded. */
  currentStatus: InsightStatusEnum;
  /** Sends a new status. Settles once it has loaded or failed. */
  onTransition: (status: InsightStatusEnum) => Promise<unknown>;
}

/**
 * Which steps are checked, for as long as the screen is open. Only the status that follows from them is sent, whenever it
 * is another than the one last sent.
 */
export function useInsightStepProgress({ steps, currentStatus, onTransition }: Options) {
  const totalSteps = steps.length;
  const [checked, setChecked] = useState<ReadonlySet<number>>();
  const sent = useRef<{ status: InsightStatusEnum }>(null);

  const isCompleted = currentStatus === InsightStatusEnum.COMPLETED;
  // A completed one opens with all steps done, once; later only taps change them.
  const [wasFilled, setWasFilled] = useState(false);
  if (!wasFilled && isCompleted && totalSteps > 0) {
    setWasFilled(true);
    if (!checked) setChecked(new Set(range(totalSteps)));
  }
  const completedStepIndices = checked ?? new Set<number>();
  const completedCount = completedStepIndices.size;
  const allComplete = totalSteps > 0 ? completedCount === totalSteps : isCompleted;

  const getStatus = () => sent.current?.status ?? currentStatus;

  function transition(status: InsightStatusEnum) {
    if (status === getStatus()) return;
    const transition = { status };
    sent.current = transition;
    onTransition(status)
      .catch(noop)
      .finally(() => {
        if (sent.current === transition) sent.current = null;
      });
  }

  function check(indices: ReadonlySet<number>) {
    setChecked(indices);
    transition(deriveInsightStatusFromSteps(indices, totalSteps, getStatus()));
  }

  function handleToggle(index: number) {
    const next = new Set(completedStepIndices);
    if (!next.delete(index)) next.add(index);
    check(next);
  }

  function markAllComplete() {
    if (totalSteps > 0) check(new Set(range(totalSteps)));
    else transition(InsightStatusEnum.COMPLETED);
  }

  function markAllIncomplete() {
    if (totalSteps > 0) check(new Set());
    else if (getStatus() === InsightStatusEnum.COMPLETED) transition(InsightStatusEnum.REOPENED);
  }

  return {
    completedStepIndices,
    completedCount,
    totalSteps,
    allComplete,
    progressPercent: totalSteps > 0 ? Math.round((100 * completedCount) / totalSteps) : 0,
    handleToggle,
    handleToggleAllComplete: allComplete ? markAllIncomplete : markAllComplete,
    markAllComplete,
    markAllIncomplete,
  };
}
