import { sum } from 'es-toolkit';
import { shiftDay } from '../../frame/dates.ts';
import { endOfMonth, startOfMonth } from '../../frame/months.ts';
import { toSearchKey } from '../../../common/rules/names.ts';
import { recognize } from '../../../common/rules/statements/reading.ts';
import type { Amounts } from '../budgeting.ts';
import { readFigures } from '../figures.ts';
import { readGoalMoney } from '../goals.ts';
import { downloadBalances, downloadTransactions } from '../importFile.ts';
import { readBooks, sumOf, sumsBy, toCents, type Books } from './books.ts';
import type { Life } from './life.ts';
import { compareCarried, compareDebts, compareKinds } from './planning.ts';

interface ListedAccount {
  id: string;
  isAsset: boolean;
  includeBalanceInNetWorth: boolean;
  displayBalance: number;
  transactionsCount?: number;
  type: { name: string };
}

interface Snapshot {
  date: string;
  balance: number;
  assetsBalance: number;
  liabilitiesBalance: number;
}

interface Summary {
  count: number;
  sum: number;
  sumIncome: number;
  sumExpense: number;
  savings: number;
}

export interface BudgetAnswer {
  budgetData: {
    monthlyAmountsByCategory: { category: { id: string }; monthlyAmounts: Amounts[] }[];
    monthlyAmountsByCategoryGroup: { categoryGroup: { id: string }; monthlyAmounts: Amounts[] }[];
    monthlyAmountsForFlexExpense: { monthlyAmounts: Amounts[] };
    totalsByMonth: (Record<'totalIncome' | 'totalExpenses', Amounts> & { month: string })[];
  };
}

/** Where there is nothing to compare, or where that was done by an expectation. */
const NOTHING = { shown: null, expected: null };

/** What an account adds to what the household has. */
const toSigned = (account: ListedAccount) => (account.isAsset ? 1 : -1) * toCents(account.displayBalance);

const TOTAL = ({ summary }: { summary: Summary }) => summary;

/** What is told of accounts and net worth, each figure under the name of its place. */
async function compareAccounts({ ask, today }: Life, { accounts, listed }: Books) {
  const day = today();
  const told = (await ask<{ accounts: ListedAccount[] }>('Mobile_GetAccounts', {})).accounts;
  const inNetWorth = told.filter(({ includeBalanceInNetWorth }) => includeBalanceInNetWorth);
  const byType = sumsBy(inNetWorth, ({ type }) => type.name, toSigned);
  const snapshots = (
    await ask<{ aggregateSnapshots: Snapshot[] }>('Common_GetAggregateSnapshots', { filters: { startDate: day } })
  ).aggregateSnapshots;
  const { snapshotsByAccountType: types } = await ask<{
    snapshotsByAccountType: { accountType: string; balance: number; month: string }[];
  }>('Common_GetSnapshotsByAccountType', { startDate: startOfMonth(day), timeframe: 'month' });
  const pages = await Promise.all(
    told.map(async ({ id }) => {
      const { account } = await ask<{ account: ListedAccount }>('Mobile_GetAccountDetailScreen', { id });
      const { aggregateSnapshots } = await ask<{ aggregateSnapshots: Snapshot[] }>('Mobile_GetAggregateSnapshots', {
        filters: { accountFilters: { ids: [id] }, startDate: day },
      });
      return [id, account.displayBalance, account.transactionsCount, toCents(aggregateSnapshots.at(-1)?.balance)];
    }),
  );
  const last = snapshots.at(-1);
  return {
    shown: {
      pages,
      netWorth: [last?.date, toCents(last?.balance), toCents(last?.assetsBalance) + toCents(last?.liabilitiesBalance)],
      types: sumsBy(
        types.filter(({ month }) => month === day.slice(0, 7)),
        ({ accountType }) => accountType,
        ({ balance }) => toCents(balance),
      ),
      count: told.length,
    },
    expected: {
      pages: told.map((account) => [
        account.id,
        account.displayBalance,
        listed.filter(({ accountId }) => accountId === account.id).length,
        toSigned(account),
      ]),
      netWorth:
        inNetWorth.length > 0
          ? [day, ...Array<number>(2).fill(inNetWorth.reduce((sum, each) => sum + toSigned(each), 0))]
          : [undefined, 0, 0],
      types: byType,
      count: accounts.length,
    },
  };
}

