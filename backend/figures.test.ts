import { sumBy } from 'es-toolkit';
import { print, type DocumentNode } from 'graphql';
import { addMonths, endOfMonth, startOfMonth } from './frame/months.ts';
import { newId } from './frame/ids.ts';
import type { Review, TransactionFilterInput } from './generated/resolvers.ts';
import { openChat } from './testing/assistant.ts';
import { findTraces } from './testing/findTraces.ts';
import { setUpTestServer, type TestHousehold } from './testing/testServer.ts';

const server = setUpTestServer();

const { ReviewQueryDocument } = jest.requireActual<{ ReviewQueryDocument: DocumentNode }>(
  '../common/generated/graphql.ts',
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
  expenses: allTransactions(filters: $expenses) { results(limit: 1000) { amount } }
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
  expenses: { results: { amount: number }[] };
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
async function readFigures(home: TestHousehold, chat: Chat, startDate: string, endDate: string, name: string) {
  const filters: TransactionFilterInput = { startDate, endDate };
  const categories = await home.scope.db.selectFrom('category').select(['id', 'excludeFromBudget']).execute();
  const sums = await home.graphql<Sums>(SUMS, {
    filters,
    income: { ...filters, categoryType: 'income' },
    expenses: { ...filters, categoryType: 'expense' },
    // What the budget isn't told to leave out.
    budgeted: {
      ...filters,
      categories: categories.flatMap(({ id, excludeFromBudget }) => (excludeFromBudget ? [] : id)),
      businessEntitySet: { includeUnassigned: true },
    },
    startDate,
    endDate: startOfMonth(endDate),
  });
  const { review } = await home.graphql<{ review: Review }>(print(ReviewQueryDocument), { startDate, endDate });
  const [cameIn, wentOut] = (review.pages?.[0]?.blocks ?? []) as unknown as { value: string }[];
  const { content = '' } = (await chat.ask(`How much did I earn and spend in ${name}?`)) ?? {};
  const said = /(\S+) came in and (\S+\d) went out/.exec(content) ?? [];
  const months = sums.budgetData.totalsByMonth;

  const figures = ofRows(sums.reports);
  expect({
    transactions: [sums.income, sums.expenses].map(({ results }) => Math.abs(addUp(results.map((row) => row.amount)))),
    sums: ofRows(sums.aggregates),
    businesses: ofRows(sums.businessEntitySummaries),
    review: [toCents(cameIn?.value), toCents(wentOut?.value)],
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
  expect(sums.budgeted).not.toEqual(sums.reports);
  return figures;
}

test('every feature tells the same income and spending, also once what they name is deleted', async () => {
  const home = await server.createHousehold({ sample: true });
  const { db } = home.scope;
  const chat = await openChat(server, home);
  const lastMonth = addMonths(startOfMonth(home.scope.today()), -1);
  const lastYear = String(Number(home.scope.today().slice(0, 4)) - 1);
  const monthName = new Date(lastMonth).toLocaleDateString('en-US', {
    month: 'long',
    year: 'numeric',
    timeZone: 'UTC',
  });
  const read = async () => ({
    month: await readFigures(home, chat, lastMonth, endOfMonth(lastMonth), monthName),
    year: await readFigures(home, chat, `${lastYear}-01-01`, `${lastYear}-12-31`, lastYear),
  });

  const findBusiest = async (
    column: 'categoryId' | 'merchantId' | 'accountId' | 'businessEntityId' | 'ownerUserId',
  ) => {
    const rows = await db
      .selectFrom('transaction')
      .select(column)
      .where(column, 'is not', null)
      .where(column, '!=', home.user.id)
      .groupBy(column)
      .orderBy(({ fn }) => fn.countAll(), 'desc')
      .execute();
    return rows.map((row) => row[column] ?? '');
  };
  const [category = '', nextCategory, unplanned] = await findBusiest('categoryId');
  const [merchant = '', nextMerchant] = await findBusiest('merchantId');
  const [account = ''] = await findBusiest('accountId');
  const [business = ''] = await findBusiest('businessEntityId');
  const [member = ''] = await findBusiest('ownerUserId');

  await home.graphql(
    'mutation { updateHouseholdPreferences(input: { excludeBusinessFromBudget: true }) { __typename } }',
  );
  // A default category would be kept, to be restored.
  await db.updateTable('category').set({ systemCategory: null }).where('id', '=', category).execute();
  await db
    .updateTable('category')
    .set({ excludeFromBudget: true })
    .where('id', '=', unplanned ?? '')
    .execute();
  const filters = {
    categories: [category],
    merchants: [merchant],
    accounts: [account],
    ownershipSet: { userIds: [member] },
    businessEntitySet: { businessEntityIds: [business] },
  };
  await db
    .insertInto('savedReport')
    .values({ id: newId(), name: 'All', view: '{}', filters: JSON.stringify(filters) })
    .execute();
  const before = await read();

  await home.graphql('Web_DeleteCategory', { id: category, moveToCategoryId: nextCategory });
  await home.graphql('Common_DeleteMerchant', { merchantId: merchant, moveToId: nextMerchant });
  await home.graphql('Common_DeleteBusinessEntity', { id: business });
  await home.graphql('mutation ($id: ID!) { deleteUserFromHousehold(input: { userId: $id }) { deleted } }', {
    id: member,
  });
  expect(await read()).toEqual(before);
  // A rule keeps whom it was for, and matches nothing of theirs any more.
  expect(await findTraces(server, [category, merchant, business, member])).toEqual(['rule']);

  await home.graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id: account });
  const without = await read();
  expect(without.year[1]).toBeLessThan(before.year[1] ?? 0);
  await home.graphql('mutation ($id: ID!) { undeleteAccount(input: { id: $id }) { undeleted } }', { id: account });
  expect(await read()).toEqual(before);
});
