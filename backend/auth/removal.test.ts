import { once } from 'node:events';
import { sql } from 'kysely';
import { WebSocket } from 'ws';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const REMOVE = `mutation ($userId: ID!) {
  deleteUserFromHousehold(input: { userId: $userId }) { deleted errors { message } }
}`;

const DELETE = `mutation ($householdId: String) {
  deleteHousehold(input: { householdId: $householdId }) { deleted errors { message } }
}`;

test('the owner removes a member, whose accounts and transactions stay and become shared', async () => {
  const home = await server.createHousehold();
  const robin = await joinHousehold(server, home, 'robin.reed@example.com');
  expect(await robin.graphql('{ me { financialProfile { relationshipToOwner } } }')).toEqual({
    me: { financialProfile: { relationshipToOwner: 'partner' } },
  });
  const account = { type: 'depository', subtype: 'checking', name: 'Wallet', ownerUserId: robin.id };
  const { createManualAccount } = await home.graphql(
    `mutation ($input: CreateManualAccountMutationInput!) { createManualAccount(input: $input) { account { id } } }`,
    {
      input: { ...account, includeInNetWorth: true, displayBalance: 10 },
    },
  );
  const { createTransaction } = await robin.graphql(
    `mutation ($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }`,
    { input: { accountId: createManualAccount?.account?.id, amount: -3, merchantName: 'Mill', date: '2026-01-05' } },
  );
  const id = createTransaction?.transaction?.id;
  const readReview = async () =>
    (await home.graphql('query ($id: UUID!) { getTransaction(id: $id) { reviewedAt } }', { id })).getTransaction;
  await robin.graphql(
    'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { errors { message } } }',
    { input: { id, reviewed: true } },
  );
  expect(await readReview()).toEqual({ reviewedAt: expect.any(String) });

  expect(await home.graphql(REMOVE, { userId: robin.id })).toMatchObject({
    deleteUserFromHousehold: { deleted: true },
  });
  expect((await robin.send('{ me { id } }')).status).toBe(401);
  expect(await home.graphql('{ myHousehold { users { id } } accounts { name ownedByUser { id } } }')).toEqual({
    myHousehold: { users: [{ id: home.user.id }] },
    accounts: [{ name: 'Wallet', ownedByUser: null }],
  });
  // Without a name, it would pass for a rule's.
  expect(await readReview()).toEqual({ reviewedAt: null });
  // The address can be invited again.
  await joinHousehold(server, home, 'robin.reed@example.com');
});

test('whoever leaves hands the household on, and the last member stays', async () => {
  const home = await server.createHousehold();
  const first = await joinHousehold(server, home, 'first.lane@example.com');
  const second = await joinHousehold(server, home, 'second.lane@example.com');

  expect(await first.graphql(REMOVE, { userId: second.id })).toMatchObject({
    deleteUserFromHousehold: { deleted: false, errors: { message: expect.stringContaining('admin') } },
  });
  expect(await home.graphql(REMOVE, { userId: home.user.id })).toMatchObject({
    deleteUserFromHousehold: { deleted: true },
  });
  expect(await first.graphql('{ me { householdRole } }')).toEqual({ me: { householdRole: 'owner' } });
  expect(server.lastMail('second.lane@example.com')?.subject).toMatch(/ is no longer in your household$/);
  await second.graphql(REMOVE, { userId: second.id });
  expect(await first.graphql(REMOVE, { userId: first.id })).toMatchObject({
    deleteUserFromHousehold: { deleted: false, errors: { message: expect.stringContaining('only member') } },
  });
});

test('each device of a member who is gone is told why', async () => {
  const home = await server.createHousehold();
  const readReason = async (token?: string | null) =>
    (await server.newDevice().rest('POST', '/auth/ended-session/', { token })).body.reason;
  const [leaver, removed, left] = [
    await joinHousehold(server, home, 'leaver@example.com'),
    await joinHousehold(server, home, 'removed@example.com'),
    await joinHousehold(server, home, 'left.behind@example.com'),
  ];
  await leaver.graphql(REMOVE, { userId: leaver.id });
  await home.graphql(REMOVE, { userId: removed.id });
  expect(await readReason(left.token)).toBeUndefined();
  await home.graphql(DELETE, { householdId: home.householdId });
  expect(await Promise.all([leaver, removed, left].map(({ token }) => readReason(token)))).toEqual([
    'left',
    'removed',
    'householdDeleted',
  ]);
});

test("another household's member answers like an unknown one", async () => {
  const [home, other] = [await server.createHousehold(), await server.createHousehold()];
  expect(await home.graphql(REMOVE, { userId: other.user.id })).toEqual(await home.graphql(REMOVE, { userId: '1' }));
  expect((await other.send('{ me { id } }')).status).toBe(200);
});

async function countRows(householdId: string) {
  const { database, householdTables } = server.services();
  const counts = await Promise.all(
    [...householdTables].map(async (table) => {
      const { rows } = await sql<{ count: number }>`
        select count(*) as count from ${sql.table(table)} where householdId = ${householdId}`.execute(database);
      return [table, rows[0]?.count ?? 0] as const;
    }),
  );
  return Object.fromEntries(counts.filter(([, count]) => count > 0));
}

test('only the owner deletes the household, with every row of it, and all of its members are signed out', async () => {
  const [home, other] = [await server.createHousehold({ sample: true }), await server.createHousehold()];
  const robin = await joinHousehold(server, home, 'robin.gone@example.com');
  const { householdId } = home;
  const othersRows = await countRows(other.householdId);
  for (const [client, id] of [
    [robin, householdId],
    [home, other.householdId],
    [home, undefined],
  ] as const) {
    expect(await client.graphql(DELETE, { householdId: id })).toEqual({
      deleteHousehold: { deleted: false, errors: { message: expect.any(String) } },
    });
  }
  expect(Object.keys(await countRows(householdId)).length).toBeGreaterThan(20);

  const { token } = (await robin.rest('GET', '/users/me/')).body;
  const socket = new WebSocket(`${server.url().replace('http', 'ws')}/subscriptions`, 'graphql-transport-ws');
  await once(socket, 'open');
  socket.send(JSON.stringify({ type: 'connection_init', payload: { token } }));
  await once(socket, 'message');
  const closed = once(socket, 'close');
  expect(await home.graphql(DELETE, { householdId })).toEqual({ deleteHousehold: { deleted: true, errors: null } });
  await closed;
  expect(await countRows(householdId)).toEqual({});
  expect(await countRows(other.householdId)).toEqual(othersRows);
  for (const client of [home, robin]) expect((await client.send('{ me { id } }')).status).toBe(401);
  const { email: username, password } = home;
  expect((await server.newDevice().rest('POST', '/auth/login/', { username, password })).status).toBe(400);
});