/** Each account that moves by its transactions alone has moved by their sum since its first day. */
async function compareBalances({ home }: Life, { accounts, booked }: Books) {
  const { db } = home().scope;
  const histories = await db.selectFrom('balanceHistory').selectAll().execute();
  const itemized = (await db.selectFrom('standInAccount').select(['accountId', 'isItemized']).execute()).filter(
    ({ isItemized }) => isItemized,
  );
  const moving = accounts.filter(
    ({ id, trackingMethod }) => !trackingMethod && itemized.some(({ accountId }) => accountId === id),
  );
  const moves = moving.map(({ id, createdAt }) => {
    const since = createdAt.slice(0, 10);
    const history = histories.find(({ accountId }) => accountId === id);
    const [first, now] = [
      history?.dailyCents[Math.max(0, (Date.parse(since) - Date.parse(history.firstDay)) / 86_400_000)] ?? 0,
      history?.dailyCents.at(-1) ?? 0,
    ];
    const told = booked.filter(({ accountId, isManual, date }) => accountId === id && !isManual && date > since);
    return { id, shown: now - first, expected: sumOf(told) };
  });
  return {
    shown: moves.map(({ id, shown }) => [id, shown]),
    expected: moves.map(({ id, expected }) => [id, expected]),
  };
}

/** This month, or now and then an earlier one. */
function pickMonth({ glance, today }: Life, { counted }: Books) {
  const dates = counted.map(({ date }) => date).filter((date) => date <= today());
  return startOfMonth(dates.length > 0 && glance.chance(0.5) ? glance.pick(dates) : today());
}

async function compareSpending(life: Life, books: Books) {
  const [{ ask }, { counted }] = [life, books];
  const startDate = pickMonth(life, books);
  const endDate = endOfMonth(startDate);
  const filters = { startDate, endDate };
  const ofMonth = counted.filter(({ date }) => date >= startDate && date <= endDate);
  const income = sumOf(ofMonth.filter(({ type }) => type === 'income'));
  const expense = sumOf(ofMonth.filter(({ type }) => type === 'expense'));
  const flow = await ask<Record<'byYear' | 'byMonth' | 'byQuarter', { summary: Summary }[]>>(
    'Common_GetCashFlowTimeframeAggregates',
    { filters },
  );
  const { byDay } = await ask<{ byDay: { summary: Summary }[] }>('Mobile_GetSpendingDashboardCard', { filters });
  const { reports } = await ask<{ reports: { groupBy: { category: { id: string } }; summary: Summary }[] }>(
    'Mobile_GetReports',
    { filters, groupBy: ['category'], includeCategory: true },
  );
  const { aggregates } = await ask<{ aggregates: { summary: Summary }[] }>('Mobile_GetTransactionsListSummary', {
    filters,
  });
  const { byMerchant } = await ask<{
    byMerchant: { summary: Summary & { sumTransfer: number } }[];
  }>('Mobile_GetCashFlowByEntity', { filters });
  const ofFlow = (rows: { summary: Summary }[]) =>
    rows.map(TOTAL).map(({ sumIncome, sumExpense, savings }) => [sumIncome, sumExpense, savings].map(toCents));
  return {
    shown: {
      flow: [flow.byYear, flow.byMonth, flow.byQuarter].map(ofFlow),
      byDay: byDay.reduce((sum, { summary }) => sum + toCents(summary.sumExpense), 0),
      byCategory: sumsBy(
        reports,
        ({ groupBy }) => groupBy.category.id,
        ({ summary }) => toCents(summary.sum),
      ),
      byMerchant: byMerchant.reduce(
        (sum, { summary }) => sum + toCents(summary.sumIncome) + toCents(summary.sumExpense),
        0,
      ),
      list: [aggregates[0]?.summary.count, toCents(aggregates[0]?.summary.sum)],
    },
    expected: {
      flow: Array(3).fill([[income, expense, income + expense]]),
      byDay: expense,
      byCategory: sumsBy(
        ofMonth.filter(({ type }) => type !== 'transfer'),
        ({ categoryId }) => categoryId,
        ({ cents }) => cents,
      ),
      byMerchant: income + expense,
      list: [ofMonth.length, sumOf(ofMonth)],
    },
  };
}

const plannedOf = (amounts: Amounts) => toCents(amounts.plannedCashFlowAmount ?? amounts.plannedAmount);
const leftOf = (amounts: Amounts) =>
  plannedOf(amounts) +
  toCents(amounts.previousMonthRolloverAmount) -
  toCents(amounts.actualAmount) +
  toCents(amounts.offBudgetAmount);

