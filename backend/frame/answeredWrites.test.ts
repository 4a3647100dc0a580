/*
 * Sends writes with idempotency keys to a test server and checks what answerOnce does with
 * repeats, corrections and withdrawals. The key sent is a list separated by spaces: the write's
 * own key comes first, then those of the entries that it replaces, so "b a" is write b in the
 * place of a. Most checks count the transactions that are left, since a write done twice or
 * wrongly taken back shows there. A new ledger before each test lets them all begin with key a.
 */
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { changeTransactions } from '../transactions/writes.ts';
import { holdsSecret } from './answeredWrites.ts';
import { DAY_MS } from './dates.ts';

const server = setUpTestServer();

let home: Ledger;

beforeEach(async () => {
  home = await createLedger(server);
});

const CREATE = 'Common_CreateTransactionMutation';

const purchase = (amount = -25) => ({
  input: { accountId: home.accountId('cash'), merchantName: 'Stall', amount, shouldUpdateBalance: true },
});
const send = (idempotencyKey?: string, variables = purchase()) => home.as({ idempotencyKey }).send(CREATE, variables);
const amounts = async () => (await home.list()).map(({ amount }) => amount);

test('a write that comes again under its key is answered as before, and done once', async () => {
  const balance = async () =>
    (await home.graphql(`{ account(id: "${home.accountId('cash')}") { displayBalance } }`)).account;
  const before = Number((await balance())?.displayBalance);
  // Neither has an answer yet when both are sent, so whichever runs second must still find what
  // the first one kept.
  const [first, second] = await Promise.all([send('a'), send('a')]);
  expect(first.data?.createTransaction?.transaction).toMatchObject({ id: expect.any(String) });
  const { input } = purchase();
  // hashRequest sorts the names in objects before hashing, so the reversed input counts as the
  // same request.
  const sameInAnotherOrder = { input: Object.fromEntries(Object.entries(input).reverse()) as typeof input };
  expect([second, await send('a', sameInAnotherOrder)]).toEqual([first, first]);
  expect(await amounts()).toEqual([-25]);
  // Three sends lower the balance by 25 and not by 75, so the repeats don't touch the account
  // either.
  expect(Number((await balance())?.displayBalance)).toBeCloseTo(before - 25);
});

test('is done again without a key, under another one, for another member, and after a day', async () => {
  home.setClock(new Date());
  const neighbour = await createLedger(server);
  const input = { ...purchase().input, accountId: neighbour.accountId('cash') };
  // Answers are stored by member and key, so the neighbour's a must not answer the a sent from
  // home below.
  await neighbour.as({ idempotencyKey: 'a' }).graphql(CREATE, { input });

  await send('a');
  await send('b');
  await send();
  expect(await amounts()).toEqual([-25, -25, -25]);
  // An answer counts while it is younger than a day. One millisecond past that, key a runs again,
  // and its new answer overwrites the old row.
  home.advanceClock(DAY_MS + 1);
  await send('a');
  expect(await amounts()).toEqual([-25, -25, -25, -25]);

  // By now the second answer to a is too old as well, so the hourly job has to leave the table
  // empty.
  home.advanceClock(DAY_MS + 1);
  await server.runJobs();
  expect(await home.scope.db.selectFrom('answeredWrite').selectAll().execute()).toEqual([]);
});

test.each([
  ['was done', true],
  ['is still on its way', false],
])('a correction takes the place of an entry that %s, which does nothing when it arrives later', async (_, isDone) => {
  if (isDone) await send('a');
  // The second round changes nothing: "b a" is answered from what b kept, before its replaced keys
  // are looked at, and a is still marked as withdrawn.
  for (let time = 0; time < 2; time++) {
    await send('b a', purchase(-30));
    // A late a finds the withdrawn mark under its key. In the case where it never ran, the
    // correction has put that mark there in advance.
    expect((await send('a')).errors?.[0]?.message).toContain('changed before');
    expect(await amounts()).toEqual([-30]);
  }
  // Here a is withdrawn already, so b is the one entry to take back: -30 goes and -35 comes.
  await send('c b a', purchase(-35));
  expect(await amounts()).toEqual([-35]);
});

test('an entry stays when its correction is refused, and leaves its place to the next', async () => {
  await send('a');
  const refused = { input: { ...purchase(-35).input, merchantName: '' } };
  // The correction deletes the first entry before it runs. As it is refused, NothingDone undoes
  // that part, deletion included, and the refusal is still given as the answer.
  expect((await send('b a', refused)).data?.createTransaction?.errors).toMatchObject({
    fieldErrors: [expect.anything()],
  });
  expect(await amounts()).toEqual([-25]);
  // Nothing was done under b, so it is marked as withdrawn, while a still stands and is what this
  // one replaces.
  await send('c b a', purchase(-30));
  expect(await amounts()).toEqual([-30]);
});

