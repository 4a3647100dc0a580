import { deleteAccount, updateAccount } from '../accounts/editing.ts';
import { readMs } from '../../common/rules/testing/measureMs.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import { shiftDay } from '../frame/dates.ts';
import { importHistory, undoImport } from '../testing/importFile.ts';
import { CARD, CHECKING, createBank, setUpPlaid } from '../testing/plaidHome.ts';
import { tell, tellTransfer } from '../testing/scriptedPlaid.ts';
import type { TestHousehold } from '../testing/testServer.ts';
import { createTransaction, updateTransaction } from './edits.ts';

const { server, link } = setUpPlaid();

const FILES = {
  Checking: {
    type: 'depository',
    text: `Date,Description,Amount
2026-03-02,RIVERSIDE DENTAL,-60.00
2026-03-04,ONLINE TRANSFER REF #IB07V7PFZT,-500.00
2026-03-06,LAKE CARD SERVICES 4471 WEB,-420.50
2026-03-10,CORNER MARKET 212,-30.00`,
  },
  Savings: {
    type: 'depository',
    text: `Date,Description,Amount
2026-03-05,ACH DEPOSIT HILLTOP BANK,500.00`,
  },
  Card: {
    type: 'credit',
    text: `Date,Description,Amount
2026-03-01,BLUE DOOR CAFE,-20.50
2026-03-02,PINE FURNITURE,-400.00
2026-03-07,PAYMENT - THANK YOU,420.50`,
  },
};

type Name = keyof typeof FILES;

const bringText = (home: TestHousehold, name: string, type: string, text: string) =>
  importHistory(server, home, text, { accountNameMapping: JSON.stringify({ '': { name, type } }) });

const bring = (home: TestHousehold, name: Name) => bringText(home, name, FILES[name].type, FILES[name].text);

async function readSpent(home: TestHousehold) {
  const { aggregates } = await home.graphql<{ aggregates: { summary: { sumIncome: number; sumExpense: number } }[] }>(
    '{ aggregates { summary { sumIncome sumExpense } } }',
  );
  return aggregates[0]?.summary;
}

const ONLY_PURCHASES = { sumIncome: 0, sumExpense: -510.5 };
const open = () => server.createHousehold({ now: '2026-03-18T12:00:00Z' });

test.each<Name[]>([
  ['Checking', 'Savings', 'Card'],
  ['Checking', 'Card', 'Savings'],
  ['Savings', 'Checking', 'Card'],
  ['Savings', 'Card', 'Checking'],
  ['Card', 'Checking', 'Savings'],
  ['Card', 'Savings', 'Checking'],
])('what only moved is neither spent nor earned, with the files of %s, %s and %s', async (...names) => {
  const home = await open();
  for (const name of names) await bring(home, name);
  expect(await readSpent(home)).toEqual(ONLY_PURCHASES);
});

test.each(['before', 'after'])('the same with a bank that is linked %s the file of the savings', async (when) => {
  const home = await open();
  const item = createBank();
  const sides = [
    [CHECKING, FILES.Checking.text],
    [CARD, FILES.Card.text],
  ] as const;
  for (const [account_id, text] of sides) {
    for (const row of text.split('\n').slice(1)) {
      const [date = '', name = '', amount] = row.split(',');
      const personal_finance_category = { primary: 'OTHER', detailed: 'OTHER_OTHER', confidence_level: null };
      tell(item, { account_id, date, name, amount: -Number(amount), personal_finance_category });
    }
  }
  if (when === 'after') await bring(home, 'Savings');
  await link(home, item);
  if (when === 'before') await bring(home, 'Savings');
  expect(await readSpent(home)).toEqual(ONLY_PURCHASES);
});

const listSorted = async ({ scope: { db } }: TestHousehold) => {
  const rows = await db
    .selectFrom('transaction')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('account', 'account.id', 'accountId')
    .select(['account.name', 'date', 'category.name as category'])
    .orderBy('date')
    .orderBy('account.name')
    .execute();
  return rows.map(({ name, date, category }) => `${date.slice(8)} ${name}: ${category}`);
};