/** A month's budget against what was spent, its totals against their rows, and each category's page against its row. */
async function compareBudget(life: Life, books: Books) {
  const [{ ask, glance }, { counted, categories }] = [life, books];
  const month = pickMonth(life, books);
  const { budgetData } = await ask<BudgetAnswer>('Common_GetJointPlanningData', {
    startDate: month,
    endDate: endOfMonth(month),
  });
  const rows = budgetData.monthlyAmountsByCategory.flatMap(({ category, monthlyAmounts: [amounts] }) =>
    amounts ? { ...amounts, id: category.id } : [],
  );
  const spent = counted.filter(({ date }) => date.startsWith(month.slice(0, 7)));
  const totals = budgetData.totalsByMonth[0];
  const planned = rows.filter(({ remainingAmount }) => remainingAmount !== null);
  const one = glance.pick(rows);
  const { category } = await ask<{ category: { budgetAmountsForMonth: Amounts } }>('Mobile_CategoryDetailQuery', {
    categoryId: one.id,
    month,
  });
  const fields = ({ remainingAmount, actualAmount, previousMonthRolloverAmount, rolloverType }: Amounts) => ({
    remainingAmount,
    actualAmount,
    previousMonthRolloverAmount,
    rolloverType,
  });
  const budgeted = spent.filter(
    ({ categoryId, type }) =>
      type !== 'transfer' &&
      categories.some(
        ({ id, excludeFromBudget, isDisabled }) => id === categoryId && !excludeFromBudget && !isDisabled,
      ),
  );
  return {
    shown: {
      actual: sumsBy(
        rows,
        ({ id }) => id,
        ({ actualAmount }) => toCents(actualAmount),
      ),
      left: planned.map(({ id, remainingAmount }) => [id, toCents(remainingAmount)]),
      totals: [toCents(totals?.totalIncome.actualAmount), toCents(totals?.totalExpenses.actualAmount)],
      leftInAll: toCents(totals?.totalExpenses.remainingAmount),
      page: fields(category.budgetAmountsForMonth),
    },
    expected: {
      actual: sumsBy(
        budgeted,
        ({ categoryId }) => categoryId,
        ({ cents, type }) => (type === 'expense' ? -cents : cents),
      ),
      left: planned.map((amounts) => [amounts.id, leftOf(amounts)]),
      totals: [
        sumOf(budgeted.filter(({ type }) => type === 'income')),
        -sumOf(budgeted.filter(({ type }) => type === 'expense')),
      ],
      leftInAll: totals?.totalExpenses && leftOf(totals.totalExpenses),
      page: fields(one),
    },
  };
}

interface Due {
  date: string;
  amount: number | null;
  isPast: boolean;
  isCompleted: boolean;
  stream: { id: string };
}
type Sums = Record<
  'income' | 'expense' | 'creditCard',
  { total: number; completed: number; remaining: number; count: number }
>;

/** The bills of this month: the calendar's sums, those of its parts, and the dashboard's. */
async function compareBills({ ask, today }: Life) {
  const span = { startDate: startOfMonth(today()), endDate: endOfMonth(today()) };
  const { aggregatedRecurringItems: bills } = await ask<{
    aggregatedRecurringItems: { groups: { results: Due[]; summary: Sums }[]; aggregatedSummary: Sums };
  }>('Common_GetAggregatedRecurringItems', { ...span, groupBy: 'status' });
  const { recurringRemainingDue, recurringTransactionItems } = await ask<{
    recurringRemainingDue: { amount: number };
    recurringTransactionItems: Due[];
  }>('Mobile_GetDashboardUpcomingRecurringTransactionItems', { ...span, includeLiabilities: true });
  const { income, expense, creditCard } = bills.aggregatedSummary;
  const inParts = (name: keyof Sums, field: 'total' | 'remaining' | 'count') =>
    bills.groups.reduce((sum, { summary }) => sum + toCents(summary[name][field]), 0);
  return {
    shown: {
      due: toCents(recurringRemainingDue.amount),
      items: recurringTransactionItems.map(({ date, stream }) => `${date} ${stream.id}`).sort(),
      total: [income, expense, creditCard].map(({ total, remaining, count }) => [total, remaining, count].map(toCents)),
    },
    expected: {
      due: toCents(expense.remaining) + toCents(creditCard.remaining),
      items: bills.groups.flatMap(({ results }) => results.map(({ date, stream }) => `${date} ${stream.id}`)).sort(),
      total: (['income', 'expense', 'creditCard'] as const).map((name) =>
        (['total', 'remaining', 'count'] as const).map((field) => inParts(name, field)),
      ),
    },
  };
}

