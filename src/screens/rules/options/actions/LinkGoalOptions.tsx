/*
 * Renders the row that shows which goal a rule links to and opens the picker for changing it. The
 * id in `value` is looked up among the goals fetched for the rule's accounts, and the choice
 * travels back through `onChange`.
 */
import { InputRow } from '@/components/forms/InputRow';
import { RoundedGoalImage } from '@/screens/savingsGoals/shared/RoundedGoalImage';
import { useGoalsByAccountIds } from '@/screens/savingsGoals/shared/useGoalsByAccountIds';
import { useSelectGoalsScreen } from '@/screens/savingsGoals/shared/useSelectGoalsScreen';
import { NO_CHANGE_PLACEHOLDER } from '@common/constants/bulkEdit';
import { useEditingRule } from '../../editor/useEditingRule';

/** Without a goal, the rule has no such action. */
type Props = { value: string; onChange: (goalId: string | undefined) => void };

/** A goal of the earlier system, out of those that use the accounts of the rule. */
export function LinkGoalOptions({ value, onChange }: Props) {
  const { rule } = useEditingRule();
  // A rule without accounts passes an empty list, since the hook is called on each render whatever
  // the rule holds.
  const { goals, filteredGoals, isLoadingInitialData } = useGoalsByAccountIds(rule.accountIds ?? []);
  // Searches `goals`, while the picker is given `filteredGoals`, so a linked goal can keep its
  // name here even if the picker doesn't offer it.
  const goal = goals.find(({ id }) => id === value);
  const openGoals = useSelectGoalsScreen({
    goals: filteredGoals,
    currentGoalId: value,
    // The picker can hand back null for its no-goal entry, and `onChange` expects undefined for
    // that.
    onSelectGoal: (goalId) => onChange(goalId ?? undefined),
    noGoalText: NO_CHANGE_PLACEHOLDER,
    modal: false,
    footerTooltip: "This rule can only link to goals which are associated with the accounts you've selected.",
  });
  return (
    <InputRow.Button
      title="Goal"
      placeholder={value ? undefined : 'Select goal...'}
      value={goal?.name ?? undefined}
      icon={goal && <RoundedGoalImage {...goal} size="md" />}
      loading={isLoadingInitialData}
      alwaysShowChevron
      onPress={openGoals}
    />
  );
}
