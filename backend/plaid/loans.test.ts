import { sql } from 'kysely';
import type { SystemCategory } from '../categories/defaults.ts';
import { HOUR_MS } from '../frame/dates.ts';
import { createBudgetingHome } from '../testing/budgeting.ts';
import { CHECKING, createBank, readRows, setUpPlaid } from '../testing/plaidHome.ts';
import { tell, tellTransfer, toAccount } from '../testing/scriptedPlaid.ts';
import { putRight } from '../updates/putRight.ts';
import { migrations } from './tables.ts';

const { server, link } = setUpPlaid();

const UPDATE = 'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { __typename } }';

const HOUSE = 'acc-house-3333';
const READY_MONEY = 'acc-ready-4444';

/** What the loans list in a month, with Plaid's category of it. */
const LISTED = [
  [HOUSE, 'Interest', 900, 'BANK_FEES_INTEREST_CHARGE'],
  [HOUSE, 'State Farm', 300, 'GENERAL_SERVICES_INSURANCE'],
  [HOUSE, 'Payment', -1850, 'LOAN_PAYMENTS_MORTGAGE_PAYMENT'],
] as const;

async function startHome() {
  const home = await createBudgetingHome(server);
  await home.scope.db.deleteFrom('account').execute();
  home.setClock('2026-01-02T10:00:00Z');
  const item = createBank();
  item.accounts.push(toAccount(HOUSE, 'House', ['loan', 'mortgage'], 200_000));
  item.accounts.push(toAccount(READY_MONEY, 'Ready Money', ['loan', 'loan'], 12_000));
  await link(home, item);
  return {
    ...home,
    async live(month: string) {
      home.setClock(`${month}-20T10:00:00Z`);
      for (const [account_id, name, amount, detailed] of LISTED) {
        const personal_finance_category = { primary: detailed.split('_', 2).join('_'), detailed };
        tell(item, { account_id, name, amount, date: `${month}-05`, personal_finance_category });
      }
      tellTransfer(item, { account_id: READY_MONEY, name: 'Proceeds', amount: 2000, date: `${month}-10` });
      tellTransfer(item, { account_id: CHECKING, name: 'ACH CREDIT', amount: -2000, date: `${month}-11` }, 'DEPOSIT');
      home.advanceClock(2 * HOUR_MS);
      await home.graphql('mutation { forceRefreshAllAccounts { success } }');
      await server.runJobs();
    },
    readCategories: async () => (await readRows(home)).map(({ systemCategory }) => systemCategory),
  };
}

test('all that loans list has only moved, whatever Plaid calls it, and what they pay out as well', async () => {
  const home = await startHome();
  await home.live('2026-01');
  expect(await home.readCategories()).toEqual(Array(5).fill('transfer'));
});

test('what loans had listed is sorted so once, but not what somebody chose, and months that are over carry on the same', async () => {
  const home = await startHome();
  const { db } = home.scope;
  await home.plan('insurance', '2026-01-01', 1000, true);
  await home.update('insurance', { rolloverEnabled: true, rolloverStartMonth: '2026-01-01' });
  await home.live('2026-01');
  await home.live('2026-02');
  // As it came before.
  const before: Record<string, SystemCategory> = {
    Interest: 'fees',
    'State Farm': 'insurance',
    Proceeds: 'miscellaneous',
  };
  for (const { id, name, cents, date } of await readRows(home)) {
    const category = before[name] ?? (cents === 2000_00 ? 'other_income' : 'transfer');
    const isChosen = name === 'Interest' && date === '2026-02-05';
    if (isChosen) await home.graphql(UPDATE, { input: { id, category: home.categoryId('gifts') } });
    else
      await db
        .updateTable('transaction')
        .set({ categoryId: home.categoryId(category) })
        .where('id', '=', id)
        .execute();
    await db.updateTable('plaidTransaction').set({ category }).where('transactionId', '=', id).execute();
  }
  await db.deleteFrom('transferPair').execute();
  const readInsurance = async () => (await home.read('2026-01-01', '2026-03-01')).category('insurance');
  expect(await readInsurance()).toEqual([
    [1000, 0, 300, 700],
    [1000, 700, 300, 1400],
    [1000, 1400, 0, 2400],
  ]);

  // An update had marked all categories as chosen, and the next one comes after the month's end.
  const { database } = server.services();
  await sql`update "transaction" set categoryOverriddenAt = date || 'T12:00:00.000Z' where categoryOverriddenAt is null
    and categoryId != ${home.categoryId('other_income')}`.execute(database);
  await sql.raw(migrations.loansOwnLines).execute(database);
  home.setClock('2026-03-03T10:00:00Z');
  async function putAllRight() {
    await home.scope.schedule(putRight, {});
    await server.runJobs();
    return { insurance: await readInsurance(), categories: (await home.readCategories()).toSorted() };
  }
  const once = await putAllRight();
  expect(once).toEqual({
    insurance: [
      [1000, 0, 0, 700],
      [1000, 700, 0, 1400],
      [1000, 1400, 0, 2400],
    ],
    categories: ['gifts', ...Array<string>(9).fill('transfer')],
  });
  expect(await putAllRight()).toEqual(once);
});
