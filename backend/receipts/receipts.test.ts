import { DAY_MS } from '../frame/dates.ts';
import { moveReferences } from '../frame/references.ts';
import { renameMerchant } from '../merchants/editing.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { createReceiptHome, SHOPPING, uploadReceipt, type ReceiptHome } from '../testing/receiptHome.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import type { ReceiptContent } from './reading/parseReceipt.ts';

const mockRead = jest.fn<Promise<ReceiptContent[]>, []>();
jest.mock('./reading/readReceipts.ts', () => ({ readReceipts: () => mockRead() }));

const server = setUpTestServer();
let home: ReceiptHome;

beforeEach(async () => {
  home = await createReceiptHome(server, mockRead);
});

const LIST = `query ($filters: RetailSyncFilterInput, $offset: Int, $limit: Int) {
  retailSyncsWithTotal(filters: $filters, offset: $offset, limit: $limit) { totalCount results { id } }
}`;

const UPDATE = `mutation ($input: UpdateRetailOrderInput!) {
  updateRetailOrder(input: $input) { retailSync { id status } errors { message } }
}`;

async function list(variables: object = {}) {
  const { retailSyncsWithTotal } = await home.graphql<{
    retailSyncsWithTotal: { totalCount: number; results: { id: string }[] };
  }>(LIST, { ...variables });
  return [retailSyncsWithTotal.totalCount, ...retailSyncsWithTotal.results.map(({ id }) => id)];
}

const statusOf = async (url = '') => (await fetch(url)).status;

test('a receipt is read, itemised in the words of the household and listed, once it was started', async () => {
  await home.add('Greenleaf Market', -5);
  const unstarted = await home.createJob();
  expect(await home.mutate('Common_StartRetailSync', { syncId: unstarted })).toMatchObject({
    errors: { message: 'This receipt has no picture yet.' },
  });
  const first = await home.scan();
  expect(first).toMatchObject({
    status: 'pending_matches',
    vendor: 'user_import',
    attachments: [{ filename: 'photo-1' }],
    order: {
      merchantName: 'Greenleaf Market',
      date: '2026-03-17',
      grandTotal: 10.8,
      tax: 0.8,
      retailLineItems: [
        { title: 'Whole Milk', quantity: 2, total: 7, category: { name: 'Groceries' } },
        { title: 'Dish Soap', category: { name: 'Household Supplies' } },
      ],
    },
  });

  const failed = await home.scan({ total: undefined });
  expect(failed).toMatchObject({ status: 'failed', orders: [] });
  expect(await list()).toEqual([2, failed.id, first.id]);
  expect(await list({ limit: 1, offset: 1 })).toEqual([2, first.id]);
  expect(await list({ filters: { status: 'completed', vendors: ['user_import'] } })).toEqual([0]);
  expect(await list({ filters: { vendor: 'email_import' } })).toEqual([0]);

  const matched = await home.scan();
  const transactionId = await home.add('Shop', -10.8);
  await home.mutate('Common_MatchRetailTransaction', { retailTransactionId: matched.id, transactionId });
  expect(await list({ filters: { status: 'pending_matches' } })).toEqual([2, failed.id, first.id]);
});

test('a job that nobody starts goes after a day, and any other with its pictures when it is deleted', async () => {
  const unstarted = await home.createJob();
  const { id, attachments } = await home.scan();
  home.setClock(new Date(Date.now() + 2 * DAY_MS));
  await server.runJobs();
  expect(await home.find(unstarted)).toBeNull();

  const { originalAssetUrl, thumbnailUrl } = attachments[0] ?? {};
  expect([await statusOf(originalAssetUrl), await statusOf(thumbnailUrl)]).toEqual([200, 200]);
  expect(await home.mutate('Common_DeleteRetailSync', { syncId: id })).toMatchObject({ success: true });
  expect([await statusOf(originalAssetUrl), await statusOf(thumbnailUrl)]).toEqual([404, 404]);
});

