/*
 * Checks what a forced refresh does to the accounts of a sample household: the stages it passes,
 * what it brings in, how often it may be asked for, and how errors and deletions on the way are
 * dealt with. Each test makes its own household, asks for a refresh, moves the test clock and
 * reads the whole state again. No job is run by hand in between, so moving the clock and reading
 * is all it takes to see progress.
 */
import { DAY_MS, HOUR_MS } from '../frame/dates.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';

interface Account {
  id: string;
  name: string;
  isManual: boolean;
  currentBalance: number;
  transactionsCount: number;
  isSyncing: boolean;
  connectionStatus: object | null;
}

interface State {
  hasAccountsSyncing: boolean;
  accounts: Account[];
  /**
   * Belongs to a refresh of all accounts; refreshing a single one leaves it null.
   */
  operation: {
    state: string;
    completedAccountCount: number;
    totalAccountCount: number;
    accounts: { accountId: string; state: string; newTransactionCount: number; errorMessage: string | null }[];
  } | null;
}

const STATE = `{
  hasAccountsSyncing
  accounts {
    id name isManual currentBalance transactionsCount isSyncing: hasSyncOrRecentRefreshRequest connectionStatus { copyTitle }
  }
  operation: latestForceRefreshOperation {
    state completedAccountCount totalAccountCount accounts { accountId state newTransactionCount errorMessage }
  }
}`;
const REFRESH_ALL = 'mutation { forceRefreshAllAccounts { forceRefreshOperationId errors { code } } }';
/**
 * Must outlast a whole refresh on the test clock, since the tests that wait this long expect it to
 * have ended.
 */
const UNTIL_DONE_MS = 16_000;

const server = setUpTestServer();

async function setUp() {
  const home = await server.createHousehold({ sample: true, transactions: 200 });
  const before = await home.graphql<State>(STATE);
  // Gives undefined for a name that the sample lacks.
  const idOf = (name: string) => before.accounts.find((account) => account.name === name)?.id;
  return { home, before, idOf };
}

/**
 * A refusal comes back inside the result, as success false with a code, whereas the refresh of all
 * is refused with a top-level error.
 */
async function refreshOne(home: TestHousehold, accountId: string | undefined) {
  const { result } = await home.graphql(
    'mutation ($accountId: ID!) { result: forceRefreshAccount(input: { accountId: $accountId }) { success errors { code } } }',
    { accountId },
  );
  return result;
}

function readAfter(home: TestHousehold, ms: number) {
  home.advanceClock(ms);
  return home.graphql<State>(STATE);
}

test('an account walks through its stages, and is syncing until the last', async () => {
  const { home } = await setUp();
  await home.graphql(REFRESH_ALL);

  // A set keeps the order in which its values were first added, so the comparison at the end
  // checks the order of the stages too.
  const stages = new Set<string | undefined>();
  // Steps of 500 ms have to be shorter than any stage, or one could pass unseen between two reads.
  for (let elapsed = 0; elapsed <= UNTIL_DONE_MS; elapsed += 500) {
    const { operation, accounts, hasAccountsSyncing } = await readAfter(home, 500);
    const progress = operation?.accounts.at(-1);
    stages.add(progress?.state);
    // The last account in the operation is the one followed; it has to read as syncing in every
    // stage but completed, even while it waits.
    expect(accounts.find(({ id }) => id === progress?.accountId)?.isSyncing).toBe(progress?.state !== 'completed');
    expect(hasAccountsSyncing).toBe(operation?.state === 'in_progress');
  }
  expect([...stages]).toEqual(['waiting', 'requesting_data', 'connecting', 'downloading', 'completed']);
});

/** The banks of the sample's loans and pensions tell of balances alone. */
const ITEMIZED = /Checking|Card|Rainy Day|Brokerage/;

