/*
 * Checks the label that getItemStatus picks for one due date, with the clock held at the morning
 * of 10 March 2026 so that day counts stay fixed. The table covers open, missed, completed and
 * statement-backed items, including one that is both missed and unpaid.
 */
import { LiabilityStatementPaymentStatus as PaymentStatus } from '@common/generated/graphql';
import { getItemStatus } from './itemStatus';

// With now at the 10th, the 13th reads as 3 days and the 8th as 2 days ago.
beforeEach(() => jest.useFakeTimers({ now: new Date('2026-03-10T09:00:00') }));

test.each([
  [{ date: '2026-03-13', amount: -5 }, '3 days'],
  [{ date: '2026-03-08', amount: -5 }, '2 days ago'],
  [{ date: '2026-03-01', amount: -5, isPast: true, isMissed: true }, 'Missed'],
  [{ date: '2026-03-08', amount: -5, isPast: true, isCompleted: true }, 'Paid'],
  [{ date: '2026-03-08', amount: 5, isPast: true, isCompleted: true }, 'Received'],
  [{ date: '2026-03-13', paymentStatus: PaymentStatus.UNPAID }, '3 days'],
  [{ date: '2026-03-13', paymentStatus: PaymentStatus.PARTIALLY_PAID }, 'Partly paid'],
  [{ date: '2026-03-08', isPast: true, isMissed: true, paymentStatus: PaymentStatus.UNPAID }, 'Unpaid'],
])('%j reads "%s"', (item, label) => {
  expect(getItemStatus(item)?.label).toBe(label);
});