test('a wrong file, an oversized one and the job of another household are refused and change nothing', async () => {
  const id = await home.createJob();
  const stranger = await server.createHousehold();
  expect((await uploadReceipt(stranger, id)).status).toBe(400);
  expect((await uploadReceipt(home, id, Buffer.from('<svg onload="alert(1)"/>'))).status).toBe(400);
  expect((await uploadReceipt(home, id, Buffer.alloc(11_000_000))).status).toBe(413);
  expect(await home.find(id)).toMatchObject({ status: 'pending', attachments: [] });

  const { id: read } = await home.scan();
  expect((await uploadReceipt(home, read)).status).toBe(400);
  const transactionId = await home.add('Shop', -1);
  for (const [operation, variables] of [
    ['Common_StartRetailSync', { syncId: id }],
    ['Common_DeleteRetailSync', { syncId: read }],
    ['Common_MatchRetailTransaction', { retailTransactionId: read, transactionId }],
    [UPDATE, { input: { retailOrderId: read, grandTotal: 5 } }],
  ] as const) {
    const [payload] = Object.values(await stranger.graphql(operation, variables));
    expect(payload).toMatchObject({ errors: { message: expect.stringContaining('could not be found') } });
  }
  expect(await home.look(read)).toMatchObject({ status: 'pending_matches', order: { grandTotal: 10.8 } });
});

test('a reading that the end of the server cut off begins again at its next start', async () => {
  const hasBegun = Promise.withResolvers<void>();
  mockRead.mockImplementationOnce(() => {
    hasBegun.resolve();
    return new Promise(() => undefined);
  });
  const id = await home.createJob();
  await uploadReceipt(home, id);
  await home.mutate('Common_StartRetailSync', { syncId: id });
  await hasBegun.promise;
  expect(await list({ filters: { status: 'pending_matches' } })).toEqual([1, id]);

  mockRead.mockResolvedValueOnce([SHOPPING]);
  await server.restart();
  await server.runJobs();
  const receipts = server.services().database.selectFrom('receipt').select('status');
  expect(await receipts.where('id', '=', id).execute()).toEqual([{ status: 'pending_matches' }]);
});

test('two receipts in one picture become two, each with the picture, and so do their transactions', async () => {
  mockRead.mockResolvedValueOnce([SHOPPING, { ...SHOPPING, merchantName: 'Copper Kettle', total: 4200 }]);
  const id = await home.createJob();
  await uploadReceipt(home, id);
  await home.mutate('Common_StartRetailSync', { syncId: id });
  await server.runJobs();
  const [count, ...ids] = await list();
  expect(count).toBe(2);
  const other = await home.look(ids.find((one) => one !== id) as string);
  expect(other).toMatchObject({ status: 'pending_matches', order: { merchantName: 'Copper Kettle', grandTotal: 42 } });

  for (const retailTransactionId of ids as string[]) {
    const transactionId = await home.add('Shop', -1, 'shopping');
    await home.mutate('Common_MatchRetailTransaction', { retailTransactionId, transactionId });
  }
  expect(await home.scope.db.selectFrom('attachment').select('id').execute()).toHaveLength(2);

  await home.mutate('Web_UnmatchRetailTransaction', { retailTransactionId: id });
  await home.mutate('Common_DeleteRetailSync', { syncId: id });
  expect(await statusOf(other.attachments[0]?.originalAssetUrl)).toBe(200);
});

test('a receipt keeps that its picture may show a second one', async () => {
  expect(await home.scan({ mayHideAnother: true })).toMatchObject({ order: { mayHideAnother: true } });
  expect(await home.scan()).toMatchObject({ order: { mayHideAnother: false } });
});

test('a total that was not read stays in doubt until somebody enters it', async () => {
  const { id, order } = await home.scan({ isTotalGuessed: true });
  expect(order).toMatchObject({ isTotalGuessed: true });
  await home.mutate(UPDATE, { input: { retailOrderId: id, tip: 2 } });
  expect(await home.look(id)).toMatchObject({ order: { isTotalGuessed: true } });
  await home.mutate(UPDATE, { input: { retailOrderId: id, grandTotal: 12.8 } });
  expect(await home.look(id)).toMatchObject({ order: { isTotalGuessed: false } });
});

const LONG_NAME = 'A name of 255 characters'.padEnd(255, '.');