interface Counts {
  allTransactions: { totalCount: number; results?: unknown[] };
}

/** Whatever tells how many there are, against the rows themselves. */
async function compareCounts({ ask, home, glance }: Life, { listed, counted, categories }: Books) {
  const { db } = home().scope;
  const count = async (filters: object) =>
    (await ask<Counts>('Mobile_CountTransactions', { filters })).allTransactions.totalCount;
  const merchants = new Map(
    (await db.selectFrom('merchant').select(['id', 'name']).execute()).map(({ id, name }) => [id, name]),
  );
  const { merchants: told, merchantCount } = await ask<{
    merchants: { id: string; name: string; transactionCount: number }[];
    merchantCount: number;
  }>('Mobile_GetMerchantsListScreen', { limit: 1000 });
  const category = glance.pick(categories);
  const word =
    glance
      .pick([...merchants.values(), 'nothing'])
      .split(' ')[0]
      ?.toLowerCase() ?? '';
  const { activityEvents } = await ask<{ activityEvents: { edges: { node: { readAt: string | null } }[] } }>(
    'Common_GetNotificationCenter',
    { first: 1000 },
  );
  const { me } = await ask<{ me: { hasNewActivity: boolean } }>('Common_HasActivity');
  const isFound = ({ merchantId, categoryId, statement, notes }: (typeof listed)[number]) =>
    [merchants.get(merchantId), categories.find(({ id }) => id === categoryId)?.name, statement, notes].some(
      (text) => text && toSearchKey(text).includes(toSearchKey(word)),
    );
  return {
    shown: {
      toReview: await count({ needsReview: true, transactionVisibility: 'all_transactions' }),
      merchants: sumsBy(
        told,
        ({ id }) => id,
        ({ transactionCount }) => transactionCount,
      ),
      merchantCount,
      ofCategory: await count({ categories: [category.id] }),
      search: [word, await count({ search: word })],
      hasNews: me.hasNewActivity,
    },
    expected: {
      toReview: listed.filter(({ needsReview }) => needsReview).length,
      merchants: sumsBy(
        listed,
        ({ merchantId }) => merchantId,
        () => 1,
      ),
      merchantCount: told.length,
      ofCategory: counted.filter(({ categoryId }) => categoryId === category.id).length,
      search: [word, counted.filter(isFound).length],
      hasNews: activityEvents.edges.some(({ node }) => !node.readAt),
    },
  };
}

/** What is saved as files says what the app shows. */
async function compareDownloads({ home, ask }: Life, { listed }: Books) {
  const { lines, headings } = recognize(await downloadTransactions(home()), 2030);
  const column = headings.indexOf('Amount');
  // The line of a split as a whole has none.
  const amounts = lines.flatMap(({ cells }) => (cells[column] ? toCents(Number(cells[column])) : []));
  const balances = recognize(await downloadBalances(home()), 2030);
  const [balance, account] = ['Balance', 'Account'].map((name) => balances.headings.indexOf(name));
  const last = new Map(balances.lines.map(({ cells }) => [cells[account ?? 0], toCents(Number(cells[balance ?? 0]))]));
  const { accounts } = await ask<{ accounts: ListedAccount[] }>('Mobile_GetAccounts', {});
  return {
    shown: [amounts.length, sum(amounts), [...last.values()].sort()],
    expected: [listed.length, sumOf(listed), accounts.map(toSigned).sort()],
  };
}

/** The recap of last week, and what its days come to. The one before it stays as it was told. */
async function compareRecap({ ask, today, notes }: Life, { counted }: Books) {
  const weekday = new Date(today()).getUTCDay();
  const startDate = shiftDay(today(), { days: -weekday - 7 });
  const endDate = shiftDay(startDate, { days: 6 });
  const { hasRecap } = await ask<{ hasRecap: boolean }>('Mobile_HasWeeklyRecap', { startDate, endDate });
  if (!hasRecap) return NOTHING;
  const read = (days: { startDate: string; endDate: string }) =>
    ask<{ recap: { cards: { module: string; metrics: string }[] | null } | null }>('Common_GetWeeklyRecap', days);
  const { recap } = await read({ startDate, endDate });
  notes.set(`recap ${startDate}`, JSON.stringify(recap));
  const before = shiftDay(startDate, { days: -7 });
  const told = notes.get(`recap ${before}`);
  const kept =
    told && JSON.stringify((await read({ startDate: before, endDate: shiftDay(before, { days: 6 }) })).recap);
  const intro = recap?.cards?.find(({ module }) => module === 'intro');
  if (!intro) return NOTHING;
  const { income, spending } = JSON.parse(intro.metrics) as { income: number; spending: number };
  const week = counted.filter(({ date }) => date >= startDate && date <= endDate);
  return {
    shown: [kept, toCents(income), toCents(spending)],
    expected: [
      told,
      sumOf(week.filter(({ type }) => type === 'income')),
      -sumOf(week.filter(({ type }) => type === 'expense')),
    ],
  };
}