test('an entry that somebody has used since stays as it is, and whoever corrects it is told', async () => {
  const update = `mutation ($input: UpdateTransactionMutationInput!) {
    updateTransaction(input: $input) { transaction { id } }
  }`;
  const { data } = await send('a');
  const id = data?.createTransaction?.transaction?.id;
  // The update's request names the transaction, so its id lands in namedIds, where takeBack looks
  // before it deletes.
  await home.as({ idempotencyKey: 'b' }).graphql(update, { input: { id, notes: 'For the fair' } });
  expect((await send('c a', purchase(-30))).errors?.[0]?.message).toContain('already saved');
  expect(await home.list()).toMatchObject([{ id, amount: -25 }]);

  const addAccount = (name: string, idempotencyKey: string) =>
    home
      .as({ idempotencyKey })
      .send(
        `mutation ($input: CreateManualAccountMutationInput!) { createManualAccount(input: $input) { account { id } } }`,
        { input: { name, type: 'depository', subtype: 'checking', displayBalance: 100 } },
      );
  const accountId = (await addAccount('Jar', 'd')).data?.createManualAccount?.account?.id;
  // The same goes for an account: a purchase that names it counts as use, and the account can't be
  // replaced any more.
  await home.as({ idempotencyKey: 'e' }).send(CREATE, { input: { ...purchase(-40).input, accountId } });
  expect((await addAccount('Tin', 'f d')).errors?.[0]?.message).toContain('already saved');
  // Sorting without a comparison function goes by text, which puts -25 before -40.
  expect((await amounts()).toSorted()).toEqual([-25, -40]);
});

test('the names of thousands are not written down, and whatever may be among them stays', async () => {
  await send('a');
  // Each made-up id has 18 digits, as findIds requires. Joined by spaces they come to 189,999
  // characters, above the limit of 100,000, so a short mark is stored in their place.
  await home.as({ idempotencyKey: 'b' }).graphql('Common_BulkUpdateTransactionsMutation', {
    allSelected: true,
    excludedTransactionIds: Array.from({ length: 10_000 }, (_, index) => String(index).padStart(18, '1')),
    expectedAffectedTransactionCount: 1,
    updates: { notes: 'For the fair' },
  });
  // The mark may hide any record that existed by then, so a, which was saved before the bulk
  // update, can't be taken back.
  expect((await send('c a', purchase(-30))).errors?.[0]?.message).toContain('already saved');
  await send('d');
  // The purchase under d came after the bulk update, which therefore can't have named it, and the
  // correction goes through.
  await send('e d', purchase(-35));
  expect((await amounts()).toSorted()).toEqual([-25, -35]);
  const kept = await home.scope.db.selectFrom('answeredWrite').select('namedIds').execute();
  expect(Math.max(...kept.map(({ namedIds }) => namedIds.length))).toBeLessThan(1000);
});

test('neither is a category taken back that a bank or an import uses, nor a rule that has changed something', async () => {
  await send('a');
  const [purchased] = await home.list();
  const { id: group } = await home.scope.db.selectFrom('categoryGroup').select('id').executeTakeFirstOrThrow();
  const addCategory = (name: string, idempotencyKey: string) =>
    home
      .as({ idempotencyKey })
      .send('mutation ($input: CreateCategoryInput!) { createCategory(input: $input) { category { id } } }', {
        input: { name, icon: '🪁', group },
      });
  await addCategory('Kites', 'b');
  const kites = home.scope.db.selectFrom('category').select('id').where('name', '=', 'Kites');
  // This changes the transaction directly, without a keyed request that would name the category.
  // What must stop the correction is the reference from the transaction itself.
  await changeTransactions(home.scope, [purchased!.id], { categoryId: (await kites.executeTakeFirstOrThrow()).id });
  expect((await addCategory('Kite', 'c b')).errors?.[0]?.message).toContain('already saved');

  const hide = (value: string, idempotencyKey: string) =>
    home
      .as({ idempotencyKey })
      .send(
        `mutation ($input: CreateTransactionRuleInput!) { createTransactionRuleV2(input: $input) { transactionRule { id } } }`,
        {
          input: {
            merchantNameCriteria: [{ operator: 'contains', value }],
            setHideFromReportsAction: true,
            applyToExistingTransactions: true,
          },
        },
      );
  // The one purchase is from Stall, so a rule for Market changes nothing and can be replaced. The
  // next one, for Stal, matches it, and from then on has to stay.
  await hide('Market', 'd');
  expect((await hide('Stal', 'e d')).errors).toBeUndefined();
  expect((await hide('Stall', 'f e')).errors?.[0]?.message).toContain('already saved');
});

test('another change is refused under the same key, and in the place of what nobody can take back', async () => {
  const rename = (name: string, idempotencyKey: string) =>
    home.as({ idempotencyKey }).send('Common_UpdateMe', { input: { name } });
  await rename('Ada', 'a');
  // The first attempt fails because its content differs from what a was sent with. The second has
  // a new key and gets as far as takeBack, which refuses.
  for (const { errors } of [await rename('Bea', 'a'), await rename('Bea', 'b a')]) {
    expect(errors?.[0]?.message).toContain('already saved');
  }
});

