import { importHistory, parseHistory, uploadHistory } from '../testing/importFile.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';
import { linkBank } from '../testing/visitBank.ts';

const server = setUpTestServer();

const DOUBLED = `query ($ids: [UUID!]!) {
  doubledAccounts(accountIds: $ids) { account { displayName } double { displayName } isImported }
}`;
const OF_FILE = 'query ($id: ID!) { statementImport(id: $id) { doubles { chosenName account { displayName } } } }';
const FILE_ACCOUNT = { name: 'Old Checking', type: 'depository', subtype: 'checking' };
const intoNew = { accountNameMapping: JSON.stringify({ '': FILE_ACCOUNT }) };

async function listIds(home: TestHousehold) {
  const { accounts } = await home.graphql<{ accounts: { id: string; displayName: string }[] }>(
    '{ accounts { id displayName } }',
  );
  return new Map(accounts.map(({ id, displayName }) => [displayName, id]));
}

/** What a bank tells of an account, as its file: each booked a day later, and in words of its own. */
async function writeFileOf(home: TestHousehold, accountId: string, changeCents = 0) {
  const rows = await home.scope.db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .select(['date', 'cents', 'name'])
    .where('accountId', '=', accountId)
    .orderBy('date')
    .execute();
  const lines = rows.map(
    ({ date, cents, name }) =>
      `${date},POS ${name.toUpperCase().replaceAll(',', '')} 0041,${(cents + changeCents) / 100}`,
  );
  return ['Date,Description,Amount', ...lines].join('\n');
}

test('tells of an account that counts twice since its file was imported before it was linked', async () => {
  const bank = await server.createHousehold();
  await linkBank(bank, ['checking', 'creditCard']);
  const linked = (await listIds(bank)).get('Tidewell Checking') ?? '';

  await importHistory(server, bank, await writeFileOf(bank, linked), intoNew);
  const ids = await listIds(bank);
  const twice = [
    { account: { displayName: 'Tidewell Checking' }, double: { displayName: 'Old Checking' }, isImported: true },
  ];
  for (const name of ['Tidewell Checking', 'Old Checking'])
    expect(await bank.graphql(DOUBLED, { ids: [ids.get(name)] })).toEqual({ doubledAccounts: twice });
  expect(await bank.graphql(DOUBLED, { ids: [ids.get('Tidewell Credit Card')] })).toEqual({ doubledAccounts: [] });

  await bank.graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id: ids.get('Old Checking') });
  expect(await bank.graphql(DOUBLED, { ids: [linked] })).toEqual({ doubledAccounts: [] });
});

test('says before a file comes into another account than the one that has its rows', async () => {
  const home = await server.createHousehold();
  await linkBank(home, ['checking']);
  const linked = (await listIds(home)).get('Tidewell Checking') ?? '';
  async function check(text: string, input: object) {
    const id = await uploadHistory(home, text);
    await parseHistory(home, id, input);
    await server.runJobs();
    return home.graphql(OF_FILE, { id });
  }
  const text = await writeFileOf(home, linked);
  expect(await check(text, intoNew)).toEqual({
    statementImport: { doubles: [{ chosenName: 'Old Checking', account: { displayName: 'Tidewell Checking' } }] },
  });
  const none = { statementImport: { doubles: [] } };
  expect(await check(text, { accountId: linked })).toEqual(none);
  expect(await check(await writeFileOf(home, linked, 1), intoNew)).toEqual(none);
});