test('synced accounts gain transactions and move, once; one ends in an error and manual ones stay', async () => {
  const { home, before } = await setUp();
  // One of them splits what arrives, which would count twice.
  await home.scope.db.deleteFrom('rule').execute();
  home.advanceClock(31 * DAY_MS);
  await home.graphql(REFRESH_ALL);
  const after = await readAfter(home, UNTIL_DONE_MS);

  // Car Loan is among the ten completed although it ends in an error: completed means done with,
  // not successful.
  expect(after.operation).toMatchObject({ state: 'completed', completedAccountCount: 10, totalAccountCount: 10 });
  for (const [index, account] of after.accounts.entries()) {
    // Accounts are paired by position, so both reads must list them in the same order.
    const earlier = before.accounts[index];
    const progress = after.operation?.accounts.find(({ accountId }) => accountId === account.id);
    const fails = account.name === 'Car Loan';
    // Nothing comes through the one connection that was given up.
    const moves = !account.isManual && !fails && account.name !== 'Old Savings';
    // The name stands on both sides so that a mismatch tells which account it is. The growth of
    // the account's own count must equal what the operation reports, and an account that isn't
    // part of the operation must have gained 0.
    expect({
      name: account.name,
      gained: account.transactionsCount - (earlier?.transactionsCount ?? 0),
      hasGained: Boolean(progress?.newTransactionCount),
      hasMoved: account.currentBalance !== earlier?.currentBalance,
      errors: [Boolean(progress?.errorMessage), Boolean(account.connectionStatus)],
    }).toEqual({
      name: account.name,
      gained: progress?.newTransactionCount ?? 0,
      hasGained: moves && ITEMIZED.test(account.name),
      hasMoved: moves,
      errors: [fails, fails],
    });
  }
  // Reading once more, a second later, must not bring in the same news again.
  expect(await readAfter(home, 1_000)).toEqual(after);
});

test('a lost connection stays lost, however often it is tried, until it is repaired', async () => {
  const { home, idOf } = await setUp();
  const id = idOf('Car Loan');
  const readLoan = async () => (await readAfter(home, UNTIL_DONE_MS)).accounts.find((account) => account.id === id);
  await home.graphql(REFRESH_ALL);
  expect((await readLoan())?.connectionStatus).not.toBeNull();

  // Success means only that the refresh was started; the connection is still lost once it has run.
  expect(await refreshOne(home, id)).toEqual({ success: true, errors: null });
  expect((await readLoan())?.connectionStatus).not.toBeNull();

  await home.scope.db.updateTable('credential').set({ updateRequired: false }).execute();
  home.advanceClock(31 * DAY_MS);
  // Read after the month has passed, so that a change during those days can't be taken for what
  // the next refresh brings.
  const { currentBalance = 0 } = (await readLoan()) ?? {};
  expect(await refreshOne(home, id)).toEqual({ success: true, errors: null });
  const repaired = await readLoan();
  expect(repaired?.connectionStatus).toBeNull();
  expect(repaired?.currentBalance).toBeGreaterThan(currentBalance);
});

test('all accounts can be refreshed once an hour', async () => {
  const { home } = await setUp();
  await home.graphql(REFRESH_ALL);
  home.advanceClock(HOUR_MS - 60_000);
  expect((await home.send(REFRESH_ALL)).errors).toMatchObject([{ extensions: { code: 'TOO_MANY_REQUESTS' } }]);
  // Brings the clock to a full hour after the first refresh, and shows that the refused attempt
  // started nothing.
  expect((await readAfter(home, 60_000)).hasAccountsSyncing).toBe(false);

  await home.graphql(REFRESH_ALL);
  expect((await readAfter(home, 0)).hasAccountsSyncing).toBe(true);
});

test('one account is refreshed alone, once an hour, and then skipped among all', async () => {
  const { home, idOf } = await setUp();
  const id = idOf('Joint Checking');
  expect(await refreshOne(home, idOf('Wallet'))).toMatchObject({ success: false });
  expect(await refreshOne(home, id)).toEqual({ success: true, errors: null });

  const { accounts, operation } = await readAfter(home, 0);
  // toMatchObject wants arrays of equal length, so this also proves that no other account is
  // syncing.
  expect(accounts.filter(({ isSyncing }) => isSyncing)).toMatchObject([{ id }]);
  expect(operation).toBeNull();
  expect(await refreshOne(home, id)).toEqual({ success: false, errors: { code: 'TOO_MANY_REQUESTS' } });

  // The hour that one account has to wait doesn't hold up the refresh of all, which passes over
  // that account and takes the others.
  await home.graphql(REFRESH_ALL);
  const skipped = (await readAfter(home, UNTIL_DONE_MS)).operation?.accounts.filter(({ state }) => state === 'skipped');
  expect(skipped).toMatchObject([{ accountId: id }]);
});

test('an account that is deleted on the way gains nothing and holds nothing up', async () => {
  const { home, idOf } = await setUp();
  const id = idOf('Joint Checking');
  await home.graphql(REFRESH_ALL);
  // The clock hasn't moved since the request, so the account goes while its refresh is still under
  // way.
  await home.graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id });
  const { operation } = await readAfter(home, UNTIL_DONE_MS);

  expect(operation?.state).toBe('completed');
  // The deleted account keeps its place in the operation, as skipped, so the operation can still
  // be completed.
  expect(operation?.accounts[0]).toMatchObject({ accountId: id, state: 'skipped', newTransactionCount: 0 });
});
