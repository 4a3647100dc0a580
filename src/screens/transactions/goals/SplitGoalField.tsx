/*
 * Shows the goal of one split as a form row, and writes the goal and its account back into the
 * split's form. The choice is made with linking skipped, so picking a goal here changes form
 * values and stores no link. With an original transaction the row can be refused, while a rule's
 * split shows a fixed note instead.
 */
import { View } from 'react-native';
import { useFormContext } from '@/components/forms/FormContext';
import { InputRow } from '@/components/forms/InputRow';
import { useGetCategory } from '@/screens/categories/shared/useGetCategory';
import { RoundedGoalImage } from '@/screens/savingsGoals/shared/RoundedGoalImage';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import type { Maybe } from '@common/lib/guards';
import { DEFAULT_NO_GOAL_LABEL, getGoalLinkingSelectError } from '@common/lib/savingsGoals/linking';
import type { Split } from '../split/splitValues';
import { LinkingRefusalText } from './LinkingRefusalText';
import { useSpendFromGoalField } from './useSpendFromGoalField';

const RULE_NOTE =
  'Rules only link transactions using income or transfer categories. Expense categories must be linked manually';

export interface SplitOriginal {
  id: string;
  amount: number;
  account: Maybe<{ id: string; type?: Maybe<{ name: string }> }>;
}

/** The goal of one split. A rule's split, which has no original, is linked when the rule runs. */
export function SplitGoalField({ original }: { original?: SplitOriginal }) {
  const { isOn } = useSavingsGoalsFeatureStatus();
  const { values, setFieldValue } = useFormContext<Split>();
  const { savingsGoalId, savingsGoalReconciliationAccountId } = values;
  const { category } = useGetCategory(values.categoryId);
  // Stays undefined for a rule's split, even when its category is known.
  const categoryGroupType = original && category?.group.type;

  const { goal, isLoadingInitialData, showSelectGoalsScreen } = useSpendFromGoalField({
    transactionId: original?.id ?? '',
    transactionAccountId: original?.account?.id,
    categoryGroupType,
    savingsGoalId,
    savingsGoalAccountId: savingsGoalReconciliationAccountId,
    skipLinking: true,
    // An empty text means none, and || turns it into null. With ?? the empty text would be kept as
    // an id.
    onSave({ goalId, accountId }) {
      // The form drops what is undefined, and the goal from before would come back.
      void setFieldValue('savingsGoalId', goalId || null);
      void setFieldValue('savingsGoalReconciliationAccountId', accountId || null);
    },
  });
  // Asked only while the split has no goal. A split that already has one keeps its row enabled, so
  // the goal can still be changed or removed.
  const refusal =
    original && !savingsGoalId
      ? getGoalLinkingSelectError(categoryGroupType, original.amount, original.account)
      : undefined;

  // Comes after all the hooks, since React needs them to run in the same order on every render,
  // whether the feature is on or off.
  if (!isOn) return null;
  return (
    <InputRow.Button
      title="Link to goal"
      value={goal?.name}
      placeholder={DEFAULT_NO_GOAL_LABEL}
      primitiveValueProps={{ lines: 1 }}
      icon={goal && <RoundedGoalImage {...goal} size="md" />}
      loading={isLoadingInitialData}
      disabled={isLoadingInitialData || !!refusal}
      alwaysShowChevron
      showDivider
      description={
        original
          ? refusal && (
              <View className="mt-sm rounded-md bg-background-secondary px-xs py-2xs">
                <LinkingRefusalText refusal={refusal} />
              </View>
            )
          : RULE_NOTE
      }
      onPress={showSelectGoalsScreen}
    />
  );
}
