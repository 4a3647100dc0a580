/*
 * Runs a test server with made-up households and checks over GraphQL that holdings, accounts,
 * allocations, charts and net worth tell the same amounts. A household is created in each test,
 * then changed by mutations, by moving the clock or by writing to its database. Where totals
 * matter, readConsistent is the way back in: it compares the different routes to one total before
 * it returns the figures. Calling it before and after a change therefore tests those agreements in
 * both states, besides what the test itself expects.
 */
import { sumBy } from 'es-toolkit';
import { DAY_MS, shiftDay } from '../frame/dates.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';

interface Holding {
  id: string;
  value: number;
  quantity: number;
  costBasis: number | null;
  typeDisplay: string;
}

/**
 * Shared by queries that ask for different parts. OVERVIEW leaves out returnPercent, so the chart
 * check in readConsistent compares objects of date and value alone.
 */
interface Point {
  date: string;
  value: number;
  returnPercent: number;
}

interface Overview {
  accounts: { id: string; displayBalance: number }[];
  aggregateSnapshots: { date: string; balance: number }[];
  portfolio: {
    performance: { totalValue: number; oneDayChangeDollars: number; historicalChart: Point[] };
    allocationSimple: { allocationPercent: number; totalValue: number }[];
    aggregateHoldings: { edges: { node: { id: string; totalValue: number; holdings: Holding[] } }[] };
  };
}

/**
 * One list of ids narrows the accounts, the snapshots and the portfolio alike, or their totals
 * couldn't be compared. Without ids, the portfolio takes the accounts that count in net worth, and
 * the accounts are asked for without those hidden from it.
 */
const OVERVIEW = `query ($ids: [ID!]) {
  accounts(filters: { ids: $ids, accountType: "brokerage", ignoreHiddenFromNetWorth: true }) { id displayBalance }
  aggregateSnapshots(filters: { accountType: "brokerage", accountFilters: { ids: $ids } }) { date balance }
  portfolio(input: { accountIds: $ids }) {
    performance { totalValue oneDayChangeDollars historicalChart { date value } }
    allocationSimple { allocationPercent totalValue }
    aggregateHoldings { edges { node { id totalValue holdings { id value quantity costBasis typeDisplay } } } }
  }
}`;

const server = setUpTestServer();

/**
 * Adds in whole cents, because the checks use toBe and binary fractions would miss by a hair: 0.1
 * and 0.2 become 10 + 20 = 30, and so 0.3. An empty list gives 0.
 */
const sum = (amounts: number[]) => sumBy(amounts, (amount) => Math.round(amount * 100)) / 100;

const createSample = () => server.createHousehold({ sample: true, transactions: 20 });

/** Reads the portfolio, and checks that every way to its total gives the same amount, and on each day that of the net worth. */
async function readConsistent(home: TestHousehold, ids?: string[]) {
  const { accounts, aggregateSnapshots, portfolio } = await home.graphql<Overview>(OVERVIEW, { ids });
  const { performance, allocationSimple, aggregateHoldings } = portfolio;
  const aggregates = aggregateHoldings.edges.map(({ node }) => node);

  // Within a security, its holdings across accounts must add up to its total. With nothing held
  // the loop checks nothing, and the sums below must then come to 0.
  for (const { totalValue, holdings } of aggregates) expect(sum(holdings.map(({ value }) => value))).toBe(totalValue);
  expect(sum(aggregates.map(({ totalValue }) => totalValue))).toBe(performance.totalValue);
  expect(sum(allocationSimple.map(({ totalValue }) => totalValue))).toBe(performance.totalValue);
  expect(sum(accounts.map(({ displayBalance }) => displayBalance))).toBe(performance.totalValue);
  // Needs at least one snapshot: an empty list gives undefined here, which fails even against a
  // total of 0.
  expect(aggregateSnapshots.at(-1)?.balance).toBe(performance.totalValue);
  // Snapshots have to be in ascending order for findLast to meet the latest one up to that day.
  // ISO dates compare correctly as text. Before the first snapshot the worth counts as 0.
  const worthOn = (day: string) => aggregateSnapshots.findLast(({ date }) => date <= day)?.balance ?? 0;
  // The expected chart is built from the chart's own dates, so this proves the value on each
  // charted day, not which days are charted.
  expect(performance.historicalChart).toEqual(
    performance.historicalChart.map(({ date }) => ({ date, value: worthOn(date) })),
  );
  // Shares are rounded to tenths and must still make exactly 100. Three equal holdings are 33.3
  // each, which leaves one tenth over, so one of them gets 33.4.
  expect(sum(allocationSimple.map(({ allocationPercent }) => allocationPercent))).toBe(aggregates.length ? 100 : 0);
  const balances = aggregateSnapshots.map(({ balance }) => balance);
  // Aggregates come with the largest total first, and the flattened holdings keep that order.
  // Tests that take holdings[0] get one from the largest position.
  return { ...performance, accounts, aggregates, balances, holdings: aggregates.flatMap(({ holdings }) => holdings) };
}

