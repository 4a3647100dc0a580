import { findKind } from './kinds.ts';

test.each([
  ['paychecks', 'LAKEVIEW CARE CTR DES:PAYROLL ID:XXXXX4471', 900],
  ['paychecks', 'ACME CO DIRECT DEP', 900],
  ['interest', 'INTEREST PAYMENT', 0.12],
  ['other_income', 'NYS CHILD SUPPORT PPD', 410],
  ['uncategorized', 'AMZN MKTP US REFUND', 18],
  ['uncategorized', 'CORNER MARKET', -18],
  ['uncategorized', 'STUDENT LOAN INTEREST', -18],
  ['transfer', 'ONLINE TRANSFER TO SAV ...8812', -50],
  ['transfer', 'ONLINE TRANSFER FROM SAV ...8812', 50],
  ['transfer', 'MOBILE XFER FROM SHARE 01', 50],
  ['credit_card_payment', 'CAPITAL BANK CRCARDPMT 3J2K9', -60],
  ['credit_card_payment', 'CHASE CREDIT CRD AUTOPAY PPD ID: 4760039224', -60],
  ['credit_card_payment', 'CAPITAL BANK CREDIT CARD Bill Payment', -60],
  ['credit_card_payment', 'Payment to Capital card ending in 4471', -60],
  ['credit_card_payment', 'AMEX EPAYMENT ACH PMT', -60],
  ['uncategorized', 'CITY WATER EPAYMENT', -60],
  ['uncategorized', 'CARD PAYMENT TO CORNER MARKET', -60],
  ['uncategorized', 'PAYPAL INST XFER CORNER MARKET', -60],
])('%s: %s', (kind, statement, amount) => {
  expect(findKind({ merchant: '', statement, cents: Math.round(amount * 100) }, { isAsset: true })).toBe(kind);
});

test('what comes in on a card is no income', () => {
  const kindOf = (statement: string) => findKind({ merchant: '', statement, cents: 900 }, { isAsset: false });
  expect([kindOf('ONLINE PAYMENT, THANK YOU'), kindOf('CORNER MARKET')]).toEqual([
    'credit_card_payment',
    'uncategorized',
  ]);
});
