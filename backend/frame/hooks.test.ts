import { HOUR_MS } from './dates.ts';
import type { Feature } from './feature.ts';
import { countReferences, moveReferences } from './references.ts';
import { Refusal } from './refusal.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const heard: unknown[] = [];
const note = (entry: unknown) => Promise.resolve(void heard.push(entry));

/** Keeps notes of what it hears. It can't live with a transaction whose note says "no". */
const listener: Feature = {
  name: 'listener',
  async onTransactionsAdded({ db }, ids, cause) {
    const rows = await db.selectFrom('transaction').select('notes').where('id', 'in', ids).execute();
    if (rows.some(({ notes }) => notes === 'no')) throw new Refusal('The listener says no.');
    await note({ added: ids, cause });
  },
  onTransactionsChanged: (_, ids, changes, cause) =>
    note({ changed: ids, to: JSON.parse(JSON.stringify(changes)) as object, cause }),
  async beforeTransactionsDeleted({ db }, ids, cause) {
    const rows = await db.selectFrom('transaction').select('id').where('id', 'in', ids).orderBy('id').execute();
    await note({ deleted: rows.map(({ id }) => id), cause });
  },
  references: {
    tag: {
      count: () => Promise.resolve(2),
      move: (_, id, successorId) => note({ moved: id, to: successorId }),
    },
  },
};

/** Listed after the listener, and so told after it. */
const follower: Feature = {
  name: 'follower',
  onTransactionsAdded: () => note('follower'),
};

const server = setUpTestServer({ features: [listener, follower] });

let home: Ledger;

beforeEach(async () => {
  home = await createLedger(server);
  heard.splice(0);
});

test('features hear of each write once, in their order, with every id and the cause', async () => {
  const ids = [await home.add('Shop', -10), await home.add('Shop', -20)];
  expect(heard.splice(0)).toEqual(ids.flatMap((id) => [{ added: [id], cause: 'byHand' }, 'follower']));

  await home.mutate('Common_BulkUpdateTransactionsMutation', {
    selectedTransactionIds: ids,
    allSelected: false,
    expectedAffectedTransactionCount: 2,
    updates: { hide: true },
  });
  expect(heard.splice(0)).toEqual([{ changed: ids, to: { hideFromReports: true }, cause: 'byHand' }]);
});

test('a split tells of its parts, and so does its deletion', async () => {
  const id = await home.add('Store', -10);
  await home.mutate(
    'mutation ($input: UpdateTransactionSplitMutationInput!) { updateTransactionSplit(input: $input) { errors { message } } }',
    { input: { transactionId: id, splitData: [{ amount: -4 }, { amount: -6 }] } },
  );
  const partIds = (await home.list({ isSplit: true })).map((part) => part.id).sort();
  expect(heard).toContainEqual({ changed: [id], to: { hasSplits: true }, cause: 'byHand' });
  expect(heard).toContainEqual({ added: partIds, cause: 'byHand' });

  heard.splice(0);
  await home.mutate('Common_DeleteTransactionMutation', { input: { id } });
  expect(heard).toEqual([{ deleted: [id, ...partIds], cause: 'byHand' }]);
});

test('a refresh and a first import name themselves', async () => {
  await home.graphql('mutation { forceRefreshAllAccounts { success } }');
  home.advanceClock(HOUR_MS);
  await home.list();
  await server.createHousehold({ sample: true, transactions: 30 });
  const causes = heard.flatMap((entry) => (typeof entry === 'object' && entry && 'cause' in entry ? entry.cause : []));
  expect([causes[0], causes.at(-1)]).toEqual(['refresh', 'firstImport']);
});

test('a hook that refuses takes the whole write with it', async () => {
  const input = { accountId: home.accountId('cash'), amount: -5, merchantName: 'Stall', notes: 'no' };
  expect(await home.mutate('Common_CreateTransactionMutation', { input })).toMatchObject({
    errors: { message: 'The listener says no.' },
  });
  expect(await home.list()).toEqual([]);
});

test('what refers to a record is counted by feature, and moved or let go before the record is deleted', async () => {
  const [tax, trip] = [home.tagId('Tax'), home.tagId('Vacation')];
  expect(await countReferences(home.scope, 'tag', tax)).toMatchObject({ listener: 2 });
  await moveReferences(home.scope, 'tag', tax, trip);
  await home.graphql(`mutation { deleteTransactionTag(tagId: "${trip}") { errors { message } } }`);
  expect(heard).toEqual([
    { moved: tax, to: trip },
    { moved: trip, to: undefined },
  ]);
});
