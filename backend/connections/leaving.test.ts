/*
 * Tests what becomes of a member's bank logins once that member is gone from the household: their
 * accounts stay but get nothing new, and those who remain are told. The first test runs the
 * removal through the API, once by the member and once by the owner. The second sets up a login
 * whose user no longer exists and has the server's start and its jobs deal with it.
 */
import { sql } from 'kysely';
import { DAY_MS } from '../frame/dates.ts';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { linkBank } from '../testing/visitBank.ts';

const server = setUpTestServer();

const REMOVE = 'mutation ($userId: ID!) { deleteUserFromHousehold(input: { userId: $userId }) { deleted } }';

test.each(['who leaves', 'whom the owner removes'])(
  'nothing new comes from the banks of a member %s, and the others are told',
  async (way) => {
    const home = await server.createHousehold();
    // Both runs share one server, so the length of the title, 10 or 22, keeps their addresses
    // apart.
    const robin = await joinHousehold(server, home, `robin.${way.length}@example.com`);
    // Kim neither leaves nor removes anybody, and so stands for the others who have to be told.
    const kim = `kim.${way.length}@example.com`;
    await joinHousehold(server, home, kim);
    await linkBank(home, ['creditCard'], 'lumora');
    await linkBank(robin, ['checking', 'savings'], 'tidewell');
    const listTransactions = async () => {
      const rows = home.scope.db.selectFrom('transaction').innerJoin('account', 'account.id', 'accountId');
      const dates = await rows.select(['account.name', 'date']).orderBy('date').execute();
      return Object.groupBy(dates, ({ name }) => name);
    };
    const before = await listTransactions();

    // Robin is removed either way; what differs is whose session asks for it.
    await (way === 'who leaves' ? robin : home).graphql(REMOVE, { userId: robin.id });
    // Two weeks, a refresh and one more day give the banks time to bring new transactions, so that
    // their absence from Robin's accounts means something.
    home.advanceClock(14 * DAY_MS);
    await home.graphql('mutation { forceRefreshAllAccounts { success } }');
    home.advanceClock(DAY_MS);
    const { accounts } = await home.graphql<{ accounts: { name: string; syncDisabled: boolean }[] }>(
      '{ accounts { name syncDisabled } }',
    );
    expect(accounts).toEqual([
      { name: 'Lumora Credit Card', syncDisabled: false },
      { name: 'Tidewell Checking', syncDisabled: true },
      { name: 'Tidewell Savings', syncDisabled: true },
    ]);
    const { 'Lumora Credit Card': own, ...robins } = await listTransactions();
    // Shows that new transactions did arrive for the login that goes on.
    expect(own?.length).toBeGreaterThan(before['Lumora Credit Card']!.length);
    // With the old Lumora list put back in, the whole has to equal the earlier state: Robin's
    // accounts have neither gained nor lost a transaction.
    expect({ ...robins, 'Lumora Credit Card': before['Lumora Credit Card'] }).toEqual(before);
    // The pattern ends after the two Tidewell accounts, so the mail may not list the Lumora card.
    expect(server.lastMail(kim)?.text).toMatch(/are no longer updated, .*:\nTidewell Checking\nTidewell Savings$/);
  },
);

test('the first start ends the logins of those who left before, and says so once', async () => {
  const home = await server.createHousehold();
  const robin = await joinHousehold(server, home, 'robin.before@example.com');
  await linkBank(robin, ['checking', 'savings'], 'tidewell');
  await linkBank(home, ['creditCard'], 'lumora');
  // Deletes the row directly, past the mutation, so that nothing ends Robin's login at this point.
  await home.scope.db.deleteFrom('user').where('id', '=', robin.id).execute();
  for (let start = 0; start < 2; start++) {
    // With its record gone, the migration counts as not yet run, and the restart runs it again.
    // The second round thus shows that a repeat tells nobody twice.
    await sql`delete from migration where name = 'formerLogins'`.execute(server.services().database);
    await server.restart();
    await server.runJobs();
  }
  const { database } = server.services();
  const connections = database.selectFrom('credential').where('householdId', '=', home.householdId);
  expect(await connections.select(['institutionId']).where('syncDisabledAt', 'is not', null).execute()).toEqual([
    { institutionId: 'tidewell' },
  ]);
  const told = await server
    .services()
    .database.selectFrom('notification')
    .select(['userId', 'title', 'body'])
    .where('type', '=', 'AccountSyncIssues')
    .execute();
  // The list is compared as a whole: one notification, for the one member who is left, that covers
  // both accounts.
  expect(told).toEqual([
    {
      userId: home.user.id,
      title: '2 accounts are no longer updated',
      body: expect.stringMatching(
        /^Tidewell Checking and Tidewell Savings came with the login of somebody who has left/,
      ),
    },
  ]);
});
