/*
 * Pins down how a receipt is put into words and into form values: the status text, the values
 * offered for a new transaction, and the latest date the form accepts. The cases build their
 * receipts with buildReceipt, which takes what differs in the order first and what differs in the
 * job second. The clock is frozen before each test, because both the age of a job and the date of
 * today enter the results.
 */
import { RetailSyncStatus } from '@common/generated/graphql';
import { validateField } from './detail/validateField';
import { convertRetailSyncToInferredTransaction } from './inferredTransaction';
import { buildReceipt } from './receipts.fixtures';
import { getStatusText } from './receiptStatus';

const NOW = new Date('2026-01-01T12:00:00Z');
beforeEach(() => jest.useFakeTimers({ now: NOW }));

const isManual = (manual: boolean) => ({ retailTransactions: [{ transaction: { id: 't', isManual: manual } }] });
/**
 * Counts back from the frozen clock, so 71.9 and 72 hours fall exactly on either side of the
 * limit: at 72 the wait is already over.
 */
const hoursAgo = (hours: number) => new Date(NOW.getTime() - hours * 3_600_000).toISOString();

test.each([
  // the order, the job, what is said of it
  [{}, { status: RetailSyncStatus.FAILED, orders: [] }, 'Unable to scan'],
  [isManual(false), { status: RetailSyncStatus.COMPLETED }, 'Match found'],
  [isManual(true), { status: RetailSyncStatus.COMPLETED }, 'Manual transaction created'],
  [{}, { createdAt: hoursAgo(71.9) }, 'Waiting for match'],
  [{}, { createdAt: hoursAgo(72) }, 'No match'],
  [{}, { createdAt: null }, 'No match'],
  [{ currency: 'EUR' }, { createdAt: hoursAgo(1) }, 'No match'],
  [{ displayStatus: 'Returned' }, { status: 'later' as RetailSyncStatus }, 'Returned'],
])('%j of %j reads "%s"', (order, sync, text) => {
  expect(getStatusText(buildReceipt(order, sync))).toBe(text);
});

test('a receipt fills the form for its transaction', () => {
  // Each category has two entries, so their number alone doesn't decide, while by price groceries
  // lead with 8.5 to 4.25. Bread costs 0 and is expected to be absent from the notes.
  const items = [
    { quantity: 2, title: 'Milk', price: 3.5, category: { id: 'groceries' } },
    { quantity: 1, title: 'Bread', price: 0, category: { id: 'household' } },
    { quantity: 1, title: 'Soap', price: 4.25, category: { id: 'household' } },
    { quantity: 1, title: 'Eggs', price: 5, category: { id: 'groceries' } },
  ];
  // The expected 12.5 is neither the 12.75 of the item prices nor the 21.6 of subtotal and tax, so
  // code that adds up the lines fails here.
  expect(
    convertRetailSyncToInferredTransaction(buildReceipt({ retailLineItems: items, totalBeforeTax: 20, tax: 1.6 })),
  ).toEqual({
    amount: 12.5,
    amountUnit: -1,
    categoryId: 'groceries',
    date: '2025-12-30',
    merchantName: 'Greenleaf Market',
    notes: 'Subtotal: 20  |  Tax: 1.6\n_______________\n2 x Milk - 3.5\n1 x Soap - 4.25\n1 x Eggs - 5',
    retailTransactionId: 'charge-1',
    retailUserAttachmentId: undefined,
  });
});

test('a refund is an income, and what was not read leaves the form as it is', () => {
  // The sign moves into amountUnit: -15 gives 15 with unit 1, where the purchase above has -1. A
  // tax of 0 leaves no trace in the notes, just as the missing subtotal doesn't.
  const order = { grandTotal: -15, date: null, totalBeforeTax: null, tax: 0, retailLineItems: [] };
  const values = convertRetailSyncToInferredTransaction(buildReceipt(order));
  expect(values).toMatchObject({ amount: 15, amountUnit: 1, notes: '' });
  // The key itself has to be absent. A date that is present but undefined would fail here too.
  expect(values).not.toHaveProperty('date');
});

test('what was paid in another currency is for the bank to say', () => {
  const values = convertRetailSyncToInferredTransaction(buildReceipt({ currency: 'EUR' }));
  expect(values).not.toHaveProperty('amount');
  expect(values?.notes).toMatch(/^In EUR /);
});

test('a receipt is from today at the latest', () => {
  expect(validateField('date', '2026-01-01')).toBeUndefined();
  expect(validateField('date', '2026-01-02')).toBe('Date cannot be in the future');
});
