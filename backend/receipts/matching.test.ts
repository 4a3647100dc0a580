/*
 * These tests cover how receipts and transactions find each other, and what a match does to the
 * transaction. Reading is mocked, so a scan yields exactly the content a test asks for, while
 * matching, splitting and attachments run for real on the test server. Matching is tried from both
 * sides: a scan looks among the transactions there are, and a transaction that is added or changed
 * looks among the waiting receipts. The order of steps within a test therefore decides which side
 * is being tested.
 */
import { createReceiptHome, SHOPPING, type ReceiptHome } from '../testing/receiptHome.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { splitTransaction } from '../transactions/splits.ts';
import { changeTransactions } from '../transactions/writes.ts';
import type { ReceiptContent } from './reading/parseReceipt.ts';

/**
 * Jest moves jest.mock above the imports and lets its factory refer to outer variables only if
 * their names begin with "mock". The arrow function in the factory puts off touching mockRead
 * until a receipt is read, when it has been assigned.
 */
const mockRead = jest.fn<Promise<ReceiptContent[]>, []>();
jest.mock('./reading/readReceipts.ts', () => ({ readReceipts: () => mockRead() }));

const server = setUpTestServer();
let home: ReceiptHome;

beforeEach(async () => {
  // Every test gets a home of its own, as leftover transactions or waiting receipts would match
  // those of the next test.
  home = await createReceiptHome(server, mockRead);
});

const DAY = '2026-03-17';
/**
 * By default it fits the default scan in name, amount and day, so the two match unless a test
 * changes something.
 */
const purchase = (amount = -10.8, date = DAY) => home.add('Greenleaf Market', amount, 'shopping', { date });

async function read(id: string) {
  const { getTransaction } = await home.graphql<{
    getTransaction: {
      notes: string | null;
      category: { name: string };
      attachments: { id: string }[];
      splitTransactions: { amount: number; category: { name: string } }[];
    };
  }>(
    `query ($id: UUID!) { getTransaction(id: $id) {
      notes category { name } attachments { id } splitTransactions { amount category { name } }
    } }`,
    { id },
  );
  return getTransaction;
}

const match = (retailTransactionId: string, transactionId: string) =>
  home.mutate('Common_MatchRetailTransaction', { retailTransactionId, transactionId });

/**
 * Corrects only the total, given as a positive number in a string, as a person would type it.
 */
const correct = (retailOrderId: string, grandTotal: string) =>
  home.graphql(
    `mutation ($input: UpdateRetailOrderInput!) { updateRetailOrder(input: $input) { errors { message } } }`,
    { input: { retailOrderId, grandTotal } },
  );

// The last value of each row is the index of the transaction that should be matched, or undefined
// if the receipt should go on waiting. The amount must agree to the cent and in direction, and the
// date may be a day off either way. Names settle it between several candidates, and if they can't,
// none is taken.
test.each([
  ['the same place, a day early', [['Greenleaf Market', -10.8, '2026-03-16']], 0],
  ['two days early', [['Greenleaf Market', -10.8, '2026-03-15']], undefined],
  ['another amount', [['Greenleaf Market', -10.81, DAY]], undefined],
  ['money that came in', [['Greenleaf Market', 10.8, DAY]], undefined],
  ['a plainly different place', [['Summit Fuel', -10.8, DAY]], undefined],
  [
    'two that differ by name',
    [
      ['Summit Fuel', -10.8, DAY],
      ['Greenleaf', -10.8, '2026-03-18'],
    ],
    1,
  ],
  [
    'two of which one has another name that only shares a word',
    [
      ['Greenleaf Market', -10.8, DAY],
      ['Circuit Greenleaf', -10.8, DAY],
    ],
    0,
  ],
  [
    'two of one name',
    [
      ['Greenleaf', -10.8, DAY],
      ['Greenleaf Market', -10.8, DAY],
    ],
    undefined,
  ],
] as const)('a receipt meets %s', async (_, transactions, matched) => {
  const ids: string[] = [];
  // Added one after another, so that ids line up with the rows' indexes, and before the scan, so
  // that it is the receipt that does the looking.
  for (const [name, amount, date] of transactions) ids.push(await home.add(name, amount, 'groceries', { date }));
  expect(await home.scan()).toMatchObject({
    status: matched === undefined ? 'pending_matches' : 'completed',
    matchedId: matched === undefined ? null : ids[matched],
  });
});