test('what is only called by the name of a member has moved between accounts, and what names a relative has not', async () => {
  const home = await open();
  const { database } = server.services();
  await database
    .updateTable('user')
    .set({ name: 'Alex Morgan', displayName: 'Sasha' })
    .where('id', '=', home.user.id)
    .execute();
  for (const [name, number, amount] of [
    ['Checking', '20-00-01 87654321', -500],
    ['Savings', '20-00-00 12345678', 500],
  ] as const) {
    const rows = ['2026-03-04,A MORGAN', '2026-03-12,J MORGAN', "2026-03-20,SASHA'S BOATS"].map(
      (row) => `${row} ${number} FT,${amount}`,
    );
    await bringText(home, name, 'depository', ['Date,Description,Amount', ...rows].join('\n'));
  }
  expect(await listSorted(home)).toEqual([
    '04 Checking: Transfer',
    '04 Savings: Transfer',
    '12 Checking: Uncategorized',
    '12 Savings: Uncategorized',
    '20 Checking: Uncategorized',
    '20 Savings: Uncategorized',
  ]);
});

test('what was chosen stays, and so does a transfer whose other half goes with its file', async () => {
  const home = await open();
  await bringText(
    home,
    'Checking',
    'depository',
    `Date,Description,Amount
2026-03-02,ONLINE TRANSFER REF #1,-500
2026-03-09,ONLINE TRANSFER REF #2,-200`,
  );
  const { id } = await home.scope.db
    .selectFrom('transaction')
    .select('id')
    .where('cents', '=', -200_00)
    .executeTakeFirstOrThrow();
  const categoryId = (await readSystemCategoryIds(home.scope))('gifts');
  await updateTransaction(home.scope, { id, category: categoryId });
  const savings = 'Date,Description,Amount\n2026-03-03,ACH DEPOSIT,500\n2026-03-10,ACH DEPOSIT,200';
  const file = await bringText(home, 'Savings', 'depository', savings);
  expect(await listSorted(home)).toEqual([
    '02 Checking: Transfer',
    '03 Savings: Transfer',
    '09 Checking: Gifts',
    '10 Savings: Other Income',
  ]);
  await undoImport(server, home, file.id);
  expect(await listSorted(home)).toEqual(['02 Checking: Transfer', '09 Checking: Gifts']);
  await bringText(home, 'Savings', 'depository', savings);
  const { id: accountId } = await home.scope.db
    .selectFrom('account')
    .select('id')
    .where('name', '=', 'Savings')
    .where('deletedAt', 'is', null)
    .executeTakeFirstOrThrow();
  await deleteAccount(home.scope, accountId);
  await bringText(home, 'Savings again', 'depository', savings);
  expect(await listSorted(home)).toContain('03 Savings again: Transfer');
});

test('what a bank calls by the name of another account is known as soon as that is called so', async () => {
  const home = await open();
  await bringText(home, 'Checking', 'depository', 'Date,Description,Amount\n2026-03-04,HILLTOP 4471,-42.1');
  await bringText(home, 'Download', 'depository', 'Date,Description,Amount\n2026-03-05,DEPOSIT,42.1');
  expect(await readSpent(home)).toMatchObject({ sumExpense: -42.1 });
  const { id } = await home.scope.db
    .selectFrom('account')
    .select('id')
    .where('name', '=', 'Download')
    .executeTakeFirstOrThrow();
  await updateAccount(home.scope, { id, name: 'Hilltop' });
  await server.runJobs();
  expect(await readSpent(home)).toEqual({ sumIncome: 0, sumExpense: 0 });
});

test('each half has one other, and another one once it comes to another amount', async () => {
  const home = await open();
  await bringText(home, 'Checking', 'depository', 'Date,Description,Amount\n2026-03-03,ONLINE TRANSFER REF #1,-500');
  await bringText(
    home,
    'Savings',
    'depository',
    `Date,Description,Amount
2026-03-04,ACH DEPOSIT,500
2026-03-05,ACH DEPOSIT,500`,
  );
  expect(await listSorted(home)).toEqual(['03 Checking: Transfer', '04 Savings: Transfer', '05 Savings: Other Income']);
  const accounts = await home.scope.db.selectFrom('account').selectAll().execute();
  const typed = await createTransaction(home.scope, {
    accountId: accounts.find(({ name }) => name === 'Checking')?.id,
    date: '2026-03-06',
    merchantName: 'Transfer to savings',
    amount: -50,
  });
  await updateTransaction(home.scope, { id: typed.id, amount: -500 });
  expect(await listSorted(home)).toContain('05 Savings: Transfer');
});