test('a history in words of its own counts twice beside the account of its bank, and comes into that one once', async () => {
  const bought = [
    ['2026-03-01', '2026-03-02', 'Rent', 'MAPLE COURT APTS WEB PMT', -1450],
    ['2026-03-04', '2026-03-06', 'Food', 'GREENLEAF 0412', -84.12],
    ['2026-03-05', '2026-03-06', 'Treat', 'SQ *BLUE DOOR CAFE', -4.5],
    ['2026-03-05', '2026-03-06', 'Treat', 'SQ *BLUE DOOR CAFE', -4.5],
    ['2026-03-13', '2026-03-13', 'Wages', 'ACME PAYROLL', 2100],
    ['2026-03-16', '2026-03-17', 'Dinner', 'NOODLE BAR', -31.07],
  ];
  const toFile = (rows: unknown[][]) => ['Date,Description,Amount', ...rows.map((row) => row.join())].join('\n');
  const own = toFile(bought.map(([day, , words, , amount]) => [day, words, amount]));
  const bank = toFile(bought.map(([, day, , words, amount]) => [day, words, amount]));
  const toAccount = (name: string) => ({ accountNameMapping: JSON.stringify({ '': { ...FILE_ACCOUNT, name } }) });
  for (const [first, second] of [
    [own, bank],
    [bank, own],
  ] as const) {
    const home = await server.createHousehold();
    await importHistory(server, home, first, toAccount('First'));
    const accountId = (await listIds(home)).get('First') ?? '';
    expect(await importHistory(server, home, second, { accountId })).toMatchObject({ newCount: 0, knownCount: 6 });

    const id = await uploadHistory(home, second);
    await parseHistory(home, id, toAccount('Second'));
    await server.runJobs();
    const doubles = [{ chosenName: 'Second', account: { displayName: 'First' } }];
    expect(await home.graphql(OF_FILE, { id })).toEqual({ statementImport: { doubles } });
    await importHistory(server, home, second, toAccount('Second'));
    const twice = [{ account: { displayName: 'First' }, double: { displayName: 'Second' }, isImported: true }];
    expect(await home.graphql(DOUBLED, { ids: [accountId] })).toEqual({ doubledAccounts: twice });
  }
});

test('compares the files of sixty accounts, one of them with hundreds of transactions since', async () => {
  const home = await server.createHousehold();
  const names = Array.from({ length: 60 }, (_, index) => `Account ${index + 1}`);
  const rowsOf = (year: number, count: number, name: string, index: number) =>
    Array.from({ length: count }, (_, row) => {
      const day = new Date(Date.UTC(year, 0, 1 + row)).toISOString().slice(0, 10);
      return `${name},${day},SHOP,${-(index * 400 + row + 1) / 100}`;
    });
  const toFile = (rows: string[]) => ['Account,Date,Description,Amount', ...rows].join('\n');
  const early = names.flatMap((name, index) => rowsOf(2024, 5, name, index));
  const late = rowsOf(2025, 300, 'Account 1', 0);
  const toNew = (prefix: string) => ({
    accountNameMapping: JSON.stringify(
      Object.fromEntries(names.map((name) => [name, { ...FILE_ACCOUNT, name: prefix + name }])),
    ),
  });
  async function listDoubles(text: string, input = {}) {
    const id = await uploadHistory(home, text);
    await parseHistory(home, id, input);
    await server.runJobs();
    type Answer = { statementImport: { doubles: { chosenName: string; account: { displayName: string } }[] } };
    const { statementImport } = await home.graphql<Answer>(OF_FILE, { id });
    return statementImport.doubles.map(({ chosenName, account }) => [chosenName, account.displayName]);
  }
  await importHistory(server, home, toFile([...early, ...late]), toNew(''));
  expect(await listDoubles(toFile([...early, ...late, ...rowsOf(2026, 5, 'Account 2', 1)]))).toEqual([]);
  expect(await listDoubles(toFile(early), toNew('Old '))).toEqual(names.map((name) => [`Old ${name}`, name]));
  const ids = [...(await listIds(home)).values()];
  expect(await home.graphql(DOUBLED, { ids })).toEqual({ doubledAccounts: [] });
});

test('accounts into and out of which the same goes each month are not taken for one', async () => {
  const home = await server.createHousehold();
  const months = ['01', '02', '03', '04', '05', '06'];
  const orders = [50, 40, 25];
  for (const [name, interest] of Object.entries({ 'Savings of Ann': 0.1, 'Savings of Ben': 3 })) {
    const rows = months.flatMap((month, index) => [
      ...orders.map((amount) => `2026-${month}-01,STANDING ORDER,${amount}`),
      `2026-${month}-28,INTEREST,${(interest + index / 100).toFixed(2)}`,
    ]);
    const account = { name, type: 'depository', subtype: 'savings' };
    await importHistory(server, home, ['Date,Description,Amount', ...rows].join('\n'), {
      accountNameMapping: JSON.stringify({ '': account }),
    });
  }
  expect(await home.graphql(DOUBLED, { ids: [...(await listIds(home)).values()] })).toEqual({ doubledAccounts: [] });
});
