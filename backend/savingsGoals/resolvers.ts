/*
 * Answers the API's queries about savings goals and fills in the fields of goals, their events,
 * budget months and accounts. Most goal fields go through one path: load the goal's figures, read
 * a value from them and turn cents into the amount sent out. Account fields do the same with the
 * money of an account, loaded in batches. Amounts stay in cents until the last step, so sums are
 * made before they are converted. Households that still have earlier goals take another path for
 * an account's available money and shares.
 */
import { listAccounts, loadAccount, type Account } from '../accounts/accounts.ts';
import type { Context, Scope } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { defineLoader, related, shared } from '../frame/loaders.ts';
import { fromCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import type {
  QueryExternalGoalSpendingEventsArgs,
  QueryGoalReconciliationHistoryArgs,
  QueryGoalRecommendedMonthlyContributionsArgs,
  QuerySavingsGoalMonthlyBudgetAmountsArgs,
  SavingsGoalMonthlyBudgetAmountsArgs,
} from '../generated/resolvers.ts';
import { pictureUrl } from '../pictures/pictures.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { loadTransaction } from '../transactions/transactions.ts';
import { loadLink } from './accountLinks.ts';
import { loadHeld, loadWaiting, readMoney } from './accountMoney.ts';
import { listCovers, readCover, type CoverWithEvents } from './covers.ts';
import { countEligible } from './eligibility.ts';
import { loadEventOfTransaction, loadEventsOfGoal, loadMerchantName, type GoalEvent } from './events.ts';
import { loadFigures, sumActual, sumPlanned, sumRemaining, type BucketAmounts, type Figures } from './figures.ts';
import { loadAllocationsOfAccount, readAvailableCents, readCents } from '../earlierGoals/allocations.ts';
import { requireGoal as requireEarlierGoal } from '../earlierGoals/earlierGoals.ts';
import { GOAL_OPTIONS } from '../earlierGoals/goalOptions.ts';
import { hasEarlierGoals } from '../earlierGoals/updateState.ts';
import { listGoals, loadGoal, type Goal } from './goals.ts';
import { listFundingAccounts } from './initialContributions.ts';
import { canDelete } from './moves.ts';
import { mutations } from './mutations.ts';
import { recommendContributions } from './recommendations.ts';

interface ById {
  id: string;
}

/** What a goal holds in an account. */
interface Held {
  accountId: string;
  goalId: string;
  cents: number;
}

/**
 * One month of a goal's budget. The last bucket is the general one and those before it belong to
 * accounts; the fields below rely on this order. Without figures the list is empty.
 */
interface BudgetMonth {
  goalId: string;
  month: string;
  buckets: BucketAmounts[];
}

/** The app's timelines reach sixty years ahead. */
const MAX_MONTHS = 800;

/**
 * Makes a resolver from a function that reads one value of a goal's figures. A goal without
 * figures is refused here, so the reading functions needn't check for it. The value may also be a
 * promise, as a forecast can be.
 */
const figure =
  <Value>(read: (figures: Figures) => Value | Promise<Value>) =>
  async ({ id }: Goal, _: unknown, context: Context): Promise<Value> => {
    const figures = await loadFigures(context, id);
    if (!figures) throw new Refusal('This goal could not be found.');
    return read(figures);
  };

/**
 * The same for an amount: the function given returns cents, and the conversion happens here alone.
 */
const money = (read: (figures: Figures) => number) => figure((figures) => fromCents(read(figures)));

async function readBudget(scope: Scope, { id }: Goal, { startMonth, endMonth }: SavingsGoalMonthlyBudgetAmountsArgs) {
  const months = listPeriods('month', startMonth, endMonth);
  // Checked before the figures are loaded, so a range that is too long costs no more than listing
  // its months. Exactly 800 months still pass.
  if (months.length > MAX_MONTHS) throw new Refusal('Please choose a shorter range of dates.');
  const figures = await loadFigures(scope, id);
  // Unlike the single fields, a goal without figures isn't refused here: its months come back with
  // no buckets.
  return months.map((month): BudgetMonth => ({ goalId: id, month, buckets: figures?.budgetOf(month) ?? [] }));
}

/**
 * Cuts off the last bucket as a list of one, since the sums take lists. An empty month gives an
 * empty list rather than an error.
 */
const ofGeneral = (read: (buckets: BucketAmounts[]) => number) => (month: BudgetMonth) =>
  fromCents(read(month.buckets.slice(-1)));
const ofAll = (read: (buckets: BucketAmounts[]) => number) => (month: BudgetMonth) => fromCents(read(month.buckets));

async function sumActiveGoals(scope: Scope, read: (figures: Figures) => number) {
  // Archived goals are left out before their figures are loaded, so they count in neither total.
  const goals = (await listGoals(scope)).filter(({ archivedAt }) => !archivedAt);
  const figures = await Promise.all(goals.map(({ id }) => loadFigures(scope, id)));
  // Adds cents and converts once at the end. A goal without figures adds 0.
  return fromCents(figures.reduce((sum, each) => sum + (each ? read(each) : 0), 0));
}

/**
 * Loads what is in accounts, keyed by account id. Several fields of one account ask for it, and
 * they share this loader instead of each working it out.
 */
const loadMoney = defineLoader(async (scope, accountIds) => {
  const accounts = await Promise.all(accountIds.map((id) => loadAccount(scope, id)));
  // Each account becomes a list of one pair, or an empty list if it wasn't found. Flattening by
  // one level then leaves just the pairs, so a missing account has no entry and its readers fall
  // back to 0 or null.
  const entries = accounts.map(async (account) =>
    account ? [[account.id, await readMoney(scope, account)] as const] : [],
  );
  return new Map((await Promise.all(entries)).flat());
});

/** Null for what can hold no goal's money. A household with earlier goals has other shares, also of its debts. */
async function readAvailable(account: Account, _: unknown, context: Context) {
  const { id, isAsset } = account;
  if (await hasEarlierGoals(context)) return fromCents(await readAvailableCents(context, account));
  // A debt isn't looked up at all and gives null. An asset with nothing available gives 0, because
  // the check below is on the loaded object and not on its amount.
  const money = isAsset ? await loadMoney(context, id) : null;
  return money && fromCents(money.availableCents);
}

/** What a savings goal has overspent is no loss. An earlier goal also counts the debts that it pays off. */
async function readShares({ id }: Account, _: unknown, context: Context) {
  // Only goals that hold something here are listed; those at zero or below are dropped.
  if (!(await hasEarlierGoals(context))) return (await loadHeld(context, id)).filter(({ cents }) => cents > 0);
  const shares = (await loadAllocationsOfAccount(context, id)).map(async (allocation) => ({
    goalId: allocation.goalId,
    cents: await readCents(context, allocation),
  }));
  // Negative shares stay in, unlike above, since a debt counts for an earlier goal. Only empty
  // ones are dropped.
  return (await Promise.all(shares)).filter(({ cents }) => cents !== 0);
}

/**
 * Passes on the holdings unfiltered, so a goal that is below zero in this account isn't hidden as
 * it is among the shares.
 */
const heldInAccount = ({ id }: Account, _: unknown, context: Context) => loadHeld(context, id);

export const resolvers = {
  Query: {
    savingsGoals: (_: unknown, _args: unknown, context: Context) => listGoals(context),
    savingsGoal: (_: unknown, { id }: ById, context: Context) => loadGoal(context, id),
    goalOptions: (_: unknown, _args: unknown, context: Context) =>
      GOAL_OPTIONS.map((option) => ({
        ...option,
        defaultImageStorageProviderId: pictureUrl(context, option.defaultImageStorageProviderId),
      })),
    currentTotalBalanceForGoals: (_: unknown, _args: unknown, context: Context) =>
      sumActiveGoals(context, ({ netContribution }) => netContribution),
    goalsBalanceThisMonth: (_: unknown, _args: unknown, context: Context) =>
      sumActiveGoals(context, ({ thisMonth }) => thisMonth),

    // The months are handed over as promises still running, which GraphQL waits for. The goals'
    // budgets are thus read side by side, and a range that is refused fails for the goal's months
    // rather than for the list.
    savingsGoalMonthlyBudgetAmounts: async (
      _: unknown,
      months: QuerySavingsGoalMonthlyBudgetAmountsArgs,
      context: Context,
    ) =>
      (await listGoals(context)).map((savingsGoal) => ({
        // Of these months alone, so that a client may keep the rows of several months.
        id: `${savingsGoal.id}:${months.startMonth}:${months.endMonth}`,
        savingsGoal,
        monthlyAmounts: readBudget(context, savingsGoal, months),
      })),
    goalRecommendedMonthlyContributions: (
      _: unknown,
      args: QueryGoalRecommendedMonthlyContributionsArgs,
      context: Context,
    ) => recommendContributions(context, args),

    // The rows are plain accounts. The fields of GoalAccountAllocationSummaryItem work out the
    // balances from them, and only when a client asks.
    goalAccountsAllocationSummary: (_: unknown, _args: unknown, context: Context) =>
      listAccounts(context, { isIncludedInGoalContributions: true }),
    // The holdings are loaded along with each account, because contributedGoals merely passes on
    // what it finds in the row.
    goalAccountsForInitialContribution: async (_: unknown, _args: unknown, context: Context) =>
      Promise.all(
        (await listFundingAccounts(context)).map(async (account) => ({
          account,
          held: await loadHeld(context, account.id),
        })),
      ),
    transactionEligibilityForSavingsGoalLinking: shared(countEligible),

    // Spending that has been covered in full has nothing open any more and is left out.
    externalGoalSpendingEvents: async (
      _: unknown,
      { accountId }: QueryExternalGoalSpendingEventsArgs,
      context: Context,
    ) => (await loadWaiting(context, accountId)).filter(({ openCents }) => openCents > 0),
    goalReconciliationHistory: (_: unknown, args: QueryGoalReconciliationHistoryArgs, context: Context) =>
      listCovers(context, args),
    goalReconciliationTransactionInfo: (_: unknown, { id }: ById, context: Context) => readCover(context, id),
  },

  Mutation: mutations,

  SavingsGoal: {
    isArchived: ({ archivedAt }: Goal) => archivedAt !== null,
    targetAmount: ({ targetCents }: Goal) => fromCents(targetCents),
    imageStorageProviderId: ({ imageStorageProviderId }: Goal, _: unknown, context: Context) =>
      pictureUrl(context, imageStorageProviderId),

    currentBalance: money(({ goal, withSpending }) => (goal.archivedAt ? 0 : withSpending)),
    netContribution: money(({ netContribution }) => netContribution),
    netContributionWithSpending: money(({ withSpending }) => withSpending),
    netContributionWithoutSpending: money(({ withoutSpending }) => withoutSpending),
    contributionTotal: money(({ contributions }) => contributions),
    withdrawalTotal: money(({ withdrawals }) => withdrawals),
    spendingTotal: money(({ spending }) => spending),
    rebalanceTotal: money(({ rebalances }) => rebalances),
    balanceThisMonth: money(({ thisMonth }) => thisMonth),
    progress: figure(({ progress }) => progress),

    status: figure(({ readStatus }) => readStatus()),
    forecastedCompletionDate: figure(({ getForecast }) => getForecast()),
    estimatedMonthsUntilCompletion: figure(({ countMonthsLeft }) => countMonthsLeft()),
    // The moment at which the goal first reached its target, found by adding up its events. For a
    // target of 1,000 dollars and amounts of 600 and 500, the sums are 600 and 1,100, so the
    // second event gives the time.
    async completedAt(goal: Goal, _: unknown, context: Context) {
      const figures = await loadFigures(context, goal.id);
      // A goal that is below its target now has no such time, even if it once got there.
      if (!goal.targetCents || !figures || figures.progress < 1) return null;
      let saved = 0;
      // Spending lowers the sum only for a sinking fund; for other goals it doesn't undo what was
      // saved. The filter also makes a new list, which matters because reversing works in place
      // and would otherwise turn round the list that the loader handed out.
      const counted = (await loadEventsOfGoal(context, goal.id)).filter(
        ({ type }) => goal.isSinkingFund || type !== 'spending',
      );
      // The search adds to the sum as it goes and stops at the first event that reaches the
      // target, so it must run once and in this order. If none does, the answer is null.
      return counted.reverse().find(({ cents }) => (saved += cents) >= (goal.targetCents ?? 0))?.createdAt ?? null;
    },

    plannedMonthlyContribution: money(({ currentBudget }) => sumPlanned(currentBudget)),
    currentMonthPlannedContributionAmount: money(({ currentBudget }) => sumPlanned(currentBudget)),
    currentMonthActualBudgetAmount: money(({ currentBudget }) => sumActual(currentBudget)),
    currentMonthRemainingBudgetAmount: money(({ currentBudget }) => sumRemaining(currentBudget)),
    hasFutureBudgetDifferentFromCurrentMonth: figure(({ hasOtherLaterPlan }) => hasOtherLaterPlan),
    monthlyBudgetAmounts: (goal: Goal, months: SavingsGoalMonthlyBudgetAmountsArgs, context: Context) =>
      readBudget(context, goal, months),

    allocationAmountsByAccount: figure(({ goal, allocations }) =>
      allocations.map(({ accountId, ...amounts }) => ({
        accountId,
        goalId: goal.id,
        contributionsAmount: fromCents(amounts.contributions),
        withdrawalsAmount: fromCents(amounts.withdrawals),
        spendingAmount: fromCents(amounts.spending),
        adjustmentAmount: fromCents(amounts.adjustments),
        totalAmount: fromCents(amounts.total),
      })),
    ),
    // A goal without figures gives an empty list here, where most of the other fields refuse.
    linkedAccounts: async (goal: Goal, _: unknown, context: Context) => {
      const figures = await loadFigures(context, goal.id);
      return Promise.all((figures?.linkedAccountIds ?? []).map((id) => loadAccount(context, id)));
    },
    goalEvents: ({ id }: Goal, _: unknown, context: Context) => loadEventsOfGoal(context, id),
  },

  GoalAccountCurrentContributionAmounts: { account: related('accountId', loadAccount) },

  SavingsGoalBudgetAmountsForMonth: {
    // Goal and month together, as a goal has one such row for each month.
    id: ({ goalId, month }: BudgetMonth) => `${goalId}:${month}`,
    savingsGoal: related('goalId', loadGoal),
    plannedAmount: ofGeneral(sumPlanned),
    actualAmount: ofGeneral(sumActual),
    remainingAmount: ofGeneral(sumRemaining),
    totalPlannedAmount: ofAll(sumPlanned),
    totalActualAmount: ofAll(sumActual),
    totalRemainingAmount: ofAll(sumRemaining),
    // Everything but the last bucket, which is the general one and has its own fields above. An
    // empty month gives no rows.
    accountBreakdown: ({ goalId, month, buckets }: BudgetMonth) =>
      buckets.slice(0, -1).map(({ accountId, planned, actual, remaining }) => ({
        id: `${goalId}:${month}:${accountId ?? ''}`,
        accountId,
        plannedAmount: fromCents(planned),
        actualAmount: fromCents(actual),
        remainingAmount: fromCents(remaining),
      })),
  },
  SavingsGoalBudgetAmountsForAccount: { account: related('accountId', loadAccount) },
  SavingsGoalRecommendedMonthlyContributions: { account: related('accountId', loadAccount) },

  GoalEvent: {
    amount: ({ cents }: GoalEvent) => fromCents(cents),
    goal: related('goalId', loadGoal),
    account: related('accountId', loadAccount),
    transaction: related('transactionId', loadTransaction),
    merchantName: ({ transactionId }: GoalEvent, _: unknown, context: Context) =>
      loadMerchantName(context, transactionId),
    canDelete: (event: GoalEvent, _: unknown, context: Context) => canDelete(context, event),
  },
  Transaction: {
    savingsGoalEvent: ({ id }: ById, _: unknown, context: Context) => loadEventOfTransaction(context, id),
  },

  GoalAccountAllocationSummaryItem: {
    account: (account: Account) => account,
    // An account that the loader didn't find shows 0 instead of failing.
    totalBalance: async ({ id }: Account, _: unknown, context: Context) =>
      fromCents((await loadMoney(context, id))?.balanceCents ?? 0),
    availableBalance: async ({ id }: Account, _: unknown, context: Context) =>
      fromCents((await loadMoney(context, id))?.availableCents ?? 0),
    balancesByGoal: heldInAccount,
  },
  GoalAccountForInitialContribution: { contributedGoals: ({ held }: { held: Held[] }) => held },
  GoalShare: {
    amount: ({ cents }: Held) => fromCents(cents),
    // The id may belong to either kind of goal: a savings goal is tried first, and an earlier one
    // is required only if there is none.
    name: async ({ goalId }: Held, _: unknown, context: Context) =>
      ((await loadGoal(context, goalId)) ?? (await requireEarlierGoal(context, goalId))).name,
  },
  GoalAndAmount: {
    amount: ({ cents }: Held) => fromCents(cents),
    goal: related('goalId', loadGoal),
  },
  Account: {
    availableBalanceForGoals: readAvailable,
    availableBalanceForGoalsUnmemoized: readAvailable,
    // What waits and what goals hold come from the same loaded object as the balances, so asking
    // for both doesn't read the account twice.
    balanceNeedingReconciliation: async ({ id }: Account, _: unknown, context: Context) =>
      fromCents((await loadMoney(context, id))?.waitingCents ?? 0),
    goalAllocatedAmount: async ({ id }: Account, _: unknown, context: Context) =>
      fromCents((await loadMoney(context, id))?.heldCents ?? 0),
    goalShares: readShares,
    // An account without a link passes no goal id on to the loader.
    linkedGoal: async ({ id }: Account, _: unknown, context: Context) =>
      loadGoal(context, (await loadLink(context, id))?.goalId),
    // A goal is suggested only when it alone holds money in the account. With none or with two
    // there is no clear choice, and the answer is null. Goals at or below zero don't stand in the
    // way.
    linkedGoalCandidate: async ({ id }: Account, _: unknown, context: Context) => {
      const held = (await loadHeld(context, id)).filter(({ cents }) => cents > 0);
      return held.length === 1 ? loadGoal(context, held[0]?.goalId) : null;
    },
  },

  GoalAccountReconciliationRecord: {
    amount: ({ coveredCents }: CoverWithEvents) => fromCents(coveredCents),
    account: related('accountId', loadAccount),
    transaction: related('transactionId', loadTransaction),
  },
  GoalAccountReconciliationTransactionInfo: {
    amount: ({ coveredCents }: CoverWithEvents) => fromCents(coveredCents),
    account: related('accountId', loadAccount),
    transaction: related('transactionId', loadTransaction),
    // Transactions that can't be loaded are dropped, so the list may be shorter than the events
    // covered.
    spendingTransactions: async ({ events }: CoverWithEvents, _: unknown, context: Context) =>
      (await Promise.all(events.map(({ transactionId }) => loadTransaction(context, transactionId)))).filter(Boolean),
  },
} satisfies Resolvers;
