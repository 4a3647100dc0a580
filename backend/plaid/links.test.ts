import { MINUTE_MS } from '../frame/dates.ts';
import { createBank, INSTITUTION, setUpPlaid } from '../testing/plaidHome.ts';
import { renew, type ScriptedPlaid } from '../testing/scriptedPlaid.ts';
import { openPlaid } from '../testing/visitBank.ts';

const { server, visit, link, sync, startedPlaid } = setUpPlaid();
let plaid: ScriptedPlaid;
beforeAll(() => void (plaid = startedPlaid()));

test('a bank of which Plaid has a new record is known again before its accounts are doubled', async () => {
  const home = await server.createHousehold();
  const { credentialId } = await link(home, createBank());
  const listAt = (plaidInstitutionId: string) =>
    home.graphql('query ($id: String) { credentials(filters: { plaidInstitutionId: $id }) { id } }', {
      id: plaidInstitutionId,
    });
  expect(await listAt('ins_200002')).toEqual({ credentials: [{ id: credentialId }] });

  // Whoever closes the app after Plaid's page can't be asked.
  await visit(home, createBank({ institutionId: 'ins_200003' }));
  await sync(home, 11 * MINUTE_MS);
  expect(await home.graphql('{ credentials { id } }')).toEqual({ credentials: [{ id: credentialId }] });

  // Its accounts go on with a new connection, once this one can't be used any more.
  plaid.fail('/accounts/get', { status: 400, code: 'INVALID_ACCESS_TOKEN' });
  await sync(home);
  expect(await listAt('ins_200002')).toEqual({ credentials: [] });
});

test('a bank that is linked anew as soon as its connection has ended goes on with its accounts', async () => {
  const home = await server.createHousehold();
  const item = createBank();
  await link(home, item);
  item.error = 'USER_PERMISSION_REVOKED';
  await openPlaid(home, { plaidInstitutionId: INSTITUTION });
  await server.runJobs();
  await link(home, renew(item));
  expect((await home.graphql<{ accounts: object[] }>('{ accounts { id } }')).accounts).toHaveLength(2);
});

test('an account isn’t restored beside the one that has come in its place, whatever record of the bank that has', async () => {
  const home = await server.createHousehold({ now: '2026-03-10T12:00:00Z' });
  const item = createBank();
  const { accounts } = await link(home, item);
  const { id } = accounts[1]!;
  await home.graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id });
  item.error = 'USER_PERMISSION_REVOKED';
  await sync(home);
  await link(home, renew(item, { institutionId: 'ins_200002' }));
  const restored = await home.graphql(
    'mutation ($id: ID!) { undeleteAccount(input: { id: $id }) { errors { message } } }',
    { id },
  );
  expect(restored.undeleteAccount?.errors?.message).toMatch('has been connected again');
});

test('with a return address that Plaid doesn’t know, banks are linked without one', async () => {
  const home = await server.createHousehold();
  const redirectUri = 'https://money.example.com/links/plaid-link';
  plaid.fail('/link/token/create', { status: 400, code: 'INVALID_FIELD', when: ({ redirect_uri }) => !!redirect_uri });
  const { linkToken } = await openPlaid(home, { plaidInstitutionId: INSTITUTION, redirectUri });
  expect(plaid.requestOf(linkToken ?? '')).toMatchObject({ products: ['transactions'] });
});

test.each([
  // what is wanted, what the institution has, what a login must have
  [undefined, ['liabilities', 'transactions', 'investments'], 'transactions'],
  [undefined, ['investments'], 'investments'],
  ['investments', ['transactions', 'investments', 'liabilities'], 'investments'],
  ['investments', ['transactions', 'liabilities'], 'liabilities'],
  ['investments', undefined, 'investments'],
  ['loans', ['transactions', 'investments', 'liabilities'], 'liabilities'],
])('for %s at an institution with %j, a login must have %s', async (linkCustomizationName, products, needed) => {
  const home = await server.createHousehold();
  await server.services().database.deleteFrom('plaidInstitution').execute();
  if (products) {
    const told = { id: INSTITUTION, name: 'Maple & Sons Bank', products: JSON.stringify(products) };
    await server.services().database.insertInto('plaidInstitution').values(told).execute();
  }
  const ask = async () => {
    const { linkToken } = await openPlaid(home, { plaidInstitutionId: INSTITUTION, linkCustomizationName });
    return plaid.requestOf(linkToken ?? '');
  };
  const others = ['investments', 'liabilities', 'transactions'].filter((product) => product !== needed);
  const request = await ask();
  expect(request?.products).toEqual([needed]);
  expect((request?.required_if_supported_products as string[]).toSorted()).toEqual(others);

  // The household's keys are for this one alone.
  const when = (body: object) => 'required_if_supported_products' in body;
  plaid.fail('/link/token/create', { status: 400, code: 'INVALID_PRODUCT', when });
  const alone = await ask();
  expect(alone).toMatchObject({ products: [needed] });
  expect('transactions' in alone!).toBe(needed === 'transactions');
});

test('a page that nobody went through is over after half an hour', async () => {
  const home = await server.createHousehold({ now: '2026-03-10T12:00:00Z' });
  const { linkToken } = await openPlaid(home);
  const look = () =>
    home.graphql('query ($linkToken: String!) { plaidHostedLink(linkToken: $linkToken) { isOver } }', { linkToken });
  home.advanceClock(29 * MINUTE_MS);
  expect(await look()).toEqual({ plaidHostedLink: { isOver: false } });
  home.advanceClock(2 * MINUTE_MS);
  expect(await look()).toEqual({ plaidHostedLink: { isOver: true } });
});
