import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const SPLIT = `mutation ($input: UpdateTransactionSplitMutationInput!) {
  updateTransactionSplit(input: $input) { errors { message } }
}`;
const TAG = 'mutation ($input: SetTransactionTagsInput!) { setTransactionTags(input: $input) { errors { message } } }';
const PARTS = `query ($id: UUID!) { getTransaction(id: $id) {
  splitTransactions { id amount notes hideFromReports category { name } tags { name } savingsGoalEvent { id } }
} }`;

interface Part {
  id?: string;
  amount: number;
  notes?: string | null;
  hideFromReports?: boolean;
  tags?: string[];
}

let home: Ledger;
let id: string;

beforeEach(async () => {
  home = await createLedger(server);
  id = await home.add('Greenleaf', -100);
});

async function readParts() {
  const { getTransaction } = await home.graphql<{ getTransaction: { splitTransactions: Part[] } }>(PARTS, { id });
  return getTransaction.splitTransactions.toReversed();
}

const toSent = ({ id, amount, notes, hideFromReports }: Part): Part => ({ id, amount, notes, hideFromReports });

test('tags that two members change at the same time are those that neither has taken away', async () => {
  const [vacation, tax, reimburse] = ['Vacation', 'Tax', 'Reimburse'].map(home.tagId) as [string, string, string];
  const set = (tagIds: string[], previousTagIds?: string[]) =>
    home.mutate(TAG, { input: { transactionId: id, tagIds, previousTagIds } });
  await set([vacation]);
  await set([vacation, tax], [vacation]);
  await set([reimburse], [vacation]);
  expect((await home.list())[0]?.tags).toEqual([{ name: 'Tax' }, { name: 'Reimburse' }]);
});

describe('of a split into 60 and 40', () => {
  const save = (splitData: Part[], previousSplitData?: Part[]) =>
    home.mutate(SPLIT, { input: { transactionId: id, splitData, previousSplitData } });
  let opened: [Part, Part];

  beforeEach(async () => {
    await save([{ amount: -60, tags: [home.tagId('Tax')] }, { amount: -40 }]);
    opened = (await readParts()).map(toSent) as [Part, Part];
  });

  test('each member keeps what they changed, also in the same part', async () => {
    const [first, second] = opened;
    await save(
      [
        { ...first, notes: 'Cheese' },
        { ...second, hideFromReports: true },
      ],
      opened,
    );
    await save(
      [
        { ...first, notes: 'Bread' },
        { ...second, notes: 'Milk' },
      ],
      opened,
    );
    expect(await readParts()).toMatchObject([
      { amount: -60, notes: 'Cheese\nBread', tags: [{ name: 'Tax' }] },
      { amount: -40, notes: 'Milk', hideFromReports: true },
    ]);
  });

  test('a part that was added meanwhile stays, with the amounts that made room for it', async () => {
    const [first, second] = opened;
    await save([{ ...first, amount: -50 }, second, { amount: -10, notes: 'Bags' }], opened);
    expect(await save([first, { ...second, notes: 'Milk' }], opened)).toEqual({ errors: null });
    expect(await readParts()).toMatchObject([
      { amount: -50 },
      { amount: -40, notes: 'Milk' },
      { amount: -10, notes: 'Bags' },
    ]);
  });

  test.each<[string, (first: Part, second: Part) => Part[]]>([
    [
      'no longer add up',
      (first, second) => [
        { ...first, amount: -70 },
        { ...second, amount: -30 },
      ],
    ],
    ['name one that is gone', (first, second) => [first, { ...second, notes: 'Milk' }]],
  ])('amounts that %s are refused, and nothing is lost', async (_, change) => {
    const [first, second] = opened;
    await save([first, { amount: -25 }, { amount: -15 }], opened);
    const before = await readParts();
    expect(await save(change(first, second), opened)).toMatchObject({
      errors: { message: expect.stringContaining('changed in the meantime') },
    });
    expect(await readParts()).toEqual(before);
  });
});
