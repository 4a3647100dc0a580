import { toMerchantName } from './merchantNames.ts';

test.each([
  ['', 'POS DEBIT SPROUTFIELD MARKET #212 SALEM OR', 'Sproutfield Market'],
  ['', "SQ *JOE'S CAFÉ", "Joe's Café"],
  ['AMAZON.COM', 'AMZN 12', 'Amazon.com'],
  ['', 'CVS PHARMACY', 'CVS Pharmacy'],
  ['', 'U.S. BANK', 'U.S. Bank'],
  ['', 'UPS', 'UPS'],
  ['eBay', 'EBAY', 'eBay'],
])('calls %j in %j %s', (merchant, statement, name) => {
  expect(toMerchantName(merchant, statement)).toBe(name);
});