test('a receipt whose total was not read meets only what bears its name', async () => {
  const id = await purchase();
  const unread = { isTotalGuessed: true };
  // The nameless scan must come first: had the named one taken the transaction, this one would
  // find none for the wrong reason.
  expect(await home.scan({ ...unread, merchantName: undefined })).toMatchObject({ matchedId: null });
  expect(await home.scan(unread)).toMatchObject({ matchedId: id });
});

test('bits of letters are no shop of the household', async () => {
  // "Hollis" contains h, o and s in that order, so a loose comparison of letters would take it for
  // "hos".
  await home.add('Hollis Hardware', -10.8, 'groceries', { date: DAY });
  expect(await home.scan({ merchantName: 'hos' })).toMatchObject({ matchedId: null, order: { merchantName: 'hos' } });
});

test('a receipt in euros meets no dollars, unless it turns out to be in dollars or somebody says what it was', async () => {
  const equal = await purchase();
  const euros = await home.scan({ currency: 'EUR' });
  expect(euros).toMatchObject({ matchedId: null, order: { grandTotal: 10.8, currency: 'EUR' } });
  // Changing a transaction makes it look for a waiting receipt again. The amounts are equal, so
  // only the currency keeps the two apart.
  await changeTransactions(home.scope, [equal], { date: '2026-03-18' });
  expect((await home.look(euros.id)).matchedId).toBeNull();

  await home.mutate('Common_UpdateRetailVendorSettings', {
    input: { vendor: 'user_import', shouldUpdateTransactionsNotes: true },
  });
  // The amount charged in dollars differs from the 10.80 on the receipt, so this match has to be
  // made by hand. The note then says which currency its amounts are in.
  const charged = await purchase(-12.5);
  await match(euros.id, charged);
  expect((await read(charged)).notes).toMatch(/^In EUR {2}\| {2}Subtotal: 10/);

  const misread = await home.scan({ currency: 'GBP' });
  // Once somebody says that it is in dollars, the currency is cleared and the search runs again.
  // The first purchase is still free, as the euro receipt never took it.
  await home.mutate('Common_UpdateRetailOrder', { input: { retailOrderId: misread.id, isInDollars: true } });
  expect(await home.look(misread.id)).toMatchObject({ matchedId: equal, order: { currency: null } });
});

test('a receipt that was taken from a transaction, or that is in no dollars, never gets one back by itself', async () => {
  const wrong = await purchase();
  const { id, matchedId } = await home.scan();
  expect(matchedId).toBe(wrong);
  // The receipt remembers which transaction it was taken from.
  await home.mutate('Web_UnmatchRetailTransaction', { retailTransactionId: id });
  const correct = (input: object) =>
    home.mutate('Common_UpdateRetailOrder', { input: { retailOrderId: id, ...input } });
  // A correction starts a new search, and the old transaction would still fit, being one day off.
  // It is left out because somebody has undone that match.
  await correct({ date: '2026-03-16' });
  expect((await home.look(id)).matchedId).toBeNull();

  // Denying dollars without naming a currency leaves XXX, which blocks matching just as a known
  // foreign currency does.
  await correct({ isInDollars: false });
  const another = await purchase();
  expect(await home.look(id)).toMatchObject({ matchedId: null, order: { currency: 'XXX' } });
  // Back in dollars, the receipt takes the new purchase and still not the one it was taken from,
  // though both have the same amount.
  await correct({ isInDollars: true });
  expect((await home.look(id)).matchedId).toBe(another);
});

test('a second receipt of a purchase says that there is one already', async () => {
  await purchase();
  expect(await home.scan()).toMatchObject({ status: 'completed', order: { isCopy: false } });
  // The purchase already has its receipt, so the second one waits and is marked as a copy. A total
  // that differs by one cent, 1081 for 1080, is enough not to be one.
  expect(await home.scan()).toMatchObject({ status: 'pending_matches', order: { isCopy: true } });
  expect(await home.scan({ total: 1081 })).toMatchObject({ order: { isCopy: false } });
});

