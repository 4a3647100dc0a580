import { centsOn, loadHistory } from '../accounts/balances.ts';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { createManualAccount } from '../accounts/editing.ts';
import { importHistory, undoImport } from '../testing/importFile.ts';
import { CHECKING, setUpPlaid, createBank } from '../testing/plaidHome.ts';
import { tell } from '../testing/scriptedPlaid.ts';
import { createTransaction, deleteTransactions } from '../transactions/edits.ts';
import type { TestHousehold } from '../testing/testServer.ts';

const { server, link } = setUpPlaid();
const TODAY = '2026-03-18';

/** Four months of an account, to 1000.00 today. Each row with what was left after it. */
const ROWS = [
  ['2025-12-03', 'Acme Payroll', 2100],
  ['2025-12-03', 'Maple Court', -1450],
  ['2025-12-19', 'Quince', -35.5],
  ['2026-01-02', 'Acme Payroll', 2100],
  ['2026-01-05', 'Maple Court', -1450],
  ['2026-01-31', 'Medlar', -12.25],
  ['2026-02-02', 'Maple Court', -1450],
  ['2026-02-14', 'Loquat', -80],
  ['2026-03-01', 'Acme Payroll', 2100],
  ['2026-03-09', 'Quince', -41],
  ['2026-03-17', 'Medlar', -9.5],
] as const;
const LEFT = ROWS.map((_, index) => 1000 - ROWS.slice(index + 1).reduce((sum, [, , amount]) => sum + amount, 0));
const FIRST = '2025-12-02';
const OPENING = LEFT[0]! - ROWS[0][2];

const DAYS = daysBetween(toDayNumber(FIRST), toDayNumber(TODAY)).map(fromDayNumber);
const expected = DAYS.map((day) => {
  const last = ROWS.findLastIndex(([date]) => date <= day);
  return `${day} ${(last < 0 ? OPENING : LEFT[last]!).toFixed(2)}`;
});

type Month = string;
const HEADINGS = 'Date,Description,Amount';
const write = (months: readonly Month[] = [], hasBalances = false) =>
  [
    hasBalances ? `${HEADINGS},Balance` : HEADINGS,
    ...ROWS.flatMap(([date, name, amount], index) =>
      months.length === 0 || months.some((month) => date.startsWith(month))
        ? [date, name, amount, ...(hasBalances ? [LEFT[index]!.toFixed(2)] : [])].join()
        : [],
    ),
  ].join('\n');

const MONTHS = ['2025-12', '2026-01', '2026-02', '2026-03'];

const newAccount = (balance?: number) => ({
  accountNameMapping: JSON.stringify({ '': { name: 'Everyday', type: 'depository', subtype: 'checking', balance } }),
});

async function findAccount({ graphql }: TestHousehold) {
  const { accounts } = await graphql<{ accounts: { id: string; name: string }[] }>('{ accounts { id name } }');
  return accounts.find(({ name }) => name.startsWith('Everyday'))?.id ?? '';
}

const open = async ({ scope }: TestHousehold, displayBalance: number) =>
  (await createManualAccount(scope, { name: 'Everyday', type: 'depository', displayBalance })).id;

const bring = (home: TestHousehold, text: string, input: object) => importHistory(server, home, text, input);

const WAYS: Record<string, (home: TestHousehold) => Promise<unknown>> = {
  'a new account, with a column of balances': (home) => bring(home, write([], true), newAccount()),
  'the same, the latest row first': (home) => {
    const [headings, ...rows] = write([], true).split('\n');
    return bring(home, [headings, ...rows.toReversed()].join('\n'), newAccount());
  },
  "a new account, with today's balance typed in": (home) => bring(home, write(), newAccount(1000)),
  'one that exists, with a balance that was typed today': async (home) =>
    bring(home, write(), { accountId: await open(home, 1000) }),
  'month by month': async (home) => {
    const accountId = await open(home, 1000);
    for (const month of MONTHS) await bring(home, write([month]), { accountId });
  },
  'month by month, the newest first': async (home) => {
    const accountId = await open(home, 1000);
    for (const month of MONTHS.toReversed()) await bring(home, write([month]), { accountId });
  },
  'month by month, with balances, in no order': async (home) => {
    await bring(home, write([MONTHS[1]!], true), newAccount());
    const accountId = await findAccount(home);
    for (const index of [3, 0, 2]) await bring(home, write([MONTHS[index]!], true), { accountId });
  },
  'a sheet of balances after the transactions': async (home) => {
    await bring(home, write(), newAccount());
    await bring(home, `Date,Balance\n2026-02-10,${LEFT[6]}\n2026-03-18,1000`, { accountId: await findAccount(home) });
  },
  'the transactions after a sheet of balances': async (home) => {
    await bring(home, `Date,Balance\n2026-02-10,${LEFT[6]}\n2026-03-18,1000`, newAccount());
    await bring(home, write(), { accountId: await findAccount(home) });
  },
  'linked, with older months from a file': async (home) => {
    const item = createBank();
    for (const [date, name, amount] of ROWS.slice(6)) tell(item, { account_id: CHECKING, amount: -amount, date, name });
    await link(home, item);
    await bring(home, write(MONTHS.slice(0, 2)), { accountId: await findAccount(home) });
  },
};

async function readDays(home: TestHousehold) {
  const history = (await loadHistory(home.scope, await findAccount(home)))!;
  return DAYS.map((day) => `${day} ${(centsOn(history, toDayNumber(day)) / 100).toFixed(2)}`);
}

test.each(Object.keys(WAYS))('an account has the same balance on every day: %s', async (way) => {
  const home = await server.createHousehold({ now: `${TODAY}T12:00:00Z` });
  await WAYS[way]!(home);
  expect(await readDays(home)).toEqual(expected);
});