test('a withdrawn write is never done, unless it was by then', async () => {
  const withdraw = async (...keys: string[]) =>
    (await home.graphql('Common_WithdrawWrites', { keys })).withdrawWrites?.doneKeys;
  await send('a');
  // Asking is also what withdraws: b is unknown here, so it gets a mark that turns it away when it
  // arrives afterwards.
  expect(await withdraw('a', 'b')).toEqual(['a']);
  expect((await send('b')).errors?.[0]?.message).toContain('changed before');
  // A withdrawn key has a stored row too, but it isn't reported as done when asked about again.
  expect(await withdraw('a', 'b')).toEqual(['a']);
  expect(await amounts()).toEqual([-25]);
});

test('a refusal is not kept', async () => {
  const refusal = { name: CREATE, refusal: { message: 'Not now.' } };
  await home.rest('POST', `/test/interceptions?householdId=${home.householdId}`, refusal);
  expect((await send('a')).data?.createTransaction?.errors).toMatchObject({ message: 'Not now.' });
  // An answer whose payloads all have errors isn't stored, so the same key runs the write again
  // instead of repeating the refusal.
  expect((await send('a')).data?.createTransaction?.errors).toBeNull();
  expect(await amounts()).toEqual([-25]);
});

// Text is a secret by the name of its field, which list items share, or by a parameter in a field
// named like an address: session_token= counts in a url. The same words in notes or a name don't,
// nor does a null under linkToken.
test.each([
  [{ createPlaidLinkToken: { linkToken: 'abc' } }, true],
  [{ sign: { info: { requestParams: { signature: 'abc' } } } }, true],
  [{ tokens: ['abc'] }, true],
  [{ createMxConnectUrl: { url: 'https://bank.test/connect?lang=en&session_token=abc' } }, true],
  [{ createTransaction: { transaction: { notes: 'https://shop.test/order?token=abc "token":"abc"' } } }, false],
  [{ updateMerchant: { merchant: { name: 'Token=Ring', logoUrl: 'https://quorvan.test/images/abc' } } }, false],
  [{ createPlaidLinkToken: { linkToken: null } }, false],
])('%j holds a secret: %s', (answer, isSecret) => {
  expect(holdsSecret(answer)).toBe(isSecret);
});

test('words like "token=" in what a member writes take nothing from its protection', async () => {
  const text = `mutation ($input: CreateTransactionMutationInput!) {
    createTransaction(input: $input) { transaction { id notes } }
  }`;
  const input = { ...purchase().input, notes: 'https://shop.test/order?token=abc&signature=def' };
  const add = () => home.as({ idempotencyKey: 'a' }).graphql(text, { input });
  // If the notes were taken for a secret, the answer wouldn't be kept, and the second call would
  // add another transaction with another id.
  expect(await add()).toEqual(await add());
  expect(await amounts()).toEqual([-25]);
});

test('of a write with a long answer only the key is kept, so that it is still done once', async () => {
  // The notes have 5000 characters and are asked for 45 times, which makes an answer of more than
  // 225,000, over the 100,000 that are kept.
  const aliases = Array.from({ length: 45 }, (_, index) => `note${index}: notes`);
  const text = `mutation ($input: CreateTransactionMutationInput!) {
    createTransaction(input: $input) { transaction { ${aliases.join(' ')} } }
  }`;
  const input = { ...purchase().input, notes: 'long '.repeat(1000) };
  const add = () => home.as({ idempotencyKey: 'a' }).send(text, { input });
  expect((await add()).data?.createTransaction?.transaction).toMatchObject({ note44: expect.stringContaining('long') });
  expect((await add()).errors?.[0]?.message).toBe('This was already saved the first time.');
  // The hash of the request is kept even without the answer, so a different purchase under this
  // key is still told apart from a repeat.
  expect((await send('a', purchase(-30))).errors?.[0]?.message).toContain('already saved');
  expect(await amounts()).toEqual([-25]);
  const [kept] = await home.scope.db.selectFrom('answeredWrite').selectAll().execute();
  expect(kept?.answer.length).toBeLessThan(1000);
});

test('an answer with a secret is not written down', async () => {
  const member = home.as({ idempotencyKey: 'a' });
  const sign = () => member.graphql('Common_GetCloudinaryUploadInfo', { input: { entityType: 'account' } });
  const [first, second] = [await sign(), await sign()];
  const signature = first.getCloudinaryUploadInfo?.info?.requestParams?.signature;
  expect(signature).toEqual(expect.any(String));
  // A kept answer would come back unchanged, so a different one shows that the request was worked
  // out anew.
  expect(second).not.toEqual(first);
  expect(server.readDisk()).not.toContain(signature);
});
