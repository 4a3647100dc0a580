import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

interface Listed {
  allTransactions: {
    results: { id: string; amount: number; ownedByUser: object | null; businessEntity: object | null }[];
  };
}

const LIST = '{ allTransactions { results { id amount ownedByUser { id } businessEntity { id } } } }';

test("transactions and split parts follow their account's owner and business, unless somebody chose another", async () => {
  const home = await server.createHousehold();
  const [me, mine] = [home.user.id, { id: home.user.id }];
  const made = await home.graphql('Common_UpsertBusinessEntity', { input: { name: 'Bakery' } });
  const business = { id: made.upsertBusinessEntity?.businessEntity?.id };
  const account = await home.graphql(
    'mutation ($input: CreateManualAccountMutationInput!) { createManualAccount(input: $input) { account { id } } }',
    {
      input: { type: 'depository', subtype: 'checking', name: 'Joint', includeInNetWorth: true, displayBalance: 0 },
    },
  );
  const accountId = account.createManualAccount?.account?.id;
  const add = async (amount: number, chosen: object) => {
    const input = { accountId, amount, merchantName: 'Mill', date: '2026-01-05', ...chosen };
    const { createTransaction } = await home.graphql(
      'mutation ($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }',
      { input },
    );
    return createTransaction?.transaction?.id;
  };
  // The form sends the account's own owner and business along.
  await add(-1, { ownerUserId: null, businessEntityId: null });
  await add(-2, { ownerUserId: me, businessEntityId: business.id });
  const split = await add(-7, {});
  const splitData = [{ amount: -3 }, { amount: -4, ownerUserId: me }].map((part) => ({
    ...part,
    merchantName: 'Mill',
  }));
  await home.graphql(
    'mutation ($input: UpdateTransactionSplitMutationInput!) { updateTransactionSplit(input: $input) { errors { message } } }',
    {
      input: { transactionId: split, splitData },
    },
  );

  const assign = async (changes: object) => {
    await home.graphql(
      'mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }',
      {
        input: { id: accountId, ...changes },
      },
    );
    const { results } = (await home.graphql<Listed>(LIST)).allTransactions;
    return Object.fromEntries(results.map((row) => [row.amount, [row.ownedByUser, row.businessEntity]]));
  };
  expect(await assign({ businessEntityId: business.id })).toEqual({
    [-1]: [null, business],
    [-2]: [mine, business],
    [-3]: [null, business],
    [-4]: [mine, business],
  });
  expect(await assign({ ownerUserId: me, businessEntityId: null })).toEqual({
    [-1]: [mine, null],
    [-2]: [mine, business],
    [-3]: [mine, null],
    [-4]: [mine, null],
  });
  expect(await assign({ ownerUserId: null })).toMatchObject({ [-1]: [null, null], [-4]: [mine, null] });
});
