/*
 * Turns a goal's fraction of progress into a percentage and draws it without animation.
 */
import type { ComponentProps } from 'react';
import { QelProgress } from '@/components/qel/QelProgress';
import { useSavingsGoalStatusInfo } from './useSavingsGoalStatusInfo';
import type { Maybe } from '@common/lib/guards';

type Props = Pick<ComponentProps<typeof QelProgress>, 'className' | 'size'> & {
  /**
   * Progress may be missing or null, which draws an empty bar, while 0.92 gives 92. The other
   * fields are whatever the status hook needs to pick the colour.
   */
  goal: Parameters<typeof useSavingsGoalStatusInfo>[0] & { progress?: Maybe<number> };
};

/** How far a goal has come, in the colour of its status. */
export function SavingsGoalProgressBar({ goal, ...props }: Props) {
  const { progressColor } = useSavingsGoalStatusInfo(goal);
  return (
    <QelProgress value={(goal.progress ?? 0) * 100} color={progressColor} animated={false} {...props}>
      <QelProgress.Track>
        <QelProgress.Fill />
        <QelProgress.Delimiter />
      </QelProgress.Track>
    </QelProgress>
  );
}
