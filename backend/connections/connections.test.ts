/*
 * Tests connections through the API of a test server: disabling and deleting them, restoring an
 * account, sending feedback, and reading ratings and notices. An extra feature listens for
 * connection events and writes them to a shared list, which is emptied before each test. The tests
 * on endings and on restoring read the household's state before and after the change and compare
 * the two.
 */
import { HOUR_MS } from '../frame/dates.ts';
import type { Feature } from '../frame/feature.ts';
import { INSTITUTIONS } from '../institutions/institutions.ts';
import { findTraces } from '../testing/findTraces.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';

const heard: string[] = [];
const listener: Feature = {
  name: 'listener',
  // The lookup throws if the credential's row is gone, so the deletion has to tell its listeners
  // before it removes the row.
  async onConnectionChanged({ db }, id, event) {
    const { institutionId } = await db
      .selectFrom('credential')
      .selectAll()
      .where('id', '=', id)
      .executeTakeFirstOrThrow();
    heard.push(`${institutionId} ${event}`);
  },
};
const server = setUpTestServer({ features: [listener] });

interface Credential {
  id: string;
  syncDisabledAt: string | null;
  syncDisabledReason: string | null;
  institution: { id: string };
}
interface Account {
  id: string;
  name: string;
  deletedAt: string | null;
  syncDisabled: boolean;
  canBeForceRefreshed: boolean;
  transactionsCount: number;
  credential: { id: string } | null;
}
interface State {
  credentials: Credential[];
  accounts: Account[];
  netWorth: { balance: number }[];
}

/**
 * Deleted and hidden accounts are asked for too, as a deletion has to take along deleted ones and
 * the restored account starts out as one.
 */
const STATE = `{
  credentials { id syncDisabledAt syncDisabledReason institution { id } }
  accounts(filters: { includeDeleted: true, includeHidden: true }) {
    id name deletedAt syncDisabled canBeForceRefreshed transactionsCount credential { id }
  }
  netWorth: aggregateSnapshots { balance }
}`;
/**
 * Both mutations name their answer `result`, so the tests can check either in the same shape.
 */
const DISABLE = `mutation ($id: ID!) {
  result: disableCredentialAndDeleteFromDataProvider(input: { credentialId: $id }) { errors { message } }
}`;
const DELETE =
  'mutation ($id: ID!) { result: deleteCredential(input: { credentialId: $id }) { deleted errors { message } } }';

const read = (home: TestHousehold) => home.graphql<State>(STATE);
const connectionAt = ({ credentials }: State, institutionId: string) =>
  credentials.find(({ institution }) => institution.id === institutionId);
/**
 * The first check keeps out accounts without a credential. Were it `account.credential?.id` alone,
 * an undefined credential would match every one of them, as undefined equals undefined.
 */
const accountsOf = ({ accounts }: State, credential: Credential | undefined) =>
  accounts.filter((account) => account.credential && account.credential.id === credential?.id);

// Empties the array in place, since the listener goes on writing to this same one.
beforeEach(() => heard.splice(0));

test('a disabled connection keeps its accounts and their worth, and no refresh touches them', async () => {
  const home = await server.createHousehold({ sample: true, transactions: 300 });
  const before = await read(home);
  const id = connectionAt(before, 'tidewell')?.id;
  expect(await home.graphql(DISABLE, { id })).toEqual({ result: { errors: null } });
  expect(heard).toEqual(['tidewell disabled']);

  // The refresh is asked for once the connection is disabled, and an hour goes by before the state
  // is read again. Transactions fetched for these accounts in the meantime would raise the counts
  // compared below.
  await home.graphql('mutation { forceRefreshAllAccounts { success } }');
  home.advanceClock(HOUR_MS);
  const after = await read(home);
  const connection = connectionAt(after, 'tidewell');
  expect(connection).toMatchObject({ syncDisabledAt: expect.any(String), syncDisabledReason: 'user_disabled' });
  // Counts from before the disabling, by account id, so that each account is compared with its own
  // past.
  const counts = new Map(before.accounts.map((account) => [account.id, account.transactionsCount]));
  for (const account of accountsOf(after, connection)) {
    expect(account).toMatchObject({
      syncDisabled: true,
      canBeForceRefreshed: false,
      transactionsCount: counts.get(account.id),
    });
  }
  const { id: accountId } = accountsOf(after, connection)[0] ?? {};
  // The catch turns the refusal into text. Had the refresh succeeded, toMatch would get an object
  // and fail.
  expect(
    await home
      .graphql('mutation ($accountId: ID!) { forceRefreshAccount(input: { accountId: $accountId }) { success } }', {
        accountId,
      })
      .catch(String),
  ).toMatch("This account can't be refreshed.");
});

