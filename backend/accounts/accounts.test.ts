/*
 * Checks accounts from the outside, mostly through GraphQL: their balances over time, edits and
 * refusals, logos, order and filters. Small helpers send the queries and mutations, and the tests
 * compare the balances that come back with short lists of one number per day. Most tests make a
 * household of their own, often with `homeWithAccount`, whose fixed clock makes those lists
 * predictable. The last group shares one sample household, which is prepared once and then only
 * read, so a test that changes it there would disturb its neighbours.
 */
import { sumBy } from 'es-toolkit';
import { DAY_MS, shiftDay } from '../frame/dates.ts';
import { createTransaction } from '../transactions/edits.ts';
import type { AccountFilters } from '../generated/resolvers.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';
import { PNG, uploadFile } from '../testing/uploadFile.ts';

/**
 * A debt has a positive `displayBalance` here, and `isAsset` tells whether net worth adds or
 * subtracts it.
 */
interface Account {
  id: string;
  displayName: string;
  displayBalance: number;
  isAsset: boolean;
  includeInNetWorth: boolean;
}

/**
 * A refused input is answered in `errors` and doesn't make the request itself fail, so tests of
 * refusals read this field.
 */
interface Payload {
  account: Account;
  errors: { message: string; fieldErrors: { field: string }[] | null } | null;
}

/**
 * `displayBalance` is left out because `list` asks for it with a date, which the mutations don't.
 */
const FIELDS = 'id displayName isAsset includeInNetWorth';
const PAYLOAD = `account { ${FIELDS} displayBalance } errors { message fieldErrors { field } }`;

const server = setUpTestServer();

/**
 * Without a date, the balances are the present ones.
 */
async function list(home: TestHousehold, variables: { filters?: AccountFilters; date?: string } = {}) {
  const query = `query ($filters: AccountFilters, $date: Date) { accounts(filters: $filters) { ${FIELDS} displayBalance(date: $date) } }`;
  return (await home.graphql<{ accounts: Account[] }>(query, variables)).accounts;
}

/**
 * Throws on a missing name, so that a renamed sample account fails here and not later as an
 * undefined id.
 */
async function named(home: TestHousehold, name: string) {
  const account = (await list(home)).find(({ displayName }) => displayName === name);
  if (!account) throw new Error(`There is no account named ${name}`);
  return account;
}

/**
 * The given input overrides the defaults, which describe an asset of 100. Only the account is
 * handed back; a test that looks at errors goes through `update`.
 */
async function create(home: TestHousehold, input: object) {
  const mutation = `mutation ($input: CreateManualAccountMutationInput!) { result: createManualAccount(input: $input) { ${PAYLOAD} } }`;
  const variables = { input: { name: 'Jar', type: 'depository', displayBalance: 100, ...input } };
  return (await home.graphql<{ result: Payload }>(mutation, variables)).result.account;
}

async function update(home: TestHousehold, input: object) {
  const mutation = `mutation ($input: UpdateAccountMutationInput!) { result: updateAccount(input: $input) { ${PAYLOAD} } }`;
  return (await home.graphql<{ result: Payload }>(mutation, { input })).result;
}

async function snapshots(home: TestHousehold, filters: object = {}) {
  type Answer = { aggregateSnapshots: { date: string; balance: number }[] };
  return (await home.graphql<Answer>('Common_GetAggregateSnapshots', { filters })).aggregateSnapshots;
}

/**
 * One number per day, oldest first and today last. Debts count as negative, and filtering by an
 * account's id gives the chart of that account alone.
 */
const netWorthByDay = async (home: TestHousehold, filters?: object) =>
  (await snapshots(home, filters)).map(({ balance }) => balance);

/**
 * Adds in whole cents, so that sums can be compared with `toBe`: 0.1 and 0.2 become 10 + 20 = 30
 * and give 0.3, where plain addition would give 0.30000000000000004.
 */
const sum = (amounts: number[]) => sumBy(amounts, (amount) => Math.round(amount * 100)) / 100;

