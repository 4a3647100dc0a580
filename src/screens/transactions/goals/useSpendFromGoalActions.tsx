/*
 * Holds the state behind the choice of a goal and an account for one transaction. The goals come
 * from a query, the chosen goal decides which accounts are offered, and both are turned into
 * options with a title, a subtitle and an icon. The selected options are derived anew on each
 * render, and only the two ids are kept as state.
 */
import { useState } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { CategoryGroupType } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { GoalPicture } from '../components/GoalPicture';
import { getGoalChoices, getHoldingAccounts, isExternalSpending } from './goalChoices';
import type { GoalTransaction } from './useLinkTransactionToGoal';

export type SpendFromGoalOptions = GoalTransaction & {
  initialSavingsGoalId?: Maybe<string>;
  initialAccountId?: Maybe<string>;
};

/** The goals that a transaction can belong to, and the accounts that can answer for a purchase. */
export function useSpendFromGoalActions(transaction: SpendFromGoalOptions) {
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOALS);
  // The initial ids are read on the first render only; later changes to them in the transaction do
  // not reach the state.
  const [selectedGoalId, setSelectedGoalId] = useState(transaction.initialSavingsGoalId);
  // Holds only a given or picked account. For a goal with a single holding account X and nothing
  // picked, the selectedAccountId returned below is X although this stays undefined; with two
  // accounts it is undefined as well.
  const [chosenAccountId, setSelectedAccountId] = useState(transaction.initialAccountId);

  const goals = data?.savingsGoals ?? [];
  // Undefined until the goals have loaded, or if the id is not among them. The account options are
  // then empty.
  const goal = goals.find(({ id }) => id === selectedGoalId);
  const isExpense = transaction.categoryGroupType === CategoryGroupType.EXPENSE;
  const accountOptions = goal
    ? getHoldingAccounts(goal, transaction).map(({ account, totalAmount }) => ({
        value: account.id,
        title: account.displayName,
        subtitle: `${formatCurrency(totalAmount)} saved`,
        icon: <BorderedAccountLogo account={account} size={40} />,
      }))
    : [];
  // There is nothing to choose between for a goal whose money lies in one place.
  const selectedAccountId = chosenAccountId ?? (accountOptions.length === 1 ? accountOptions[0]?.value : undefined);

  // An error is passed on only when there is no data, so a failed refetch does not displace goals
  // already shown. As isLoading means no more than missing data, it stays true after a first load
  // has failed, and error has to be looked at before it.
  return {
    isLoading: !data,
    error: !data && error,
    refetch,
    goalOptions: getGoalChoices(goals, transaction).map(
      ({ goal: { id, name, currentBalance, ...picture }, disabled }) => ({
        value: id,
        title: name,
        subtitle: `${formatCurrency(currentBalance)} ${isExpense ? 'available to spend' : 'saved'}`,
        icon: <GoalPicture {...picture} />,
        disabled,
      }),
    ),
    accountOptions,
    selectedGoalId,
    selectedAccountId,
    selectedAccountOption: accountOptions.find(({ value }) => value === selectedAccountId),
    shouldShowReconciliationField: isExternalSpending(goal, transaction),
    setSelectedGoalId,
    setSelectedAccountId,
  };
}