test('a deleted connection takes along its accounts with all they hold, and nothing else', async () => {
  const home = await server.createHousehold({ sample: true, transactions: 300 });
  // A second household, whose member tries to delete a connection that belongs to the first.
  const stranger = await server.createHousehold({ sample: true, transactions: 5 });
  const before = await read(home);
  const id = connectionAt(before, 'tidewell')?.id;
  const doomed = accountsOf(before, connectionAt(before, 'tidewell'));
  expect(doomed.map(({ name }) => name)).toEqual(['Joint Checking', 'Everyday Rewards Card', 'Holiday Savings']);

  const listRows = () => home.scope.db.selectFrom('transaction').select(['id', 'accountId']).orderBy('id').execute();
  const rowsBefore = await listRows();
  const doomedIds = doomed.map((account) => account.id);
  // Splits the transactions by account: these rows have to remain exactly as they are, while the
  // ids of the others join the doomed accounts in the search for traces.
  const keptRows = rowsBefore.filter(({ accountId }) => !doomedIds.includes(accountId));
  const ids = [...doomedIds, ...rowsBefore.filter((row) => !keptRows.includes(row)).map((row) => row.id)];
  // Shows that the search does find these ids in other tables while the accounts exist. Without
  // this, the empty result after the deletion would prove nothing.
  expect(await findTraces(server, ids)).toEqual(expect.arrayContaining(['notification', 'transactionTotal']));

  // Has to come before the owner's own deletion: afterwards a refusal would only show that the
  // connection is gone.
  expect(await stranger.graphql(DELETE, { id })).toMatchObject({ result: { errors: { message: expect.any(String) } } });
  expect(await home.graphql(DELETE, { id })).toEqual({ result: { deleted: true, errors: null } });
  // One event in all, so the stranger's refused attempt told the listeners nothing.
  expect(heard).toEqual(['tidewell deleted']);

  const after = await read(home);
  expect(after.credentials).toEqual(before.credentials.filter((credential) => credential.id !== id));
  const kept = before.accounts.filter((account) => !doomed.includes(account));
  expect(after.accounts.map(({ name }) => name)).toEqual(kept.map(({ name }) => name));
  expect(await listRows()).toEqual(keptRows);
  expect(await findTraces(server, ids)).toEqual([]);

  // A second deletion finds no credential and is refused rather than reported as done.
  expect(await home.graphql(DELETE, { id })).toMatchObject({ result: { errors: { message: expect.any(String) } } });
});

test('a deleted account of the sample can be restored, and then counts again', async () => {
  const home = await server.createHousehold({ sample: true, transactions: 5 });
  const before = await read(home);
  const deleted = before.accounts.find(({ deletedAt }) => deletedAt);
  await home.graphql('mutation ($id: ID!) { undeleteAccount(input: { id: $id }) { undeleted } }', { id: deleted?.id });
  const after = await read(home);
  expect(after.accounts.find(({ id }) => id === deleted?.id)).toMatchObject({
    deletedAt: null,
    canBeForceRefreshed: true,
  });
  // The last snapshot is the latest net worth, and the restored account adds its 1,320 to it. The
  // comparison leaves room for rounding in the sum.
  expect((after.netWorth.at(-1)?.balance ?? 0) - (before.netWorth.at(-1)?.balance ?? 0)).toBeCloseTo(1_320);
});

