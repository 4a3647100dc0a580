import { sum } from 'es-toolkit';
import type { InvestmentTransaction, MortgageLiability } from 'plaid';
import { rewriteBalances, saveBalances } from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import { DAY_MS } from '../frame/dates.ts';
import { countOldSnapshots, deleteOldSnapshots } from '../history/oldSnapshots.ts';
import { setUpPlaid } from '../testing/plaidHome.ts';
import { closeAccount, createItem, tell, toAccount, type Item } from '../testing/scriptedPlaid.ts';
import type { TestHousehold } from '../testing/testServer.ts';
import { putRight } from '../updates/putRight.ts';

const { server, link, sync } = setUpPlaid();

const MOVED = { personal_finance_category: { primary: 'TRANSFER_OUT', detailed: 'TRANSFER_OUT_ACCOUNT_TRANSFER' } };

const begin = () => server.createHousehold({ now: '2026-01-10T18:00:00Z' });

/** Each house is another one to Plaid. */
const openBank = (institutionId: string, accounts: Item['accounts'], more: Partial<Item> = {}) =>
  createItem(accounts, { institutionId, products: ['transactions', 'investments', 'liabilities'], ...more });

const toSavings = (cents: number) => toAccount('savings-1111', 'Rainy Days', ['depository', 'savings'], cents);
const toPension = (id: string, name: string, subtype: string, value: number) =>
  toAccount(id, name, ['investment', subtype], value);
const toLoan = (id: string, owed: number) => toAccount(id, `Direct Loan ${id}`, ['loan', 'student'], owed);

/** What the net worth was on each day, without repeating what stayed. */
async function readPast(home: TestHousehold) {
  const { days } = await home.graphql<{ days: { balance: number }[] }>(
    '{ days: aggregateSnapshots(filters: {}) { balance } }',
  );
  return days.map(({ balance }) => balance).filter((balance, index, all) => balance !== all[index - 1]);
}

/** Links banks in this order, a week apart. */
async function linkAll(home: TestHousehold, banks: Item[], isReversed: boolean) {
  for (const bank of isReversed ? banks.toReversed() : banks) {
    await link(home, bank);
    await sync(home, 7 * DAY_MS);
  }
}

describe.each([
  ['the old one first', false],
  ['the new one first', true],
])('no past day counts the same money twice, with %s', (_, isReversed) => {
  test('that went from savings into a new CD', async () => {
    const home = await begin();
    const bank = openBank('ins_1', [toSavings(20_000)]);
    tell(bank, { account_id: 'savings-1111', date: '2025-12-01', amount: -10, name: 'Interest' });
    tell(bank, { ...MOVED, account_id: 'savings-1111', date: '2026-01-05', amount: 10_000, name: 'Transfer' });
    const other = openBank('ins_2', [toAccount('cd-2222', '12 Months', ['depository', 'cd'], 10_003.5)]);
    await linkAll(home, [bank, other], isReversed);
    expect(await readPast(home)).toEqual([29_990, 30_000, 30_003.5]);
  });

  test('of a 401(k) that was rolled over to another house', async () => {
    const home = await begin();
    const bank = openBank('ins_1', [toSavings(55_000), toPension('401k-2222', 'Acme 401(k)', '401k', 50_000)]);
    await link(home, bank);
    await sync(home, 30 * DAY_MS);
    const other = openBank('ins_2', [toPension('ira-3333', 'Rollover IRA', 'ira', 50_000)]);
    if (isReversed) await link(home, other);
    closeAccount(bank, '401k-2222');
    await sync(home, DAY_MS);
    if (!isReversed) await link(home, other);
    await sync(home, DAY_MS);
    expect(await readPast(home)).toEqual([105_000]);
  });

  test('of loans that went to another servicer', async () => {
    const home = await begin();
    const owed = [9000, 3111.51, 2500];
    const servicer = openBank(
      'ins_1',
      owed.map((each, index) => toLoan(`old-${index}`, each)),
    );
    const bank = openBank('ins_3', [toSavings(20_000)]);
    await link(home, servicer);
    await link(home, bank);
    await sync(home, 30 * DAY_MS);
    const other = openBank('ins_2', owed.map((each, index) => toLoan(`new-${index}`, each)).reverse());
    if (isReversed) await link(home, other);
    for (const { balances } of servicer.accounts) balances.current = 0;
    await sync(home, DAY_MS);
    if (!isReversed) await link(home, other);
    await sync(home, DAY_MS);
    expect(await readPast(home)).toEqual([20_000 - sum(owed)]);
  });

  test('that paid for a house', async () => {
    const home = await begin();
    const bank = openBank('ins_1', [toSavings(30_000)]);
    tell(bank, { account_id: 'savings-1111', date: '2025-06-01', amount: -10, name: 'Interest' });
    await link(home, bank);
    await sync(home, 30 * DAY_MS);
    const mortgage = {
      account_id: 'mortgage-2222',
      origination_date: '2026-02-01',
      interest_rate: { percentage: 6, type: 'fixed' },
    } as MortgageLiability;
    const other = openBank('ins_2', [toAccount('mortgage-2222', 'Mortgage', ['loan', 'mortgage'], 350_000)], {
      liabilities: {
        credit: null,
        student: null,
        mortgage: [mortgage],
      },
    });
    const enterHouse = () =>
      home.graphql(
        'mutation ($input: CreateManualAccountMutationInput!) { createManualAccount(input: $input) { account { id } } }',
        { input: { name: 'House', type: 'real_estate', displayBalance: 350_000, heldSince: '2026-02-01' } },
      );
    if (!isReversed) await enterHouse();
    await link(home, other);
    if (isReversed) await enterHouse();
    expect(await readPast(home)).toEqual([29_990, 30_000]);
  });
});

