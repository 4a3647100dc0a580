/*
 * Puts every shop into every form of bank text and expects readName to give back just the shop. A
 * change to the word list or to the patterns that helps one bank can so be seen to break another.
 */
import { readName } from './bankTexts.ts';

/** How banks write a purchase at {}. Each one has other references. */
const FORMS = [
  '{}',
  '{}    AUSTIN TX    05/12',
  'POS DEBIT                {}',
  'CARD PURCHASE 05/12 {} CARD 1234',
  'CHECKCARD 0512 {} 24692163072100123456789',
  'PURCHASE AUTHORIZED ON 05/12 {} S466223761234567 CARD 1234',
  'Debit Card Purchase - {}',
  'Debit Card Purchase 05/12 11:23p #1234 {} 26196',
  'ACH Electronic Debit {} 1234567',
  'DEBIT PURCHASE -VISA {}',
  '1234 DEBIT CARD PURCHASE XXXXX1234 {}',
  'VISA DDA PUR AP 469216 {}',
  'DEBIT CARD PURCHASE, *****30054321234, AUT 051226 VISA DDA PUR AP, {}',
  'DEBIT CARD PURCHASE AT {} ON 051226 FROM CARD#: XXXXXXXXXXXX1234',
  'POS Debit- Debit Card 1234 05-12-26 {}',
  'POS Debit - Visa Check Card 1234 - {}',
  'POS Transaction 12:13 05-12-26 {}',
  'Withdrawal POS #123456 {}',
  'Withdrawal Debit Card {} Date 05/12/26 1 123 Card 15 #1234',
  'Point Of Sale Withdrawal 000123456789 {}',
  '1234 12MAY26 C , {} , LONDON GB',
  ')))  {}',
  '{} ON 12 MAY          BCC',
  'Card Payment to {} On 12 May',
  'DIRECT DEBIT PAYMENT TO {} REF 60012345, MANDATE NO 0012',
  '{} CD 1234 12MAY26',
  'Contactless Interac purchase - 1234 {}',
  'Internet Banking INTERNET BILL PAY 000000123456 {}',
  'Point of Sale - Interac RETAIL PURCHASE 123456789012 {}',
  '{} Card xx1234 Value Date: 12/05/2026',
  'EFTPOS DEBIT 1234567 {} 12/05',
  'V1234 12/05 {} 74940123456',
  'Kartenzahlung {}',
  'FACTURE CARTE DU 120526 {} CARTE 4974XXXXXXXX1234',
  'CARTE 12/05/26 {} CB*1234',
  'COMPRA TARJ. 5402XXXXXXXX1234 {}',
  'Kortköp 260512 {}',
  '*1234 12.05 NOK 163.80 {} Kurs: 1.0000',
];
/**
 * Names that are easily cut short: some hold digits, as references do, and DIRECT, ON and CHECK
 * are also words of the forms above.
 */
const SHOPS = [
  'CORNER MARKET',
  'NETFLIX.COM',
  "TRADER JOE'S",
  'AT&T',
  'T-MOBILE',
  'O2',
  'PIER1 IMPORTS',
  '7-ELEVEN',
  '24/7 FITNESS',
  '365 MARKET',
  'FOREVER 21',
  '1-800-FLOWERS.COM',
  'DIRECT ENERGY',
  'CREDIT KARMA',
  'ON THE BORDER',
  'CHECK INTO CASH',
];

test.each(FORMS)('whoever was paid has one name in "%s"', (form) => {
  // The second round has other digits, so 05/12 becomes 05/22 and no result hangs on one number.
  // The digits change before the shop is put in; otherwise "PIER1" would become "PIER2".
  for (const text of [form, form.replaceAll('1', '2')]) {
    // Comparing whole lists shows all shops that a form breaks at once.
    expect(SHOPS.map((shop) => readName(text.replace('{}', shop)).name)).toEqual(SHOPS);
  }
});