/**
 * The given input is spread last, so a test can replace the defaults, for instance to track by
 * balances instead of holdings.
 */
async function createAccount(home: TestHousehold, input: object) {
  const { result } = await home.graphql<{ result: { account: { id: string } } }>(
    'mutation ($input: CreateManualInvestmentsAccountInput!) { result: createManualInvestmentsAccount(input: $input) { account { id } } }',
    { input: { name: 'Shares', manualInvestmentsTrackingMethod: 'holdings', ...input } },
  );
  return result.account.id;
}

const updateAccount = (home: TestHousehold, input: object) =>
  home.graphql('mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { account { id } } }', {
    input,
  });

/**
 * Takes just the fields to change beside the id. What isn't named stays, as the test that sets the
 * type after the quantity relies on.
 */
const updateHolding = (home: TestHousehold, input: object) =>
  home.graphql('mutation ($input: UpdateHoldingInput!) { updateHolding(input: $input) { holding { id } } }', { input });

test('what is added by hand beyond a bank’s balance is taken off again where it was added', async () => {
  const home = await createSample();
  const { holdings, totalValue } = await readConsistent(home);
  // A real bank says itself what its accounts are worth.
  const { id: accountId } = await home.scope.db
    .updateTable('account')
    .set({ trackingMethod: 'balances' })
    .where('name', '=', 'Joint Brokerage')
    .returning('id')
    .executeTakeFirstOrThrow();
  const { securities } = await home.graphql<{ securities: { id: string }[] }>(
    '{ securities(search: "KSTL", limit: 1) { id } }',
  );
  await home.graphql(
    'mutation ($input: CreateManualHoldingInput!) { createManualHolding(input: $input) { holding { id } } }',
    { input: { accountId, securityId: securities[0]?.id, quantity: 20 } },
  );

  const after = await readConsistent(home);
  expect(after.totalValue).toBe(totalValue);
  // New holdings are told by ids that weren't there before. An aggregate with a negative total
  // sorts behind the positive ones, which is why the added holding is expected first and its
  // counterpart second.
  const [added, takenOff] = after.holdings.filter(({ id }) => !holdings.some((before) => before.id === id));
  // The counterpart bears the id of the account itself and the opposite value: if the twenty
  // shares are worth 500, it stands at -500 and the total doesn't move.
  expect(takenOff).toMatchObject({ id: accountId, value: -added!.value, typeDisplay: 'Stock' });
});

test('the portfolio and its accounts agree, also after days on which nobody looked', async () => {
  const home = await createSample();
  const before = await readConsistent(home);
  // Nothing is read between the two overviews, so the days in between have to be filled in
  // afterwards.
  home.advanceClock(3 * DAY_MS);
  const after = await readConsistent(home);

  // Exactly three balances are new, and the earlier ones mustn't change when later days are added.
  expect(after.balances.slice(0, -3)).toEqual(before.balances);
  // The last known day and the three new ones each have a different balance. Carrying the old one
  // forward, or giving today's to the missed days, would make the set smaller.
  expect(new Set(after.balances.slice(-4)).size).toBe(4);
  // The day's change must be the step between the last two balances: from 990.05 to 1,000.10 it is
  // 10.05.
  expect(after.oneDayChangeDollars).toBe(sum([after.totalValue, -(after.balances.at(-2) ?? 0)]));
});