test('money counts once also where its transfer is told of after the account that it filled', async () => {
  const home = await begin();
  const bank = openBank('ins_1', [toSavings(30_000)]);
  await link(home, bank);
  await link(home, openBank('ins_2', [toAccount('cd-2222', '12 Months', ['depository', 'cd'], 10_000)]));
  expect(await readPast(home)).toEqual([40_000]);
  tell(bank, { ...MOVED, account_id: 'savings-1111', date: '2026-01-10', amount: 10_000, name: 'Transfer' });
  bank.accounts[0]!.balances.current = 20_000;
  await sync(home);
  expect(await readPast(home)).toEqual([30_000]);
});

test('what lay at another house all the time counts on all earlier days, whenever it is linked', async () => {
  const home = await begin();
  const banks = [
    openBank('ins_1', [toSavings(20_000), toPension('401k-2222', 'Acme 401(k)', '401k', 50_000)]),
    openBank('ins_2', [toPension('ira-3333', 'IRA', 'ira', 48_000), toLoan('loan-4444', 9000)]),
    openBank('ins_3', [toPension('pension-5555', 'Old Pension', 'pension', 51_000)]),
  ];
  tell(banks[0]!, { ...MOVED, account_id: 'savings-1111', date: '2026-01-05', amount: 300, name: 'Transfer' });
  await linkAll(home, banks, false);
  expect(await readPast(home)).toEqual([160_300, 160_000]);
});

test('money that moves between investments of one house is there once on each day', async () => {
  const home = await begin();
  const bank = openBank('ins_1', [
    toPension('ira-1111', 'IRA', 'ira', 8000),
    toPension('401k-2222', 'Acme 401(k)', '401k', 50_000),
  ]);
  await link(home, bank);
  await sync(home, 2 * DAY_MS);
  closeAccount(bank, '401k-2222');
  bank.accounts[0]!.balances.current = 58_000;
  await sync(home, DAY_MS);
  expect(await readPast(home)).toEqual([58_000]);
});

test('a day keeps what was told of it where nothing was booked since', async () => {
  const home = await begin();
  const bank = openBank('ins_1', [toLoan('loan-1', 9000)]);
  await link(home, bank);
  await sync(home, 2 * DAY_MS);
  bank.accounts[0]!.balances.current = 8800;
  await sync(home, DAY_MS);
  expect(await readPast(home)).toEqual([-9000, -8800]);
});