test('a reader that breaks down is tried once more, and holds up no later receipt', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  mockRead.mockRejectedValueOnce(new Error('Out of memory')).mockRejectedValueOnce(new Error('Out of memory'));
  const id = await home.createJob();
  await uploadReceipt(home, id);
  await home.mutate('Common_StartRetailSync', { syncId: id });
  await server.runJobs();
  expect(await home.look(id)).toMatchObject({ status: 'in_progress' });
  home.advanceClock(1000);
  await server.runJobs();
  expect(await home.look(id)).toMatchObject({ status: 'failed' });
  expect(await home.scan()).toMatchObject({ status: 'pending_matches' });
});

describe('a correction', () => {
  const correct = (id: string, changes: object) => home.mutate(UPDATE, { input: { retailOrderId: id, ...changes } });

  test.each([
    ['a long name', { merchantName: LONG_NAME }, null],
    ['a longer name', { merchantName: `${LONG_NAME}.` }, 'Merchant name is too long'],
    ['blanks for a name', { merchantName: '  ' }, 'Merchant name is required'],
    ['today', { date: '2026-03-18' }, null],
    ['what is today further east', { date: '2026-03-19' }, null],
    ['the day after tomorrow', { date: '2026-03-20' }, 'Date cannot be in the future'],
    ['no total', { grandTotal: 0 }, 'Must be greater than zero'],
    ['no tax', { tax: 0 }, null],
    ['a negative tip', { tip: -0.01 }, 'Cannot be negative'],
    ['a foreign charge', { transactionUpdates: [{ retailTransactionId: '1', total: 5 }] }, /charge could not be found/],
    ['a sum beyond all amounts', { lineItemUpdates: [{ title: 'Gold', price: 1e10, quantity: 1e5 }] }, /too large/],
    ['a foreign item', { lineItemUpdates: [{ retailLineItemId: '1', delete: true }] }, /item could not be found/],
  ])('to %s is saved or refused', async (_, changes, message) => {
    const before = await home.scan();
    const { errors } = await correct(before.id, changes);
    const after = await home.look(before.id);
    if (message) {
      expect(errors?.message).toMatch(message);
      expect(after).toEqual(before);
    } else {
      expect(errors).toBeNull();
      expect(after).not.toEqual(before);
    }
  });

  test('of items reaches their totals, and the next receipt remembers the category', async () => {
    const { id, order } = await home.scan();
    const [milk, soap] = order?.retailLineItems ?? [];
    const lineItemUpdates = [
      { retailLineItemId: milk?.id, quantity: 3, price: '1.10', categoryId: home.categoryId('coffee_shops') },
      { retailLineItemId: soap?.id, delete: true },
      { title: 'Bananas', price: 0.5, quantity: 4 },
    ];
    await correct(id, { lineItemUpdates });
    expect((await home.look(id)).order?.retailLineItems).toMatchObject([
      { title: 'Whole Milk', quantity: 3, total: 3.3, category: { name: 'Coffee Shops' } },
      { title: 'Bananas', quantity: 4, total: 2, category: null },
    ]);
    expect((await home.scan()).order?.retailLineItems[0]).toMatchObject({ category: { name: 'Coffee Shops' } });
  });
});

test('items and names follow the category and the merchant that take the place of theirs', async () => {
  const merchantId = await findOrAddMerchant(home.scope, 'Greenleaf Market', 'name');
  const { id } = await home.scan();
  const [gifts, groceries] = [home.categoryId('gifts'), home.categoryId('groceries')];
  await moveReferences(home.scope, 'category', groceries, gifts);
  await moveReferences(home.scope, 'category', home.categoryId('household_supplies'));
  const successorId = await findOrAddMerchant(home.scope, 'Leaf & Co', 'name');
  await moveReferences(home.scope, 'merchant', merchantId, successorId);
  await renameMerchant(home.scope, successorId, 'The Leaf');
  expect((await home.look(id)).order).toMatchObject({
    merchantName: 'The Leaf',
    retailLineItems: [{ category: { name: 'Gifts' } }, { category: null }],
  });
});