test('the portfolio is what net worth counts as investments, for members on either side of midnight', async () => {
  const home = await createSample();
  const before = await readConsistent(home);
  // The odd cent makes an amount lost or rounded on the way show up in the total.
  const input = { manualInvestmentsTrackingMethod: 'balances', initialBalance: 10_000.01 };
  await createAccount(home, input);
  // Hiding an account from the list doesn't take it out of net worth, so this one still counts.
  // The next one is excluded and doesn't. That leaves two times 10,000.01, or 20,000.02.
  await updateAccount(home, { id: await createAccount(home, input), hideFromList: true });
  await updateAccount(home, { id: await createAccount(home, input), includeInNetWorth: false });
  const { totalValue } = await readConsistent(home);
  expect(totalValue).toBe(sum([before.totalValue, 20_000.02]));

  const readIn = async (timezone: string) => {
    await home.rest('PATCH', '/users/me/', { timezone });
    return (await readConsistent(home)).totalValue;
  };
  // Noon UTC is 02:00 of the next day in Kiritimati (UTC+14) and 02:00 of the same day in Honolulu
  // (UTC-10). The members' dates differ, but holdings are valued on the market's day, so the total
  // may not.
  home.setClock(shiftDay(home.scope.today(), { days: 1 }) + 'T12:00:00Z');
  expect(await readIn('Pacific/Kiritimati')).toBe(await readIn('Pacific/Honolulu'));
});

test("one account's aggregates don't share ids with the whole portfolio's", async () => {
  const home = await createSample();
  const whole = await readConsistent(home);
  const one = await readConsistent(home, whole.accounts.map(({ id }) => id).slice(0, 1));

  // Makes sure that the choice of one account really narrows the portfolio; otherwise the
  // comparison of ids would say little.
  expect(one.totalValue).toBeLessThan(whole.totalValue);
  // An aggregate's id is the security's id followed by the choice of accounts: "shown" for the
  // whole, the account's id for one. With equal ids, a client that caches by id would mix up the
  // two totals.
  expect(whole.aggregates.filter(({ id }) => one.aggregates.some((other) => other.id === id))).toEqual([]);
});

test('a closed account leaves the portfolio, but not its past', async () => {
  const home = await createSample();
  const { accounts, totalValue, historicalChart } = await readConsistent(home);
  await updateAccount(home, { id: accounts[0]?.id, deactivatedAt: home.scope.today() });
  const after = await readConsistent(home);
  // Holdings are read from open accounts only, whereas the worth of past days still includes the
  // closed one.
  expect(after.totalValue).toBeLessThan(totalValue);
  // It was there until then.
  expect(after.historicalChart.at(-2)?.value).toBe(historicalChart.at(-2)?.value);
});

test('what was rolled over into another account is there once on each day', async () => {
  const home = await server.createHousehold();
  // Held since long before the chart begins, so both accounts reach over every charted day.
  const held = { manualInvestmentsTrackingMethod: 'balances', initialBalance: 50_000, heldSince: '1970-01-01' };
  const id = await createAccount(home, { ...held, subtype: 'st_401k' });
  // The chart covers 30 days by default, so after 60 days it lies wholly in the time since the
  // first account was created.
  home.advanceClock(60 * DAY_MS);
  await createAccount(home, { ...held, subtype: 'ira' });
  // Until the old account is closed the same money counts twice: 50,000 + 50,000.
  expect((await readConsistent(home)).historicalChart[0]?.value).toBe(100_000);
  await updateAccount(home, { id, deactivatedAt: home.scope.today() });
  // The overlap is looked for only after the jobs have run, so this doesn't ask for it to be gone
  // straight after the closing.
  await server.runJobs();
  const { historicalChart } = await readConsistent(home);
  expect(new Set(historicalChart.map(({ value }) => value))).toEqual(new Set([50_000]));
});