/**
 * Goes straight to the server's own function, without GraphQL. A negative amount is an expense:
 * -30 takes an asset from 100 to 70.
 */
const enter = ({ scope }: TestHousehold, accountId: string, date: string, amount: number) =>
  createTransaction(scope, { accountId, date, amount, merchantName: 'Stall', shouldUpdateBalance: true });

/** A household with one manual account that was made two days ago. */
async function homeWithAccount(input: object = {}) {
  const home = await server.createHousehold();
  // The clock must be set before the account is made, since its history starts on the day of its
  // creation. Moving on by two days afterwards makes today 12 March, so a chart has three points:
  // 10, 11 and 12 March.
  home.setClock('2026-03-10T12:00:00Z');
  const { id } = await create(home, input);
  home.advanceClock(2 * DAY_MS);
  return { home, id };
}

describe('the balance history', () => {
  test('what was there before it was entered by hand is no growth, and draws out no line', async () => {
    const home = await server.createHousehold({ sample: true, transactions: 300 });
    const today = home.scope.today();
    const before = await snapshots(home);
    await create(home, { heldSince: '1970-01-01' });
    await create(home, { type: 'loan', displayBalance: 30, heldSince: '1999-01-01' });
    // The asset of 100 and the loan of 30 add 100 - 30 = 70 to every day. Comparing the whole list
    // also proves that first days in 1970 and 1999 add no points before the sample's own. The sums
    // are floating-point numbers, hence the tolerance.
    expect(await netWorthByDay(home)).toEqual(before.map(({ balance }) => expect.closeTo(balance + 70, 2)));

    const lastWeek = shiftDay(today, { days: -7 });
    const { id } = await create(home, { heldSince: lastWeek });
    // Seven days ago up to today makes eight points, as both ends count.
    expect(await netWorthByDay(home, { accountFilters: { ids: [id] } })).toEqual(Array(8).fill(100));
    const [first, second] = await netWorthByDay(home, {
      startDate: shiftDay(lastWeek, { days: -1 }),
      endDate: lastWeek,
    });
    // The last two points up to that day, taken from the chart that was read before anything was
    // added.
    const [then, since] = before.filter(({ date }) => date <= lastWeek).slice(-2);
    // The new account enters with its 100 on its first day, on top of what the sample itself moved
    // that day. The 70 from above is in both days and cancels out.
    expect((second ?? 0) - (first ?? 0)).toBeCloseTo(100 + (since?.balance ?? 0) - (then?.balance ?? 0), 2);
  });

  test('gives balances, net worth and the sums by type that agree on every day', async () => {
    const home = await server.createHousehold({ sample: true, transactions: 300 });
    const today = home.scope.today();
    const startDate = shiftDay(today, { days: -12 });
    // These three edits cover the cases in which the calculations could drift apart: an account
    // that closes within the span, one outside net worth, and one that shows its available
    // balance.
    await update(home, { id: (await named(home, 'Travel Card')).id, deactivatedAt: shiftDay(today, { days: -5 }) });
    await update(home, { id: (await named(home, 'Family Car')).id, includeInNetWorth: false });
    await update(home, { id: (await named(home, 'Joint Checking')).id, useAvailableBalance: true });

    const points = await snapshots(home, { startDate });
    const { byType } = await home.graphql<{ byType: { month: string; balance: number }[] }>(
      'query ($startDate: Date!) { byType: snapshotsByAccountType(startDate: $startDate, timeframe: day) { month balance } }',
      { startDate },
    );

    // Twelve days back and today itself.
    expect(points).toHaveLength(13);
    for (const { date, balance } of points) {
      // Today is asked for without a date, so that the present balance is checked against the
      // chart too, and not just the balances of past days.
      const counted = (await list(home, date === today ? {} : { date })).filter((account) => account.includeInNetWorth);
      expect(sum(counted.map(({ isAsset, displayBalance }) => (isAsset ? displayBalance : -displayBalance)))).toBe(
        balance,
      );
      // With the timeframe `day`, the field `month` holds a full date. These balances already
      // carry their sign, so they are added as they are.
      expect(sum(byType.filter(({ month }) => month === date).map((entry) => entry.balance))).toBe(balance);
    }
  });

  test('what a member in the east does tomorrow already is the present balance for all', async () => {
    // At this moment it is 10:00 on 10 March in Honolulu, but already 05:00 on 11 March in Tokyo.
    const home = await server.createHousehold({ now: '2026-03-10T20:00:00Z' });
    const moveTo = (timezone: string) => home.rest('PATCH', '/users/me/', { timezone });
    await moveTo('Pacific/Honolulu');
    const jar = await create(home, {});
    await moveTo('Asia/Tokyo');
    const tin = await create(home, { name: 'Tin', displayBalance: 30 });
    // Seen from Tokyo, this balance belongs to 11 March, a day that hasn't begun in Honolulu.
    await update(home, { id: jar.id, displayBalance: 250 });

    await moveTo('Pacific/Honolulu');
    expect((await list(home)).map(({ displayBalance }) => displayBalance)).toEqual([250, 30]);
    // There is one point, for Honolulu's today, and it already holds tomorrow's 250 + 30 = 280.
    expect(await snapshots(home)).toEqual([expect.objectContaining({ date: '2026-03-10', balance: 280 })]);
    // A balance entered on the earlier day must still win over the 250 that is noted for the later
    // one.
    expect((await update(home, { id: jar.id, displayBalance: 100 })).account.displayBalance).toBe(100);
    await moveTo('Asia/Tokyo');
    // Tin closes on Tokyo's today, which leaves the 100 of the first account. Back in Honolulu the
    // closing day is still tomorrow, yet the chart must end with the same 100.
    await update(home, { id: tin.id, deactivatedAt: '2026-03-11' });
    expect((await snapshots(home)).at(-1)).toMatchObject({ date: '2026-03-11', balance: 100 });
    await moveTo('Pacific/Honolulu');
    expect((await snapshots(home)).at(-1)).toMatchObject({ date: '2026-03-10', balance: 100 });
  });

  test('thins a long span, keeping its first day and today', async () => {
    const home = await server.createHousehold({ sample: true, years: 4, transactions: 20 });
    const daily = await snapshots(home);
    // The start lies long before any balance, so the first point has to be the first day of the
    // history and not the day that was asked for.
    const thinned = await snapshots(home, { startDate: '1990-01-01', useAdaptiveGranularity: true });

    // Four years told daily would be about 1460 points.
    expect(thinned.length).toBeLessThan(370);
    expect([thinned[0], thinned.at(-1)]).toEqual([daily[0], daily.at(-1)]);
  });

  test('tells each month by its last day', async () => {
    // The loan starts at -100 on 10 March. The 10 paid on the last day of March makes it -90, and
    // the 5 paid on 1 April makes it -85. January and February get no entry, as there was no
    // balance yet.
    const { home, id } = await homeWithAccount({ type: 'loan' });
    home.setClock('2026-04-02T12:00:00Z');
    await enter(home, id, '2026-03-31', 10);
    await enter(home, id, '2026-04-01', 5);

    expect(
      await home.graphql(
        '{ byType: snapshotsByAccountType(startDate: "2026-01-01", timeframe: month) { accountType month balance } }',
      ),
    ).toEqual({
      byType: [
        { accountType: 'loan', month: '2026-03', balance: -90 },
        { accountType: 'loan', month: '2026-04', balance: -85 },
      ],
    });
  });

  // The account is made on 10 March and today is 12 March. An expense on 9 March, before the
  // account was made, draws the history back to 8 March, so that the 100 before it still shows:
  // five points. One dated in the future counts from today, which gives 100, 100, 70.
  test.each([
    ['depository', '2026-03-11', [100, 70, 70]],
    ['credit', '2026-03-11', [-100, -130, -130]],
    ['depository', '2026-03-09', [100, 70, 70, 70, 70]],
    ['depository', '2026-06-01', [100, 100, 70]],
  ])('takes an expense of a %s account on %s as %j', async (type, day, expected) => {
    const { home, id } = await homeWithAccount({ type });
    await enter(home, id, day, -30);
    expect(await netWorthByDay(home)).toEqual(expected);
  });
});

