import { newId } from '../frame/ids.ts';
import { loadMerchant, toGivenMerchant } from '../merchants/merchants.ts';
import { importHistory } from '../testing/importFile.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { addTransactions } from '../transactions/writes.ts';
import { readNamesAnew } from './earlierNames.ts';

const server = setUpTestServer();

/** A household whose payments were called so when they came, a day after the other. */
async function startHome(told: readonly (readonly [statement: string, name: string])[]) {
  const home = await createLedger(server);
  const { scope } = home;
  await scope.db.deleteFrom('recurringStream').execute();
  await scope.db.deleteFrom('merchant').execute();
  for (const [index, [statement, name]] of told.entries()) {
    const merchant = await toGivenMerchant(scope, name);
    const date = `2026-03-${String(index + 1).padStart(2, '0')}`;
    const row = { id: newId(), accountId: home.accountId('checking'), date, cents: -1000 - index, statement };
    const category = { categoryId: home.categoryId('groceries'), categoryOverriddenAt: `${date}T12:00:00.000Z` };
    await addTransactions(scope, [{ ...row, ...merchant, ...category, isManual: false, arrivalId: 'file' }], 'refresh');
  }
  async function read() {
    const rows = await scope.db
      .selectFrom('transaction')
      .innerJoin('merchant', 'merchant.id', 'merchantId')
      .select(['name', 'categoryOverriddenAt'])
      .orderBy('cents', 'desc')
      .execute();
    return rows.map(({ name, categoryOverriddenAt }) => [name, categoryOverriddenAt !== null]);
  }
  return {
    ...home,
    async rename(from: string, name: string) {
      const merchant = scope.db.selectFrom('merchant').select('id').where('name', '=', from);
      const { id: merchantId } = await merchant.executeTakeFirstOrThrow();
      await home.mutate('Common_UpdateMerchant', { input: { merchantId, name } });
    },
    async readAnew() {
      await scope.schedule(readNamesAnew, null);
      await server.runJobs();
      return read();
    },
    async nameOf(brought: string) {
      const { merchantId } = await toGivenMerchant(scope, brought);
      return (await loadMerchant(scope, merchantId))?.name;
    },
  };
}

test('merchants from before texts were read word by word keep their names, but for those of the bank alone', async () => {
  const home = await startHome([
    ['POS Debit- Debit Card 1111 03-02-26 Corner Market', 'Debit'],
    ['POS Debit- Debit Card 1111 03-03-26 City Fuel', 'Debit'],
    ['PURCHASE AUTHORIZED ON 03/02 Island Cafe S466223760601111 CARD 1150', 'Island Cafe S466223760601111'],
    ['PURCHASE AUTHORIZED ON 03/09 Island Cafe S466223760607777 CARD 1150', 'Island Cafe S466223760607777'],
    ['Zelle payment to Pat Roe 12345678901', 'Zelle payment to Pat Roe'],
    ['Withdrawal from T-MOBILE PCS', 'Withdrawal from T-MOBILE PCS'],
    ['CHECK # 1042', 'Check'],
    ['CORNER DELI 12', 'Corner Deli'],
  ]);
  await home.rename('Zelle payment to Pat Roe', 'Rent');
  await home.rename('Withdrawal from T-MOBILE PCS', 'Mobile');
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
  expect(await home.readAnew()).toEqual(expected);
  // After a restart, it begins anew.
  expect(await home.readAnew()).toEqual(expected);

  const text = 'Date,Description,Amount\n2026-03-17,POS Debit- Debit Card 1111 03-17-26 City Fuel,-40';
  await importHistory(server, home, text, { accountId: home.accountId('checking') });
  const newest = home.scope.db.selectFrom('transaction').select('categoryId').where('date', '=', '2026-03-17');
  expect(await newest.executeTakeFirst()).toEqual({ categoryId: home.categoryId('uncategorized') });

  expect(await home.nameOf('Pat Roe')).toBe('Rent');
  expect(await home.nameOf('T-Mobile Pcs')).toBe('Mobile');
  expect(await home.nameOf('Debit')).toBe('Debit');
});

test('merchants that a reference told apart become one, which somebody may have named', async () => {
  const codes = ['JPM99cy6r3de', 'JPM99chvqxte', 'JPM99abcdefg', 'JPM99xkqjwvz'];
  const rent = codes.map((code) => `ZELLE PAYMENT TO MAPLE COURT ${code}`);
  const market = ['PINE MARKET 9DOT4E80P', 'PINE MARKET QOBZTDUWA'];
  const checks = ['CHECK 1042', 'CHECK 1043', 'CHECK 1044'];
  const home = await startHome([
    ...[...rent, ...market, ...checks].map((text) => [text, text] as const),
    ['Zelle payment to Ann Lee JPM99b1b2b3b', 'Zelle'],
    ['VENMO PAYMENT ALEX MORGAN 1029384756', 'Venmo'],
  ]);
  await home.rename(rent[0]!, 'Old flat');
  await home.rename(rent[2]!, 'Rent');
  await home.rename(checks[1]!, 'Piano teacher');
  const expected = ['Old flat', 'Rent', 'Rent', 'Rent', 'Pine Market', 'Pine Market'].concat([
    ...['Check', 'Piano teacher', 'Check'],
    ...['Ann Lee', 'Venmo'],
  ]);
  const readNames = async () => (await home.readAnew()).map(([name]) => name);
  expect(await readNames()).toEqual(expected);
  // It runs again with the next update.
  expect(await readNames()).toEqual(expected);
  expect(await home.nameOf('Maple Court')).toBe('Rent');
  expect(await home.nameOf('Check')).toBe('Check');
});

test('what names nobody keeps its name when somebody has renamed one of its kind, and people come out of "TD Zelle Sent"', async () => {
  const atms = ['4471 WITHDRWL OAK PARK IL', '5512 WITHDRWL AURORA IL'].map(
    (end) => `BKOFAMERICA ATM 03/04 #00000${end}`,
  );
  const checks = ['Check #1042 Cashed', 'Check #1043 Cashed'];
  const deposits = ['REMOTE ONLINE DEPOSIT # 44711', 'REMOTE ONLINE DEPOSIT # 44712'];
  const wages = ['Deposit from ACME PAYROLL 447101', 'Deposit from ACME PAYROLL 447102'];
  const home = await startHome([
    ...[...atms, ...checks, ...deposits, ...wages].map((text) => [text, text] as const),
    ['TD ZELLE SENT, 447101ABCDEF Zelle MAPLE COURT', 'TD Zelle Sent'],
    ['TD ZELLE SENT, 447102ABCDEF Zelle ANN LEE', 'TD Zelle Sent'],
  ]);
  await home.rename(atms[0]!, 'Cash for the movers');
  await home.rename(checks[0]!, 'Piano teacher');
  await home.rename(deposits[0]!, 'From Grandma');
  await home.rename(wages[0]!, 'Work');
  expect((await home.readAnew()).map(([name]) => name)).toEqual([
    ...['Cash for the movers', 'Bkofamerica ATM', 'Piano teacher', 'Cashed', 'From Grandma', 'Remote Online Deposit'],
    ...['Work', 'Work', 'Maple Court', 'Ann Lee'],
  ]);
});
