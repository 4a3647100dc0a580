import { toMerchantName } from './merchantNames.ts';

test.each([
  ['', 'POS DEBIT SPROUTFIELD MARKET #212 SALEM OR', 'Sproutfield Market'],
  ['', "SQ *JOE'S CAFÉ", "Joe's Café"],
  ['AMAZON.COM', 'AMZN 12', 'Amazon.com'],
  ['', 'CVS PHARMACY', 'CVS Pharmacy'],
  ['', 'U.S. BANK', 'U.S. Bank'],
  ['', 'UPS', 'UPS'],
  ['eBay', 'EBAY', 'eBay'],
  ['', 'PURCHASE AUTHORIZED ON 03/13 CORNER MARKET S586 CARD 1234', 'Corner Market S586 Card'],
  ['', 'Debit Card Purchase - CORNER MARKET', 'Corner Market'],
  ['', 'CHECKCARD 0313 CORNER MARKET 2469216', 'Corner Market'],
  ['BLUE DOOR CAFE      SPRINGFIELD         OR', '', 'Blue Door Cafe'],
  ['', 'BLUE DOOR CAFE 0443 SPRINGFIELD OR  03/13', 'Blue Door Cafe'],
  ['', 'PAIEMENT PAR CARTE\nBOULANGERIE FÉLIX 03/03', 'Boulangerie Félix'],
  ['', 'ACME CORP PAYROLL PPD ID: 9111111103', 'Acme Corp Payroll'],
  ['', 'CARTE 04/03 BOULANGERIE', 'Boulangerie'],
  ['', 'CARTE BLANCHE BAR', 'Carte Blanche Bar'],
  ['', 'PAIEMENT PAR CARTE  X1234 CARREFOUR CITY PARIS 23/12', 'Carrefour City Paris'],
  ['', 'AVOIR CARTE  X1234 CARREFOUR CITY PARIS 23/12', 'Carrefour City Paris'],
  ['', 'VIREMENT EMIS  WEB SCI DES LILAS', 'Sci Des Lilas'],
  ['', 'COMPRA TARJ. 5402XXXXXXXX1234 MERCADO CENTRAL', 'Mercado Central'],
  ['', 'DEVOLUCION COMPRA TARJ. 5402XXXXXXXX1234 MERCADO CENTRAL', 'Mercado Central'],
  ['', 'TRANSFERENCIA DE CARMEN LOPEZ', 'Carmen Lopez'],
  ['', 'Interac purchase - 1234 CORNER MARKET', 'Corner Market'],
  ['', 'INTERAC E-TRANSFER SENT', 'Interac E-Transfer Sent'],
  ['', 'EFTPOS CORNER MARKET', 'Corner Market'],
  ['', '1234 13MAR24 , CORNER MARKET , LEEDS GB', 'Corner Market'],
  ['', 'Online Transfer to SAV ...8812 transaction#: 12345', 'Online Transfer to SAV ...8812'],
  ['', '24/7 FITNESS', '24/7 Fitness'],
])('calls %j in %j %s', (merchant, statement, name) => {
  expect(toMerchantName(merchant, statement)).toBe(name);
});
