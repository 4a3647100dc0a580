/*
 * Checks a receipt's text and the problems of corrected fields. Both take plain values, and the
 * day is passed in.
 */
import { describeReceipt, findReceiptProblem } from './receipts.ts';

/**
 * Written out here because receipts.ts keeps its separator to itself. It stands only between two
 * halves that both have text.
 */
const LINE = '\n_______________\n';

// Null, zero and negative amounts are left out, and so is an item without a title.
test.each([
  [
    { subtotal: 20, tax: 1.6, tip: 3 },
    ['Milk', 'Soap'],
    `Subtotal: 20  |  Tax: 1.6  |  Tip: 3${LINE}2 x Milk - 3.5\n2 x Soap - 3.5`,
  ],
  [{ subtotal: 20, tax: 0, tip: null }, [], 'Subtotal: 20'],
  [{ subtotal: null, tax: -1 }, ['Milk', null], '2 x Milk - 3.5'],
  [{}, [], ''],
])('%j with %j reads %j', (amounts, titles, text) => {
  const items = titles.map((title) => ({ title, quantity: 2, price: 3.5 }));
  expect(describeReceipt({ ...amounts, items })).toBe(text);
});

// Amounts may be numbers or text. "0.004" rounds to 0 cents and is refused, while "0.01" is 1
// cent.
test.each([
  ['merchantName', null, 'Merchant name is required'],
  ['merchantName', '  ', 'Merchant name is required'],
  ['merchantName', 'x'.repeat(255), undefined],
  ['merchantName', 'x'.repeat(256), 'Merchant name is too long'],
  ['date', null, undefined],
  ['date', '2026-01-01', undefined],
  ['date', '2026-01-02', 'Date cannot be in the future'],
  ['grandTotal', 0, 'Must be greater than zero'],
  ['grandTotal', '0.004', 'Must be greater than zero'],
  ['grandTotal', '0.01', undefined],
  ['tax', 0, undefined],
  ['tip', '-1', 'Cannot be negative'],
])('%s %j: %s', (field, value, problem) => {
  expect(findReceiptProblem(field, value, '2026-01-01')).toBe(problem);
});
