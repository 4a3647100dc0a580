import { importHistory } from '../testing/importFile.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { centsOn, loadHistory, replaceTold } from './balances.ts';
import { fromDayNumber, toDayNumber } from './days.ts';

const server = setUpTestServer();

let home: Ledger;
let accountId: string;

beforeEach(async () => {
  home = await createLedger(server);
  accountId = home.accountId('cash');
  await home.scope.db.updateTable('account').set({ createdAt: '2026-03-01T12:00:00.000Z' }).execute();
  await replaceTold(home.scope, accountId, { firstDay: toDayNumber('2026-03-01'), dailyCents: [100_00] });
});

/** The wallet's dollars on 5, 12 and 18 March, which is today. */
async function balances() {
  const history = await loadHistory(home.scope, accountId);
  return ['05', '12', '18'].map((day) => history && centsOn(history, toDayNumber(`2026-03-${day}`)) / 100);
}

const spend = (dollars: number, date = '2026-03-10', shouldUpdateBalance = true) =>
  home.add('Stall', -dollars, 'groceries', { accountId, date, shouldUpdateBalance });

async function send(operation: string, variables: Record<string, unknown>) {
  expect(await home.mutate(operation, variables)).toMatchObject({ errors: null });
}
const update = (id: string, input: object) => send('Mobile_UpdateTransactionDetailScreen', { input: { id, ...input } });
const updateAccount = (input: object) =>
  send('mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }', {
    input: { id: accountId, ...input },
  });
const remove = (id: string) => send('Common_DeleteTransactionMutation', { input: { id } });

test('a balance follows the amount, the date and the deletion of a transaction that moved it', async () => {
  const id = await spend(25);
  expect(await balances()).toEqual([100, 75, 75]);
  await update(id, { amount: -30 });
  expect(await balances()).toEqual([100, 70, 70]);
  await update(id, { date: '2026-03-02' });
  expect(await balances()).toEqual([70, 70, 70]);
  await update(id, { date: '2026-03-25', amount: 5 });
  expect(await balances()).toEqual([100, 100, 105]);

  home.setClock('2026-03-30T12:00:00Z');
  await remove(id);
  expect(await balances()).toEqual([100, 100, 100]);
});

test('it stays for a transaction that never moved it, and once it has been typed in anew', async () => {
  const [unmoved, earlier] = [await spend(10, '2026-03-10', false), await spend(25)];
  await update(unmoved, { amount: -11 });
  await remove(unmoved);
  expect(await balances()).toEqual([100, 75, 75]);

  await updateAccount({ displayBalance: 90 });
  await remove(earlier);
  expect(await balances()).toEqual([100, 100, 90]);
});

test('it stays once the account has changed sides', async () => {
  const id = await spend(25);
  await updateAccount({ type: 'loan' });
  await remove(id);
  expect(await balances()).toEqual([-100, -75, -75]);
});

test('what is cleared away goes on to count, and what stays can still be corrected', async () => {
  const clear = (kinds: object, expectedAffectedTransactionsCount: number) =>
    send('mutation ($input: DeleteTransactionsInput!) { deleteTransactions(input: $input) { errors { message } } }', {
      input: { beforeDate: '2026-03-10', expectedAffectedTransactionsCount, ...kinds },
    });
  await spend(25, '2026-03-04');
  const text = 'Date,Description,Amount\n2026-03-03,Quince,-5\n2026-03-06,Medlar,-7';
  await importHistory(server, home, text, { accountId });
  await updateAccount({ displayBalance: 50 });
  const later = await spend(10, '2026-03-02');
  expect(await balances()).toEqual([60, 53, 40]);
  await clear({ includeUploaded: true }, 2);
  await update(later, { amount: -20 });
  expect(await balances()).toEqual([50, 43, 30]);
  await clear({ includeManual: true }, 2);
  await spend(1, '2026-03-15');
  expect(await balances()).toEqual([50, 43, 29]);
});

test('a row that came after the balance was typed stays on its day, whatever month it is given', async () => {
  await replaceTold(home.scope, accountId, { firstDay: toDayNumber('2026-03-10'), dailyCents: [100_00] });
  const text = 'Date,Description,Amount\n2026-03-03,Medlar,-1\n2026-03-10,Quince,-7';
  await importHistory(server, home, text, { accountId, movedAccountIds: [accountId] });
  expect(await balances()).toEqual([100, 93, 93]);
  await update((await home.list({ search: 'Quince' }))[0]!.id, { date: '2026-03-02' });
  expect(await balances()).toEqual([100, 93, 93]);
});

test('a balance of which nobody told is said to be only a sum, until somebody types it in', async () => {
  const isSum = async (id: string) =>
    (await home.graphql<{ account: object }>('query ($id: UUID!) { account(id: $id) { isBalanceSum } }', { id }))
      .account;
  const account = { name: 'From a file', type: 'depository', subtype: 'checking', balance: null };
  await importHistory(server, home, 'Date,Description,Amount\n2026-03-03,Medlar,-1', {
    accountNameMapping: JSON.stringify({ '': account }),
  });
  const { id } = await home.scope.db
    .selectFrom('account')
    .select('id')
    .where('name', '=', account.name)
    .executeTakeFirstOrThrow();
  expect(await isSum(id)).toEqual({ isBalanceSum: true });
  await updateAccount({ id, displayBalance: 90 });
  expect(await isSum(id)).toEqual({ isBalanceSum: false });
});

test('days before the history begin from the opening balance, whatever the order of entry', async () => {
  await replaceTold(home.scope, accountId, { firstDay: toDayNumber('2026-03-18'), dailyCents: [100_00] });
  const id = await spend(25, '2026-03-18');
  await spend(10, '2026-03-10');
  expect(await balances()).toEqual([0, 90, 65]);
  await update(id, { date: '2026-03-02' });
  expect(await balances()).toEqual([75, 65, 65]);
});

test('a history that a transaction drew out shrinks again when it goes, or moves to another day', async () => {
  const firstDay = async () => fromDayNumber((await loadHistory(home.scope, accountId))?.firstDay ?? NaN);
  const [oldest, old] = [await spend(25, '1990-06-15'), await spend(10, '2026-02-03')];
  expect(await firstDay()).toBe('1990-06-14');
  await update(oldest, { date: '2026-03-12' });
  expect(await firstDay()).toBe('2026-02-02');
  expect(await balances()).toEqual([90, 65, 65]);
  await remove(old);
  expect(await firstDay()).toBe('2026-03-01');
  expect(await balances()).toEqual([100, 75, 75]);
});

test('it follows bulk changes, and counts a split once', async () => {
  const splitData = [{ amount: -5 }, { amount: -20 }];
  await send(
    'mutation ($input: UpdateTransactionSplitMutationInput!) { updateTransactionSplit(input: $input) { errors { message } } }',
    { input: { transactionId: await spend(25), splitData } },
  );
  await send('Common_BulkUpdateTransactionsMutation', {
    allSelected: false,
    selectedTransactionIds: [await spend(1), await spend(2, '2026-03-15')],
    expectedAffectedTransactionCount: 2,
    updates: { date: '2026-03-03' },
  });
  expect(await balances()).toEqual([97, 72, 72]);

  await send('Common_BulkDeleteTransactionsMutation', { allSelected: true, expectedAffectedTransactionCount: 4 });
  expect(await balances()).toEqual([100, 100, 100]);
});
