import { importHistory } from '../testing/importFile.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const CHECKING = { name: 'Everyday', type: 'depository', subtype: 'checking' };
const UPDATE = `mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }`;

const bring = (home: Ledger, account: object, lines: readonly string[]) =>
  importHistory(server, home, ['Date,Description,Category,Amount', ...lines].join('\n'), {
    accountNameMapping: JSON.stringify({ '': { balance: 100, ...account } }),
    categoryMapping: JSON.stringify({ Fees: home.categoryId('fees') }),
  });

async function readFlow(home: Ledger) {
  const { aggregates } = await home.graphql<{ aggregates: { summary: { sumExpense: number; sumIncome: number } }[] }>(
    '{ aggregates(filters: { startDate: "2026-03-01", endDate: "2026-03-31" }) { summary { sumExpense sumIncome } } }',
  );
  const { sumExpense = 0, sumIncome = 0 } = aggregates[0]?.summary ?? {};
  return { spent: 0 - sumExpense, earned: sumIncome };
}

test.each([
  {
    account: { name: 'House', type: 'loan', subtype: 'mortgage' },
    lists: [
      '2026-03-02,PAYMENT RECEIVED,,1850.00',
      '2026-03-03,INTEREST CHARGED,Fees,-910.22',
      '2026-03-04,STATE FARM INSURANCE,,-1200.00',
    ],
    checking: ['2026-03-02,ACME MORTGAGE PMT,,-1850.00'],
    flow: { spent: 1850, earned: 0 },
  },
  {
    account: { name: 'Ready Money', type: 'loan', subtype: 'loan' },
    lists: ['2026-03-02,LOAN DISBURSEMENT,,-12000.00', '2026-03-03,ORIGINATION FEE,,-240.00'],
    checking: ['2026-03-04,READY MONEY ACH CREDIT,,12000.00'],
    flow: { spent: 0, earned: 0 },
  },
  {
    account: { name: 'Later', type: 'brokerage', subtype: 'ira' },
    lists: ['2026-03-02,NORMAL DISTRIBUTION,,-10000.00', '2026-03-03,CUSTODIAL FEE,,-15.00'],
    // Tax was kept.
    checking: ['2026-03-04,LATER TRUST ACH CREDIT,,9000.00'],
    flow: { spent: 15, earned: 9000 },
  },
  {
    // Its debit card names only the shop.
    account: { name: 'Shares', type: 'brokerage', subtype: 'brokerage' },
    lists: ['2026-03-02,CORNER MARKET,,-60.00'],
    checking: ['2026-03-04,CHASE CREDIT CRD AUTOPAY,,-700.00'],
    flow: { spent: 60, earned: 0 },
  },
])('of what the account "$account.name" lists, only what it really paid counts', async (each) => {
  const home = await createLedger(server);
  await home.add('State Farm', -80, 'insurance', { date: '2026-02-10' });
  await bring(home, each.account, each.lists);
  await bring(home, CHECKING, each.checking);
  expect(await readFlow(home)).toEqual(each.flow);
});

test.each([
  {
    account: { name: 'Later', type: 'brokerage', subtype: 'brokerage' },
    kind: { type: 'brokerage', subtype: 'ira' },
    lists: ['2026-03-02,DIRECT ROLLOVER,,-84000.00'],
    flow: { spent: 84_000, earned: 0 },
  },
  {
    account: CHECKING,
    kind: { type: 'loan', subtype: 'loan' },
    lists: [
      '2026-02-02,CORNER MARKET,Fees,-40.00',
      '2026-03-02,CORNER MARKET,Fees,-60.00',
      '2026-03-03,PAYROLL,,2000.00',
    ],
    flow: { spent: 60, earned: 2000 },
  },
])(
  '"$account.name" is sorted anew when it is called $kind.subtype, and as before when that was a mistake',
  async (each) => {
    const { account, kind, lists, flow } = each;
    const home = await createLedger(server);
    await bring(home, account, lists);
    const { db } = home.scope;
    const own = await db.selectFrom('account').select('id').where('name', '=', account.name).executeTakeFirstOrThrow();
    const readCategories = () =>
      db.selectFrom('transaction').select('categoryId').where('accountId', '=', own.id).orderBy('date').execute();
    const before = await readCategories();
    async function call({ type, subtype }: typeof kind) {
      await home.graphql(UPDATE, { input: { ...own, type, subtype } });
      await server.runJobs();
      return readFlow(home);
    }
    expect(await readFlow(home)).toEqual(flow);
    expect(await call(kind)).toEqual({ spent: 0, earned: 0 });
    expect(await call(account)).toEqual(flow);
    expect(await readCategories()).toEqual(before);
  },
);
