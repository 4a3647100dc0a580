import { sql } from 'kysely';
import { centsOn, loadHistory, updateBalances } from '../accounts/balances.ts';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { createManualAccount } from '../accounts/editing.ts';
import { importHistory, parseHistory, readImport, undoImport, uploadHistory } from '../testing/importFile.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { migrations } from './tables.ts';
import { WHAT_WAS_TOLD } from './whatWasTold.ts';

const server = setUpTestServer();

const FIRST_DAY = '2026-03-04';

/** An account as an earlier release left it: its balance of each day since the fourth, and none of what was told. */
async function openFormer() {
  const home = await createLedger(server);
  const { db } = home.scope;
  const { id } = await createManualAccount(home.scope, { name: 'Jar', type: 'depository', currentBalance: 1 });
  const add = (amount: number, date: string) => home.add('Stall', amount, 'groceries', { accountId: id, date });
  const moving = await add(-20, '2026-03-10');
  const rows = { file: await add(-7, '2026-03-12'), old: await add(-400, '2026-02-01') };
  await db.updateTable('transaction').set({ isManual: false }).where('id', 'in', Object.values(rows)).execute();
  await db.updateTable('transaction').set({ inBalanceFrom: '2026-03-10' }).where('id', '=', moving).execute();

  async function store(dollars: number[]) {
    const dailyCents = JSON.stringify(dollars.map((balance) => balance * 100));
    const lastDay = fromDayNumber(toDayNumber(FIRST_DAY) + dollars.length - 1);
    await db.deleteFrom('toldBalance').execute();
    await db
      .updateTable('balanceHistory')
      .set({ firstDay: FIRST_DAY, lastDay, dailyCents })
      .where('accountId', '=', id)
      .execute();
  }
  const read = async () => {
    const history = (await loadHistory(home.scope, id))!;
    return daysBetween(toDayNumber('2026-03-02'), toDayNumber('2026-03-18')).map((day) => centsOn(history, day) / 100);
  };
  async function update() {
    const { database } = server.services();
    for (const text of WHAT_WAS_TOLD.split(';')) if (text.trim()) await sql.raw(text).execute(database);
    await updateBalances(home.scope, id);
  }
  return { ...home, id, moving, store, read, update };
}

// Typed on the fourth and on the eighth. The row of the file hadn't moved it.
const BALANCES = [0, 0, 100, 100, 100, 100, 150, 150, 130, 130, 130, 130, 130, 130, 130, 130, 130];

test('no balance changes with the update, and what was typed in until then still gives back what it took', async () => {
  const home = await openFormer();
  await home.store(BALANCES.slice(2));
  await home.update();
  expect(await home.read()).toEqual(BALANCES);

  await home.mutate('Common_DeleteTransactionMutation', { input: { id: home.moving } });
  const given = BALANCES.map((balance, index) => (index < 8 ? balance : balance + 20));
  expect(await home.read()).toEqual(given);

  // The earlier row, which nothing had counted, belongs to the past that this one brings.
  await importHistory(server, home, 'Date,Description,Amount\n2026-01-15,Quince,-50', { accountId: home.id });
  expect(await home.read()).toEqual(given.with(0, 100).with(1, 100));
  const history = (await loadHistory(home.scope, home.id))!;
  const days = ['2026-01-14', '2026-01-15', '2026-02-01'];
  expect(days.map((day) => centsOn(history, toDayNumber(day)) / 100)).toEqual([550, 500, 100]);
});

test('a file of balances from before the update can still be taken back, but for what was typed since', async () => {
  const home = await openFormer();
  const { id: importId } = await importHistory(server, home, 'Date,Balance\n2026-03-04,3', { accountId: home.id });
  await home.store(BALANCES.slice(2));
  const before = { firstDay: toDayNumber('2026-03-07'), dailyCents: [60_00, 60_00] };
  // It had left 90 on the last day.
  const left = BALANCES.slice(2).map((balance, index, { length }) =>
    index < 6 ? balance : index < length - 1 ? 150 : 90,
  );
  const after = { firstDay: toDayNumber(FIRST_DAY), dailyCents: left.map((balance) => balance * 100) };
  await sql`update ${sql.table('fileImport')} set changedHistories = ${JSON.stringify([{ accountId: home.id, before, after }])}
    where id = ${importId}`.execute(server.services().database);
  await home.update();
  expect(await home.read()).toEqual(BALANCES);
  await undoImport(server, home, importId);
  expect(await home.read()).toEqual([0, 0, 0, 0, 0, 60, 60, 60, 40, 40, 33, 33, 33, 33, 33, 33, 130]);
});

test('a file that was checked before the update comes in afterwards', async () => {
  const home = await createLedger(server);
  const key = await uploadHistory(home, 'Date,Description,Amount\n2026-03-02,Quince,-50');
  await parseHistory(home, key, { accountId: home.accountId('cash') });
  await server.runJobs();
  const { database } = server.services();
  const former = sql<string>`json_remove(choices, '$.movedIds', '$.moved', '$.balances')`;
  await database.updateTable('fileImport').set({ choices: former }).where('id', '=', key).execute();
  await sql.raw(migrations.newChoices).execute(database);
  await parseHistory(home, key, { allowWarnings: true });
  await server.runJobs();
  expect(await readImport(home, key)).toMatchObject({ status: 'imported', importedCount: 1 });
});