test("a loan's payment stays spent where it came from, and shares are neither income nor spending", async () => {
  const home = await open();
  await bringText(
    home,
    'Checking',
    'depository',
    `Date,Description,Amount
2026-03-02,VALLEY AUTO FIN CAR PAYMENT,-389.12
2026-03-05,MONEYLINE 9921,-3000`,
  );
  await bringText(home, 'Car', 'loan', 'Date,Description,Amount\n2026-03-03,PRINCIPAL,389.12');
  await bringText(
    home,
    'Brokerage',
    'brokerage',
    `Date,Description,Quantity,Amount
2026-03-06,ACH Deposit,,3000
2026-03-07,Total Market ETF,12.5,-3000
2026-03-08,Total Market ETF,1.5,360
2026-03-09,DIVIDEND RECEIVED,14,4.20`,
  );
  expect(await readSpent(home)).toEqual({ sumIncome: 4.2, sumExpense: -389.12 });
});

test.each([false, true])(
  'what a wallet takes from the bank is spent once, with the bank first: %s',
  async (isBankFirst) => {
    const home = await open();
    const files = [
      [
        'Venmo',
        'Date,Description,Amount,Funding Source\n2026-03-05,Maple Court,-1200,Lake Checking\n2026-03-06,Standard Transfer,-50,',
      ],
      [
        'Checking',
        'Date,Description,Amount\n2026-03-06,VENMO PAYMENT 102938,-1200\n2026-03-08,VENMO CASHOUT PPD ID,50',
      ],
    ] as const;
    for (const [name, text] of isBankFirst ? files.toReversed() : files)
      await bringText(home, name, 'depository', text);
    expect(await readSpent(home)).toEqual({ sumIncome: 0, sumExpense: -1200 });
  },
);

test.each(['bank', 'file'])('two years with the same transfer each day come in whole, by a %s', async (way) => {
  const home = await open();
  const days = Array.from({ length: 600 }, (_, index) => shiftDay('2026-03-10', { days: -index }));
  if (way === 'bank') {
    const bank = createBank();
    // One goes to the savings, and one to an account that isn't linked.
    for (const date of days) {
      for (const name of ['ONLINE TRANSFER TO SAV 4471', 'TRANSFER TO ACCT 8812'])
        tellTransfer(bank, { account_id: CHECKING, date, amount: 500, name });
      tellTransfer(bank, { account_id: CARD, date, amount: -500, name: 'PAYMENT THANK YOU' });
    }
    await link(home, bank);
  } else {
    const rows = days.flatMap((day) => [
      `${day},ONLINE TRANSFER TO SAV 4471,-500,Checking`,
      `${day},TRANSFER TO ACCT 8812,-500,Checking`,
      `${day},TRANSFER FROM CHK 1111,500,Savings`,
    ]);
    const accountNameMapping = JSON.stringify({
      checking: { name: 'Checking', type: 'depository' },
      savings: { name: 'Savings', type: 'depository' },
    });
    const text = ['Date,Description,Amount,Account', ...rows].join('\n');
    const file = await importHistory(server, home, text, { accountNameMapping });
    expect(file).toMatchObject({ status: 'imported', importedCount: rows.length });
  }
  const { count } = await home.scope.db
    .selectFrom('transaction')
    .select(({ fn }) => fn.countAll<number>().as('count'))
    .executeTakeFirstOrThrow();
  expect(count).toBe(3 * days.length);
  expect(await readSpent(home)).toEqual({ sumIncome: 0, sumExpense: 0 });
});

test('an amount that comes thousands of times in a week is soon compared', async () => {
  const home = await open();
  const write = (name: string, amount: number) => [
    'Date,Description,Amount',
    ...Array.from({ length: 2000 }, (_, at) => `2026-03-1${at % 7},${name} ${at},${amount}`),
  ];
  await bringText(home, 'Checking', 'depository', write('SNACK', -2.9).join('\n'));
  const start = readMs();
  await bringText(home, 'Savings', 'depository', write('SALE', 2.9).join('\n'));
  expect(readMs() - start).toBeLessThan(10_000);
});
