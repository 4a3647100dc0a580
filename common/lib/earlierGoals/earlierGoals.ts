/*
 * Works out what goal screens need from loosely typed goal data: amounts, filtered goal lists,
 * monthly contribution bars, setup labels and even splits of money. Missing numbers count as zero
 * throughout. Monthly summaries are expected oldest first, because the chart reverses them while
 * the remaining plan and the padding read the last one. Splits are made in whole cents, and
 * addEvenly calls splitEvenly again for whatever an earlier round could not place.
 */
import { range, sumBy } from 'es-toolkit';
import { getStartOfCurrentMonthISO, isoDateToMonthAbbreviation, parseISODate, toISODate } from '../dates';
import type { Maybe } from '../guards';
import { roundToNearestCent, sumCurrencyAmounts } from '../money';
import { filterOutArchivedGoals } from '../savingsGoals/goalLists';
import { GoalType } from '../savingsGoals/goalKinds';
import { sortGoalsByPriority } from '../savingsGoals/goalsOfMonth';

type ById = { id: string };
type MonthChange = { amount?: Maybe<number>; percent?: Maybe<number> };
type Amounts = {
  type?: Maybe<string>;
  currentAmount?: Maybe<number>;
  targetAmount?: Maybe<number>;
  startingAmount?: Maybe<number>;
  completionPercent?: Maybe<number>;
};

const isDebt = (goalType: Maybe<string>) => goalType === GoalType.Debt;

/** 1 is complete. */
export const getGoalDisplayProgress = ({ completionPercent }: Pick<Amounts, 'completionPercent'>) =>
  (completionPercent ?? 0) / 100;

/** What is owed counts as a positive amount. */
export const invertAmountIfDebtGoal = (amount: Maybe<number>, goalType: Maybe<string>) =>
  (isDebt(goalType) ? -(amount ?? 0) : (amount ?? 0)) + 0;

export const getGoalDisplayAmount = ({ currentAmount, type }: Amounts) => invertAmountIfDebtGoal(currentAmount, type);

/**
 * Works on the stored sign, not the one getGoalDisplayAmount shows: -300 against a target of 0
 * leaves 300. An amount past its target leaves 0, not a negative number.
 */
export const getGoalRemainingAmount = ({ currentAmount, targetAmount }: Amounts) =>
  Math.max(0, (targetAmount ?? 0) - (currentAmount ?? 0));

/** An archived goal has let go of its accounts, and can still be unarchived. */
export const isGoalSetupIncomplete = (goal: {
  archivedAt?: Maybe<string>;
  accountAllocations?: Maybe<readonly unknown[]>;
}) => !goal.archivedAt && !goal.accountAllocations?.length;

/**
 * The sum is left unrounded, unlike that of sumAccountAllocations. A missing list or change adds
 * nothing.
 */
export const sumCurrentMonthChangesForAllocations = (
  allocations: Maybe<readonly { currentMonthChange?: Maybe<MonthChange> }[]>,
) => sumBy(allocations ?? [], ({ currentMonthChange }) => currentMonthChange?.amount ?? 0);

/**
 * Rounding once, after adding, removes the floating-point remainder: 0.1 and 0.2 give 0.3.
 */
export const sumAccountAllocations = (allocations: readonly { currentAmount?: Maybe<number> }[]) =>
  roundToNearestCent(sumBy(allocations, ({ currentAmount }) => currentAmount ?? 0));

export const filterOutArchivedAndSortByPriority = <
  Goal extends { archivedAt?: Maybe<string>; priority?: Maybe<number> },
>(
  goals: readonly Goal[],
) => sortGoalsByPriority(filterOutArchivedGoals(goals));

/**
 * Allocations without an account are dropped, and of two for the same account the later one wins.
 * The Partial type makes callers handle an id that has no allocation.
 */
export const indexAllocationsByAccountId = <Allocation extends { account?: Maybe<ById> }>(
  allocations: readonly Allocation[],
) =>
  Object.fromEntries(
    allocations.flatMap((allocation) => (allocation.account ? [[allocation.account.id, allocation]] : [])),
  ) as Partial<Record<string, Allocation>>;

/** The goals that use all of these accounts; without any, every goal that isn't archived. */
export const filterGoalsByAccountIds = <
  Goal extends { archivedAt?: Maybe<string>; accountAllocations?: Maybe<readonly { account?: Maybe<ById> }[]> },
>(
  goals: readonly Goal[],
  accountIds: readonly string[] = [],
) =>
  filterOutArchivedGoals(goals).filter(({ accountAllocations }) =>
    accountIds.every((id) => accountAllocations?.some(({ account }) => account?.id === id)),
  );

interface MonthlySummary {
  month?: Maybe<string>;
  sum?: Maybe<number>;
  sumCredit?: Maybe<number>;
  /**
   * Expected to be zero or negative, since the chart flips its sign to draw a positive bar.
   */
  sumDebit?: Maybe<number>;
  plannedAmount?: Maybe<number>;
}