test.each([7, 365, 5 * 365])('over %d days a benchmark is charted on the days of the portfolio', async (days) => {
  const home = await createSample();
  const range = { startDate: shiftDay(home.scope.today(), { days: -days }), endDate: home.scope.today() };
  const { portfolio } = await home.graphql<{
    portfolio: { batchedPerformance: { totalValue: number; historicalCharts: [{ chart: Point[] }] } };
  }>('Mobile_GetInvestmentsPortfolio', { batchedPerformanceInput: [range] });
  const { securityHistoricalPerformance: benchmarks } = await home.graphql<{
    securityHistoricalPerformance: [{ historicalChart: Point[] }];
  }>('Mobile_GetSecuritiesHistoricalPerformance', { input: { ...range, securityIds: ['security-gspc'] } });

  const { totalValue, historicalCharts } = portfolio.batchedPerformance;
  const [{ chart }] = historicalCharts;
  // The app pairs the two charts by position, so one differing day would shift the rest. Long
  // ranges are tested too, where the choice of days matters as much.
  expect(benchmarks[0].historicalChart.map(({ date }) => date)).toEqual(chart.map(({ date }) => date));
  // The first day is measured against itself, hence a return of 0. Both ends of the range have to
  // be charted, whatever its length.
  expect(chart[0]).toMatchObject({ date: range.startDate, returnPercent: 0 });
  expect(chart.at(-1)).toMatchObject({ date: range.endDate, value: totalValue });
  // The sample has held the same since its first day, so its value has grown by the return.
  const held = chart.filter(({ value }) => value > 0);
  // Dividing by the growth gives the starting value back: 1,000 at 0 percent and 1,100 at 10
  // percent both give 10. Days worth 0 are left out above, as they would make the smallest value 0
  // and the ratio below meaningless.
  const prices = held.map(({ value, returnPercent }) => value / (100 + returnPercent));
  // Within 0.005 of 1, which leaves room for returns rounded to two decimals.
  expect(Math.max(...prices) / Math.min(...prices)).toBeCloseTo(1, 2);
});

test("the home screen's widget and the charts tell the same returns", async () => {
  const home = await createSample();
  const range = { startDate: shiftDay(home.scope.today(), { days: -30 }), endDate: home.scope.today() };
  interface Answer {
    allTime: { performance: { oneDayChangePercent: number; benchmarks: { security: Record<string, unknown> }[] } };
    last30Days: { performance: { historicalChart: Point[]; benchmarks: { historicalChart: Point[] }[] } };
  }
  const { allTime, last30Days } = await home.graphql<Answer>('Mobile_GetInvestmentsWidgetData', range);
  const { portfolio } = await home.graphql<{
    portfolio: { batchedPerformance: { historicalCharts: [{ chart: Point[] }, { chart: Point[] }] } };
  }>('Mobile_GetInvestmentsPortfolio', {
    batchedPerformanceInput: [range, { ...range, startDate: shiftDay(home.scope.today(), { days: -1 }) }],
  });

  // The last point of a chart holds the return over its whole range, here 30 days and one day.
  const [month, day] = portfolio.batchedPerformance.historicalCharts.map(({ chart }) => chart.at(-1)?.returnPercent);
  expect(last30Days.performance.historicalChart.at(-1)?.returnPercent).toBe(month);
  expect(allTime.performance.oneDayChangePercent).toBe(day);
  // Three benchmarks must be among the answers, in whatever order. They are given only while no
  // held security has told prices, as in the sample.
  expect(allTime.performance.benchmarks).toEqual(
    expect.arrayContaining(
      ['^GSPC', 'VTI', 'AGG'].map((ticker) => ({
        security: expect.objectContaining({ ticker, oneDayChangePercent: expect.any(Number) }),
      })),
    ),
  );
});

test('the top movers are the largest moves, up or down', async () => {
  const { portfolio } = await (
    await createSample()
  ).graphql<{
    portfolio: {
      performance: { topMovers: { change: number }[] };
      aggregateHoldings: { edges: { node: { security: { change: number } } }[] };
    };
  }>(`{ portfolio {
    performance { topMovers { change: oneDayChangePercent } }
    aggregateHoldings { edges { node { security { change: oneDayChangePercent } } } }
  } }`);
  // Cash is among the aggregates but never among the movers, so this comparison needs four other
  // securities that move more.
  const moves = portfolio.aggregateHoldings.edges.map(({ node }) => Math.abs(node.security.change));

  expect(portfolio.performance.topMovers.map(({ change }) => Math.abs(change))).toEqual(
    moves.sort((one, other) => other - one).slice(0, 4),
  );
});