describe('editing', () => {
  // Each row has the input, the balance shown afterwards, and net worth on 10, 11 and 12 March. A
  // new balance counts from today, while a new type turns the sign of the past as well. Closing
  // counts as zero from the closing day on. Leaving net worth empties the chart, as there is no
  // other account, and inverting a synced balance does nothing to a manual one.
  test.each([
    [{ displayBalance: 250.1 }, 250.1, [100, 100, 250.1]],
    [{ type: 'loan' }, 100, [-100, -100, -100]],
    [{ type: 'loan', displayBalance: 40 }, 40, [-100, -100, -40]],
    [{ deactivatedAt: '2026-03-11' }, 0, [100, 0, 0]],
    [{ includeInNetWorth: false }, 100, []],
    [{ invertSyncedBalance: true }, 100, [100, 100, 100]],
  ])('%j shows %d and leaves net worth at %j', async (input, shown, netWorth) => {
    const { home, id } = await homeWithAccount();
    expect((await update(home, { id, ...input })).account.displayBalance).toBe(shown);
    expect(await netWorthByDay(home)).toEqual(netWorth);
  });

  test('an account outside net worth still has a chart of its own', async () => {
    const { home, id } = await homeWithAccount({ includeInNetWorth: false });
    // Naming the account by its id brings back the chart that is empty when the whole net worth is
    // asked for.
    expect(await netWorthByDay(home, { accountFilters: { ids: [id] } })).toEqual([100, 100, 100]);
  });

  test('reopening brings the balance back, although the form sends the zero that it was shown', async () => {
    const { home, id } = await homeWithAccount();
    await update(home, { id, deactivatedAt: '2026-03-11', displayBalance: 100 });
    // A closed account shows 0, and the form sends that back along with the reopening. Taken as a
    // new balance, it would make the last point 0.
    await update(home, { id, deactivatedAt: null, displayBalance: 0 });
    expect(await netWorthByDay(home)).toEqual([100, 100, 100]);
  });

  // 'mortgage' exists, but as a subtype of loans and not of this depository account, and 20 March
  // is still to come when today is 12 March.
  test.each([
    [{ name: ' ' }, 'name'],
    [{ type: 'castle' }, 'type'],
    [{ subtype: 'mortgage' }, 'subtype'],
    [{ deactivatedAt: '2026-03-20' }, 'deactivatedAt'],
    [{ limit: -1 }, 'limit'],
    [{ apr: 120 }, 'apr'],
  ])('%j is refused under %s and changes nothing', async (input, field) => {
    const { home, id } = await homeWithAccount();
    // A valid balance of 5 goes along with the bad field. Were the input saved in part, the last
    // point would be 5 and not 100.
    const { errors } = await update(home, { id, displayBalance: 5, ...input });
    expect(errors?.fieldErrors).toEqual([{ field }]);
    expect(await netWorthByDay(home)).toEqual([100, 100, 100]);
  });

  test('the preview of a synced balance is what saving the settings gives', async () => {
    const home = await server.createHousehold({ sample: true, transactions: 20 });
    const { id, displayBalance } = await named(home, 'Joint Checking');
    const { account } = await home.graphql<{ account: { preview: number } }>(
      'query ($id: UUID!) { account(id: $id) { preview: displayBalancePreview(invertSyncedBalance: true, useAvailableBalance: true) } }',
      { id },
    );
    // The balance of 1 is sent along to show that it doesn't replace what the settings give for a
    // synced account.
    const saved = await update(home, { id, displayBalance: 1, invertSyncedBalance: true, useAvailableBalance: true });

    // The available balance of this sample account is 146.20 below the one shown, and inverting
    // turns its sign: 1000 would become -(1000 - 146.2) = -853.8.
    expect(account.preview).toBe(-sum([displayBalance, -146.2]));
    expect(saved.account.displayBalance).toBe(account.preview);
  });

  test('a deleted account is gone from everything until it is restored', async () => {
    const { home, id } = await homeWithAccount();
    // `synced` is false before and after, as the account is a manual one.
    const read = () =>
      home.graphql('query ($id: UUID!) { hasAccounts synced: hasAccounts(onlySynced: true) account(id: $id) { id } }', {
        id,
      });

    await home.graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id });
    expect(await read()).toEqual({ hasAccounts: false, synced: false, account: null });
    expect(await netWorthByDay(home)).toEqual([]);
    // Deleting only marks the account, so it can still be listed on request and restored by its
    // id.
    expect(await list(home, { filters: { includeDeleted: true } })).toHaveLength(1);

    await home.graphql('mutation ($id: ID!) { undeleteAccount(input: { id: $id }) { undeleted } }', { id });
    expect(await read()).toEqual({ hasAccounts: true, synced: false, account: { id } });
  });

  test("another household's account can't be changed, nor its member made an owner", async () => {
    // The account belongs to the first household, and the second one supplies both a stranger to
    // it and a member who isn't part of the first.
    const [{ home, id }, other] = [await homeWithAccount(), await server.createHousehold()];
    expect((await update(other, { id, name: 'Mine' })).errors).not.toBeNull();
    expect((await update(home, { id, ownerUserId: other.user.id })).errors).not.toBeNull();
  });

  test('an uploaded logo is set, and removing it deletes the picture', async () => {
    const { home, id: accountId } = await homeWithAccount();
    const setLogo = (cloudinaryPublicId: string) =>
      home.graphql('Common_SetAccountLogo', { input: { accountId, cloudinaryPublicId } });
    // The order matters: the signed details come first, the upload needs them, and the logo is
    // then set by the id that the upload returned.
    const { signing } = await home.graphql<{
      signing: { info: { path: string; requestParams: Record<string, string> } };
    }>(
      `mutation { signing: getCloudinaryUploadInfo(input: { entityType: "account" }) {
        info { path requestParams { api_key folder signature timestamp upload_preset } }
      } }`,
    );
    const { body: upload } = await uploadFile(server.url(), home, PNG, signing.info);

    // An id that belongs to no upload sets nothing and gives no account back.
    expect(await setLogo('unknown')).toMatchObject({ setAccountLogo: { account: null } });
    expect(await setLogo(upload.public_id)).toMatchObject({
      setAccountLogo: { account: { logoUrl: upload.secure_url, hasCustomizedLogo: true } },
    });
    expect(await home.graphql('Mobile_DeleteAccountLogo', { accountId })).toMatchObject({
      deleteAccountLogo: { success: true, account: { logoUrl: null, hasCustomizedLogo: false } },
    });
    // Clearing the account's field wouldn't be enough: the picture's address itself must stop
    // answering.
    expect((await fetch(upload.secure_url)).status).toBe(404);
  });

  test('an account moves among those of its type, and the order of groups is kept', async () => {
    const { home } = await homeWithAccount();
    await create(home, { name: 'Loan', type: 'loan' });
    const { id } = await create(home, { name: 'Tin' });
    // The position counts among accounts of the same type. From Jar, Loan, Tin, the move puts Tin
    // before Jar, while Loan keeps its place in the middle.
    await home.graphql('Web_UpdateAccountOrder', { input: { id, destinationPosition: 0 } });
    await home.graphql('Common_UpdateAccountGroupOrder', { input: { accountGroupOrder: ['Loans', 'Cash'] } });

    expect(await home.graphql('Mobile_GetAccountsListBlock')).toMatchObject({
      accounts: [{ displayName: 'Tin' }, { displayName: 'Loan' }, { displayName: 'Jar' }],
      householdPreferences: { accountGroupOrder: ['Loans', 'Cash'] },
    });
  });
});

