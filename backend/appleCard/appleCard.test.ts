import { importHistory, undoImport } from '../testing/importFile.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';

const server = setUpTestServer();

interface Answer {
  id: string;
  account_id: string;
  start_date: string;
  end_date: string;
  transaction_count: number;
  detail?: string;
  file?: string[];
}

const HEAD = 'Transaction Date,Clearing Date,Description,Merchant,Category,Type,Amount (USD)';
const MARCH = [
  HEAD,
  '03/02/2026,03/03/2026,"BLUE DOOR CAFE, 12 MAIN ST",Blue Door Cafe,Restaurants,Purchase,4.50',
  '03/02/2026,03/03/2026,"BLUE DOOR CAFE, 12 MAIN ST",Blue Door Cafe,Restaurants,Purchase,4.50',
  '03/20/2026,03/20/2026,"ACH DEPOSIT ""THANK YOU""",Ach Deposit,Payment,Payment,-9.00',
  '03/28/2026,03/29/2026,CORNER MARKET 7,Corner Market,Grocery,Purchase,"1,030.10"',
];

async function upload(home: TestHousehold, lines: string[] | string, fields: Record<string, string> = {}) {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  const content = typeof lines === 'string' ? lines : lines.join('\r\n');
  form.append('file', new File([content], 'statement.csv', { type: 'text/csv' }));
  return home.rest<Answer>('POST', '/statements/apple-card/', form);
}

const balances = async (home: TestHousehold) =>
  (
    await home.graphql<{ accounts: { displayBalance: number; dataProvider: string }[] }>(
      '{ accounts { displayBalance dataProvider } }',
    )
  ).accounts;

async function listed(home: TestHousehold, uploadedStatement: string) {
  const query = `query ($filters: TransactionFilterInput) {
    allTransactions(filters: $filters) { results(limit: 20) { amount date merchant { name } } }
  }`;
  type List = { allTransactions: { results: { amount: number; merchant: { name: string } }[] } };
  const { allTransactions } = await home.graphql<List>(query, { filters: { uploadedStatement } });
  return allTransactions.results.map(({ amount, merchant }) => [merchant.name, amount]);
}

test('a statement becomes an account, and the next one adds only what is new', async () => {
  const home = await server.createHousehold();
  const first = await upload(home, MARCH);
  expect(first.status).toBe(200);
  expect(first.body).toMatchObject({ start_date: '2026-03-02', end_date: '2026-03-28', transaction_count: 4 });
  expect(await listed(home, first.body.id)).toEqual([
    ['Corner Market', -1030.1],
    ['Ach Deposit', 9],
    ['Blue Door Cafe', -4.5],
    ['Blue Door Cafe', -4.5],
  ]);
  expect(await balances(home)).toEqual([{ displayBalance: 1030.1, dataProvider: 'apple_card' }]);

  // Its answer may have been lost.
  expect((await upload(home, MARCH)).body).toEqual(first.body);

  const account = { account_id: first.body.account_id };
  const next = await upload(home, [...MARCH, '04/01/2026,,CORNER MARKET 7,Corner Market,,Purchase,5'], account);
  expect(next.body).toMatchObject({ ...account, transaction_count: 1 });
  expect(await listed(home, next.body.id)).toEqual([['Corner Market', -5]]);
  expect((await balances(home)).map(({ displayBalance }) => displayBalance)).toEqual([1035.1]);
});

test('what cleared after somebody typed the balance is owed on top, though it was bought before', async () => {
  const home = await server.createHousehold({ now: '2026-03-20T12:00:00Z' });
  const { body } = await upload(home, MARCH.slice(0, 3));
  const { id } = await home.scope.db.selectFrom('account').select('id').executeTakeFirstOrThrow();
  const input = { id, displayBalance: 40 };
  await home.graphql(
    'mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }',
    { input },
  );
  home.setClock('2026-03-25T12:00:00Z');
  const later = [HEAD, '03/19/2026,03/22/2026,PLUM STREET INN,Plum Street Inn,Restaurants,Purchase,30.00'];
  expect(await upload(home, later, { account_id: body.account_id })).toMatchObject({ status: 200 });
  expect(await balances(home)).toMatchObject([{ displayBalance: 70 }]);
});

test('a statement knows again what another file has brought, which stays when that one is taken back', async () => {
  const home = await server.createHousehold();
  const first = await upload(home, MARCH.slice(0, 4));
  const { account_id } = first.body;
  const text = 'Date,Description,Amount\n2026-03-28,CORNER MARKET 7,-1030.10\n2026-03-29,QUINCE,-7.00';
  const { id } = await importHistory(server, home, text, { accountId: account_id });
  const next = await upload(home, MARCH, { account_id });
  const count = async () =>
    (await home.graphql<{ allTransactions: { totalCount: number } }>('{ allTransactions { totalCount } }'))
      .allTransactions.totalCount;
  expect([next.status, await count()]).toEqual([200, 5]);
  expect(await listed(home, next.body.id)).toEqual([['Corner Market 7', -1030.1]]);
  expect(await balances(home)).toMatchObject([{ displayBalance: 1037.1 }]);

  await undoImport(server, home, id);
  expect(await count()).toBe(4);
  expect(await balances(home)).toMatchObject([{ displayBalance: 1030.1 }]);
});