// An empty search lists from the start. Neither the spaces nor the capitals of the term stand in
// the way, and GLMR and PBLC show that more than the ticker is searched.
test.each([
  [{ search: '', limit: 2 }, ['VTI', 'QQQ']],
  [{ search: ' COIN ' }, ['GLMR', 'PBLC']],
  [{ search: 'us', limit: 2 }, ['USD', 'VTI']],
  [{ search: 'nothing like it' }, []],
])('the search %j finds %j', async (variables, tickers) => {
  const home = await server.createHousehold();
  // Arrays must match in length too, so a surplus find fails, also where none is expected.
  expect(await home.graphql('SecuritySearch', variables)).toMatchObject({
    securities: tickers.map((ticker) => ({ ticker })),
  });
});

describe('holdings', () => {
  test("are added, changed and deleted, and the account's balance follows from that day on", async () => {
    const home = await server.createHousehold();
    const accountId = await createAccount(home, {});
    await home.graphql('Common_CreateManualHolding', {
      input: { accountId, securityId: 'security-usd', quantity: 12.5 },
    });
    const id = (await readConsistent(home)).holdings[0]?.id;

    home.advanceClock(DAY_MS);
    await updateHolding(home, { id, quantity: 20, costBasis: 18.5 });
    await updateHolding(home, { id, securityType: 'other' });
    // The second day has the new quantity while the first keeps its 12.5. One unit of this
    // security is worth one dollar, so quantities can be read as balances.
    expect(await readConsistent(home)).toMatchObject({
      balances: [12.5, 20],
      holdings: [{ quantity: 20, costBasis: 18.5, typeDisplay: 'Other' }],
    });
    // Half of it is sold, and some bought again.
    await updateHolding(home, { id, quantity: 10 });
    // Selling takes the cost down in proportion: 18.5 × 10 / 20 = 9.25.
    expect((await readConsistent(home)).holdings).toMatchObject([{ costBasis: 9.25 }]);
    await updateHolding(home, { id, quantity: 12 });
    // Buying adds the new units at the day's price: 9.25 + 2 × 1 = 11.25.
    expect((await readConsistent(home)).holdings).toMatchObject([{ costBasis: 11.25 }]);

    home.advanceClock(DAY_MS);
    await home.graphql('mutation ($id: ID!) { deleteHolding(id: $id) { deleted } }', { id });
    // The day of deletion ends at 0, and the day before keeps its last quantity, 12.
    expect(await readConsistent(home)).toMatchObject({ balances: [12.5, 12, 0], holdings: [] });
  });

  test('that are synced take another type but keep their quantity', async () => {
    const home = await createSample();
    const { holdings, totalValue } = await readConsistent(home);
    // Both changes are sent in one input: the quantity has to be ignored without the type being
    // lost.
    await updateHolding(home, { id: holdings[0]?.id, quantity: 0, securityType: 'loan' });
    const after = await readConsistent(home);

    // Had the quantity of 0 been taken over, the total would have dropped. As it hasn't, the order
    // is the same and holdings[0] is still the changed one.
    expect(after.totalValue).toBe(totalValue);
    expect(after.holdings[0]?.typeDisplay).toBe('Loan');
  });

  // Each case breaks one rule. Its input is spread over an otherwise valid one, so the message can
  // be traced to that rule.
  test.each([
    ['holdings', { quantity: 0 }, 'Please enter a quantity above zero.'],
    ['holdings', { securityId: 'unknown' }, 'This security could not be found.'],
    ['balances', {}, "This account isn't tracked by its holdings."],
  ])('are refused in an account tracked by %s with %j', async (manualInvestmentsTrackingMethod, input, message) => {
    const home = await server.createHousehold();
    const accountId = await createAccount(home, { manualInvestmentsTrackingMethod });
    // A refusal comes back as data, with a null holding and a message, so the call itself doesn't
    // fail.
    expect(
      await home.graphql('Common_CreateManualHolding', {
        input: { accountId, securityId: 'security-vti', quantity: 1, ...input },
      }),
    ).toMatchObject({ createManualHolding: { holding: null, errors: { message } } });
  });
});