describe('the sample', () => {
  let home: TestHousehold;

  beforeAll(async () => {
    home = await server.createHousehold({ sample: true });
    // A hidden account and one outside net worth let the filters below tell the two apart.
    await update(home, { id: (await named(home, 'Wallet')).id, hideFromList: true });
    await update(home, { id: (await named(home, 'Family Car')).id, includeInNetWorth: false });
  });

  // Names are compared in the household's order. The empty `ids` in the first row rules nothing
  // out. Wallet and Family Car swap places between the rows for hidden accounts and for net worth,
  // and `includeJointlyOwned` without any user ids leaves just the accounts that have no single
  // owner.
  test.each<[AccountFilters, string[]]>([
    [{ accountType: 'credit', ids: [] }, ['Everyday Rewards Card', 'Travel Card']],
    [{ groups: ['liability'], excludeAccountTypes: ['credit'], excludeAccountSubtypes: ['auto'] }, ['Home Mortgage']],
    [{ accountSubtypes: ['cash', 'car'] }, ['Wallet', 'Family Car']],
    [{ accountSubtypes: ['cash', 'car'], includeHidden: false }, ['Family Car']],
    [{ accountSubtypes: ['cash', 'car'], ignoreHiddenFromNetWorth: true }, ['Wallet']],
    [{ accountTypes: ['vehicle', 'loan'], includeManual: false }, ['Home Mortgage', 'Car Loan']],
    [{ accountType: 'brokerage', ownershipSet: { includeJointlyOwned: true, userIds: [] } }, ['Joint Brokerage']],
    [{ accountSubtype: 'checking', businessEntitySet: { includeUnassigned: true } }, ['Joint Checking']],
  ])('filtered by %j is %j', async (filters, names) => {
    expect((await list(home, { filters })).map(({ displayName }) => displayName)).toEqual(names);
  });

  test("is filtered by a member's id, and a business lists its accounts", async () => {
    const owned = await list(home, { filters: { ownershipSet: { userIds: [home.user.id] } } });
    expect(owned.map(({ displayName }) => displayName)).toEqual(['Everyday Rewards Card', "Alex's 401(k)"]);
    expect(await home.graphql('{ businessEntities { accountsCount accounts { name } } }')).toEqual({
      businessEntities: [
        { accountsCount: 1, accounts: [{ name: 'Studio Checking' }] },
        { accountsCount: 0, accounts: [] },
      ],
    });
  });

  test('moves a balance by exactly the transactions of each day', async () => {
    const { id } = await named(home, 'Travel Card');
    const transactions = await home.scope.db
      .selectFrom('transaction')
      .selectAll()
      .where('accountId', '=', id)
      .execute();
    // The first point is the starting balance, and the transactions have to explain every step
    // after it.
    const [first, ...later] = await snapshots(home, { accountFilters: { ids: [id] } });

    // Makes sure that the sample has enough transactions for the comparison to mean something.
    expect(transactions.length).toBeGreaterThan(100);
    let expected = first?.balance ?? 0;
    for (const { date, balance } of later) {
      // A transaction with a `parentId` is a part of another one, whose amount already counts in
      // full. Adding both would move the balance twice.
      const ofDay = transactions.filter((transaction) => transaction.date === date && !transaction.parentId);
      expected = sum([expected, ...ofDay.map(({ cents }) => cents / 100)]);
      expect(balance).toBe(expected);
    }
  });

  test('never overdraws an asset or overpays a debt', async () => {
    for (const { id, isAsset } of await list(home)) {
      const balances = await netWorthByDay(home, { accountFilters: { ids: [id] } });
      // A debt's chart is negative, so it is turned round first. The lowest point of either kind
      // may then be 0, but not less.
      expect(Math.min(...balances.map((balance) => (isAsset ? balance : -balance)))).toBeGreaterThanOrEqual(0);
    }
  });

  test("shows an institution's logo at an address that anybody can load", async () => {
    const { id } = await named(home, 'Joint Checking');
    const { account } = await home.graphql<{ account: { logoUrl: string; institution: { logo: string } } }>(
      'Common_GetAccount',
      { id },
    );
    // A plain request without any session, as an image in a page or a mail would make it. The
    // bytes must match the institution's logo, which the API gives as base64.
    const served = Buffer.from(await (await fetch(account.logoUrl)).arrayBuffer());
    expect(served.toString('base64')).toBe(account.institution.logo);
  });
});