test('the card’s categories are used, but for merchants that the household has given another', async () => {
  const home = await server.createHousehold();
  type List = {
    allTransactions: { results: { id: string; merchant: { name: string }; category: { id: string; name: string } }[] };
  };
  const query = '{ allTransactions { results { id merchant { name } category { id name } } } }';
  const { categoryGroups } = await home.graphql<{ categoryGroups: { id: string; type: string }[] }>(
    '{ categoryGroups { id type } }',
  );
  await home.graphql('mutation ($input: CreateCategoryInput!) { createCategory(input: $input) { category { id } } }', {
    input: { name: 'Gas', icon: '⛽', group: categoryGroups.find(({ type }) => type === 'expense')?.id },
  });
  const first = await upload(home, [
    ...MARCH,
    '03/29/2026,,INTEREST CHARGE,Apple,Interest,Interest,2',
    '03/30/2026,,ROADRUNNER,Roadrunner,Gas,Purchase,30',
  ]);
  const { results } = (await home.graphql<List>(query)).allTransactions;
  const categories = Object.fromEntries(results.map(({ merchant, category }) => [merchant.name, category.name]));
  expect(categories).toEqual({
    Apple: 'Fees',
    'Corner Market': 'Groceries',
    'Ach Deposit': 'Credit Card Payment',
    'Blue Door Cafe': 'Restaurants',
    Roadrunner: 'Gas',
  });

  const cafe = results.find(({ merchant }) => merchant.name === 'Blue Door Cafe');
  await home.graphql(
    'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { __typename } }',
    {
      input: { id: cafe?.id, category: cafe?.category.id },
    },
  );
  const next = [HEAD, '04/02/2026,,BLUE DOOR CAFE,Blue Door Cafe,Shopping,Purchase,6'];
  await upload(home, next, { account_id: first.body.account_id });
  const [newest] = (await home.graphql<List>(query)).allTransactions.results;
  expect(newest?.category.name).toBe('Restaurants');

  // To leave one open is no choice.
  const { db } = home.scope;
  const uncategorized = db.selectFrom('category').select('id').where('systemCategory', '=', 'uncategorized');
  const changes = { categoryId: (await uncategorized.executeTakeFirstOrThrow()).id };
  await db.updateTable('transaction').set(changes).where('statement', 'like', 'ROADRUNNER%').execute();
  await upload(home, [HEAD, '04/03/2026,,ROADRUNNER,Roadrunner,Gas,Purchase,31'], {
    account_id: first.body.account_id,
  });
  const [latest] = (await home.graphql<List>(query)).allTransactions.results;
  expect(latest?.category.name).toBe('Gas');
});

test('a description of any length is stored by its beginning, and known again', async () => {
  const home = await server.createHousehold();
  const long = [HEAD, `03/02/2026,,BLUE DOOR ${'x'.repeat(90_000)},Blue Door,,Purchase,4.50`];
  const account = { account_id: (await upload(home, long)).body.account_id };
  type List = { allTransactions: { results: { dataProviderDescription: string }[] } };
  const query = '{ allTransactions { results { dataProviderDescription } } }';
  const [transaction] = (await home.graphql<List>(query)).allTransactions.results;
  expect(transaction?.dataProviderDescription).toMatch(/^BLUE DOOR x{490}$/);
  expect((await upload(home, [...long, '04/01/2026,,X,X,,Purchase,5'], account)).body.transaction_count).toBe(1);
});

test.each([
  ['another file', 'Date,Amount\n1,2'],
  ['no rows', [HEAD]],
  ['a bad date', [...MARCH, '2026-04-01,,X,X,,Purchase,5']],
  ['a bad amount', [...MARCH, '04/01/2026,,X,X,,Purchase,five']],
  ['a year that nobody means', [...MARCH, '04/01/0026,,X,X,,Purchase,5']],
  ['a quote that never ends', [...MARCH, `04/01/2026,,${'x'.repeat(500_000)}"X,X,,Purchase,5`]],
  ['a huge file', 'x'.repeat(1024 * 1024 + 1)],
])('%s changes nothing', async (_, lines) => {
  const home = await server.createHousehold();
  expect((await upload(home, lines)).status).toBe(400);
  expect(await balances(home)).toEqual([]);
});

test('only an Apple Card account of the household takes a statement', async () => {
  const [home, other] = [await server.createHousehold(), await server.createHousehold()];
  const theirs = (await upload(other, MARCH)).body.account_id;
  const { createManualAccount } = await home.graphql<{ createManualAccount: { account: { id: string } } }>(
    'mutation { createManualAccount(input: { name: "Jar", type: "depository" }) { account { id } } }',
  );
  for (const account_id of [theirs, createManualAccount.account.id]) {
    expect((await upload(home, MARCH, { account_id })).status).toBeGreaterThanOrEqual(400);
  }
  expect(await balances(home)).toHaveLength(1);
});
