/*
 * Shows the goal field of the bulk form and opens a goal picker to change it. The form's goalId
 * has three states: undefined for no change, null for no goal, and an id. The picker uses
 * NO_CHANGE_VALUE for the first, so it is translated on the way in and on the way out.
 */
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { useGoalsByAccountIds } from '@/screens/savingsGoals/shared/useGoalsByAccountIds';
import { useSelectGoalsScreen } from '@/screens/savingsGoals/shared/useSelectGoalsScreen';
import { NO_CHANGE_PLACEHOLDER, NO_CHANGE_VALUE } from '@common/constants/bulkEdit';
import { DEFAULT_NO_GOAL_LABEL } from '@common/lib/savingsGoals/linking';
import type { BulkFormValues } from '../bulk/bulkForm';

/** The earlier goal of all selected transactions. It has to use each of their accounts. */
export function BulkEarlierGoalField({ accountIds }: { accountIds: readonly string[] }) {
  const { values, setFieldValue } = useFormContext<BulkFormValues>();
  const { goalId } = values;
  // The picker offers the filtered goals, but the name is looked up in goals.
  const { goals, filteredGoals } = useGoalsByAccountIds(accountIds);
  const openGoals = useSelectGoalsScreen({
    goals: filteredGoals,
    includeNoChangeOption: true,
    currentGoalId: goalId === undefined ? NO_CHANGE_VALUE : goalId,
    // Choosing "no change" writes undefined, which leaves the field's value empty; null passes
    // through unchanged.
    onSelectGoal: (id) => void setFieldValue('goalId', id === NO_CHANGE_VALUE ? undefined : id),
    footerTooltip: 'These transactions can only be linked to goals that include all of their accounts.',
  });
  return (
    <Field.Button
      name="goalId"
      label="Goal"
      placeholder={NO_CHANGE_PLACEHOLDER}
      alwaysShowChevron
      value={goalId === null ? DEFAULT_NO_GOAL_LABEL : (goals.find(({ id }) => id === goalId)?.name ?? '')}
      onPress={openGoals}
    />
  );
}
