import { InputRow } from '@/components/forms/InputRow';
import { useShowSingleChoice } from '@/components/forms/listSelect/useShowSingleChoice';
import { useGoalsByAccountIds } from '@/screens/savingsGoals/shared/useGoalsByAccountIds';
import { toGoalOptions } from '@/screens/savingsGoals/shared/useSelectGoalsScreen';
import { useEditingRule } from '../../editor/useEditingRule';

type Props = { value: string; onChange: (goalId: string) => void };

/** A goal of the earlier system, out of those that use the accounts of the rule. */
export function LinkGoalOptions({ value, onChange }: Props) {
  const { rule } = useEditingRule();
  const { goals, filteredGoals, isLoadingInitialData } = useGoalsByAccountIds(rule.accountIds ?? []);
  const showSingleChoice = useShowSingleChoice((option) => onChange(option.value));
  return (
    <InputRow.Button
      title="Goal"
      placeholder={value ? undefined : 'Select goal...'}
      value={goals.find(({ id }) => id === value)?.name ?? undefined}
      loading={isLoadingInitialData}
      alwaysShowChevron
      onPress={() =>
        showSingleChoice({ title: 'Select goal', options: toGoalOptions(filteredGoals), value, modal: false })
      }
    />
  );
}
