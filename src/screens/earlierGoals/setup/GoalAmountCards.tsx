/*
 * Loads the goals with their amounts and draws a card with one editable amount for each. The
 * set-up screens call useGoalAmounts, may narrow the list, and pass it to GoalAmountCards with the
 * name of the field to edit. That name serves both to read the amount and to save it, through
 * useUpdateGoal.
 */
import { View } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import type { Mobile_GoalsTargetAmountsScreenQuery as AmountsAnswer } from '@common/generated/graphql';
import { sortGoalsByPriority } from '@common/lib/savingsGoals/goalsOfMonth';
import { AmountField } from '../components/AmountField';
import { GoalInfoRow } from '../components/GoalInfoRow';
import { GET_GOAL_AMOUNTS } from '../documents';
import { useUpdateGoal } from '../useUpdateGoal';

export type GoalWithAmounts = AmountsAnswer['goalsV2'][number];

/** Archived goals have no amounts left to set. */
export function useGoalAmounts() {
  const { data, error, refetch } = useQuery(GET_GOAL_AMOUNTS);
  // A failed reload doesn't replace goals that are already on the screen.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const goals = data && sortGoalsByPriority(data.goalsV2).filter(({ archivedAt }) => !archivedAt);
  return { goals, screenError };
}

/**
 * These must be names both of the queried goal and of the update input, because the card uses them
 * as keys for both.
 */
type AmountName = 'targetAmount' | 'startingAmount' | 'plannedMonthlyContribution' | 'plannedMonthlyPretaxContribution';

interface CardProps {
  goal: GoalWithAmounts;
  name: AmountName;
  label: string;
  placeholder?: string;
  disabled?: boolean;
}

function GoalAmountCard({ goal, name, label, placeholder, disabled }: CardProps) {
  const updateGoal = useUpdateGoal(goal.id);
  // What is owed is stored below zero, and typed in as people say it.
  const sign = name === 'startingAmount' ? -1 : 1;
  // A disabled card shows no amount, which leaves room for its placeholder. A starting amount of
  // -500 is shown as 500, and typing 500 saves -500. Adding 0 turns the -0 that comes from 0 * -1
  // into a plain 0.
  const stored = disabled ? null : goal[name];
  return (
    <View className="gap-sm rounded-lg bg-background-primary p-default shadow-sm">
      <View className="flex-row">
        <GoalInfoRow goal={goal} />
      </View>
      <AmountField
        label={`${label}, ${goal.name ?? ''}`}
        amount={typeof stored === 'number' ? stored * sign + 0 : null}
        placeholder={placeholder}
        disabled={disabled}
        onSave={(amount) => updateGoal({ [name]: amount * sign + 0 })}
        onClear={() => updateGoal({ [name]: null })}
      />
    </View>
  );
}

interface Props extends Omit<CardProps, 'goal' | 'disabled' | 'placeholder'> {
  goals: GoalWithAmounts[] | undefined;
  getPlaceholder?: (goal: GoalWithAmounts) => string;
  isDisabled?: (goal: GoalWithAmounts) => boolean;
}

/** One card with an amount for each goal. */
export function GoalAmountCards({ goals, getPlaceholder, isDisabled, ...field }: Props) {
  // Undefined means still loading. An empty list draws nothing.
  if (!goals) return <LoadingArea />;
  return goals.map((goal) => (
    <GoalAmountCard
      key={goal.id}
      goal={goal}
      placeholder={getPlaceholder?.(goal)}
      disabled={isDisabled?.(goal)}
      {...field}
    />
  ));
}