test('feedback and requests reach whoever runs the server and are kept through a restart, and what cannot be read is refused', async () => {
  const home = await server.createHousehold({ sample: true, transactions: 5 });
  const answers = JSON.stringify({ rating: 'positive' });
  const accountId = (await read(home)).accounts[0]?.id;
  const input = { formName: 'account_details', formVersion: 'v1', accountId, answers, metadata: '{}' };
  const { createFeedbackEvent: sent } = await home.graphql<{
    createFeedbackEvent: { feedbackEvent: { id: string } };
  }>('Web_CreateFeedbackEvent', { input });
  expect(sent).toMatchObject({ feedbackEvent: { userId: home.user.id, answers }, errors: null });
  // The spread comes first, so the unreadable answers replace the good ones. They are refused
  // before the insert, which is why this attempt leaves no row to be found after the restart.
  expect(await home.graphql('Web_CreateFeedbackEvent', { input: { ...input, answers: 'no JSON' } })).toMatchObject({
    createFeedbackEvent: { feedbackEvent: null, errors: { message: expect.any(String) } },
  });
  // The empty description gives no line of its own in the message.
  const request = { institutionName: 'Dunmore Bank', website: 'dunmore.example', description: '' };
  expect(await home.graphql('Common_RequestInstitution', { input: request })).toEqual({
    requestInstitution: { success: true },
  });
  const lastMessage = () => server.lastMail('support@localhost')?.text;
  expect(lastMessage()).toMatch(/^Please connect Dunmore Bank.\ndunmore.example\n/);
  // A negative rating is what sends a message; the positive one above was stored without any.
  const trouble = { rating: 'negative', issues: ['missingTransactions'], comment: 'Since May' };
  await home.graphql('Web_CreateFeedbackEvent', { input: { ...input, answers: JSON.stringify(trouble) } });
  expect(lastMessage()).toMatch(/^Trouble with .+\nMissing transactions\nSince May\n/);

  await server.restart();
  const { database } = server.services();
  // The arrays have to agree in length, so exactly two events were kept: the positive and the
  // negative one. Sorting by id puts the positive one first only as long as later ids sort after
  // earlier ones.
  expect(await database.selectFrom('feedbackEvent').select(['id', 'accountId']).orderBy('id').execute()).toMatchObject([
    { id: sent.feedbackEvent.id, accountId },
    { accountId },
  ]);
  // Two tickets as well: the request, which names an institution, and the trouble, which has none
  // to name.
  expect(await database.selectFrom('supportTicket').selectAll().orderBy('createdAt').execute()).toMatchObject([
    { institutionName: 'Dunmore Bank', householdId: home.householdId },
    { institutionName: null },
  ]);
});

test('the status service rates every provider of every institution, and says so when it knows none', async () => {
  // A new device that belongs to no household is enough, as the route is public.
  const { rest } = server.newDevice();
  const values = new Set<number>();
  for (const { id, dataProviders } of INSTITUTIONS) {
    const { body } = await rest<{
      data: { data_provider_metrics: { data_provider: string; metrics: Record<string, { pill_value: number }> }[] };
    }>('GET', `/api/v1/institutions/${id}`);
    const items = body.data.data_provider_metrics;
    expect(items.map((item) => item.data_provider)).toEqual(dataProviders.map((provider) => provider.toLowerCase()));
    // Gathers the ratings of all institutions in one set, so the check below demands that each
    // value from 0 to 4 occurs somewhere and no other does. The default sort compares text, which
    // is right for single digits.
    for (const item of items) for (const { pill_value } of Object.values(item.metrics)) values.add(pill_value);
  }
  expect([...values].toSorted()).toEqual([0, 1, 2, 3, 4]);
  expect((await rest('GET', '/api/v1/institutions/123')).status).toBe(404);
});

test('notices come in all severities, and each concerns a known institution', async () => {
  const home = await server.createHousehold();
  const { activeInstitutionNotices: notices } = await home.graphql<{
    activeInstitutionNotices: { severity: string; institutionId: string; publicMessage: string }[];
  }>('Common_AllActiveInstitutionNotices');
  // Comparing sets asks for each severity at least once and for no unknown one, however many
  // notices there are.
  expect(new Set(notices.map(({ severity }) => severity))).toEqual(new Set(['info', 'minor', 'major', 'critical']));
  for (const { institutionId, publicMessage } of notices) {
    expect([INSTITUTIONS.some(({ id }) => id === institutionId), Boolean(publicMessage)]).toEqual([true, true]);
  }
});