const firstNumber = (text = '') => Number(/\*\*(-?)\$?([\d,.]+)/.exec(text)?.slice(1).join('').replaceAll(',', ''));

/** What the assistant and the reviews say, on Sundays and on the last day of a month. */
async function compareAnswers({ home, chat, ask, today }: Life, { listed }: Books) {
  const [startDate, endDate] = [startOfMonth(today()), endOfMonth(today())];
  if (today() !== endDate && new Date(today()).getUTCDay() > 0) return NOTHING;
  const name = new Date(startDate).toLocaleDateString('en-US', { month: 'long', year: 'numeric', timeZone: 'UTC' });
  // Which compares by itself.
  await readFigures(home(), chat, startDate, endDate, name);
  const year = today().slice(0, 4);
  if (today() === endDate) await readFigures(home(), chat, `${year}-01-01`, `${year}-12-31`, year);
  const hear = async (question: string) => firstNumber((await chat.ask(question))?.content);
  const { aggregateSnapshots } = await ask<{ aggregateSnapshots: Snapshot[] }>('Common_GetAggregateSnapshots', {
    filters: { startDate: today() },
  });
  const waiting = listed.filter(({ needsReview }) => needsReview).length;
  return {
    shown: {
      netWorth: await hear('What is my net worth?'),
      toReview: waiting && (await hear('How many transactions need a review?')),
    },
    expected: { netWorth: aggregateSnapshots.at(-1)?.balance, toReview: waiting },
  };
}

const INVESTMENTS = `{
  portfolio {
    performance { totalValue }
    allocationSimple { totalValue }
    aggregateHoldings { edges { node { totalValue } } }
  }
}`;

/** What the investments are worth: as a whole, by holding, by kind, and in the list of accounts. */
async function compareInvestments({ home, ask }: Life) {
  const { portfolio } = await home().graphql<{
    portfolio: {
      performance: { totalValue: number };
      allocationSimple: { totalValue: number }[];
      aggregateHoldings: { edges: { node: { totalValue: number } }[] };
    };
  }>(INVESTMENTS);
  const { accounts } = await ask<{ accounts: ListedAccount[] }>('Mobile_GetAccounts', {});
  const invested = accounts.filter(
    ({ type, includeBalanceInNetWorth }) => type.name === 'brokerage' && includeBalanceInNetWorth,
  );
  return {
    shown: [
      toCents(portfolio.performance.totalValue),
      sum(portfolio.allocationSimple.map(({ totalValue }) => toCents(totalValue))),
      sum(portfolio.aggregateHoldings.edges.map(({ node }) => toCents(node.totalValue))),
    ],
    expected: Array(3).fill(sum(invested.map(toSigned))),
  };
}

interface Comparison {
  (life: Life, books: Books): Promise<{ shown: unknown; expected: unknown }>;
}

const COMPARISONS: Record<string, Comparison> = {
  'accounts and net worth': compareAccounts,
  'balances and transactions': compareBalances,
  'income and spending': compareSpending,
  'the budget': compareBudget,
  'the kinds of expenses': compareKinds,
  'what is carried on': compareCarried,
  'the debts': compareDebts,
  'the investments': compareInvestments,
  'the bills': compareBills,
  'the counts': compareCounts,
  'the downloads': compareDownloads,
  'the recap': compareRecap,
  'the answers': compareAnswers,
  /** Which compares by itself. */
  async "the goals' money"({ home }) {
    await readGoalMoney(home());
    return NOTHING;
  },
};

/** Without the difference between 0 and -0. */
const plain = (value: unknown) => JSON.parse(JSON.stringify(value)) as unknown;

/** Fails unless all that is told in two places agrees. */
export async function compareAll(life: Life) {
  const books = await readBooks(life.home().scope);
  const results = await Promise.all(
    Object.entries(COMPARISONS).map(async ([what, compare]) => ({ what, ...(await compare(life, books)) })),
  );
  expect(plain(results.map(({ what, shown }) => ({ what, shown })))).toEqual(
    plain(results.map(({ what, expected }) => ({ what, shown: expected }))),
  );
}
