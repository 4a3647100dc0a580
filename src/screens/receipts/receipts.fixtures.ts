/*
 * Builds receipts for the tests and stories whose amounts agree with each other, so that a case
 * has to override something to bring a total into doubt.
 */
import { RetailSyncStatus } from '@common/generated/graphql';
import { mockRetailOrder, mockRetailSync } from '@common/mocks/factories';
import type { Receipt } from './receiptStatus';

/**
 * The line total is quantity times price, 2 × 3.5 = 7; with the soap's 4 it makes the order's 11
 * before tax, and 1.5 of tax brings it to 12.5.
 */
const MILK = {
  id: 'item-1',
  title: 'Whole Milk',
  quantity: 2,
  price: 3.5,
  total: 7,
  category: { id: 'groceries', name: 'Groceries', icon: '🍏' },
};
const SOAP = { id: 'item-2', title: 'Dish Soap', quantity: 1, price: 4, total: 4, category: null };

/**
 * Charges the full 12.5 and has no transaction, which is what leaves the default receipt
 * unmatched.
 */
const CHARGE = { id: 'charge-1', date: '2025-12-30', total: 12.5, transaction: null };

/** A receipt of 12.50 that has yet to be matched, without a picture; `order` and `sync` say what is different. */
export function buildReceipt(order: Parameters<typeof mockRetailOrder>[0] = {}, sync: Partial<Receipt> = {}): Receipt {
  // Overrides are spread last and replace whole fields. Passing `orders` in `sync` therefore
  // discards the order built here, along with anything given in `order`.
  return mockRetailSync({
    id: 'receipt-1',
    createdAt: '2025-12-31T12:00:00Z',
    status: RetailSyncStatus.PENDING_MATCHES,
    attachments: [],
    orders: [
      mockRetailOrder({
        id: 'order-1',
        merchantName: 'Greenleaf Market',
        date: '2025-12-30',
        totalBeforeTax: 11,
        adjustmentsAmount: 0,
        additionalCharges: 0,
        giftCardAmount: 0,
        tax: 1.5,
        tip: null,
        grandTotal: 12.5,
        currency: null,
        isCopy: false,
        isTotalGuessed: false,
        mayHideAnother: false,
        retailLineItems: [MILK, SOAP],
        retailTransactions: [CHARGE],
        ...order,
      }),
    ],
    ...sync,
  });
}
