import { newId } from '../frame/ids.ts';
import { loadMerchant, toGivenMerchant } from '../merchants/merchants.ts';
import { importHistory } from '../testing/importFile.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { addTransactions } from '../transactions/writes.ts';
import { readNamesAnew } from './earlierNames.ts';

const server = setUpTestServer();

test('merchants from before texts were read word by word keep their names, but for those of the bank alone', async () => {
  const home = await createLedger(server);
  const { scope } = home;
  await scope.db.deleteFrom('recurringStream').execute();
  await scope.db.deleteFrom('merchant').execute();
  const [groceries, chosenAt] = [home.categoryId('groceries'), '2026-03-01T12:00:00.000Z'];
  /** What each text was called then. */
  const told = [
    ['POS Debit- Debit Card 1111 03-02-26 Corner Market', 'Debit'],
    ['POS Debit- Debit Card 1111 03-03-26 City Fuel', 'Debit'],
    ['PURCHASE AUTHORIZED ON 03/02 Island Cafe S466223760601111 CARD 1150', 'Island Cafe S466223760601111'],
    ['PURCHASE AUTHORIZED ON 03/09 Island Cafe S466223760607777 CARD 1150', 'Island Cafe S466223760607777'],
    ['Zelle payment to Pat Roe 12345678901', 'Zelle payment to Pat Roe'],
    ['Withdrawal from T-MOBILE PCS', 'Withdrawal from T-MOBILE PCS'],
    ['CHECK # 1042', 'Check'],
    ['CORNER DELI 12', 'Corner Deli'],
  ] as const;
  for (const [index, [statement, name]] of told.entries()) {
    const merchant = await toGivenMerchant(scope, name);
    const row = { id: newId(), accountId: home.accountId('checking'), date: '2026-03-10', cents: -1000 - index };
    const category = { categoryId: groceries, categoryOverriddenAt: chosenAt };
    await addTransactions(
      scope,
      [{ ...row, ...merchant, ...category, statement, isManual: false, arrivalId: 'file' }],
      'refresh',
    );
  }
  const idOf = async (name: string) =>
    (await scope.db.selectFrom('merchant').select('id').where('name', '=', name).executeTakeFirstOrThrow()).id;
  for (const [from, name] of [
    ['Zelle payment to Pat Roe', 'Rent'],
    ['Withdrawal from T-MOBILE PCS', 'Mobile'],
  ] as const) {
    await home.mutate('Common_UpdateMerchant', { input: { merchantId: await idOf(from), name } });
  }

  const read = async () => {
    const rows = await scope.db
      .selectFrom('transaction')
      .innerJoin('merchant', 'merchant.id', 'merchantId')
      .select(['name', 'categoryOverriddenAt'])
      .orderBy('cents', 'desc')
      .execute();
    return rows.map(({ name, categoryOverriddenAt }) => [name, categoryOverriddenAt !== null]);
  };
  const expected = [
    ['Corner Market', false],
    ['City Fuel', false],
    ['Island Cafe', true],
    ['Island Cafe', true],
    ['Rent', true],
    ['Mobile', true],
    ['Check', true],
    ['Corner Deli', true],
  ];
  const run = async () => {
    await scope.schedule(readNamesAnew, null);
    await server.runJobs();
    return read();
  };
  expect(await run()).toEqual(expected);
  // After a restart, it begins anew.
  expect(await run()).toEqual(expected);

  const text = 'Date,Description,Amount\n2026-03-17,POS Debit- Debit Card 1111 03-17-26 City Fuel,-40';
  await importHistory(server, home, text, { accountId: home.accountId('checking') });
  const newest = scope.db.selectFrom('transaction').select('categoryId').where('date', '=', '2026-03-17');
  expect(await newest.executeTakeFirst()).toEqual({ categoryId: home.categoryId('uncategorized') });

  const nameOf = async (brought: string) => {
    const { merchantId } = await toGivenMerchant(scope, brought);
    return (await loadMerchant(scope, merchantId))?.name;
  };
  expect(await nameOf('Pat Roe')).toBe('Rent');
  expect(await nameOf('T-Mobile Pcs')).toBe('Mobile');
  expect(await nameOf('Debit')).toBe('Debit');
});
