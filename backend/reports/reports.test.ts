import { sumBy } from 'es-toolkit';
import { moveReferences } from '../frame/references.ts';
import type { QueryReportsArgs, TransactionFilterInput, TransactionsSummary } from '../generated/resolvers.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';

const server = setUpTestServer();

type Named = { name: string } | null;

interface Row {
  groupBy: { date: string | null; [entity: string]: Named | string };
  summary: TransactionsSummary;
}

const REPORT = `query (
  $filters: TransactionFilterInput!
  $groupBy: [ReportsGroupByEntity]
  $groupByTimeframe: ReportsGroupByTimeframe
  $fillEmptyValues: Boolean
) {
  reports(filters: $filters, groupBy: $groupBy, groupByTimeframe: $groupByTimeframe, fillEmptyValues: $fillEmptyValues) {
    groupBy {
      date
      category { name }
      categoryGroup { name }
      merchant { name }
      businessEntity { name }
      budgetVariability { name }
    }
    summary { sumIncome sumExpense }
  }
  businessEntitySummaries(filters: $filters) { businessEntity { name } summary { sumIncome sumExpense } }
  aggregates(filters: $filters) { summary { sumIncome sumExpense sumTransfer } }
}`;

const ask = (home: TestHousehold | Ledger, args: QueryReportsArgs) =>
  home.graphql<{
    reports: Row[];
    businessEntitySummaries: { businessEntity: Named; summary: TransactionsSummary }[];
    aggregates: { summary: TransactionsSummary }[];
  }>(REPORT, { ...args });

const describeSums = ({ sumIncome, sumExpense }: TransactionsSummary) => `${sumIncome} ${sumExpense}`;

/** Each row as its date, its names and its two sums. */
async function list(home: Ledger, args: Omit<QueryReportsArgs, 'filters'>, filters: TransactionFilterInput = {}) {
  const { reports } = await ask(home, { ...args, filters });
  return reports.map(({ groupBy, summary }) => {
    const names = Object.values(groupBy).flatMap((value) => (typeof value === 'string' ? value : (value?.name ?? [])));
    return [...names, describeSums(summary)].join(' ');
  });
}

describe("the sample's figures agree, to the cent", () => {
  let home: TestHousehold;
  beforeAll(async () => {
    home = await server.createHousehold({ sample: true });
  });

  const addUp = (rows: { summary: TransactionsSummary }[]) =>
    (['sumIncome', 'sumExpense'] as const).map((key) => sumBy(rows, ({ summary }) => Math.round(summary[key] * 100)));

  test.each<Omit<QueryReportsArgs, 'filters'>>([
    {},
    { groupBy: ['category_group', 'category'] },
    { groupBy: ['merchant'], groupByTimeframe: 'week' },
    { groupBy: ['budget_variability'], groupByTimeframe: 'quarter' },
    { groupBy: ['business_entity', 'category_group'] },
    { groupByTimeframe: 'day', fillEmptyValues: true },
  ])('by %j', async (args) => {
    const { reports, businessEntitySummaries, aggregates } = await ask(home, { ...args, filters: {} });
    expect(aggregates[0]?.summary.sumIncome).toBeGreaterThan(100_000);
    expect(addUp(reports)).toEqual(addUp(aggregates));
    expect(addUp(businessEntitySummaries)).toEqual(addUp(aggregates));
  });

  test('and one of its businesses runs at a loss', async () => {
    const { businessEntitySummaries } = await ask(home, { filters: {} });
    const results = businessEntitySummaries.map(({ businessEntity, summary: { sumIncome, sumExpense } }) => [
      businessEntity?.name,
      sumIncome + sumExpense > 0,
    ]);
    expect(results.slice(1)).toEqual([
      ['Morgan Design Studio', true],
      ['Larkspur Honey', false],
    ]);
  });
});

