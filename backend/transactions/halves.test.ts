import type { Account } from '../accounts/accounts.ts';
import { createComparison, findMovedHalf, type Half } from './halves.ts';
import { findSaid } from './kinds.ts';

const ACCOUNTS = {
  checking: { name: 'Everyday Checking', type: 'depository', subtype: 'checking', isAsset: true },
  partner: { name: 'Robin Checking', type: 'depository', subtype: 'checking', isAsset: true },
  savings: { name: 'Savings', type: 'depository', subtype: 'savings', isAsset: true },
  cash: { name: 'Cash', type: 'depository', subtype: 'cash', isAsset: true },
  paypal: { name: 'PayPal', type: 'depository', subtype: 'prepaid', isAsset: true },
  venmo: { name: 'Venmo - Personal', type: 'depository', subtype: 'prepaid', isAsset: true },
  brokerage: { name: 'Summit', type: 'brokerage', subtype: 'brokerage', isAsset: true },
  workplace: { name: 'Workplace 401(k)', type: 'brokerage', subtype: 'st_401k', isAsset: true },
  card: { name: 'Lake Visa', type: 'credit', subtype: 'credit_card', isAsset: false },
  loan: { name: 'Home Loan', type: 'loan', subtype: 'mortgage', isAsset: false },
};
type Name = keyof typeof ACCOUNTS;

function toHalf(name: Name, text: string, cents: number, more: Partial<Half> = {}): Half {
  const account = ACCOUNTS[name] as Account;
  const said = findSaid(text, cents, account);
  const known = {
    id: name,
    names: [account.name],
    isOfWallet: ['paypal', 'venmo'].includes(name),
    day: 0,
    isChosen: false,
    isSplit: false,
    isSorted: false,
    isLeftOut: false,
    isHidden: false,
    isPassedOn: false,
    isOfMember: false,
  };
  return { ...known, account, text, cents, said, ...more };
}

const compare = createComparison(['alex', 'robin']);

test.each<[Name, string, Name, string, Partial<Half>?]>([
  ['checking', 'ACH DEBIT HILLTOP 4471', 'savings', 'Transfer from Checking 4412'],
  ['checking', 'ONLINE TRANSFER REF #IB07V7PFZT', 'savings', 'DEPOSIT'],
  ['checking', 'LAKE BANK ACH PMT M1234', 'card', 'PAYMENT - THANK YOU'],
  ['checking', 'PAYPAL INST XFER NETFLIX COM', 'paypal', 'Bank Deposit to PP Account'],
  ['checking', 'PAYPAL INST XFER NETFLIX COM', 'savings', 'Bank Deposit to PP Account'],
  ['checking', 'VENMO PAYMENT 1029384756', 'venmo', 'Transfer from Everyday Checking'],
  ['checking', 'MONEYLINE 9921', 'brokerage', 'EFT RECEIVED'],
  ['checking', 'ZELLE PAYMENT TO ROBIN MORGAN', 'partner', 'ZELLE FROM A MORGAN'],
  ['checking', 'ATM WITHDRAWAL 4412 MAIN ST', 'cash', 'Wallet'],
  ['workplace', 'ROLLOVER', 'brokerage', 'ROLLOVER CONTRIBUTION'],
  ['checking', 'A MORGAN 20-00-00 12345678 FT', 'savings', 'DEPOSIT', { isOfMember: true }],
  // As its bank sorts it.
  ['checking', 'HILLTOP 4471', 'savings', 'HILLTOP 9921', { type: 'transfer' }],
])('%s "%s" and %s "%s" are one move', (from, out, to, into, more = {}) => {
  expect(compare(toHalf(from, out, -900, more), toHalf(to, into, 900))).toBeGreaterThan(0);
});

