/*
 * Loads goals, accounts and the allocation summary with three queries, joins them into the options
 * a form can offer, and sends the chosen move as a contribution or a withdrawal. Lookups by value
 * read the joined lists, so they follow each reload. After a completed move, a ref blocks further
 * ones for as long as the hook stays mounted.
 */
import { noop } from 'es-toolkit';
import { useMemo, useRef } from 'react';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useReloadOn } from '@/navigation/useReloadOn';
import {
  CONTRIBUTE_TO_SAVINGS_GOAL_MUTATION,
  GET_SAVINGS_GOAL_ACCOUNTS,
  GET_SAVINGS_GOALS,
  SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY,
  WITHDRAW_FROM_SAVINGS_GOAL_MUTATION,
} from '../shared/documents';
import { roundToNearestCent } from '@common/lib/money';
import { getOptionsForType, toAccountOption, toGoalOption } from '@common/lib/savingsGoals/allocationLists';
import {
  getIdFromValue,
  makeSelectValue,
  type AllocationListType,
  type AllocationType,
  type GoalAllocationOption,
} from '@common/lib/savingsGoals/allocationOptions';
import { getSavingsGoalsAccountFilters } from '@common/lib/savingsGoals/goalAccounts';

/**
 * Either side may still be missing, in which case submitting does nothing. The amount is rounded
 * to the cent before it is sent.
 */
export interface GoalAllocationSubmission {
  from?: GoalAllocationOption;
  to?: GoalAllocationOption;
  amount: number;
  date: string;
  includeInBudget: boolean;
}

/** What money can be moved between, and the move itself. */
export function useGoalAllocation({ onSuccess, enableCrypto }: { onSuccess: () => void; enableCrypto: boolean }) {
  const goals = useQuery(GET_SAVINGS_GOALS);
  const accounts = useQuery(GET_SAVINGS_GOAL_ACCOUNTS, {
    variables: { filters: { ...getSavingsGoalsAccountFilters(enableCrypto), isIncludedInGoalContributions: true } },
  });
  const summary = useQuery(SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY);
  const queries = [goals, accounts, summary];
  // Rejects as soon as one query fails, though the others still run to their end.
  const refetch = () => Promise.all(queries.map((query) => query.refetch()));
  useReloadOn(['goals'], refetch);

  const contribute = useWrite(CONTRIBUTE_TO_SAVINGS_GOAL_MUTATION);
  const withdraw = useWrite(WITHDRAW_FROM_SAVINGS_GOAL_MUTATION);
  // A press while the form is closing must not move the money again.
  const isMoved = useRef(false);

  const options = useMemo(() => {
    const items = summary.data?.goalAccountsAllocationSummary ?? [];
    // The flag is checked again on the loaded accounts, so one that has been turned off in the
    // cache can drop out without a new request.
    const included = (accounts.data?.accounts ?? []).filter((account) => account.includeInGoalContributions);
    return {
      goals: goals.data?.savingsGoals ?? [],
      // A linked account belongs to its goal whole, so nothing moves in or out by hand.
      accounts: included
        .filter(({ linkedGoal }) => !linkedGoal)
        .map((account) =>
          toAccountOption(
            account,
            items.find((item) => item.account.id === account.id),
          ),
        ),
    };
  }, [goals.data, accounts.data, summary.data]);

  // Options are identified by type and ID together, as in `goal:trip`, so the ID is brought into
  // that form before comparing. An unknown value gives undefined.
  function getGoalOption(value: string) {
    const goal = options.goals.find(({ id }) => makeSelectValue(id, 'goal') === value);
    return goal && toGoalOption(goal);
  }

  const handleSubmit = useStableCallback(
    async ({ from, to, amount, date, includeInBudget }: GoalAllocationSubmission) => {
      if (!from || !to || isMoved.current) return undefined;
      // The destination alone decides the direction: a goal there means a contribution from an
      // account, anything else a withdrawal from a goal. This relies on the pair being one goal
      // and one account. For `goal:trip` as destination, the input's id is `trip`.
      const [send, goal, account] = to.type === 'goal' ? [contribute, to, from] : [withdraw, from, to];
      const input = {
        id: getIdFromValue(goal.value),
        accountId: getIdFromValue(account.value),
        amount: roundToNearestCent(amount),
        date,
        includeInBudget,
      };
      // The reload is not awaited and its own failure is dropped, so it neither delays nor
      // replaces the error of the move.
      const payload = await send({ input }).catch((error: unknown) => {
        // Another member may have moved some of it since the form has opened.
        refetch().catch(noop);
        return alertUnlessRefused(error);
      });
      // Set after the send, so an error that is thrown on leaves the form able to send again, and
      // before onSuccess, so a press during closing already finds it set.
      isMoved.current = true;
      onSuccess();
      return payload;
    },
  );

  // Loading and error both look at queries without data. A reload in the background therefore does
  // not take the form off the screen, and a failed one does not replace it with an error.
  return {
    handleSubmit,
    getGoalOption,
    getAccountOption: (value: string) => options.accounts.find((option) => option.value === value),
    getOptionsForType: (request: {
      type?: AllocationType | null;
      goalId?: string | null;
      accountId?: string | null;
      listType: AllocationListType;
    }) => getOptionsForType(options, request),
    isLoading: queries.some(({ data }) => !data),
    error: queries.find(({ data, error }) => !data && error)?.error,
    refetch,
  };
}

export type GoalAllocation = ReturnType<typeof useGoalAllocation>;