test('what a member says of since when an account is held stays, and leaves what its transactions show', async () => {
  const home = await begin();
  const bank = openBank('ins_1', [toSavings(900), toPension('ira-2222', 'IRA', 'ira', 50_000)]);
  tell(bank, { account_id: 'savings-1111', date: '2026-01-05', amount: -100, name: 'Deposit' });
  await link(home, bank);
  const read = async () =>
    (await home.graphql<{ accounts: { id: string; heldSince: string | null }[] }>('{ accounts { id heldSince } }'))
      .accounts;
  expect((await read()).map(({ heldSince }) => heldSince)).toEqual([null, null]);
  await sync(home, 7 * DAY_MS);
  for (const { id } of await read()) {
    await home.graphql(
      'mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { account { id } } }',
      { input: { id, heldSince: '2026-01-15' } },
    );
  }
  await sync(home, DAY_MS);
  expect((await read()).map(({ heldSince }) => heldSince)).toEqual(['2026-01-15', '2026-01-15']);
  expect(await readPast(home)).toEqual([800, 900, 50_900]);
});

test('an account that took the place of another has always been there once that one is gone, or open again', async () => {
  const home = await begin();
  const create = async (input: object) => {
    const { created } = await home.graphql<{ created: { account: { id: string } } }>(
      'mutation ($input: CreateManualAccountMutationInput!) { created: createManualAccount(input: $input) { account { id } } }',
      { input: { name: 'IRA', type: 'brokerage', displayBalance: 50_000, heldSince: '1970-01-01', ...input } },
    );
    return created.account.id;
  };
  const oldId = await create({ heldSince: '2024-01-01' });
  const heirId = await create({ name: 'New IRA' });
  const update = (input: object) =>
    home.graphql('mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { account { id } } }', {
      input: { id: oldId, ...input },
    });
  const readHeir = async () => {
    const { account } = await home.graphql<{ account: { heldSince: string | null } }>(
      'query ($id: UUID!) { account(id: $id) { heldSince } }',
      { id: heirId },
    );
    return account.heldSince;
  };
  expect(await readHeir()).toBeNull();
  await update({ deactivatedAt: '2026-01-05' });
  expect(await readHeir()).toBe('2026-01-05');
  await home.graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id: oldId });
  expect(await readHeir()).toBeNull();
  await home.graphql('mutation ($id: ID!) { undeleteAccount(input: { id: $id }) { undeleted } }', { id: oldId });
  expect(await readHeir()).toBe('2026-01-05');
  await update({ deactivatedAt: null });
  expect(await readHeir()).toBeNull();
  await sync(home, DAY_MS);
  await update({ displayBalance: 0 });
  expect(await readHeir()).toBe('2026-01-11');
});

