import { readCoverage } from '../coverage/coverage.ts';
import { DAY_MS } from '../frame/dates.ts';
import { importHistory, undoImport } from '../testing/importFile.ts';
import { setUpPlaid } from '../testing/plaidHome.ts';
import { createItem, tell, toAccount } from '../testing/scriptedPlaid.ts';
import type { TestHousehold } from '../testing/testServer.ts';
import { putRight } from '../updates/putRight.ts';

const { server, link, sync } = setUpPlaid();

const begin = () => server.createHousehold({ now: '2026-01-10T18:00:00Z' });

const THINGS = {
  house: { type: 'real_estate' },
  mortgage: { type: 'loan', subtype: 'mortgage' },
  car: { type: 'vehicle' },
  pension: { type: 'brokerage', subtype: 'st_401k' },
  checking: { type: 'depository', subtype: 'checking' },
};

/** Enters an account as the app does, where nobody says since when it is held. */
async function enter(home: TestHousehold, kind: keyof typeof THINGS, displayBalance: number, heldSince = '1970-01-01') {
  const { created } = await home.graphql<{ created: { account: { id: string } } }>(
    'mutation ($input: CreateManualAccountMutationInput!) { created: createManualAccount(input: $input) { account { id } } }',
    { input: { name: `${kind} ${displayBalance}`, displayBalance, heldSince, ...THINGS[kind] } },
  );
  return created.account.id;
}

const update = (home: TestHousehold, id: string, input: object) =>
  home.graphql('mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { account { id } } }', {
    input: { id, ...input },
  });

const close = (home: TestHousehold, id: string) => update(home, id, { deactivatedAt: home.scope.today() });

/** What the net worth was on each day, or some accounts by themselves, without repeating what stayed. */
async function readPast(home: TestHousehold, filters: object = {}) {
  const { days } = await home.graphql<{ days: { balance: number }[] }>(
    'query ($filters: AggregateSnapshotFilters) { days: aggregateSnapshots(filters: $filters) { balance } }',
    { filters },
  );
  return days.map(({ balance }) => balance).filter((balance, index, all) => balance !== all[index - 1]);
}

type Step = (home: TestHousehold, old: Record<'house' | 'mortgage', string>) => unknown;

const STEPS: Record<string, Step> = {
  'close the house': (home, { house }) => close(home, house),
  'close its loan': (home, { mortgage }) => close(home, mortgage),
  'enter the next house': (home) => enter(home, 'house', 450_000),
  'enter the next loan': (home) => enter(home, 'mortgage', 288_000),
  'wait for 40 days': (home) => home.advanceClock(40 * DAY_MS),
  'wait for a week': (home) => home.advanceClock(7 * DAY_MS),
};

const SOLD = ['close the house', 'close its loan'];
const BOUGHT = ['enter the next house', 'enter the next loan'];

test.each([
  // what happens, and the net worth since the first day
  [
    [...SOLD, ...BOUGHT],
    [180_000, 162_000],
  ],
  [
    [...BOUGHT.toReversed(), ...SOLD],
    [180_000, 162_000],
  ],
  [
    [...SOLD, 'wait for 40 days', ...BOUGHT],
    [180_000, 162_000],
  ],
  [
    [...BOUGHT, 'wait for 40 days', ...SOLD],
    [180_000, 342_000, 162_000],
  ],
  [
    [...BOUGHT, 'wait for a week', ...SOLD],
    [180_000, 342_000, 162_000],
  ],
  [
    [...SOLD, 'wait for 40 days', 'wait for 40 days', ...BOUGHT],
    [342_000, 162_000],
  ],
])('a house and its loan take the place of those before: %j', async (steps, past) => {
  const home = await begin();
  const old = { house: await enter(home, 'house', 400_000), mortgage: await enter(home, 'mortgage', 220_000) };
  home.advanceClock(100 * DAY_MS);
  for (const step of steps) await STEPS[step]!(home, old);
  expect(await readPast(home)).toEqual(past);
});

test('each car takes the place of one, and what was there beside it stays', async () => {
  const home = await begin();
  const ids = [await enter(home, 'car', 10_000), await enter(home, 'car', 20_000)];
  home.advanceClock(100 * DAY_MS);
  await close(home, ids[0]!);
  expect(await readPast(home)).toEqual([30_000, 20_000]);
  home.advanceClock(10 * DAY_MS);
  const nextId = await enter(home, 'car', 35_000);
  await enter(home, 'car', 5000);
  expect(await readPast(home)).toEqual([35_000, 60_000]);
  // Closed by mistake.
  await update(home, ids[0]!, { deactivatedAt: null });
  expect(await readPast(home)).toEqual([70_000]);
  // It doesn't count, so that nothing can be there twice.
  await update(home, ids[0]!, { deactivatedAt: home.scope.today(), includeInNetWorth: false });
  expect(await readPast(home)).toEqual([60_000]);
  await update(home, ids[0]!, { includeInNetWorth: true });
  await update(home, nextId, { includeInNetWorth: false });
  expect(await readPast(home)).toEqual([30_000, 25_000]);
});

test('a house beside another one changes nothing once its day is given, nor does its loan', async () => {
  const home = await begin();
  await enter(home, 'house', 370_000);
  home.advanceClock(100 * DAY_MS);
  await enter(home, 'mortgage', 450_000);
  await enter(home, 'house', 450_000, '2026-04-15');
  expect(await readPast(home)).toEqual([370_000]);
});

