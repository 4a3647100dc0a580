import type {
  Common_GetSavingsGoalsQuery,
  Common_SavingsGoalAccountsAllocationSummaryQuery,
  SavingsGoalAccountFieldsFragment,
} from '@common/generated/graphql';
import {
  getIdFromValue,
  isSelectGroup,
  makeSelectValue,
  type AccountOption,
  type AllocationListType,
  type AllocationType,
  type GoalAllocationOption,
  type GoalAllocationOptionGroup,
  type GoalOption,
} from './allocationOptions';
import { filterOutArchivedSavingsGoalsAndSortByPriority } from './goalLists';

type Goal = Common_GetSavingsGoalsQuery['savingsGoals'][number];
type SummaryItem = Common_SavingsGoalAccountsAllocationSummaryQuery['goalAccountsAllocationSummary'][number];

export function toGoalOption(goal: Goal): GoalOption {
  const { currentBalance, netContribution, targetAmount, imageStorageProvider, imageStorageProviderId } = goal;
  return {
    type: 'goal',
    value: makeSelectValue(goal.id, 'goal'),
    displayName: goal.name,
    isArchived: !!goal.archivedAt,
    ...{ currentBalance, netContribution, targetAmount, imageStorageProvider, imageStorageProviderId },
  };
}

export function toAccountOption(
  account: SavingsGoalAccountFieldsFragment,
  summary: SummaryItem | undefined,
): AccountOption {
  const balances = summary?.balancesByGoal ?? [];
  return {
    type: 'account',
    value: makeSelectValue(account.id, 'account'),
    displayName: account.displayName,
    account,
    currentBalance: summary?.availableBalance ?? account.availableBalanceForGoalsUnmemoized ?? 0,
    balancesByGoal: Object.fromEntries(balances.map(({ goal, amount }) => [goal.id, { amount }])),
  };
}

const holds = (account: AccountOption, goalId: string) => (account.balancesByGoal[goalId]?.amount ?? 0) > 0;

interface ListRequest {
  /** What is chosen on the other side. */
  type?: AllocationType | null;
  goalId?: string | null;
  accountId?: string | null;
  listType: AllocationListType;
}

/**
 * What a picker offers. Money goes from an account to a goal or back, so a chosen side leaves only the other kind:
 * for a goal, the accounts that hold its money; for the account that a list is narrowed to, the goals in it.
 */
export function getOptionsForType(
  { goals, accounts }: { goals: readonly Goal[]; accounts: readonly AccountOption[] },
  { type, goalId, accountId, listType }: ListRequest,
): GoalAllocationOption[] | GoalAllocationOptionGroup[] {
  const goalOptions = filterOutArchivedSavingsGoalsAndSortByPriority(goals).map(toGoalOption);
  if (type === 'goal') return accounts.filter((account) => !goalId || holds(account, goalId));
  if (type === 'account') {
    const account = accounts.find(({ value }) => accountId && value === makeSelectValue(accountId, 'account'));
    return account ? goalOptions.filter(({ value }) => holds(account, getIdFromValue(value))) : goalOptions;
  }
  return [
    { label: 'Accounts', options: [...accounts] },
    {
      label: 'Goals',
      options: listType === 'from' ? goalOptions.filter((goal) => goal.currentBalance > 0) : goalOptions,
    },
  ];
}

/** A flat list becomes one group, named by what it holds: a goal's money goes to accounts. */
export function normalizeToSelectGroups(
  list: GoalAllocationOption[] | GoalAllocationOptionGroup[],
  sourceType?: AllocationType | null,
): GoalAllocationOptionGroup[] {
  if (isSelectGroup(list)) return list;
  return [{ label: sourceType === 'goal' ? 'Accounts' : 'Goals', options: list }];
}
