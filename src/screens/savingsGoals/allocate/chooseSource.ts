import type { GoalAllocationFormValues } from '@common/lib/savingsGoals/allocationForm';
import type { GoalAllocationOption } from '@common/lib/savingsGoals/allocationOptions';

type Sides = Pick<GoalAllocationFormValues, 'from' | 'to'>;

/** The destination that still makes sense after another source was chosen; none if it has to be chosen anew. */
export function getDestinationFor(source: GoalAllocationOption, { from, to }: Sides, isToPreset = false) {
  const isSameSource = source.value === from?.value;
  const isContribution = source.type === 'account' && to?.type === 'goal';
  const isPresetWithdrawal = isToPreset && to?.type !== source.type;
  return isSameSource || isContribution || isPresetWithdrawal ? to : undefined;
}
