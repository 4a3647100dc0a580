import type { TransactionFilterInput } from '../generated/resolvers.ts';
import { createLedger, type Ledger, type Listed } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { setTags } from './tagging.ts';
import { changeTransactions, removeTransactions } from './writes.ts';

const SPLIT = `mutation ($input: UpdateTransactionSplitMutationInput!) {
  updateTransactionSplit(input: $input) { errors { message } }
}`;

const server = setUpTestServer();

let home: Ledger;
let cafeId: string;
let businessId: string;

beforeAll(async () => {
  home = await createLedger(server);
  const { scope, accountId } = home;
  businessId = (await scope.db.selectFrom('businessEntity').select('id').executeTakeFirstOrThrow()).id;
  await home.add('Employer', 2000, 'paychecks', { date: '2026-02-28', ownerUserId: scope.userId });
  const market = await home.add('Market', -1234.5, 'groceries', {
    date: '2026-03-01',
    notes: '100% organic, for Sam’s pie',
  });
  cafeId = await home.add('Café Luna', -12.55, 'coffee_shops', { date: '2026-03-11', businessEntityId: businessId });
  const kiosk = await home.add('Kiosk', -12, 'uncategorized', { date: '2026-03-18' });
  const secret = await home.add('Secret', -80, 'gifts', { date: '2026-03-10' });
  await home.add('Saved', 50, 'transfer', { date: '2026-03-09', accountId: accountId('savings') });
  await home.add('Gone', -5, 'fees', { accountId: accountId('cash') });

  await setTags(scope, [market], [home.tagId('Tax')]);
  await changeTransactions(scope, [cafeId], { needsReview: true, reviewerId: scope.userId, isRecurring: true });
  await changeTransactions(scope, [kiosk], {
    needsReview: true,
    pending: true,
    isManual: false,
    statement: 'POS HARBOR 12',
  });
  await changeTransactions(scope, [secret], { hideFromReports: true });
  const account = (subtype: string) => scope.db.updateTable('account').where('id', '=', accountId(subtype));
  await account('savings').set({ hideTransactionsFromReports: true }).execute();
  await account('cash').set({ deletedAt: '2026-03-01T00:00:00.000Z' }).execute();
});

const SHOWN = 'Kiosk, Café Luna, Market, Employer';

test.each<[string, () => TransactionFilterInput, string]>([
  ['nothing', () => ({ search: ' ', accounts: [], tags: [], creditsOnly: false, isPending: null }), SHOWN],
  ['hidden only', () => ({ transactionVisibility: 'hidden_transactions_only' }), 'Secret, Saved'],
  ['hideFromReports', () => ({ hideFromReports: true }), 'Secret, Saved'],
  ['an account', () => ({ accounts: [home.accountId('savings')], transactionVisibility: 'all_transactions' }), 'Saved'],
  ['a name in another case', () => ({ search: 'CAFÉ' }), 'Café Luna'],
  ['a name without its accent', () => ({ search: 'cafe' }), 'Café Luna'],
  ['a statement', () => ({ search: 'harbor' }), 'Kiosk'],
  ['two letters of a statement', () => ({ search: 'bo' }), 'Kiosk'],
  ["a statement's number", () => ({ search: 'r 1' }), 'Kiosk'],
  ["a category's name", () => ({ search: 'paych' }), 'Employer'],
  ['the other apostrophe', () => ({ search: "sam's" }), 'Market'],
  ['a percent sign', () => ({ search: '%' }), 'Market'],
  ['an amount as far as typed', () => ({ search: '12.5' }), 'Café Luna'],
  ['an amount as money', () => ({ search: '$1,234.50' }), 'Market'],
  ['dates, both included', () => ({ startDate: '2026-03-01', endDate: '2026-03-11' }), 'Café Luna, Market'],
  ['last month', () => ({ timeframePeriod: { unit: 'month', value: 1, includeCurrent: false } }), 'Employer'],
  ['the last 7 days', () => ({ timeframePeriod: { unit: 'day', value: 7, includeCurrent: true } }), 'Kiosk, Café Luna'],
  ['sizes', () => ({ absAmountGte: 12.55, absAmountLte: 1234.5 }), 'Café Luna, Market'],
  ['credits', () => ({ creditsOnly: true }), 'Employer'],
  ['a category', () => ({ categories: [home.categoryId('groceries')] }), 'Market'],
  ['a type of category', () => ({ categoryType: 'income' }), 'Employer'],
  [
    'all but transfers',
    () => ({ excludeTransfers: true, transactionVisibility: 'hidden_transactions_only' }),
    'Secret',
  ],
  ['uncategorized', () => ({ isUncategorized: true }), 'Kiosk'],
  ['a tag', () => ({ tags: [home.tagId('Tax')] }), 'Market'],
  ['untagged debits', () => ({ isUntagged: true, debitsOnly: true }), 'Kiosk, Café Luna'],
  ['a no', () => ({ hasNotes: false, isRecurring: false, isPending: false }), 'Employer'],
  ['synced', () => ({ syncedFromInstitution: true }), 'Kiosk'],
  ['review, less some', () => ({ needsReview: true, excludeIds: [cafeId] }), 'Kiosk'],
  ['review by a member', () => ({ needsReviewByUser: home.user.id }), 'Café Luna'],
  ['review by anyone', () => ({ needsReviewUnassigned: true }), 'Kiosk'],
  ['an owner', () => ({ ownershipSet: { userIds: [home.user.id] } }), 'Employer'],
  ['an owner or shared', () => ({ ownershipSet: { userIds: [home.user.id], includeJointlyOwned: true } }), SHOWN],
  ['a business', () => ({ businessEntitySet: { businessEntityIds: [businessId] } }), 'Café Luna'],
  ['no ids', () => ({ ids: [] }), ''],
  ['a goal', () => ({ savingsGoals: ['1'] }), ''],
])('filters by %s', async (_name, filters, names) => {
  expect((await home.list(filters())).map(({ merchant }) => merchant.name).join(', ')).toBe(names);
});