describe('an account that was kept by hand and then linked is there once', () => {
  test.each([
    ['a 401(k)', 'pension', ['investment', '401k'], [104_310, 104_400]],
    [
      'a bank account with two years of transactions',
      'checking',
      ['depository', 'checking'],
      [103_560, 104_060, 104_310, 104_400],
    ],
  ] as const)('%s', async (_, kind, type, ofItsOwn) => {
    const home = await begin();
    const id = await enter(home, kind, 99_000);
    home.advanceClock(100 * DAY_MS);
    await update(home, id, { displayBalance: 104_000 });
    const bank = createItem([toAccount('linked-1111', 'Linked', [...type], 104_310)], {
      products: ['transactions', 'investments'],
    });
    if (kind === 'checking') {
      for (const [date, amount] of [
        ['2024-06-03', -500],
        ['2026-02-03', -250],
      ] as const) {
        tell(bank, { account_id: 'linked-1111', date, amount, name: 'Wage' });
      }
    }
    const { accounts } = await link(home, bank);
    const linkedId = accounts[0]!.id;
    await close(home, id);
    expect(await readPast(home)).toEqual([99_000, 104_310]);
    // Its transactions are known for no longer than before.
    const from = (await readCoverage(home.scope)).get(linkedId)?.from;
    if (kind === 'checking') expect(from).toBe('2024-06-03');
    // Closed only weeks later, it leaves what the bank has told since, also to the goal that follows it.
    await update(home, id, { deactivatedAt: null });
    const { created } = await home.graphql<{ created: { savingsGoals: { id: string }[] } }>(
      'mutation { created: createSavingsGoals(input: { goals: [{ name: "Boat", type: "savings" }] }) { savingsGoals { id } } }',
    );
    await home.graphql(
      'mutation ($input: UpdateSavingsGoalInput!) { updateSavingsGoal(input: $input) { errors { message } } }',
      { input: { id: created.savingsGoals[0]!.id, accountIdsToLink: [linkedId] } },
    );
    bank.accounts[0]!.balances.current = 104_400;
    await sync(home, 40 * DAY_MS);
    const readGoals = () => home.graphql('{ savingsGoals { goalEvents { date amount } } }');
    const goals = await readGoals();
    await close(home, id);
    expect(await readPast(home)).toEqual([99_000, 104_000, 104_400]);
    expect(await readPast(home, { accountFilters: { ids: [id, linkedId] } })).toEqual([99_000, 104_000, 104_400]);
    expect(await readPast(home, { accountFilters: { ids: [linkedId] } })).toEqual(ofItsOwn);
    expect(await readGoals()).toEqual(goals);
  });
});

describe('what comes with its balances began with them', () => {
  const MONTHS = ['2025-07-31', '2025-08-31', '2025-09-30', '2025-10-31', '2025-11-30'];
  const list = (name: string, balance: number, months = MONTHS) => months.map((day) => `${day},${balance},${name}`);
  const BALANCES = [
    'Date,Balance,Account',
    ...list('Everyday', 5000),
    ...list('House', 400_000, MONTHS.slice(3)),
    ...list('Mortgage', -300_000, MONTHS.slice(3)),
  ].join('\n');
  const NEW = JSON.stringify({
    Everyday: { name: 'Everyday', ...THINGS.checking },
    House: { name: 'House', subtype: 'primary_home', ...THINGS.house },
    Mortgage: { name: 'Mortgage', ...THINGS.mortgage },
  });
  const read = async (home: TestHousehold) => {
    const { days } = await home.graphql<{ days: { date: string; balance: number }[] }>(
      '{ days: aggregateSnapshots(filters: {}) { date balance } }',
    );
    return MONTHS.map((day) => days.find(({ date }) => date === day)?.balance);
  };
  const PAST = [5000, 5000, 5000, 105_000, 105_000];

  test('in accounts that it makes, unless somebody chose a day, and also after an update', async () => {
    const home = await begin();
    await importHistory(server, home, BALANCES, { accountNameMapping: NEW });
    expect(await read(home)).toEqual(PAST);
    await home.scope.db.updateTable('account').set({ heldSince: '1970-01-01' }).execute();
    await home.scope.schedule(putRight, {});
    await server.runJobs();
    expect(await read(home)).toEqual(PAST);
    const { accounts } = await home.graphql<{ accounts: { id: string; name: string }[] }>('{ accounts { id name } }');
    for (const { id, name } of accounts) if (name !== 'Everyday') await update(home, id, { heldSince: '2025-08-15' });
    expect(await read(home)).toEqual([5000, 105_000, 105_000, 105_000, 105_000]);
  });

  test('in accounts that a file of transactions had made, until it is taken back', async () => {
    const home = await begin();
    const rows = ['Everyday', 'House', 'Mortgage'].map((name) => `2025-12-15,Fee,-10.00,${name}`);
    await importHistory(server, home, ['Date,Merchant,Amount,Account', ...rows].join('\n'), {
      accountNameMapping: NEW,
    });
    const before = await read(home);
    const { id } = await importHistory(server, home, BALANCES);
    expect(await read(home)).toEqual(PAST);
    await undoImport(server, home, id);
    expect(await read(home)).toEqual(before);
  });
});
