/*
 * Lists the accounts that can be assigned to one goal, in up to three sections, each account with
 * its own switch. The rows write the allocations, and the reloaded goal brings the results back
 * down. For a debt goal the changed allocations may also set what the goal started from. Two
 * things are fixed when the loaded goal is first drawn: the accounts that count as assigned, and
 * whether the starting debt may still move.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useReloadOn } from '@/navigation/useReloadOn';
import type { GoalSelectAccountsQuery as AccountsAnswer } from '@common/generated/graphql';
import { indexAllocationsByAccountId, sumAccountAllocations } from '@common/lib/earlierGoals/earlierGoals';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';
import { GoalAccountsMapRow } from '../components/GoalAccountsMapRow';
import { GET_GOAL_ACCOUNTS } from '../documents';
import { useUpdateGoal } from '../useUpdateGoal';
import { GoalAccountAllocationRow } from './GoalAccountAllocationRow';

type Goal = NonNullable<AccountsAnswer['goalV2']>;

/**
 * An allocation without its account is skipped.
 */
const listAllocatedIds = ({ accountAllocations }: Goal) =>
  (accountAllocations ?? []).flatMap(({ account }) => account?.id ?? []);

/** An account stays in its section while the screen is open, whatever is switched on or off. */
function getSections({ eligibleAccounts, suggestedAccounts }: Goal, assignedIds: readonly string[]) {
  const accounts = eligibleAccounts ?? [];
  const suggestedIds = suggestedAccounts?.map(({ id }) => id) ?? [];
  const isAssigned = ({ id }: { id: string }) => assignedIds.includes(id);
  const isSuggested = ({ id }: { id: string }) => suggestedIds.includes(id);
  // Being assigned goes before being suggested, so no account is listed twice. Empty sections are
  // dropped, and if none is left the screen says that there are no accounts.
  return [
    { title: 'Assigned accounts', accounts: accounts.filter(isAssigned) },
    {
      title: 'Suggested accounts',
      accounts: accounts.filter((account) => !isAssigned(account) && isSuggested(account)),
    },
    { title: 'Other accounts', accounts: accounts.filter((account) => !isAssigned(account) && !isSuggested(account)) },
  ].filter((section) => section.accounts.length > 0);
}

/**
 * A debt goal that starts from nothing yet takes what its accounts owe, however many are switched on while the screen is
 * open. A starting debt that was there before never moves.
 */
function useStartingDebt(goal: Goal) {
  const updateGoal = useUpdateGoal(goal.id);
  // Decided once, because the first save fills startingAmount and would otherwise end the
  // following at once. If it begins at null and one card owing 1200 is switched on, -1200 is
  // saved. A second card owing 300 still moves it to -1500. Both null and 0 count as not started.
  const [isToStart] = useState(() => goal.type === GoalType.Debt && !goal.startingAmount);
  const allocations = goal.accountAllocations ?? [];
  // A single missing amount holds the save back, since the sum would be too small. With no
  // allocations this is true and the sum is 0, so switching off the last account takes the debt
  // back to 0.
  const isKnown = allocations.every(({ currentAmount }) => typeof currentAmount === 'number');
  const owed = sumAccountAllocations(allocations);
  const isOpen = isToStart && isKnown;
  // The effect event reads the latest goal without making it a reason to run again. The comparison
  // skips a write that would change nothing, with null taken as 0.
  const save = useEffectEvent(() => {
    if (isOpen && owed !== (goal.startingAmount ?? 0)) updateGoal({ startingAmount: owed }).catch(alertFailedWrite);
  });
  // Runs on opening and whenever the sum changes. The answer to its own save leaves the sum as it
  // was, so it doesn't start another one.
  useEffect(() => save(), [isOpen, owed]);
}

function GoalAccounts({ goal }: { goal: Goal }) {
  // Taken from the goal as first drawn. Ids read anew on each render would move a row to another
  // section as soon as it was switched.
  const [assignedIds] = useState(() => listAllocatedIds(goal));
  useStartingDebt(goal);
  // An account missing from this index gives its row an undefined allocation, which is shown as
  // switched off.
  const allocations = indexAllocationsByAccountId(goal.accountAllocations ?? []);
  const sections = getSections(goal, assignedIds);

  return (
    <PageBody>
      <QelView className="rounded-lg bg-background-primary p-default shadow-sm">
        <GoalAccountsMapRow goal={goal} />
      </QelView>
      {sections.length === 0 && <Empty icon="layers" title="No accounts" />}
      {sections.map(({ title, accounts }) => (
        <QelView key={title} className="gap-xs">
          <QelText size="sm" weight="medium" color="secondary" className="px-2xs">
            {title}
          </QelText>
          <QelView className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
            {accounts.map((account) => (
              <GoalAccountAllocationRow
                key={account.id}
                goalId={goal.id}
                isDebtGoal={goal.type === GoalType.Debt}
                account={account}
                allocation={allocations[account.id]}
              />
            ))}
          </QelView>
        </QelView>
      ))}
    </PageBody>
  );
}

/** Assigns accounts, or parts of them, to one goal. Each change is saved at once. */
export function GoalSelectAccountsScreen({ goalId }: { goalId: string }) {
  const { data, error, refetch } = useQuery(GET_GOAL_ACCOUNTS, {
    variables: { goalId },
    // Decides what the goal begins with, so it must not be the cache's old answer.
    fetchPolicy: 'network-only',
  });
  // Only a failure with nothing to show takes over the screen.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  useReloadOn(['goals', 'accounts'], refetch);

  function renderContent() {
    if (!data) return <LoadingArea />;
    // Null is an answer here, and means there is no such goal. Missing data means loading.
    return data.goalV2 ? (
      <GoalAccounts goal={data.goalV2} />
    ) : (
      <Empty icon="target" title="This goal no longer exists" />
    );
  }

  return <Screen screenError={screenError}>{renderContent()}</Screen>;
}