describe('a report', () => {
  let home: Ledger;
  let businessId: string;

  beforeAll(async () => {
    home = await createLedger(server);
    businessId = (await home.scope.db.selectFrom('businessEntity').select('id').executeTakeFirstOrThrow()).id;
    await home.add('Employer', 2000, 'paychecks', { date: '2026-01-04' });
    await home.add('Market', -100, 'groceries', { date: '2026-01-05' });
    await home.add('Market', 30, 'groceries', { date: '2026-01-11' });
    await home.add('Card Payment', -500, 'credit_card_payment', { date: '2026-01-20' });
    await home.add('Client', 400, 'business_income', { date: '2026-03-02', businessEntityId: businessId });
    await home.add('Dentist', -80, 'dentist', { date: '2026-03-03' });
  });

  test.each<[string, Omit<QueryReportsArgs, 'filters'>, TransactionFilterInput, string[]]>([
    ['has one row without a grouping', {}, {}, ['2400 -150']],
    ['has one row for nothing', {}, { search: 'nowhere' }, ['0 0']],
    [
      'begins its weeks on Monday',
      { groupByTimeframe: 'week' },
      { endDate: '2026-02-28' },
      ['2025-12-29 2000 0', '2026-01-05 0 -70'],
    ],
    [
      "dates a month by its first day, and fills the range's empty ones",
      { groupByTimeframe: 'month', fillEmptyValues: true },
      { startDate: '2026-01-05', endDate: '2026-04-10' },
      ['2026-01-01 0 -70', '2026-02-01 0 0', '2026-03-01 400 -80', '2026-04-01 0 0'],
    ],
    [
      'fills an empty month with one row, whatever the entities',
      { groupBy: ['category'], groupByTimeframe: 'month', fillEmptyValues: true },
      { categoryType: 'expense' },
      ['2026-01-01 Groceries 0 -70', '2026-02-01 Groceries 0 0', '2026-03-01 Dentist 0 -80'],
    ],
    [
      'fills nothing without an entity',
      { groupBy: ['category'], groupByTimeframe: 'month', fillEmptyValues: true },
      { search: 'nowhere', startDate: '2026-01-01', endDate: '2026-03-31' },
      [],
    ],
  ])('%s', async (_name, args, filters, rows) => {
    expect(await list(home, args, filters)).toEqual(rows);
  });

  test.each<[string, () => TransactionFilterInput, string[]]>([
    ['the household and its businesses', () => ({}), ['Household 2000 -150', 'Morgan Design Studio 400 0']],
    [
      'businesses alone',
      () => ({ businessEntitySet: { businessEntityIds: [businessId] } }),
      ['Morgan Design Studio 400 0'],
    ],
    ['the household alone', () => ({ businessEntitySet: { includeUnassigned: true } }), ['Household 2000 -150']],
  ])('sums up %s', async (_name, filters, summaries) => {
    const { businessEntitySummaries } = await ask(home, { filters: filters() });
    expect(
      businessEntitySummaries.map(
        ({ businessEntity, summary }) => `${businessEntity?.name ?? 'Household'} ${describeSums(summary)}`,
      ),
    ).toEqual(summaries);
  });

  test('takes the variability of a group that is budgeted as a whole, else of the category', async () => {
    const byVariability = () => list(home, { groupBy: ['budget_variability'] }, { startDate: '2026-01-05' });
    const { db } = home.scope;
    const setGroup = (changes: { groupLevelBudgetingEnabled: boolean; budgetVariability: 'fixed' | null }) =>
      db.updateTable('categoryGroup').set(changes).where('name', '=', 'Health').execute();

    expect((await byVariability()).sort()).toEqual(['400 0', 'Flexible 0 -70', 'Non-Monthly 0 -80']);
    await setGroup({ groupLevelBudgetingEnabled: true, budgetVariability: 'fixed' });
    expect((await byVariability()).sort()).toEqual(['400 0', 'Fixed 0 -80', 'Flexible 0 -70']);
    expect(await list(home, {}, { budgetVariability: 'fixed' })).toEqual(['0 -80']);
    await setGroup({ groupLevelBudgetingEnabled: true, budgetVariability: null });
    expect(await list(home, {}, { isFlexSpending: true })).toEqual(['0 -150']);
  });
});

describe('saved reports', () => {
  const LIST = `{
    reportConfigurations {
      displayName
      reportView { analysisScope chartType dimensions timeframe }
      transactionFilterSet {
        accounts { id } categories { name } categoryGroups { name } merchants { id } tags { name } goals { id }
        ownershipSet { users { name } includeJointlyOwned }
        businessEntitySet { businessEntities { name } includeUnassigned }
        needsReviewByUser { id } hiddenFromReports searchQuery isPending
        timeframePeriod { unit value includeCurrent }
      }
    }
  }`;

  test('the sample has one for each tab', async () => {
    const home = await server.createHousehold({ sample: true, transactions: 1 });
    const { reportConfigurations } = await home.graphql<{ reportConfigurations: unknown[] }>(LIST);
    expect(reportConfigurations).toMatchObject([
      { reportView: { analysisScope: 'cash_flow' }, transactionFilterSet: { hiddenFromReports: false } },
      {
        reportView: { analysisScope: 'spending', chartType: 'bar', dimensions: ['merchant'] },
        transactionFilterSet: {
          categories: [{ name: 'Restaurants' }, { name: 'Coffee Shops' }],
          timeframePeriod: { unit: 'month', value: 6, includeCurrent: true },
        },
      },
      { reportView: { analysisScope: 'income' } },
    ]);
  });

  test('a deleted record leaves their filters, or its successor takes its place', async () => {
    const home = await createLedger(server);
    const { db, userId } = home.scope;
    const [business] = await db.selectFrom('businessEntity').select('id').execute();
    const filters: TransactionFilterInput = {
      tags: [home.tagId('Tax'), home.tagId('Vacation')],
      categories: ['restaurants', 'groceries', 'coffee_shops'].map((key) => home.categoryId(key as 'groceries')),
      businessEntitySet: { businessEntityIds: [business?.id ?? ''], includeUnassigned: true },
      needsReviewByUser: userId,
    };
    await db
      .updateTable('savedReport')
      .set({ filters: JSON.stringify(filters) })
      .execute();

    await home.graphql(`mutation { deleteTransactionTag(tagId: "${home.tagId('Tax')}") { errors { message } } }`);
    await home.graphql('Common_DeleteBusinessEntity', { id: business?.id });
    await moveReferences(home.scope, 'category', home.categoryId('restaurants'), home.categoryId('groceries'));
    await moveReferences(home.scope, 'user', userId);

    const { reportConfigurations } = await home.graphql<{ reportConfigurations: unknown[] }>(LIST);
    expect(reportConfigurations[0]).toMatchObject({
      transactionFilterSet: {
        tags: [{ name: 'Vacation' }],
        categories: [{ name: 'Groceries' }, { name: 'Coffee Shops' }],
        businessEntitySet: { businessEntities: [], includeUnassigned: true },
        needsReviewByUser: null,
      },
    });
  });
});
