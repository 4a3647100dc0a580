/*
 * Renders the row that links a rule to a savings goal, and disables it while the rule's own
 * conditions rule such a link out. The goal is fetched by its id for display, and a choice made in
 * the modal reaches the parent through `onChange`.
 */
import { InputRow } from '@/components/forms/InputRow';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { GET_SAVINGS_GOAL } from '@/screens/savingsGoals/shared/documents';
import { RoundedGoalImage } from '@/screens/savingsGoals/shared/RoundedGoalImage';
import { useEditingRule } from '../../editor/useEditingRule';
import { SelectSavingsGoalScreenRoute } from '../../routes';
import { useRuleValidation } from '../useRuleValidation';

type Props = { value: string; onChange: (goalId: string) => void };

export function LinkSavingsGoalOptions({ value, onChange }: Props) {
  const { showModal } = useNavigation();
  const { rule } = useEditingRule();
  const { isGoalActionValid, goalActionValidationMessage } = useRuleValidation(rule);
  // A new action has an empty id, so there is nothing to fetch and the query is skipped.
  const { data, isLoadingInitialData } = useQuery(GET_SAVINGS_GOAL, { variables: { id: value }, skip: !value });
  // Tied to `value` as well, so that an empty id shows no goal whatever the query returns.
  const goal = value ? data?.savingsGoal : undefined;

  return (
    <InputRow.Button
      title="Goal"
      placeholder={value ? undefined : 'Select goal...'}
      value={goal?.name}
      icon={goal && <RoundedGoalImage {...goal} size="md" />}
      description={goalActionValidationMessage}
      disabled={!isGoalActionValid}
      loading={isLoadingInitialData}
      alwaysShowChevron
      onPress={() =>
        showModal(SelectSavingsGoalScreenRoute, {
          currentGoalId: value,
          hideNoGoalOption: true,
          // An empty choice is ignored: the row can replace a goal but not clear it.
          onSelectGoal: (goalId) => goalId && onChange(goalId),
        })
      }
    />
  );
}
