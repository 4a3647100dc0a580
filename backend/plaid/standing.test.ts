import { shiftDay } from '../frame/dates.ts';
import { CHECKING, createBank, readRows, setUpPlaid } from '../testing/plaidHome.ts';
import { renew, tell, type ScriptedPlaid } from '../testing/scriptedPlaid.ts';
import type { TestHousehold } from '../testing/testServer.ts';

const { server, link, startedPlaid } = setUpPlaid();
let plaid: ScriptedPlaid;
beforeAll(() => void (plaid = startedPlaid()));
let log: jest.SpyInstance;
beforeEach(() => void (log = jest.spyOn(console, 'error').mockImplementation()));
afterEach(() => log.mockRestore());

const LINKED_ON = '2026-03-10';

async function begin(more?: Parameters<typeof createBank>[0]) {
  const home = await server.createHousehold({ now: `${LINKED_ON}T12:00:00Z` });
  const item = createBank(more);
  await link(home, item);
  return { home, item };
}

/** What each account says of its connection. */
const readStatus = async (home: TestHousehold) => {
  const { accounts } = await home.graphql<{ accounts: { connectionStatus: { copyTitle: string } | null }[] }>(
    '{ accounts { connectionStatus { copyTitle } } }',
  );
  return accounts.map(({ connectionStatus }) => connectionStatus?.copyTitle ?? null);
};

async function passDays(home: TestHousehold, count: number) {
  home.setClock(`${shiftDay(LINKED_ON, { days: count })}T12:00:00Z`);
  await server.runJobs();
}

test('one product that fails holds up nothing else, and says so after some days', async () => {
  const { home, item } = await begin({ products: ['transactions', 'liabilities'] });
  plaid.fail('/liabilities/get', { status: 500, code: 'INTERNAL_SERVER_ERROR', times: Infinity });
  tell(item, { account_id: CHECKING, amount: 5, date: '2026-03-11', name: 'Kiosk' });
  item.accounts[0]!.balances.current = 995;
  await passDays(home, 1);
  expect(await readRows(home)).toHaveLength(1);
  expect(await home.graphql('{ accounts { displayBalance } }')).toMatchObject({
    accounts: [{ displayBalance: 995 }, {}],
  });
  expect(await readStatus(home)).toEqual([null, null]);
  await passDays(home, 5);
  expect(await readStatus(home)).toEqual([null, 'Loan and card terms haven’t been updated since March 11']);
  plaid.endFaults();
  await passDays(home, 6);
  expect(await readStatus(home)).toEqual([null, null]);
});

test('transactions that fail for some days leave each day its balance', async () => {
  const { home, item } = await begin();
  plaid.fail('/transactions/sync', { status: 500, code: 'INTERNAL_SERVER_ERROR', times: Infinity });
  for (const count of [1, 2]) {
    tell(item, { account_id: CHECKING, amount: 5, date: shiftDay(LINKED_ON, { days: count }), name: 'Kiosk' });
    item.accounts[0]!.balances.current! -= 5;
    await passDays(home, count);
  }
  plaid.endFaults();
  await passDays(home, 3);
  const { days } = await home.graphql<{ days: { balance: number }[] }>(
    '{ days: aggregateSnapshots(filters: {}) { balance } }',
  );
  expect(days.slice(-4).map(({ balance }) => balance)).toEqual([950, 945, 940, 940]);
});

test.each([
  ['an institution that is no longer supported', 'INSTITUTION_NO_LONGER_SUPPORTED', 1],
  ['other keys, as after the step to production', 'INVALID_ACCESS_TOKEN', 1],
  ['an institution that is down', 'INSTITUTION_DOWN', 5],
])('%s asks for no new login, but says that it can’t be read', async (_, code, days) => {
  const { home, item } = await begin();
  plaid.fail('/accounts/get', { status: 400, code, times: Infinity });
  await passDays(home, 1);
  await passDays(home, days);
  const title = 'Balances and transactions haven’t been updated since March 11';
  expect(await readStatus(home)).toEqual([title, title]);
  expect(await home.graphql('{ credentials { updateRequired } }')).toEqual({
    credentials: [{ updateRequired: false }],
  });
  if (days > 1) return;
  plaid.endFaults();
  await link(home, renew(item));
  expect(await readStatus(home)).toEqual([null, null]);
});

/** What the centre says of connections: each title, text and where it leads. */
const readNews = async (home: TestHousehold) => {
  const { activityEvents } = await home.graphql<{
    activityEvents: { edges: { node: { title: string; body: string; action: string; isPinned: boolean } }[] };
  }>('{ activityEvents(first: 9) { edges { node { title body action isPinned } } } }');
  return activityEvents.edges.flatMap(({ node }) => (node.isPinned ? [[node.title, node.body, node.action]] : []));
};

test('a consent that ends soon says until when news come, and once it has ended, that none do', async () => {
  const { home, item } = await begin({ consentEndsAt: '2026-03-16T12:00:00Z' });
  const titles = (title: string) => [title, title];
  await passDays(home, 1);
  expect(await readStatus(home)).toEqual(titles('{{institution_name}} needs a new login by March 16'));
  const soon = [
    'Maple & Sons Bank needs a new login by March 16',
    'Its accounts are updated until then.',
    'settings/institutions',
  ];
  expect(await readNews(home)).toEqual([soon]);

  plaid.fail('/accounts/get', { status: 500, code: 'INSTITUTION_DOWN' });
  await passDays(home, 2);
  expect(await readStatus(home)).toEqual(titles('{{institution_name}} needs a new login by March 16'));
  expect(await readNews(home)).toEqual([soon]);

  item.error = 'ITEM_LOGIN_REQUIRED';
  await passDays(home, 20);
  expect(await readStatus(home)).toEqual(titles('{{institution_name}} needs a new login'));
  expect(await readNews(home)).toEqual([
    [
      'Maple & Sons Bank needs to be reconnected',
      'Until then, Everyday Checking and Maple Card aren’t updated.',
      'settings/institutions',
    ],
  ]);

  Object.assign(item, { error: null, consentEndsAt: '2027-03-16T12:00:00Z' });
  await passDays(home, 21);
  expect(await readStatus(home)).toEqual([null, null]);
  expect(await readNews(home)).toEqual([]);
});

test.each([
  ['withdrawn', 'USER_PERMISSION_REVOKED'],
  ['no longer supported', 'INSTITUTION_NO_LONGER_SUPPORTED'],
])('access that is %s for good leads to adding the bank anew, until that is done', async (_, code) => {
  const { home, item } = await begin();
  item.error = code;
  await passDays(home, 1);
  await passDays(home, 2);
  expect(await readNews(home)).toEqual([
    [
      'Maple & Sons Bank was disconnected',
      'Add it again, and its accounts keep everything they have.',
      'accounts/add-account/plaid/ins_100001',
    ],
  ]);
  await link(home, renew(item));
  expect(await readNews(home)).toEqual([]);
  expect(await readStatus(home)).toEqual([null, null]);
});
