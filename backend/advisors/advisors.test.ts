/*
 * Tests advisor access from end to end: grants are made and revoked through GraphQL, and the page
 * is fetched over HTTP by the link from the advisor's mail. The first test follows one household
 * through a replaced, a revoked and an expired grant, so its steps depend on their order. The
 * second checks who may grant and revoke, and to whom.
 */
import { DAY_MS } from '../frame/dates.ts';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const GRANT = `mutation ($email: String!) {
  createHouseholdAccessGrant(input: { email: $email }) { accessGrant { id toEmail } errors { code message } }
}`;
const REVOKE = 'mutation ($id: ID!) { revokeHouseholdAccessGrant(input: { id: $id }) { deleted errors { message } } }';
const ADVISOR = 'advisor@example.com';

test('an advisor reads one page, until the access is revoked or has run out', async () => {
  const home = await server.createHousehold({ sample: true, transactions: 20 });
  // The link is taken from the last mail to the advisor, so it must be read before another grant
  // sends a new one.
  const grant = async () => {
    const { createHouseholdAccessGrant: payload } = await home.graphql(GRANT, { email: ADVISOR });
    return { id: payload?.accessGrant?.id, link: server.lastMail(ADVISOR)?.link ?? '' };
  };
  const read = async (link: string) => (await fetch(link)).status;

  const older = await grant();
  const { id, link } = await grant();
  // A second grant to the same address ends the first, so only the newer link opens.
  expect([await read(older.link), await read(link)]).toEqual([410, 200]);
  const { db, today } = home.scope;
  // Hides the home from the list, so the totals below agree only if the page still counts such
  // accounts in net worth.
  await db.updateTable('account').set({ hideFromList: true }).where('type', '=', 'real_estate').execute();
  const { aggregateSnapshots } = await home.graphql<{ aggregateSnapshots: { balance: number }[] }>(
    'query ($today: Date) { aggregateSnapshots(filters: { startDate: $today }) { balance } }',
    { today: today() },
  );
  const netWorth = aggregateSnapshots.at(-1)?.balance.toLocaleString('en-US', { style: 'currency', currency: 'USD' });
  const text = await (await fetch(link)).text();
  expect(text).toContain('Latest transactions');
  expect(text).toContain('The Morgans');
  expect(text).toContain(`<p class="total">${netWorth}</p>`);
  // The last part of the link is the token, which must not be found on disk in plain form.
  expect(server.readDisk()).not.toContain(link.split('/').at(-1));

  await home.graphql(REVOKE, { id });
  expect(await read(link)).toBe(410);

  const last = await grant();
  // Moves the household's clock past the end of the grant, without revoking it.
  home.advanceClock(31 * DAY_MS);
  expect(await read(last.link)).toBe(410);
  // An expired grant also disappears from the owner's list.
  expect(await home.graphql('{ householdAccessGrants { id } }')).toEqual({ householdAccessGrants: [] });
});

test('only the owner grants and revokes, and only to an advisor of the programme', async () => {
  const home = await server.createHousehold();
  const robin = await joinHousehold(server, home, 'robin.hill@example.com');
  const refused = { errors: { message: expect.stringContaining('admin') } };
  expect(await robin.graphql(GRANT, { email: ADVISOR })).toMatchObject({ createHouseholdAccessGrant: refused });
  // An address that is no advisor's is answered with an error code in the payload and no grant.
  expect(await home.graphql(GRANT, { email: 'friend@example.com' })).toMatchObject({
    createHouseholdAccessGrant: { accessGrant: null, errors: { code: 'SPONSOR_NOT_FOUND' } },
  });
  // The owner makes a real grant first, so that Robin's attempt to revoke is refused for an id
  // that exists.
  const { createHouseholdAccessGrant: payload } = await home.graphql(GRANT, { email: ADVISOR });
  expect(await robin.graphql(REVOKE, { id: payload?.accessGrant?.id })).toMatchObject({
    revokeHouseholdAccessGrant: refused,
  });
});