/** Bars, the latest month first. Both ends of the range are positive. */
export function getGraphDataFromMonthlyContributionSummaries<Summary extends MonthlySummary>(
  summaries: readonly Summary[],
) {
  // The map makes a new array, so reversing it leaves the caller's list in its order. Adding 0 to
  // the flipped debit turns -0 into plain 0.
  const data = summaries
    .map((summary) => ({
      ...summary,
      label: isoDateToMonthAbbreviation(summary.month ?? ''),
      key: summary.month ?? '',
      sumDebit: -(summary.sumDebit ?? 0) + 0,
    }))
    .reverse();
  // The leading 0 keeps an empty list from giving -Infinity, and the bound from falling below
  // zero.
  const highest = (values: number[]) => Math.max(0, ...values);
  // Debits come first and credits second; a caller has to read the pair in that order.
  const bounds: [number, number] = [
    highest(data.map(({ sumDebit }) => sumDebit)),
    highest(data.map(({ sumCredit }) => sumCredit ?? 0)),
  ];
  return { sections: [{ data }], range: bounds };
}

export function getRemainingPlannedContributionsForCurrentMonthGoal(goal: {
  monthlyContributionSummaries?: Maybe<readonly MonthlySummary[]>;
}) {
  // The last entry is taken as the current month without looking at its date. Pass the list before
  // it is padded: an added month has no plan, so the result would be 0.
  const current = goal.monthlyContributionSummaries?.at(-1);
  return Math.max(0, (current?.plannedAmount ?? 0) - (current?.sumCredit ?? 0));
}

/** Adds empty months at the end of a list that is shorter than this. */
export function ensureMinimumMonthlyContributionSummaries(summaries: readonly MonthlySummary[], minimumCount: number) {
  // A list that is long enough comes back as the same array, not a copy.
  if (summaries.length >= minimumCount) return summaries;
  // An empty list counts from the current month, so the first month added is the next one.
  const last = parseISODate(summaries.at(-1)?.month ?? getStartOfCurrentMonthISO());
  // The end of the range is exclusive, hence the + 1: two summaries with a minimum of four give
  // range(1, 3), the months 1 and 2 after the last.
  const further = range(1, minimumCount - summaries.length + 1).map((months) => ({
    __typename: 'GoalContributionMonthlySummary' as const,
    month: toISODate(last.plus({ months }).startOf('month')),
    sum: 0,
    sumCredit: 0,
    sumDebit: 0,
    plannedAmount: null,
  }));
  return [...summaries, ...further];
}

/**
 * The default names must stay in lower case, because the lookup lowers only the name it is given.
 */
const SETUP_LABELS: [label: string, ...defaultNames: string[]][] = [
  [
    'Assign savings accounts',
    ...['emergency fund', 'down payment', 'car', 'vacation', 'wedding', 'education', 'savings'],
  ],
  ['Assign retirement accounts', 'retirement'],
  ['Assign credit card accounts', 'credit card'],
  ['Assign loan accounts', 'student loans', 'auto loan', 'mortgage'],
  ['Assign debt accounts', 'other debt'],
];

/** What a goal without accounts asks for. */
export const getIncompleteGoalSetupLabel = (defaultName: string) =>
  SETUP_LABELS.find(([, ...names]) => names.includes(defaultName.toLowerCase()))?.[0] ?? 'Assign accounts';

/** Whole cents that add up to the amount; the first shares get those left over. */
export function splitEvenly(amount: number, count: number) {
  // Counting in whole cents keeps floating-point errors out of the division.
  const cents = Math.round(amount * 100);
  // Truncating rounds towards zero, so the cents left over have the sign of the amount and are
  // fewer than the shares. For -5 cents among 2, the share is -2 and -1 is left, which makes -3
  // and -2.
  const share = Math.trunc(cents / count);
  const left = cents - share * count;
  return range(count).map((index) => (share + (index < Math.abs(left) ? Math.sign(left) : 0)) / 100);
}

/** Adds an amount to others in equal parts, or takes it from them as far as each has any. */
export function addEvenly(amounts: readonly number[], amount: number): number[] {
  // Everyone can receive, but only an amount above zero can give.
  const isOpen = (own: number) => amount > 0 || own > 0;
  const count = amounts.filter(isOpen).length;
  // Ends the recursion: either all of the amount is placed, or nobody has anything left to give.
  if (amount === 0 || count === 0) return [...amounts];
  const shares = splitEvenly(amount, count);
  // Shares are taken off the front only for open amounts, so their number matches the count above.
  // The floor of 0 is what can leave part of a withdrawal unplaced.
  const changed = amounts.map((own) => (isOpen(own) ? Math.max(0, sumCurrencyAmounts([own, shares.shift()])) : own));
  // The new amount is what this round failed to place. Taking 200 from 10 and 990 gives 0 and 890,
  // and -200 + 1000 - 890 = -90 goes to the next round, where only the 890 is still open.
  return addEvenly(changed, sumCurrencyAmounts([amount, ...amounts, ...changed.map((own) => -own)]));
}