test.each<[string, Name, string, Name, string, Partial<Half>?]>([
  ['a purchase and a gift', 'checking', 'CORNER MARKET 212', 'partner', 'BRANCH DEPOSIT'],
  ['a purchase by card and savings', 'card', 'CORNER MARKET 212', 'savings', 'Transfer from Checking 4412'],
  ['a purchase and savings', 'checking', 'POS PURCHASE SAVINGS MARKET', 'savings', 'Transfer from Checking 4412'],
  ['a check and savings', 'checking', 'CHECK 1023', 'savings', 'Transfer from Checking 4412'],
  ['cash and savings', 'checking', 'ATM WITHDRAWAL 4412 MAIN ST', 'savings', 'Transfer from Checking 4412'],
  ["cash from another account's bank", 'checking', 'ATM WITHDRAWAL SUMMIT BANK', 'brokerage', 'DEPOSIT'],
  ['savings and a refund', 'checking', 'Online Transfer to SAV 9921', 'partner', 'PINE FURNITURE REFUND'],
  ['savings and wages', 'checking', 'Online Transfer to SAV 9921', 'partner', 'ACME PAYROLL'],
  ["a card's bill and savings", 'checking', 'CREDIT CARD PAYMENT 5512', 'savings', 'DEPOSIT'],
  ['friends', 'checking', 'ZELLE PAYMENT TO SAM REED', 'partner', 'ZELLE FROM JO LANE'],
  ['a couple, days apart', 'checking', 'ZELLE TO ROBIN MORGAN', 'partner', 'ZELLE FROM A MORGAN', { day: 3 }],
  ["what Robin sends and Robin's purchase", 'partner', 'CORNER MARKET 212', 'checking', 'ZELLE FROM ROBIN MORGAN'],
  [
    'what one wallet paid and another one drew',
    ...(['venmo', 'Ann Lee', 'paypal', 'Bank Deposit to PP Account'] as const),
    { said: 'between people' },
  ],
  ["an employer's contribution", 'checking', 'ACME HOLDINGS', 'workplace', 'CONTRIBUTION'],
  ['rent that somebody sorted', 'checking', 'J SMITH', 'savings', 'Transfer from Checking', { isSorted: true }],
  ['a category of its own', 'checking', 'J SMITH', 'savings', 'Transfer from Checking', { type: 'expense' }],
  ['a choice', 'checking', 'TRANSFER TO SAVINGS', 'savings', 'DEPOSIT', { type: 'expense', isChosen: true }],
])('%s are not', (_, from, out, to, into, more = {}) => {
  expect(compare(toHalf(from, out, -900, more), toHalf(to, into, 900))).toBe(0);
});

test('what a wallet passed on is the other half of what the bank paid to it', () => {
  const rent = toHalf('paypal', 'Maple Court', -900, { isPassedOn: true });
  const payment = toHalf('checking', 'PAYPAL PAYMENT 4471', -900);
  expect(compare(payment, rent)).toBeGreaterThan(0);
  expect(compare(payment, { ...rent, account: ACCOUNTS.savings as Account, names: ['Statement'] })).toBeGreaterThan(0);
  expect(compare(toHalf('checking', 'CORNER MARKET 212', -900), rent)).toBe(0);
  // Paid from what was in the wallet.
  expect(compare(payment, { ...rent, isPassedOn: false })).toBe(0);
});

test('of two payments that one member may have got, the one comes first that names a member as well', () => {
  const received = toHalf('partner', 'ZELLE FROM ALEXANDER MORGAN', 900, { isOfMember: true });
  const [own, sitters] = [
    toHalf('checking', 'ZELLE TO ROBINA MORGAN', -900, { isOfMember: true }),
    toHalf('checking', 'ZELLE TO JO LANE', -900),
  ];
  expect(compare(own, received)).toBeGreaterThan(compare(sitters, received));
});

test.each<[string, string, Partial<Half>, string, Partial<Half>]>([
  ["the bank's", 'VENMO PAYMENT 4471', {}, 'checking', {}],
  ['the sorted one stays', 'VENMO PAYMENT 4471', { isChosen: true, type: 'expense' }, 'venmo', {}],
  ['it counts if the other is left out', 'VENMO PAYMENT 4471', {}, 'venmo', { isLeftOut: true }],
  ['not if it is hidden', 'VENMO PAYMENT 4471', { isHidden: true }, 'checking', { isLeftOut: true }],
  ["a partner's payment moved in both", 'VENMO PAYMENT 4471', {}, 'checking', { isLeftOut: true, isOfMember: true }],
  ['neither', 'ZELLE TO JO LANE', {}, '', {}],
])('of what a wallet and a bank paid, %s', (_, text, more, moved, ofWallet) => {
  const wallet = toHalf('venmo', 'Jo Lane', -40, { isPassedOn: true, ...ofWallet });
  expect(findMovedHalf(toHalf('checking', text, -40, more), wallet)?.id ?? '').toBe(moved);
});

test('what a loan got has moved, whatever its payment was sorted as', () => {
  const payment = toHalf('checking', 'HARBOR HOME', -900, { type: 'expense', isChosen: true });
  expect(compare(payment, toHalf('loan', 'PRINCIPAL', 900, { type: 'transfer' }))).toBeGreaterThan(0);
});