describe('money that moved into an investment before that was linked', () => {
  const BROKERAGE = 'brokerage-2222';

  const trade = (date: string, amount: number, name = 'Electronic funds transfer') =>
    ({
      ...{ investment_transaction_id: `${date} ${amount}`, account_id: BROKERAGE, date, name, amount: -amount },
      ...{ quantity: 0, price: 0, fees: 0, type: 'cash', subtype: amount > 0 ? 'deposit' : 'withdrawal' },
      iso_currency_code: 'USD',
    }) as unknown as InvestmentTransaction;

  /** A brokerage account of many years, and savings from which money went there, or to which it came. */
  function openHouses(moved: number, value: number) {
    const bank = openBank('ins_1', [toSavings(25_000)]);
    tell(bank, { account_id: 'savings-1111', date: '2025-06-01', amount: -10, name: 'Interest' });
    tell(bank, { ...MOVED, account_id: 'savings-1111', date: '2025-12-31', amount: moved, name: 'Transfer brokerage' });
    const trades = [trade('2025-08-01', 30, 'Dividend'), trade('2026-01-02', moved)];
    return [bank, openBank('ins_2', [toPension(BROKERAGE, 'Brokerage', 'brokerage', value)], { trades })] as const;
  }

  test.each([
    ['is there once', 15_000, 115_000, false, [139_990, 140_000]],
    ['is there once where the investment was linked first', 15_000, 115_000, true, [139_990, 140_000]],
    ['is there once where it came back', -15_000, 85_000, false, [109_990, 110_000]],
    ['leaves nothing below 0 where it has lost in value since', 15_000, 9000, false, [39_990, 40_000, 34_000]],
  ])('%s', async (_, moved, value, isReversed, past) => {
    const home = await begin();
    await linkAll(home, [...openHouses(moved, value)], isReversed);
    expect(await readPast(home)).toEqual(past);
  });

  test.each([
    // when it left savings, when it came into the investment, and how much
    ['went there', '2026-01-09', '2026-01-12', 15_000, 125_000],
    ['was there before it left', '2026-01-12', '2026-01-09', 15_000, 155_000],
    ['came back', '2026-01-12', '2026-01-09', -15_000, 125_000],
  ])('is there once where it %s while that was being linked', async (_, ofSavings, ofInvestment, moved, onItsWay) => {
    const home = await begin();
    const bank = openBank('ins_1', [toSavings(40_000)]);
    tell(bank, { account_id: 'savings-1111', date: '2025-06-01', amount: -10, name: 'Interest' });
    const trades = [trade('2025-08-01', 30, 'Dividend')];
    const house = openBank('ins_2', [toPension(BROKERAGE, 'Brokerage', 'brokerage', 100_000)], { trades });
    const book = (day: string) => {
      if (day === ofSavings) {
        tell(bank, { ...MOVED, account_id: 'savings-1111', date: day, amount: moved, name: 'Transfer brokerage' });
        bank.accounts[0]!.balances.current! -= moved;
      }
      if (day === ofInvestment) {
        trades.push(trade(day, moved));
        house.accounts[0]!.balances.current! += moved;
      }
    };
    book('2026-01-09');
    await link(home, bank);
    await link(home, house);
    await sync(home, 2 * DAY_MS);
    book('2026-01-12');
    await sync(home, DAY_MS);
    expect(await readPast(home)).toEqual([139_990, 140_000, onItsWay, 140_000]);
  });

  test('changes no earlier day where nobody knows where it was', async () => {
    const home = await begin();
    const [, house] = openHouses(15_000, 115_000);
    await link(home, house);
    expect(await readPast(home)).toEqual([115_000]);
  });

  test('leaves what a file has told of the days before', async () => {
    const home = await begin();
    const [bank, house] = openHouses(15_000, 115_000);
    const { accounts } = await link(home, house);
    const { id } = accounts[0]!;
    await saveBalances(home.scope, id, 'a file', { firstDay: toDayNumber('2025-12-01'), dailyCents: [101_000_00] });
    await link(home, bank);
    const readAccount = () =>
      home.graphql(
        'query ($id: UUID!) { account(id: $id) { told: displayBalance(date: "2025-12-01") displayBalance } }',
        {
          id,
        },
      );
    const told = { account: { told: 101_000, displayBalance: 115_000 } };
    expect(await readAccount()).toEqual(told);
    // What is left of it is the connection's from then on.
    const beforeDate = '2025-11-01';
    const expectedAffectedSnapshotsCount = await countOldSnapshots(home.scope, beforeDate);
    await deleteOldSnapshots(home.scope, { beforeDate, expectedAffectedSnapshotsCount });
    await home.scope.schedule(putRight, {});
    await server.runJobs();
    expect(await readAccount()).toEqual(told);
  });

  test('is there once also after an update from a release that took it for always there', async () => {
    const home = await begin();
    const [bank, house] = openHouses(15_000, 115_000);
    const { accounts } = await link(home, house);
    await link(home, bank);
    await rewriteBalances(home.scope, accounts[0]!.id, '2025-07-31', () => 115_000_00);
    expect(await readPast(home)).toEqual([154_990, 155_000, 140_000]);
    await home.scope.schedule(putRight, {});
    await server.runJobs();
    expect(await readPast(home)).toEqual([139_990, 140_000]);
  });
});
