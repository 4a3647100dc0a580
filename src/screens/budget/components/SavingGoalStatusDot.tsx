import { View } from 'react-native';
import { GoalStatus } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

const CLASSES: Partial<Record<GoalStatus, string>> = {
  [GoalStatus.AHEAD]: 'bg-tag-green',
  [GoalStatus.COMPLETED]: 'bg-tag-green',
  [GoalStatus.ON_TRACK]: 'bg-tag-green',
  [GoalStatus.AT_RISK]: 'bg-tag-yellow',
};

/** Green while a goal goes as planned, yellow when it falls behind. */
export const SavingGoalStatusDot = ({ status }: { status: Maybe<GoalStatus> }) => (
  <View aria-hidden className={`size-2 rounded-full ${(status && CLASSES[status]) ?? ''}`} />
);