test('a waiting receipt finds its transaction once that was entered, has posted, or was read wrongly', async () => {
  // No transaction exists yet, so all three wait. Their totals, given in cents, differ, so that
  // each can be met by one purchase only.
  const [first, second, third] = [
    await home.scan(),
    await home.scan({ total: 2000 }),
    await home.scan({ total: 3000 }),
  ];
  const entered = await purchase();
  expect(await home.look(first.id)).toMatchObject({ status: 'completed', matchedId: entered });

  // Entered a cent off, as it would otherwise be matched before it could be made pending. The
  // amount is put right only after that, which shows that pending alone holds the match back.
  const posted = await purchase(-20.01);
  await changeTransactions(home.scope, [posted], { pending: true });
  await changeTransactions(home.scope, [posted], { cents: -2000 });
  expect((await home.look(second.id)).matchedId).toBeNull();
  await changeTransactions(home.scope, [posted], { pending: false }, 'refresh');
  expect((await home.look(second.id)).matchedId).toBe(posted);

  const misread = await purchase(-30.5);
  // Here the receipt changes and the transaction stays: 30.00 is corrected to 30.50 and then fits.
  await correct(third.id, '30.50');
  expect((await home.look(third.id)).matchedId).toBe(misread);
});

describe('a matched transaction', () => {
  const wish = (shouldCategorizeAndSplitTransactions: boolean, shouldUpdateTransactionsNotes = false) =>
    home.mutate('Common_UpdateRetailVendorSettings', {
      input: { vendor: 'user_import', shouldCategorizeAndSplitTransactions, shouldUpdateTransactionsNotes },
    });

  test('gets the picture, and nothing else unless the household wants it', async () => {
    const id = await purchase();
    const { attachments, id: receiptId } = await home.scan();
    // The items would suggest other categories, yet "Shopping" stays, because filing and notes are
    // both off until the household asks for them.
    expect(await read(id)).toMatchObject({ notes: null, category: { name: 'Shopping' }, splitTransactions: [] });
    const [attachment] = (await read(id)).attachments;
    // Deleting the attachment takes the picture from the transaction only. The receipt still shows
    // it, stays matched, and can't be deleted in that state.
    await home.mutate('Mobile_DeleteAttachment', { attachmentId: attachment?.id });
    expect((await fetch(attachments[0]?.originalAssetUrl ?? '')).status).toBe(200);
    expect(await home.mutate('Common_DeleteRetailSync', { syncId: receiptId })).toMatchObject({ success: false });
  });

  test('is noted and split to the cent where the household wants that', async () => {
    await wish(true, true);
    const id = await home.add('Greenleaf Market', -10.81, 'shopping', { date: DAY, notes: 'For Sunday' });
    // The tax is shared out by price: soap bears 3/10 of 0.81 and comes to 3.24, milk bears 7/10
    // and comes to 7.57. The parts add up to 10.81 exactly. The household's own note stays in
    // front of the receipt's.
    const receipt = await home.scan({ tax: 81, total: 1081 });
    expect(receipt.charge).toMatchObject({ transactionUpdateSkipped: false });
    expect(await read(id)).toMatchObject({
      notes: 'For Sunday\n\nSubtotal: 10  |  Tax: 0.81\n_______________\n2 x Whole Milk - 3.5\n1 x Dish Soap - 3',
      splitTransactions: [
        { amount: -3.24, category: { name: 'Household Supplies' } },
        { amount: -7.57, category: { name: 'Groceries' } },
      ],
    });
  });

  test('may be a refund, whose corrected amounts stay negative', async () => {
    await wish(true);
    const id = await home.add('Greenleaf Market', 10.8, 'shopping', { date: DAY });
    const items = SHOPPING.items.map((item) => ({ ...item, price: -item.price, total: -item.total }));
    // The total is misread as 10.90, so the refund doesn't match until it is corrected.
    const refund = await home.scan({ items, subtotal: -1000, tax: -80, total: -1090 });
    // Typed without a sign, the total keeps the receipt's direction and becomes -10.80. The parts
    // of the incoming transaction are positive: 3.00 + 0.24 and 7.00 + 0.56.
    await correct(refund.id, '10.80');
    expect(await home.look(refund.id)).toMatchObject({ matchedId: id, order: { grandTotal: -10.8 } });
    expect((await read(id)).splitTransactions.map(({ amount }) => amount)).toEqual([3.24, 7.56]);
  });

  // A single category files the whole transaction without a split. In the other rows the items
  // don't explain the sum: they make 10.00 against a subtotal of 12.00, or, with a gift card of
  // 5.00 used, 10.80 with tax where 15.80 was due. Then nothing is changed.
  test.each([
    ['one category', { items: [{ title: 'Milk', quantity: 1, price: 1000, total: 1000 }] }, 'Groceries', false],
    ['an item that was missed', { subtotal: 1200 }, 'Shopping', true],
    ['an item that was missed, beside a gift card', { subtotal: undefined, giftCard: 500 }, 'Shopping', true],
  ])('with %s is not split', async (_, content, category, transactionUpdateSkipped) => {
    await wish(true);
    const id = await purchase();
    expect((await home.scan(content)).charge).toMatchObject({ transactionUpdateSkipped });
    expect(await read(id)).toMatchObject({ category: { name: category }, splitTransactions: [] });
  });

  test('keeps the split that it has', async () => {
    await wish(true);
    const id = await purchase();
    const half = { amount: -5.4, categoryId: home.categoryId('gifts') };
    // Split before the scan, so the match finds parts that somebody chose. It is still made, with
    // the whole transaction, but the update is skipped.
    await splitTransaction(home.scope, { transactionId: id, splitData: [half, half] });
    const receipt = await home.scan();
    expect(receipt.charge).toMatchObject({ transactionUpdateSkipped: true, transaction: { id } });
    expect((await read(id)).splitTransactions).toHaveLength(2);

    // Lists offer its parts, and either stands for the whole.
    await home.mutate('Web_UnmatchRetailTransaction', { retailTransactionId: receipt.id });
    const [part] = await home.list();
    // matchReceipt goes from a part to its parent, so the receipt ends up on the whole.
    await match(receipt.id, part?.id ?? '');
    expect((await home.look(receipt.id)).matchedId).toBe(id);
  });

  test('is the only one of its receipt, which waits again once it is deleted or taken apart', async () => {
    // Neither amount fits the scans, so nothing is matched until the test does it by hand.
    const [id, other] = [await purchase(-50), await purchase(-60)];
    const [first, second] = [await home.scan(), await home.scan()];
    expect(await match(first.id, id)).toMatchObject({ retailSync: { status: 'completed' } });
    // Repeating a match changes nothing and is no error. A second transaction for the receipt, or
    // a second receipt for the transaction, is refused.
    expect(await match(first.id, id)).toMatchObject({ errors: null });
    expect(await match(first.id, other)).toMatchObject({ retailSync: null });
    expect(await match(second.id, id)).toMatchObject({ retailSync: null });

    await home.mutate('Web_UnmatchRetailTransaction', { retailTransactionId: first.id });
    // Undoing the match also takes the picture off the transaction, and only then can the receipt
    // go to another.
    expect((await read(id)).attachments).toEqual([]);
    await match(first.id, other);
    // Deleting the transaction sets its receipt waiting again, with its picture still there.
    await home.mutate('Common_DeleteTransactionMutation', { input: { id: other } });
    expect(await home.look(first.id)).toMatchObject({ status: 'pending_matches', matchedId: null });
    expect((await fetch(first.attachments[0]?.originalAssetUrl ?? '')).status).toBe(200);
  });

  test('can be made from the receipt, once', async () => {
    const { id } = await home.scan();
    // The amount and the name differ from the receipt's, so only the id that is passed along can
    // tie the two.
    const create = () =>
      home.mutate('Common_CreateTransactionMutation', {
        input: {
          merchantName: 'Market stall',
          amount: -9,
          date: DAY,
          accountId: home.accountId('cash'),
          categoryId: home.categoryId('groceries'),
          retailTransactionId: id,
          retailUserAttachmentId: id,
        },
      });
    const { transaction } = await create();
    const transactionId = (transaction as { id: string }).id;
    expect(await home.look(id)).toMatchObject({ status: 'completed', matchedId: transactionId });
    expect((await read(transactionId)).attachments).toHaveLength(1);
    // The second attempt fails as the receipt is taken, and the search below shows that it left no
    // transaction behind.
    expect(await create()).toMatchObject({ errors: { message: expect.stringContaining('another transaction') } });
    expect(await home.list({ search: 'Market stall' })).toHaveLength(1);
    const complete = `mutation ($id: ID!) { completeRetailSync(id: $id) { retailSync { status } errors { message } } }`;
    // Creating the transaction has completed the receipt already, so completing it again just
    // returns it.
    expect(await home.mutate(complete, { id })).toEqual({ retailSync: { status: 'completed' }, errors: null });
  });
});
