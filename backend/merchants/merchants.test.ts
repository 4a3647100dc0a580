import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const MERCHANTS = `query ($inUse: Boolean) { merchantCount merchants(includeMerchantsWithoutTransactions: $inUse, orderBy: name) {
  id name transactionCount ruleCount canBeDeleted } }`;

interface Merchant {
  id: string;
  name: string;
}

/** The merchants of a home whose history was cleared, in the order of their names. */
async function startHome() {
  const home = await createLedger(server);
  await home.scope.db.deleteFrom('recurringStream').execute();
  await home.scope.db.deleteFrom('merchant').execute();
  const list = async (inUse?: boolean) =>
    (await home.graphql<{ merchants: Merchant[] }>(MERCHANTS, { inUse })).merchants;
  return {
    ...home,
    merchants: list,
    idOf: async (name: string) => (await list()).find((one) => one.name === name)?.id,
  };
}

const rename = (home: Ledger, merchantId: string | undefined, name: string) =>
  home.mutate('Common_UpdateMerchant', { input: { merchantId, name } });

test('a merchant is renamed everywhere, but never to the name of another', async () => {
  const home = await startHome();
  await home.add('Corner Shop', -1);
  await home.add('Bakery', -2);
  const id = await home.idOf('Corner Shop');
  expect(await rename(home, id, ' bakery ')).toMatchObject({ errors: { fieldErrors: [{ field: 'name' }] } });
  expect(await rename(home, id, ' ')).toMatchObject({ errors: { fieldErrors: [{ field: 'name' }] } });
  expect(await rename(home, id, 'CORNER shop & Deli')).toMatchObject({ errors: null });
  expect((await home.list()).map(({ merchant }) => merchant.name).sort()).toEqual(['Bakery', 'CORNER shop & Deli']);
});

test('a merchant goes once another has taken over what is tied to it', async () => {
  const home = await startHome();
  await home.add('Corner Shop', -1);
  await home.add('Bakery', -2);
  const [bakery, shop] = [await home.idOf('Bakery'), await home.idOf('Corner Shop')];

  for (const moveToId of [undefined, shop]) {
    const { errors } = await home.send('Common_DeleteMerchant', { merchantId: shop, moveToId });
    expect(errors).toMatchObject([{ message: 'Please choose another merchant to take over.' }]);
  }
  await home.mutate('Common_DeleteMerchant', { merchantId: shop, moveToId: bakery });
  expect(await home.merchants()).toMatchObject([{ name: 'Bakery', transactionCount: 2, canBeDeleted: false }]);
});

test('one without transactions is listed where it can be edited, and keeps its place in a deleted account', async () => {
  const home = await startHome();
  await home.add('Bakery', -2, 'groceries', { accountId: home.accountId('savings') });
  const bakery = await home.idOf('Bakery');
  await home.graphql(`mutation { deleteAccount(id: "${home.accountId('savings')}") { deleted } }`);
  expect(await home.merchants(false)).toEqual([]);
  expect(await home.merchants()).toMatchObject([{ name: 'Bakery', transactionCount: 0, canBeDeleted: true }]);

  await home.mutate('Common_DeleteMerchant', { merchantId: bakery });
  expect(await home.merchants()).toEqual([]);
  await home.graphql(`mutation { undeleteAccount(input: { id: "${home.accountId('savings')}" }) { undeleted } }`);
  expect(await home.merchants()).toMatchObject([{ name: 'Bakery', transactionCount: 1 }]);
});

test('a deleted merchant that only a deleted account names gives up its name', async () => {
  const home = await startHome();
  await home.add('Bakery', -2, 'groceries', { accountId: home.accountId('savings') });
  await home.add('Corner Shop', -1);
  const bakery = await home.idOf('Bakery');
  await home.graphql(`mutation { deleteAccount(id: "${home.accountId('savings')}") { deleted } }`);
  expect(await rename(home, await home.idOf('Corner Shop'), 'Bakery')).toMatchObject({ errors: { code: null } });
  await home.mutate('Common_DeleteMerchant', { merchantId: bakery });
  expect(await rename(home, await home.idOf('Corner Shop'), 'Bakery')).toMatchObject({ errors: null });
  await home.graphql(`mutation { undeleteAccount(input: { id: "${home.accountId('savings')}" }) { undeleted } }`);
  expect(await home.merchants()).toMatchObject([{ name: 'Bakery', transactionCount: 2 }]);
});