describe('a search', () => {
  let shop: Ledger;
  beforeAll(async () => {
    shop = await createLedger(server);
    const statements: [string, number, string, string?][] = [
      ['Trader Joe’s', -23.1, 'TJ #552 QPS 5243145830', 'Flowers for Mamá'],
      ['Check', -800, 'CHECK 0000045', "Sam's room, 1st half"],
      ['Amazon', -45.2, 'AMZN MKTP US*RT4QX61B2', 'Card 2045'],
      ['Chick-fil-A', -0.99, 'CHICK-FIL-A F0145'],
      ['Lunch', -40, "MCDONALD'S F1450 US*2K45E", 'Cafe with Zoe'],
    ];
    for (const [name, amount, statement, notes] of statements) {
      await changeTransactions(shop.scope, [await shop.add(name, amount)], { statement, notes });
    }
  });

  test.each([
    ['trader joes', 'Trader Joe’s'],
    ["joe's", 'Trader Joe’s'],
    ['chick fil a', 'Chick-fil-A'],
    ['mcdonalds', 'Lunch'],
    ['mama', 'Trader Joe’s'],
    ['MAMÁ', 'Trader Joe’s'],
    ['café', 'Lunch'],
    ['sams room', 'Check'],
    ['45', 'Amazon, Check'],
    ['check 45', 'Check'],
    ['tj 552', 'Trader Joe’s'],
    ['mcdonald’s f1450', 'Lunch'],
    ['1450', 'Lunch'],
    ['45830', 'Trader Joe’s'],
    ['.99', 'Chick-fil-A'],
    ['$ 40', 'Lunch'],
    ['40 $', 'Lunch'],
    ['-$40.00', 'Lunch'],
    ["'", ''],
  ])('for %s finds %s', async (search, names) => {
    expect(
      (await shop.list({ search }))
        .map(({ merchant }) => merchant.name)
        .sort()
        .join(', '),
    ).toBe(names);
  });
});

test('a business counts as many transactions as its list shows', async () => {
  const { scope, add, list, graphql } = await createLedger(server);
  const business = await scope.db.selectFrom('businessEntity').select('id').executeTakeFirstOrThrow();
  const ids = [];
  for (const name of ['Paper', 'Ink', 'Lamp']) {
    ids.push(await add(name, -5, 'groceries', { businessEntityId: business.id }));
  }
  await changeTransactions(scope, ids.slice(1, 2), { hideFromReports: true });

  const listed = await list({ businessEntitySet: { businessEntityIds: [business.id] } });
  expect(listed).toHaveLength(2);
  expect(
    await graphql('query ($id: ID!) { businessEntity(id: $id) { transactionsCount } }', { id: business.id }),
  ).toEqual({ businessEntity: { transactionsCount: listed.length } });
});

test('the parts of a split are found by the note of the whole', async () => {
  const { scope, add, list, mutate } = await createLedger(server);
  await add('Market', -5);
  const transactionId = await add('Paper & Post', -120, 'shopping', { notes: 'For the workshop' });
  await mutate(SPLIT, { input: { transactionId, splitData: [{ amount: -80 }, { amount: -40 }] } });
  await scope.db.updateTable('transaction').set({ notes: null }).where('parentId', '=', transactionId).execute();
  const names = async (hasNotes: boolean) => (await list({ hasNotes })).map(({ merchant }) => merchant.name);
  expect([await names(true), await names(false)]).toEqual([['Paper & Post', 'Paper & Post'], ['Market']]);
});

test('a search follows what is edited', async () => {
  const { scope, add, list } = await createLedger(server);
  const ids = [await add('Store', -1), await add('Store', -2)];
  const count = async (search: string) => (await list({ search })).length;
  await changeTransactions(scope, ids, { notes: 'Room 12, left side' });
  expect([await count('left'), await count('m 12,'), await count('m 0,')]).toEqual([2, 2, 0]);
  await changeTransactions(scope, ids.slice(1), { notes: null });
  expect(await count('left')).toBe(1);
  await removeTransactions(scope, ids);
  expect(await scope.db.selectFrom('searchTotal').select('notes').execute()).toEqual([]);
});

