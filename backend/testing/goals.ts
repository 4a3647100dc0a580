import { createManualAccount } from '../accounts/editing.ts';
import type { Client } from './client.ts';
import { createLedger } from './ledger.ts';
import type { setUpTestServer } from './testServer.ts';

interface Holding {
  id: string;
  isAsset: boolean;
  displayBalance: number;
  availableBalanceForGoalsUnmemoized: number | null;
  balanceNeedingReconciliation: number;
  goalAllocatedAmount: number;
  includeInGoalContributions: boolean;
  linkedGoal: { id: string } | null;
  linkedGoalCandidate: { id: string } | null;
}

export interface Goal {
  id: string;
  status: string | null;
  progress: number;
  currentBalance: number;
  netContribution: number;
  balanceThisMonth: number;
  forecastedCompletionDate: string | null;
  currentMonthPlannedContributionAmount: number;
  currentMonthActualBudgetAmount: number;
  goalEvents: {
    id: string;
    type: string;
    amount: number;
    date: string;
    includeInBudget: boolean;
    canDelete: boolean;
  }[];
  allocationAmountsByAccount: { account: { id: string }; totalAmount: number }[];
}

const MONEY = `{
  accounts { id isAsset displayBalance availableBalanceForGoalsUnmemoized balanceNeedingReconciliation
    goalAllocatedAmount includeInGoalContributions linkedGoal { id } linkedGoalCandidate { id } }
  savingsGoals { id status progress currentBalance netContribution balanceThisMonth forecastedCompletionDate
    currentMonthPlannedContributionAmount currentMonthActualBudgetAmount
    goalEvents { id type amount date includeInBudget canDelete }
    allocationAmountsByAccount { account { id } totalAmount spendingAmount adjustmentAmount } }
}`;

const toCents = (amount: number) => Math.round(amount * 100);

/** Every goal and account. Fails unless each account's balance is what the goals hold, what waits and what is free. */
export async function readGoalMoney({ graphql }: Pick<Client, 'graphql'>) {
  const { accounts, savingsGoals } = await graphql<{ accounts: Holding[]; savingsGoals: Goal[] }>(MONEY);
  const held = savingsGoals.flatMap(({ allocationAmountsByAccount }) => allocationAmountsByAccount);
  for (const { id, isAsset, ...account } of accounts) {
    const inGoals = held
      .filter((each) => each.account.id === id)
      .reduce((sum, { totalAmount }) => sum + Math.max(0, toCents(totalAmount)), 0);
    const available = account.availableBalanceForGoalsUnmemoized ?? 0;
    expect({ id, inGoals }).toEqual({ id, inGoals: toCents(account.goalAllocatedAmount) });
    if (!isAsset) continue;
    expect({ id, cents: toCents(account.displayBalance) }).toEqual({
      id,
      cents: inGoals + toCents(account.balanceNeedingReconciliation) + toCents(available),
    });
    // Only an account that is overdrawn has less than its goal can hold.
    if (account.linkedGoal) expect({ id, available }).toEqual({ id, available: Math.min(0, available) });
  }
  return {
    goal: (id: string) => savingsGoals.find((goal) => goal.id === id),
    account: (id: string) => accounts.find((account) => account.id === id),
  };
}

/** The ledger's household with a manual savings account of $5,000 and no goals, on 18 March 2026. */
export async function createGoalsHome(server: ReturnType<typeof setUpTestServer>) {
  const home = await createLedger(server);
  const { scope } = home;
  await scope.db.deleteFrom('savingsGoal').execute();
  await scope.db.updateTable('account').set({ includeInGoalContributions: false, growthRate: null }).execute();
  const pot = await createManualAccount(scope, {
    type: 'depository',
    subtype: 'savings',
    name: 'Pot',
    displayBalance: 5000,
    includeInNetWorth: true,
  });

  return {
    ...home,
    potId: pot.id,
    read: () => readGoalMoney(home),

    async addGoal(input: object = {}) {
      const { savingsGoals } = await home.mutate('Common_CreateSavingsGoals', {
        input: { goals: [{ name: 'Boat', type: 'savings', ...input }] },
      });
      return (savingsGoals as { id: string }[])[0]?.id ?? '';
    },

    /** Sends a mutation of the goals; gives what it was refused with, or null. */
    async change(field: string, inputType: string, input: object) {
      const payload = await home.mutate(
        `mutation ($input: ${inputType}!) { ${field}(input: $input) { errors { message } } }`,
        { input },
      );
      return payload.errors?.message ?? null;
    },
  };
}

export type GoalsHome = Awaited<ReturnType<typeof createGoalsHome>>;
