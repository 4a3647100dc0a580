import { sumBy } from 'es-toolkit';
import type { DocumentNode } from 'graphql';
import { print } from 'graphql';
import { startOfMonth } from '../frame/months.ts';
import type { Review, TransactionFilterInput } from '../generated/resolvers.ts';
import type { openChat } from './assistant.ts';
import type { TestHousehold } from './testServer.ts';

const { ReviewQueryDocument } = jest.requireActual<{ ReviewQueryDocument: DocumentNode }>(
  '../../common/generated/graphql.ts',
);

const SUMS = `query (
  $filters: TransactionFilterInput!
  $income: TransactionFilterInput!
  $expenses: TransactionFilterInput!
  $budgeted: TransactionFilterInput!
  $startDate: Date!
  $endDate: Date!
) {
  income: allTransactions(filters: $income) { results(limit: 1000) { amount } }
  expenses: allTransactions(filters: $expenses) {
    results(limit: 1000) { amount }
    more: results(limit: 1000, offset: 1000) { amount }
  }
  aggregates(filters: $filters) { summary { sumIncome sumExpense } }
  reports(filters: $filters) { summary { sumIncome sumExpense } }
  businessEntitySummaries(filters: $filters) { summary { sumIncome sumExpense } }
  budgeted: reports(filters: $budgeted) { summary { sumIncome sumExpense } }
  budgetData(startMonth: $startDate, endMonth: $endDate) {
    totalsByMonth { totalIncome { actualAmount } totalExpenses { actualAmount } }
  }
}`;

interface Row {
  summary: { sumIncome: number; sumExpense: number };
}

interface Sums {
  income: { results: { amount: number }[] };
  expenses: Record<'results' | 'more', { amount: number }[]>;
  aggregates: Row[];
  reports: Row[];
  businessEntitySummaries: Row[];
  budgeted: Row[];
  budgetData: { totalsByMonth: Record<'totalIncome' | 'totalExpenses', { actualAmount: number }>[] };
}

const addUp = (amounts: number[]) => sumBy(amounts, (amount) => Math.round(amount * 100));
const toCents = (text = '') => addUp([Number(text.replace(/[$,]/g, ''))]);
/** Income and spending, both counted upwards, in cents. */
const ofRows = (rows: Row[]) => [
  addUp(rows.map(({ summary }) => summary.sumIncome)),
  addUp(rows.map(({ summary }) => -summary.sumExpense)),
];

type Chat = Awaited<ReturnType<typeof openChat>>;

/** Income and spending of a period. Fails unless every feature tells the same, to the cent. */
export async function readFigures(
  home: Pick<TestHousehold, 'graphql' | 'scope'>,
  chat: Chat,
  startDate: string,
  endDate: string,
  name: string,
) {
  const filters: TransactionFilterInput = { startDate, endDate };
  const categories = await home.scope.db.selectFrom('category').select(['id', 'excludeFromBudget']).execute();
  const ofFormerBusinesses = await home.scope.db
    .selectFrom('transaction')
    .select('id')
    .where('wasBusiness', '=', true)
    .execute();
  const sums = await home.graphql<Sums>(SUMS, {
    filters,
    income: { ...filters, categoryType: 'income' },
    expenses: { ...filters, categoryType: 'expense' },
    // What the budget isn't told to leave out.
    budgeted: {
      ...filters,
      categories: categories.flatMap(({ id, excludeFromBudget }) => (excludeFromBudget ? [] : id)),
      businessEntitySet: { includeUnassigned: true },
      excludeIds: ofFormerBusinesses.map(({ id }) => id),
    },
    startDate,
    endDate: startOfMonth(endDate),
  });
  const { review } = await home.graphql<{ review: Review }>(print(ReviewQueryDocument), { startDate, endDate });
  const [cameIn, wentOut] = (review.pages?.[0]?.blocks ?? []) as unknown as { value: string; label: string }[];
  const { content = '' } = (await chat.ask(`How much did I earn and spend in ${name}?`)) ?? {};
  const said = /(\S+) came in and (\S+\d) went out/.exec(content) ?? [];
  const months = sums.budgetData.totalsByMonth;

  const figures = ofRows(sums.reports);
  expect({
    transactions: [
      addUp(sums.income.results.map(({ amount }) => amount)),
      addUp([...sums.expenses.results, ...sums.expenses.more].map(({ amount }) => -amount)),
    ],
    sums: ofRows(sums.aggregates),
    businesses: ofRows(sums.businessEntitySummaries),
    review: [toCents(cameIn?.value), (wentOut?.label === 'came back' ? -1 : 1) * toCents(wentOut?.value)],
    assistant: [toCents(said[1]), toCents(said[2])],
    budget: [
      addUp(months.map(({ totalIncome }) => totalIncome.actualAmount)),
      addUp(months.map(({ totalExpenses }) => totalExpenses.actualAmount)),
    ],
  }).toEqual({
    transactions: figures,
    sums: figures,
    businesses: figures,
    review: figures,
    assistant: figures,
    budget: ofRows(sums.budgeted),
  });
  return { figures, budgeted: ofRows(sums.budgeted) };
}