const CHANGES = {
  hide: 'mutation ($id: String!) { updateTransaction(input: { id: $id, hideFromReports: true }) { errors { message } } }',
  move: 'mutation ($id: String!) { updateTransaction(input: { id: $id, date: "2026-01-20" }) { errors { message } } }',
  clear: `mutation ($count: Int!, $day: Date = "2026-02-10") {
    deleteTransactions(input: {
      beforeDate: $day, expectedAffectedTransactionsCount: $count
      includeManual: true, includeSynced: true, includeUploaded: true
    }) { success }
  }`,
};

test.each(['a new account, with a column of balances', 'month by month', 'linked, with older months from a file'])(
  'no balance moves when purchases are hidden, given another month or cleared away: %s',
  async (way) => {
    const home = await server.createHousehold({ now: `${TODAY}T12:00:00Z` });
    await WAYS[way]!(home);
    const rows = await home.scope.db.selectFrom('transaction').select(['id', 'date']).execute();
    for (const { id } of rows.filter(({ date }) => date.endsWith('-09') || date.endsWith('-19'))) {
      await home.graphql(CHANGES.hide, { id });
      await home.graphql(CHANGES.move, { id });
    }
    expect(await readDays(home)).toEqual(expected);
    // One of March lies in January now.
    expect(await home.graphql(CHANGES.clear, { count: 8 })).toEqual({ deleteTransactions: { success: true } });
    expect(await readDays(home)).toEqual(expected);
    await bring(home, write([], true), { accountId: await findAccount(home), bringsDeleted: true });
    expect(await readDays(home)).toEqual(expected);
  },
);

test('what people add, correct or delete in a linked account moves no balance', async () => {
  const home = await server.createHousehold({ now: `${TODAY}T12:00:00Z` });
  await WAYS['linked, with older months from a file']!(home);
  const rows = await home.scope.db.selectFrom('transaction').select(['id', 'date']).orderBy('date').execute();
  const [first, ...others] = [rows[2], rows[1], rows[5], rows.at(-1)].map((row) => row!.id);
  const correct =
    'mutation ($id: String!) { updateTransaction(input: { id: $id, amount: -77 }) { errors { message } } }';
  await home.graphql(correct, { id: first });
  await deleteTransactions(home.scope, others);
  const accountId = await findAccount(home);
  await createTransaction(home.scope, {
    accountId,
    amount: -5,
    date: '2026-03-02',
    merchantName: 'Stall',
    shouldUpdateBalance: true,
  });
  expect(await readDays(home)).toEqual(expected);

  // What comes between them is no other form of the two that were deleted.
  const before = (await loadHistory(home.scope, accountId))!;
  await bring(home, 'Date,Description,Amount\n2026-01-12,Damson,-50', { accountId });
  const after = (await loadHistory(home.scope, accountId))!;
  const moved = ['2026-01-11', '2026-01-12'].map((day) => toDayNumber(day));
  expect(moved.map((day) => centsOn(after, day) - centsOn(before, day))).toEqual([50_00, 0]);
});

const OLD = ['2025-06-01', '2025-07-31', '2025-09-02', '2025-10-12'];

/** What is cleared away is still in the balances, until the file that had brought it is taken back. */
test.each(['one that exists, with a balance that was typed today', 'linked, with older months from a file'])(
  'a file takes its past along, whatever was cleared away or deleted before: %s',
  async (way) => {
    const home = await server.createHousehold({ now: `${TODAY}T12:00:00Z` });
    await WAYS[way]!(home);
    const accountId = await findAccount(home);
    const writeOld = (...places: number[]) =>
      ['Date,Description,Amount', ...places.map((place) => `${OLD[place]},Damson,-${10 + place}`)].join('\n');
    const histories = [await loadHistory(home.scope, accountId)];
    const ids: string[] = [];
    for (const places of [
      [0, 2],
      [1, 3],
      [0, 1],
    ]) {
      ids.push((await bring(home, writeOld(...places), { accountId, skipCheckForDuplicates: true })).id);
      histories.push(await loadHistory(home.scope, accountId));
    }
    const last = home.scope.db.selectFrom('transaction').select('id').where('arrivalId', '=', ids.at(-1)!);
    await home.graphql('Common_DeleteTransactionMutation', { input: await last.executeTakeFirstOrThrow() });
    const cleared = await home.graphql(CHANGES.clear, { count: 4, day: '2025-10-01' });
    expect(cleared).toEqual({ deleteTransactions: { success: true } });
    while (ids.length > 0) {
      await undoImport(server, home, ids.pop()!);
      histories.pop();
      expect(await loadHistory(home.scope, accountId)).toEqual(histories.at(-1));
    }
  },
);

test('a past that was cleared away stays as long as any file has told it', async () => {
  const home = await server.createHousehold({ now: `${TODAY}T12:00:00Z` });
  const accountId = await open(home, 1000);
  const readOld = async () => centsOn((await loadHistory(home.scope, accountId))!, toDayNumber('2025-05-15'));
  const text = 'Date,Description,Amount\n2025-06-01,Damson,-50\n2026-03-01,Loquat,-34.4';
  const { id: first } = await bring(home, text, { accountId });
  await home.graphql(CHANGES.clear, { count: 1 });
  const { id: second } = await bring(home, `${text}\n2025-05-01,Quince,-20`, { accountId });
  expect(await readOld()).toBe(1084_40);
  await undoImport(server, home, first);
  expect(await readOld()).toBe(1084_40);
  await undoImport(server, home, second);
  expect(await loadHistory(home.scope, accountId)).toMatchObject({ dailyCents: [1000_00] });
});
