import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const CREATE = `mutation ($input: CreateTransactionTagInput!) { createTransactionTag(input: $input) { errors { message } } }`;
const UPDATE = `mutation ($input: UpdateTransactionTagInput!) { updateTransactionTag(input: $input) { errors { message } } }`;

async function describeTags(home: Ledger) {
  const { householdTransactionTags } = await home.graphql<{
    householdTransactionTags: { name: string; order: number; transactionCount: number }[];
  }>('Common_GetHouseholdTransactionTags', { includeTransactionCount: true });
  return householdTransactionTags.map(({ name, order, transactionCount }) => `${order} ${name} ${transactionCount}`);
}

test('tags are made, renamed, moved and deleted, and their order has no gaps', async () => {
  const home = await createLedger(server);
  const tagIds = [home.tagId('Tax'), home.tagId('Reimburse')];
  await home.mutate('Mobile_SetTransactionTags', { input: { transactionId: await home.add('Shop', -1), tagIds } });
  await home.mutate(CREATE, { input: { name: ' Kids ', color: '#e5484d' } });
  await home.mutate(UPDATE, { input: { id: tagIds[0], name: 'TAX' } });
  await home.graphql(`mutation { updateTransactionTagOrder(tagId: "${tagIds[0]}", order: 2) { errors { message } } }`);
  await home.graphql(`mutation { deleteTransactionTag(tagId: "${tagIds[1]}") { errors { message } } }`);

  expect(await describeTags(home)).toEqual(['0 Vacation 0', '1 TAX 1', '2 Subscription 0', '3 Kids 0']);
  expect(await home.list()).toMatchObject([{ tags: [{ name: 'TAX' }] }]);
});

test("a tag can't take another's name", async () => {
  const home = await createLedger(server);
  const taken = { errors: { message: 'A tag with this name already exists.' } };
  expect(await home.mutate(CREATE, { input: { name: ' tax ', color: '#e5484d' } })).toEqual(taken);
  expect(await home.mutate(UPDATE, { input: { id: home.tagId('Vacation'), name: 'tax' } })).toEqual(taken);
});
