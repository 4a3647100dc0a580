import { DAY_MS, HOUR_MS, MINUTE_MS, shiftDay, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { CHECKING, createBank, INSTITUTION, readRows, setUpPlaid } from '../testing/plaidHome.ts';
import { renew, tell, type Item, type ScriptedPlaid } from '../testing/scriptedPlaid.ts';
import type { TestHousehold } from '../testing/testServer.ts';

const { server, link, sync, startedPlaid } = setUpPlaid();
let plaid: ScriptedPlaid;
beforeAll(() => void (plaid = startedPlaid()));

const LINKED_ON = shiftDay(new Date().toISOString().slice(0, 10), { days: -20 });
const dayAfter = (days: number) => shiftDay(LINKED_ON, { days });
const RENT = { account_id: CHECKING, amount: 900, name: 'Harbor Rentals' };
const ALL_DAYS = Array.from({ length: 21 }, (_, index) => dayAfter(index));

/** Has the bank be asked each day until then. */
async function pass(home: TestHousehold, days: number) {
  for (const day of ALL_DAYS.slice(1, days + 1)) {
    if (day <= home.scope.today()) continue;
    home.setClock(`${day}T12:00:00Z`);
    await server.runJobs();
  }
}

/** A bank of which Plaid tells the same each day, since it doesn't get there any more. It has paid the rent each month. */
async function begin({
  reachedAt = { transactions: `${dayAfter(1)}T09:00:00Z` },
  persistent = false,
}: Partial<Pick<Item, 'reachedAt'>> & { persistent?: boolean } = {}) {
  const home = await server.createHousehold({ now: `${LINKED_ON}T12:00:00Z` });
  const item = createBank({ reachedAt });
  if (persistent) for (const account of item.accounts) account.persistent_account_id = account.account_id;
  for (const months of [-3, -2, -1]) tell(item, { ...RENT, date: shiftDay(dayAfter(2), { months }) });
  await link(home, item);
  await home.scope.db.updateTable('transaction').set({ notes: 'With Sam' }).execute();
  await home.graphql(
    'mutation ($input: UpdateMerchantInput!) { updateMerchant(input: $input) { errors { message } } }',
    {
      input: {
        merchantId: await findOrAddMerchant(home.scope, RENT.name, 'name'),
        recurrence: {
          isRecurring: true,
          frequency: 'monthly',
          baseDate: shiftDay(dayAfter(2), { months: -2 }),
          amount: -900,
        },
      },
    },
  );
  await pass(home, 1);
  return { home, item };
}

/** What happened meanwhile, as the bank tells it once somebody gets there. */
function catchUp(item: Item) {
  const { account_id } = item.accounts[0]!;
  tell(item, { ...RENT, account_id, date: dayAfter(2) });
  tell(item, { account_id, amount: -2500, date: dayAfter(5), name: 'Wage' });
  item.accounts[0]!.balances = { ...item.accounts[0]!.balances, current: 2600 };
  // Nothing had been bought with the card before.
  tell(item, { account_id: item.accounts[1]!.account_id, amount: 30, date: dayAfter(12), name: 'Florist' });
  item.accounts[1]!.balances = { ...item.accounts[1]!.balances, current: 80 };
  item.reachedAt = { transactions: `${dayAfter(20)}T11:59:00Z` };
}

const STATE = `query ($startDate: Date!, $endDate: Date!) {
  accounts { displayLastUpdatedAt connectionStatus { copyTitle } }
  credentials { updateRequired displayLastUpdatedAt }
  rent: recurringTransactionItems(startDate: $startDate, endDate: $endDate) { isMissed isCompleted }
}`;

const readState = async (home: TestHousehold) =>
  await home.graphql<{ accounts: { connectionStatus: object | null }[] }>(STATE, {
    startDate: LINKED_ON,
    endDate: dayAfter(20),
  });

/** The net worth on each day. */
async function readWorth(home: TestHousehold) {
  const { days } = await home.graphql<{ days: { date: string; balance: number }[] }>(
    '{ days: aggregateSnapshots(filters: {}) { date balance } }',
  );
  const worth = new Map(days.map(({ date, balance }) => [date, balance]));
  return ALL_DAYS.map((day) => worth.get(day));
}

test('a bank that isn’t reached any more says since when, asks for nothing, and leaves open whether the rent was paid', async () => {
  const { home } = await begin();
  await pass(home, 20);
  const state = await readState(home);
  const displayLastUpdatedAt = `${dayAfter(1)}T09:00:00.000Z`;
  const since = new Date(displayLastUpdatedAt).toLocaleDateString('en-US', { month: 'long', day: 'numeric' });
  const account = {
    displayLastUpdatedAt,
    connectionStatus: {
      copyTitle: expect.stringContaining(`Balances and transactions haven’t been updated since ${since}`) as string,
    },
  };
  expect(state).toMatchObject({
    accounts: [account, account],
    credentials: [{ updateRequired: false, displayLastUpdatedAt }],
    rent: [{ isMissed: false, isCompleted: false }],
  });
  const news = home.scope.db.selectFrom('notification').select('title').where('type', '=', 'AccountSyncIssues');
  expect(await news.execute()).toEqual([]);
  plaid.fail('/item/get', { status: 500, code: 'INTERNAL_SERVER_ERROR' });
  await sync(home);
  expect((await readState(home)).accounts).toEqual(state.accounts);
});

test('a bank whose news can’t be taken in says since when, until they come in', async () => {
  const { home, item } = await begin({ reachedAt: { transactions: null } });
  const unreadable = tell(item, { account_id: CHECKING, amount: 5, date: dayAfter(2), name: 'Kiosk' });
  const { name } = unreadable;
  Object.assign(unreadable, { name: undefined });
  jest.spyOn(console, 'error').mockReturnValue();
  for (const day of [2, 3, 4, 5, 6]) {
    await pass(home, day);
    expect((await readState(home)).accounts[0]!.connectionStatus).toEqual(day < 6 ? null : expect.anything());
    for (const tryAgainMs of [MINUTE_MS, 2 * MINUTE_MS, 10 * MINUTE_MS, HOUR_MS]) await sync(home, tryAgainMs);
  }
  const since = new Date(`${dayAfter(2)}T12:00:00Z`).toLocaleDateString('en-US', { month: 'long', day: 'numeric' });
  const connectionStatus = { copyTitle: `Balances and transactions haven’t been updated since ${since}` };
  expect(await readState(home)).toMatchObject({ accounts: [{ connectionStatus }, { connectionStatus }] });
  Object.assign(unreadable, { name });
  await pass(home, 7);
  expect(await readState(home)).toMatchObject({ accounts: [{ connectionStatus: null }, { connectionStatus: null }] });
});

test.each<[string, { transactions?: string | null; investments?: string }, (item: Item) => unknown]>([
  ['Plaid doesn’t say when it got there', { transactions: null }, () => {}],
  [
    'it is an investment after a long weekend',
    {
      transactions: `${dayAfter(1)}T09:00:00Z`,
      investments: stampAfter(new Date(`${dayAfter(20)}T13:00:00Z`), -4 * DAY_MS),
    },
    () => {},
  ],
  [
    'there is a new purchase',
    { transactions: `${dayAfter(1)}T09:00:00Z` },
    (item) => tell(item, { account_id: CHECKING, amount: 5, date: dayAfter(18), name: 'Kiosk' }),
  ],
  [
    'that can’t be asked',
    { transactions: `${dayAfter(1)}T09:00:00Z` },
    () => plaid.fail('/item/get', { status: 500, code: 'INTERNAL_SERVER_ERROR', times: Infinity }),
  ],
])('a bank stays up to date where %s', async (_, reachedAt, change) => {
  const { home, item } = await begin();
  item.reachedAt = reachedAt;
  change(item);
  await pass(home, 20);
  const account = { displayLastUpdatedAt: expect.stringContaining(dayAfter(20)) as string, connectionStatus: null };
  expect((await readState(home)).accounts).toEqual([account, account]);
});

test.each([
  ['is reached again', { isAnew: false }],
  ['is added again', {}],
  ['is added again, and tells for sure which accounts these are', { persistent: true }],
  ['is linked by a partner', { isPartner: true }],
])('each day gets its true balance once a silent bank %s', async (_, way) => {
  const {
    isAnew = true,
    isPartner = false,
    persistent = false,
  }: Partial<Record<'isAnew' | 'isPartner' | 'persistent', boolean>> = way;
  const { home, item } = await begin({ persistent });
  await pass(home, 20);
  if (isAnew) {
    const known = await home.graphql(
      'query ($id: String) { credentials(filters: { plaidInstitutionId: $id }) { id } }',
      {
        id: INSTITUTION,
      },
    );
    expect(known).toEqual({ credentials: [] });
    const member = isPartner ? { ...home, ...(await joinHousehold(server, home, `${newId()}@example.com`)) } : home;
    const anew = renew(item, { hasHistory: false });
    catchUp(anew);
    const { log } = anew;
    anew.log = [];
    await link(member, anew);
    // Its purchases take minutes.
    Object.assign(anew, { log, hasHistory: true });
    await sync(home, 5 * MINUTE_MS);
    await sync(home, 5 * MINUTE_MS);
  } else {
    catchUp(item);
    await sync(home, HOUR_MS * 8);
  }
  expect(await readWorth(home)).toEqual(
    ALL_DAYS.map((_day, index) => (index < 2 ? 950 : index < 5 ? 50 : index < 12 ? 2550 : 2520)),
  );
  expect(await readState(home)).toMatchObject({
    accounts: [{ connectionStatus: null }, {}],
    rent: [{ isMissed: false, isCompleted: true }],
  });
  const notes = (await readRows(home)).map(({ notes }) => notes);
  expect(notes).toEqual(['With Sam', 'With Sam', 'With Sam', null, null, null]);
});

test('each day gets its true balance also where a bank wasn’t reached for a weekend', async () => {
  const { home, item } = await begin();
  await pass(home, 4);
  tell(item, { ...RENT, date: dayAfter(2) });
  item.accounts[0]!.balances = { ...item.accounts[0]!.balances, current: 100 };
  item.reachedAt = { transactions: `${dayAfter(5)}T09:00:00Z` };
  await pass(home, 5);
  expect((await readWorth(home)).slice(0, 6)).toEqual([950, 950, 50, 50, 50, 50]);
});

test.each([
  // the day on which a purchase of the third is told, and what the bank says that there is on each day
  ['and has it in its balance only then', 5, [1000, 1000, 1000, 3460, 3460]],
  ['and had it in its balance at once', 4, [1000, 960, 3460, 3460, 3460]],
])(
  'each day gets its true balance also where a bank tells late what it has booked, %s',
  async (_, toldOn, balances) => {
    const { home, item } = await begin();
    const purchase = { account_id: CHECKING, amount: 40, date: dayAfter(3), name: 'Florist' };
    const pending = tell(item, { ...purchase, pending: true });
    for (const [index, current] of balances.entries()) {
      const day = index + 2;
      item.accounts[0]!.balances = { ...item.accounts[0]!.balances, current };
      if (day === toldOn) {
        tell(item, { ...purchase, pending_transaction_id: pending.transaction_id });
        tell(item, pending, 'removed');
      }
      if (day === 5) tell(item, { account_id: CHECKING, amount: -2500, date: dayAfter(4), name: 'Wage' });
      item.reachedAt = { transactions: `${dayAfter(day)}T09:00:00Z` };
      await pass(home, day);
    }
    expect((await readWorth(home)).slice(0, 7)).toEqual([950, 950, 950, 910, 3410, 3410, 3410]);
  },
);
