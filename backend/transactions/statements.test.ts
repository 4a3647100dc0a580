import { describeMethod, toMerchantWords } from './statements.ts';

test.each([
  ['POS DEBIT CORNER MARKET #212 SALEM OR', 'CORNER MARKET', 'a purchase made with a debit card'],
  ['ACH CREDIT ACME PAYROLL  0042 PPD', 'ACME PAYROLL', 'a payment sent directly from one bank to another'],
  ['SQ *ROSE CAFE', 'ROSE CAFE', 'a card payment handled by a payment service'],
  ['7 ELEVEN 24 HOURS', '7 ELEVEN 24 HOURS', undefined],
  ['FUEL 88\t123\nTOWN', 'FUEL 88', undefined],
])('%j names %j', (statement, words, method) => {
  expect([toMerchantWords(statement), describeMethod(statement)]).toEqual([words, method]);
});