test.each([
  ['inverse_date', [2000, -1234.5, -12.55, -12]],
  ['amount', [2000, -1234.5, -12.55, -12]],
  ['inverse_amount', [-12, -12.55, -1234.5, 2000]],
])('orders by %s', async (orderBy, amounts) => {
  expect(
    await home.graphql(`{ cacheKey(key: "k") allTransactions { results(orderBy: ${orderBy}) { amount } } }`),
  ).toEqual({
    cacheKey: 'k',
    allTransactions: { results: amounts.map((amount) => ({ amount })) },
  });
});

test('pages of equal transactions neither overlap nor skip', async () => {
  const twins = await createLedger(server);
  const ids = [];
  for (let count = 0; count < 5; count++) ids.unshift(await twins.add('Same', -1));
  const page = async (offset: number) =>
    (
      await twins.graphql<{ allTransactions: { results: Listed[] } }>(
        `{ allTransactions { results(orderBy: amount, limit: 2, offset: ${offset}) { id } } }`,
      )
    ).allTransactions.results.map(({ id }) => id);
  expect([...(await page(0)), ...(await page(2)), ...(await page(4))]).toEqual(ids);
});

describe('aggregates', () => {
  test('sum income and expense by category, and fill the periods without any', async () => {
    const { aggregates } = await home.graphql(`{
      aggregates(groupBy: ["month"], fillEmptyValues: true, filters: { startDate: "2026-01-15", endDate: "2026-03-31" }) {
        groupBy { month } summary { count sumIncome sumExpense savings largest first }
      }
    }`);
    const month = (day: string, summary: object) => ({
      groupBy: { month: day },
      summary: { sumIncome: 0, sumExpense: 0, ...summary },
    });
    expect(aggregates).toEqual([
      month('2026-01-01', { count: 0, savings: 0, largest: 0, first: null }),
      month('2026-02-01', { count: 1, sumIncome: 2000, savings: 2000, largest: 2000, first: '2026-02-28' }),
      month('2026-03-01', { count: 3, sumExpense: -1259.05, savings: -1259.05, largest: -1234.5, first: '2026-03-01' }),
    ]);
  });

  test('name a payment as the largest, never a refund', async () => {
    const ledger = await createLedger(server);
    await ledger.add('Castle Shop', 900, 'shopping', { date: '2026-02-03' });
    await ledger.add('Castle Shop', 900, 'shopping', { date: '2026-03-03' });
    await ledger.add('Castle Shop', -40, 'shopping', { date: '2026-03-04' });
    expect(await ledger.graphql('{ aggregates(groupBy: ["month"]) { summary { largest maxExpense } } }')).toEqual({
      aggregates: [{ summary: { largest: 0, maxExpense: 0 } }, { summary: { largest: -40, maxExpense: -40 } }],
    });
  });

  test.each([
    ['week', ['2026-02-23', '2026-03-09', '2026-03-16']],
    ['quarter', ['2026-01-01']],
  ])('group by %s', async (unit, days) => {
    const { aggregates } = await home.graphql(`{ aggregates(groupBy: ["${unit}"]) { groupBy { ${unit} } } }`);
    expect(aggregates).toEqual(days.map((day) => ({ groupBy: { [unit]: day } })));
  });

  test('fill a year by day and merchant, but not a lifetime', async () => {
    const sample = await server.createHousehold({ sample: true });
    const fill = (timeframePeriod: object) =>
      sample.send<{ aggregates: unknown[] }>(
        `query ($filters: TransactionFilterInput) {
          aggregates(groupBy: ["day", "merchant"], fillEmptyValues: true, filters: $filters) {
            groupBy { day merchant { id name logoUrl } }
            summary { count sum avg max sumIncome sumExpense savings savingsRate first last }
          }
        }`,
        { filters: { timeframePeriod: { unit: 'year', includeCurrent: false, ...timeframePeriod } } },
      );
    expect((await fill({ value: 1 })).data?.aggregates.length).toBeGreaterThan(10_000);
    expect(await fill({ value: 50 })).toMatchObject({ errors: [{ message: expect.stringMatching(/shorter range/) }] });
  });

  test('count what waits for each member', async () => {
    const { byNeedsReviewByUser } = await home.graphql('Common_GetReviewSummaryByUser');
    expect(byNeedsReviewByUser).toEqual([
      { groupBy: { needsReviewByUser: null }, summary: { count: 1 } },
      { groupBy: { needsReviewByUser: { id: home.user.id, name: 'Alex Morgan' } }, summary: { count: 1 } },
    ]);
  });
});

test('what a filter names is gone once its record is, and words stand for no record', async () => {
  const group = await home.scope.db.selectFrom('categoryGroup').select('id').executeTakeFirstOrThrow();
  const there = [home.accountId('savings'), home.tagId('Tax'), businessId, home.scope.userId, group.id];
  const gone = [home.accountId('cash'), '123456789012345678'];
  const { goneRecords } = await home.graphql<{ goneRecords: string[] }>(
    'query ($ids: [ID!]!) { goneRecords(ids: $ids) }',
    {
      ids: [...there, ...gone, 'ownership_shared'],
    },
  );
  expect(goneRecords).toEqual(gone);
});
