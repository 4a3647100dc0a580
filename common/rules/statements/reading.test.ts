/*
 * Runs small files as text through the steps that make entries of them: `recognize` gives the
 * lines, a reading and the doubts it leaves, and `createReader` turns each line into an entry or
 * into a reason why it is none. Many tests go through `read`, which can put answers of its own
 * over what was recognized. Others choose columns anew with `decide`, or look at the parts around
 * these steps: balances, decoding, splitting and writing cells, and names of accounts. Some use
 * huge inputs and limit the time or count the steps, so a slower way of reading fails here even if
 * its results are right.
 */
import { pick } from 'es-toolkit';
import { measureMs } from '../testing/measureMs.ts';
import { nameAccounts } from './accountNames.ts';
import { readCents } from './amounts.ts';
import { writeRows } from './cells.ts';
import type { Columns } from './columns.ts';
import type { DayOrder } from './days.ts';
import { createLastBalances } from './lastBalances.ts';
import { createReader, decide, recognize, type Entry } from './reading.ts';
import { decodeText, readLines } from './table.ts';

/**
 * Both recognizing and reading get this year, and days that name none depend on it: "Jan 2" is
 * read as 2026-01-02.
 */
const YEAR = 2026;

/**
 * The changes are spread last, so they win over what was recognized. The doubts stay those of the
 * recognizing and aren't worked out again: with `takesForeign: false`, "takesForeign" is still
 * among them.
 */
function read(text: string, changes: Partial<ReturnType<typeof recognize>['reading']> = {}) {
  const { lines, reading, doubts } = recognize(text, YEAR);
  const entries = lines.map(createReader({ ...reading, ...changes }, YEAR));
  return { reading, doubts, entries };
}

/**
 * A line that couldn't be read passes through whole, so a list of expected results can mix short
 * rows with reasons. For the others, the merchant goes before the statement.
 */
const short = (entry: ReturnType<ReturnType<typeof createReader>>) =>
  'reason' in entry ? entry : [entry.date, entry.cents, entry.merchant || entry.statement];

test.each<[string, string, unknown[]]>([
  [
    'a signed amount',
    'Date,Description,Amount\n03/13/2026,CAFE,-4.50\n03/14/2026,PAY,"1,200.00"\n03/15/2026,"A, B",-7',
    [
      ['2026-03-13', -450, 'CAFE'],
      ['2026-03-14', 120000, 'PAY'],
      ['2026-03-15', -700, 'A, B'],
    ],
  ],
  [
    'a merchant that is called a business',
    'Date,Business,Amount\n2026-03-13,CAFE,-4.50',
    [['2026-03-13', -450, 'CAFE']],
  ],
  [
    'debit and credit columns below an introduction',
    'Account 1234;;;\n\nPosted Date;Description;Debit;Credit;Balance\n2026-03-02;Shop;12,50;;100,00\n2026-03-03;Wage;;1.500,00;87,50',
    [
      ['2026-03-02', -1250, 'Shop'],
      ['2026-03-03', 150000, 'Wage'],
    ],
  ],
  [
    'minus signs in the debit column, and money out first',
    'Date\tPayee\tMoney Out\tMoney In\n13.03.26\tShop\t-3.10\t\n14.03.26\tRefund\t\t3.10',
    [
      ['2026-03-13', -310, 'Shop'],
      ['2026-03-14', 310, 'Refund'],
    ],
  ],
  [
    'a direction beside unsigned amounts, with both descriptions',
    'Date,Description,Original Description,Amount,Transaction Type,Category,Account Name,Labels,Notes\n' +
      '3/13/2026,Corner Market,POS CORNER MKT 12,20.00,debit,Groceries,Checking,"Tax, Trip",hello\n' +
      '3/14/2026,Landlord,ACH,5.00,credit,Rent,Checking,,',
    [
      ['2026-03-13', -2000, 'POS CORNER MKT 12'],
      ['2026-03-14', 500, 'ACH'],
    ],
  ],
  [
    'a direction in the first column of a bank, whose amounts are signed too',
    'Details,Posting Date,Description,Amount,Type,Balance,Check\nDEBIT,03/13/2026,SHOP,-1.00,ACH,5.00,\nCREDIT,03/14/2026,PAY,2.00,ACH,7.00,',
    [
      ['2026-03-13', -100, 'SHOP'],
      ['2026-03-14', 200, 'PAY'],
    ],
  ],
  [
    'the details of a bank that are none, since they only tell a check from a card',
    'Details,Posting Date,Description,Amount\nDEBIT,03/13/2026,SHOP,-1.00\nCHECK,03/14/2026,CHECK 12,-2.00\nDEBIT,03/14/2026,CAFE,-2.00',
    [
      ['2026-03-13', -100, 'SHOP'],
      ['2026-03-14', -200, 'CHECK 12'],
      ['2026-03-14', -200, 'CAFE'],
    ],
  ],
  [
    'a first day for every row, and a day of settlement for some',
    'Run Date,Action,Amount,Settlement Date\n03/13/2026,DIVIDEND,1.00,\n03/14/2026,BOUGHT,-2.00,03/16/2026',
    [
      ['2026-03-13', 100, 'DIVIDEND'],
      ['2026-03-14', -200, 'BOUGHT'],
    ],
  ],
  [
    'what nobody was paid for, by its kind',
    'Date,Name,Type,Currency,Amount\n03/13/2026,Ann,Payment,USD,-1.00\n03/14/2026,,Withdrawal,USD,-2.00',
    [
      ['2026-03-13', -100, 'Ann'],
      ['2026-03-14', -200, 'Withdrawal'],
    ],
  ],
  [
    'tabs beside days and amounts that have commas of their own',
    'Date\tItem\tValue\nJun 4, 2026\tCAFE\t-58.22\nJun 13, 2026\tPAY\t1,195.15\nJun 14, 2026\tPAY\t2,431.56',
    [
      ['2026-06-04', -5822, 'CAFE'],
      ['2026-06-13', 119515, 'PAY'],
      ['2026-06-14', 243156, 'PAY'],
    ],
  ],
  [
    'brackets, a minus behind and currency signs',
    'When,Text,Amount\n20260313,One,($1.00)\n20260314,Two,2.00-\n20260315,Three,"-$1,003.00"\n20260316,Four,€ 4.00\n20260317,Five,5.00 CR',
    [
      ['2026-03-13', -100, 'One'],
      ['2026-03-14', -200, 'Two'],
      ['2026-03-15', -100300, 'Three'],
      ['2026-03-16', 400, 'Four'],
      ['2026-03-17', 500, 'Five'],
    ],
  ],
  [
    'no headings',
    '"03/13/2026","-4.50","*","","CAFE 12 MAIN ST"\n"03/14/2026","9.00","*","","PAY"\n"03/15/2026","-9.00","*","","SHOP"',
    [
      ['2026-03-13', -450, 'CAFE 12 MAIN ST'],
      ['2026-03-14', 900, 'PAY'],
      ['2026-03-15', -900, 'SHOP'],
    ],
  ],
  [
    'names of months, and thousands marks of another country',
    "Datum|Betrag|Empfänger\n13 Mar 2026|-1'234.50|One\nMar 14, 2026|-5.00|Two\n15-MAR-26|-6.00|Three",
    [
      ['2026-03-13', -123450, 'One'],
      ['2026-03-14', -500, 'Two'],
      ['2026-03-15', -600, 'Three'],
    ],
  ],
  [
    'rows that can’t be read, with their lines',
    'Date,Description,Amount\n2026-03-13,"two\nlines",-1.00\n2026-13-40,X,-1.00\n2026-03-14,X,one\n2026-03-14,,-2.00\n,Total,-9.00',
    [
      ['2026-03-13', -100, 'two\nlines'],
      { line: 4, reason: "The date can't be read." },
      { line: 5, reason: 'There is no amount.' },
      { line: 6, reason: 'There is no merchant or description.' },
      { line: 7, reason: 'There is no date.' },
    ],
  ],
  [
    'rows that a bank has only tried to book',
    'Completed Date,Description,Amount,State,Balance\n2026-03-13,CAFE,-1.00,COMPLETED,5.00\n2026-03-14,HOTEL,-200.00,REVERTED,',
    [['2026-03-13', -100, 'CAFE'], { line: 3, reason: 'Marked "REVERTED"', isLeftOut: true }],
  ],
])('reads %s', (_, text, expected) => {
  // The statement is put in the merchant's place before `short` sees it, as `short` would prefer
  // the merchant. That is why the row of "Corner Market" is expected as "POS CORNER MKT 12".
  const { entries, doubts } = read(text);
  expect(
    entries.map((entry) =>
      'reason' in entry ? entry : short({ ...entry, merchant: entry.statement || entry.merchant }),
    ),
  ).toEqual(expected);
  // Two doubts may remain here, since tests below deal with them on their own. One about the order
  // of days or the decimal mark fails the case, so a new case needs a day such as 13, or a year in
  // front, to settle the order.
  expect(doubts.filter((doubt) => doubt !== 'isReversed' && doubt !== 'takesForeign')).toEqual([]);
});

// Each case expects the date, cents, merchant, statement and account of the first row only. The
// last underscore in an amount parts units from cents: "1,23,456.00" in the debit column is
// -123_456_00. An empty text says that nothing was found for that place, so a case also fails if a
// bank's text lands under merchant instead of statement.
test.each<[string, string, unknown[]]>([
  [
    'Germany',
    '"Auftragskonto";"Buchungstag";"Buchungstext";"Verwendungszweck";"Beguenstigter/Zahlungspflichtiger";"Betrag"\n' +
      '"DE1";"13.03.26";"LASTSCHRIFT";"Rechnung 12";"Stadtwerke";"-45,30"',
    ['2026-03-13', -45_30, 'Stadtwerke', 'Rechnung 12', 'DE1'],
  ],
  [
    'Germany, where another column says who paid',
    '"Buchungsdatum";"Status";"Zahlungspflichtige*r";"Zahlungsempfänger*in";"Verwendungszweck";"Umsatztyp";"Betrag (€)"\n' +
      '"13.03.26";"Gebucht";"Acme GmbH";"Jan Beispiel";"Gehalt";"Eingang";"2.100,00 €"\n' +
      '"12.03.26";"Gebucht";"Jan Beispiel";"Markt";"Einkauf";"Ausgang";"-22,10 €"',
    ['2026-03-13', 2100_00, 'Acme GmbH', 'Gehalt', ''],
  ],
  [
    'Germany, where the day is only called a booking',
    'Buchung;Wertstellungsdatum;Auftraggeber/Empfänger;Buchungstext;Verwendungszweck;Saldo;Währung;Betrag;Währung\n' +
      '13.03.2026;13.03.2026;Markt;Lastschrift;Einkauf;1.000,00;EUR;-22,10;EUR',
    ['2026-03-13', -22_10, 'Markt', 'Einkauf', ''],
  ],
  [
    'Germany, with headings in English',
    '"Booking Date","Partner Name",Type,"Payment Reference","Amount (EUR)"\n2026-03-13,Markt,Presentment,,-22.10',
    ['2026-03-13', -22_10, 'Markt', '', ''],
  ],
  [
    'France, where a label is no tag',
    'dateOp;label;category;supplierFound;amount;comment\n2026-03-13;"CARTE 12/03/26 SUPERETTE CB*1234";Courses;superette;-22,10;',
    ['2026-03-13', -22_10, 'superette', 'CARTE 12/03/26 SUPERETTE CB*1234', ''],
  ],
  [
    'the Netherlands',
    '"Datum","Naam / Omschrijving","Rekening","Af Bij","Bedrag (EUR)","Mededelingen"\n' +
      '"20260312","Bakker","NL1","Af","12,30","Pas 1"\n"20260313","Werk","NL1","Bij","1200,00",""',
    ['2026-03-12', -12_30, 'Bakker', '', 'NL1'],
  ],
  [
    'France',
    'Date;Libellé;Débit euros;Crédit euros;\nmardi 13 janv. 2026;PAIEMENT CB;12,30;;',
    ['2026-01-13', -12_30, '', 'PAIEMENT CB', ''],
  ],
  [
    'Poland, where a balance stands beside the amount',
    'Data operacji;Opis operacji;Kwota;Saldo\n2026-03-13;SKLEP;-12,30;100,00',
    ['2026-03-13', -12_30, '', 'SKLEP', ''],
  ],
  [
    'India, with lakhs and a shortened heading',
    'Date,Narration,Value Dat,Debit Amount,Credit Amount,Closing Balance\n13/03/26,SHOP,13/03/26,"1,23,456.00",0.00,"2,00,000.00"',
    ['2026-03-13', -123_456_00, '', 'SHOP', ''],
  ],
  [
    'Canada, where the amount is named by its currency',
    '"Account Type","Transaction Date","Description 1","CAD$","USD$"\nChequing,3/13/2026,"CAFE",-12.30,,',
    ['2026-03-13', -12_30, '', 'CAFE', ''],
  ],
  [
    'a country whose words nobody here knows',
    'Kuupäev;Selgitus;Summa\n13.03.2026;POOD;-12,30',
    ['2026-03-13', -12_30, '', 'POOD', ''],
  ],
  [
    'a bank without headings, with what went out and in apart',
    '03/13/2026,CAFE,12.30,,100.00\n03/14/2026,PAY,,100.00,200.00',
    ['2026-03-13', -12_30, '', 'CAFE', ''],
  ],
  [
    'an app that writes each amount twice',
    'Date,Name,Amount,Description,Money Out,Money In\n13/03/2026,Cafe,-12.30,CAFE 1,-12.30,',
    ['2026-03-13', -12_30, 'Cafe', 'CAFE 1', ''],
  ],
  [
    'an app that keeps the bank’s text beside its own',
    'Date,Description,Original Description,Amount\n3/13/2026,Cafe,SQ *CAFE 12,-12.30',
    ['2026-03-13', -12_30, 'Cafe', 'SQ *CAFE 12', ''],
  ],
  [
    'a bank that calls accounts by their owner, and guards texts from spreadsheets',
    "Date,Description,Value,Account Name,Account Number\n2026-03-13,'CAFE,-12.30,'SMITH,'60-1\n2026-03-13,'CAFE,-1.00,'SMITH,'60-2",
    ['2026-03-13', -12_30, '', 'CAFE', '60-1'],
  ],
  ['a bank that only has a memo', 'Date,Amount,Memo\n13/03/2026,-12.30,CAFE', ['2026-03-13', -12_30, '', 'CAFE', '']],
])('reads the file of %s', (_, text, [date, cents, merchant, statement, account]) => {
  // Rows after the first aren't compared, but they do go through `recognize` with the rest of the
  // text.
  const { entries, doubts } = read(text);
  expect(entries[0]).toMatchObject({ date, cents, merchant, statement, account });
  // Unlike in the table above, "isReversed" isn't let through, so each of these files must also
  // settle which sign means money out. "takesForeign" may come up, as headings such as "Amount
  // (EUR)" raise it.
  expect(doubts.filter((doubt) => doubt !== 'takesForeign')).toEqual([]);
});

test.each([
  ['Rs.1200', 1200_00],
  ['kr. 12.30', 12_30],
  ['-12.30 Fr.', -12_30],
])('reads the amount %s', (text, cents) => {
  // The dot that ends "Rs." or "kr." mustn't count as the decimal mark, although a dot is given as
  // that mark: "Rs.1200" is 1200 units, which makes 120000 cents.
  expect(readCents(text, '.')).toBe(cents);
});

// The quoted cell "Tax, Trip" is one cell for the table but two tags for the entry, and doubled
// quotes within the notes become single ones.
test('a finance app’s names, category, account, tags and notes have their places', () => {
  const text =
    'Date,Merchant,Category,Account,Original Statement,Notes,Amount,Tags\n2026-03-13,Cafe,Coffee,Card,SQ *CAFE,"a ""note""",-4.50,"Tax, Trip"';
  // `objectContaining` leaves the other fields of the entry open. It would take a misspelled field
  // without complaint until the test runs, so `satisfies` has the compiler check the names.
  expect(read(text).entries).toEqual([
    expect.objectContaining({
      merchant: 'Cafe',
      statement: 'SQ *CAFE',
      category: 'Coffee',
      account: 'Card',
      notes: 'a "note"',
      tags: ['Tax', 'Trip'],
    } satisfies Partial<Entry>),
  ]);
});

test('what an account has today stands above rows without headings, and is none of them', () => {
  const text =
    'Compte;Compte de dépôt;****1234;13/03/2026;;1 234,56\n' +
    '13/03/2026;Alimentation;Facture;CARTE SUPERETTE PARIS;-12,30\n12/03/2026;Logement;Virement;VIR LOYER;-870,00';
  // The line about the account still takes the first place among the entries, and what became of
  // it isn't checked here. Both rows below must come out whole.
  expect(read(text).entries.slice(1).map(short)).toEqual([
    ['2026-03-13', -12_30, 'CARTE SUPERETTE PARIS'],
    ['2026-03-12', -870_00, 'VIR LOYER'],
  ]);
});

// The three rows go through the cases: with a purpose, the method stays apart from it; with
// neither purpose nor payee, the method is also the statement; with a payee alone, the statement
// stays empty.
test('how money moved has a column of its own beside what it was for, and stands for it where that is missing', () => {
  const text =
    'Buchungstag;Buchungstext;Verwendungszweck;Beguenstigter/Zahlungspflichtiger;Betrag\n' +
    '15.12.26;LOHN GEHALT;12/2026;Acme GmbH;1900,00\n' +
    '14.12.26;BARGELDAUSZAHLUNG;;;-100,00\n13.12.26;KARTENZAHLUNG;;Markt;-9,00';
  expect(
    read(text).entries.map((entry) => Object.values(pick(entry as Entry, ['merchant', 'method', 'statement']))),
  ).toEqual([
    ['Acme GmbH', 'LOHN GEHALT', '12/2026'],
    ['', 'BARGELDAUSZAHLUNG', 'BARGELDAUSZAHLUNG'],
    ['Markt', 'KARTENZAHLUNG', ''],
  ]);
  // Without a column for the purpose, the same heading "Buchungstext" gives the statement, and no
  // method is left.
  expect(read('Buchungstag;Buchungstext;Betrag\n15.12.26;MARKT;-9,00').entries).toMatchObject([
    { statement: 'MARKT', method: '' },
  ]);
});

// "03/04/2026" may be in March or in April, while 13/04 can only begin with the day, and 03/03 is
// the same either way. Read with the month first, 03/04, 03/05 and 03/09 lie within a week, and
// nothing is asked; 04/03, 05/03 and 09/03 do so with the day first, and the question stays. Dots
// between the numbers, or a decimal comma as in "-1,50", settle the order too.
test.each([
  ['03/04/2026,-1.00', ['dayOrder']],
  ['03/04/2026,-1.00\n13/04/2026,-1.00', []],
  ['03/03/2026,-1.00', []],
  ['03/04/2026,-1.00\n03/05/2026,-1.00\n03/09/2026,-1.00', []],
  ['04/03/2026,-1.00\n05/03/2026,-1.00\n09/03/2026,-1.00', ['dayOrder']],
  ['03.04.2026,-1.00', []],
  ['03/04/2026,"-1,50"', []],
  ['2026-03-04,"-1,234"', ['decimal']],
  ['2026-03-04,"-1,234"\n2026-03-04,"-1,2"', []],
  ['2026-03-04,1.00\n2026-03-05,2.00\n2026-03-05,-2.00', ['isReversed']],
])('asks what %j leaves open: %j', (rows, expected) => {
  const lines = rows.split('\n').map((row) => `${row},Shop`);
  // "-1,234" may be a thousand or a little over one, until a "-1,2" in another row shows that the
  // comma is the decimal mark. More amounts without a minus than with one raise "isReversed". The
  // lists must match exactly, so an empty one means that people are asked nothing.
  expect(read(['Date,Amount,Payee', ...lines].join('\n')).doubts).toEqual(expected);
});

// Dollars aren't foreign here, however they are written, but a file with nothing but euros can be.
// A heading, a column or a sign beside the amount can each name the currency. Words that look
// similar must not: "Valuta" stands above a day in one case, and "CR" and "H" behind an amount are
// no currencies.
test.each([
  ['Amount,Currency\n-4.50,USD\n-5.50,EUR', 'EUR'],
  ['Amount,Currency\n-4.50,USD\n$5.50,US Dollar', undefined],
  ['Amount,Waehrung\n-4.50,EUR', 'EUR'],
  ['Amount (EUR)\n-4.50', 'EUR'],
  ['Montant(EUROS)\n-4.50', 'EUROS'],
  ['Débit euros,Crédit euros\n4.50,', 'euros'],
  ['Amount (USD),Currency\n-4.50,EUR', undefined],
  ['Amount\n-4.50\n"-5,00 €"', '€'],
  ['Amount\nCHF 4.50', 'CHF'],
  ['Amount,Valuta\n4.50 CR,13 Mar 2026', undefined],
  ['Balance\n£4.50', '£'],
  ['Amount\n4.50\n12.50 H', undefined],
])('says of %j that some of it is in %s, and leaves that out if asked to', (text, currency) => {
  // The first row is the headings and gets "Date,Payee"; the others get a day and a shop.
  const rows = text.split('\n').map((row, index) => (index > 0 ? `2026-03-13,Shop,${row}` : `Date,Payee,${row}`));
  const { doubts, entries } = read(rows.join('\n'), { takesForeign: false });
  expect(doubts.includes('takesForeign')).toBe(!!currency);
  // Lines that were read add nothing to this list. Exactly one reason is expected for a foreign
  // currency, so in the first case the row in USD must still be read beside the one in EUR that is
  // left out.
  const reasons = entries.flatMap((entry) => ('reason' in entry ? entry.reason : []));
  expect(reasons).toEqual(currency ? [`In ${currency}`] : []);
});

// The first two cases hold the same rows, newest first and oldest first. Two of them share March
// 14, so the day alone can't tell which was last; the order of the file must, and both ways leave
// 9.00. In the third case, the first row of B has no balance, so the -7.00 of its other row
// counts.
test.each([
  ['2026-03-14,-1.00,A,9.00\n2026-03-14,-2.00,A,10.00\n2026-03-13,-3.00,A,12.00', { a: 900 }],
  ['2026-03-13,-3.00,A,12.00\n2026-03-14,-2.00,A,10.00\n2026-03-14,-1.00,A,9.00', { a: 900 }],
  ['2026-03-13,-3.00,A,12.00\n2026-03-12,-3.00,B,\n2026-03-12,-3.00,B,-7.00', { a: 1200, b: -700 }],
])('finds what was left after the last of %j', (rows, expected) => {
  // With the flag m, `$` matches at the end of every row, so each gets a payee as its last cell.
  const { lines, reading } = recognize(`Date,Amount,Account,Balance,Payee\n${rows.replaceAll(/$/gm, ',Shop')}`, YEAR);
  const balances = createLastBalances(reading);
  for (const line of lines) balances.add(createReader(reading, YEAR)(line), line.cells);
  expect(balances.list()).toEqual(expected);
});

// A 28 can't be a month, so it also decides how "9/1" is read: as September 1, not January 9. In
// "Jan 14, Jan 2, Dec 20", the days go back in time, and December falls in 2025.
test.each([
  ['09/28\n9/1', ['2026-09-28', '2026-09-01']],
  ['28/09\n01/09', ['2026-09-28', '2026-09-01']],
  ['28-Sep\n1-Sep', ['2026-09-28', '2026-09-01']],
  ['Jan 14\nJan 2\nDec 20', ['2026-01-14', '2026-01-02', '2025-12-20']],
  ['"Mon, Sep 28, 2026"', ['2026-09-28']],
  ['12:13 09-28-2026', ['2026-09-28']],
])('reads the days of %j, and asks for their year if they name none', (text, expected) => {
  const rows = text.split('\n').map((day) => `${day},-1.00,Shop`);
  const { doubts, entries } = read(['Date,Amount,Payee', ...rows].join('\n'));
  // A line without a date gives false here, which matches no expected day.
  expect(entries.map((entry) => 'date' in entry && entry.date)).toEqual(expected);
  expect(doubts).toEqual(text.includes('2026') ? [] : ['lastDay']);
});

test('an answer changes the reading', () => {
  const text = 'Date,Amount,Payee\n03/04/2026,5.00,Shop';
  // Both answers show in the one row: "dmy" makes 03/04 the third of April, and `isReversed` turns
  // 5.00 into -500.
  expect(read(text, { dayOrder: 'dmy', isReversed: true }).entries.map(short)).toEqual([['2026-04-03', -500, 'Shop']]);
});

test('a column that somebody takes for money in or out says it by its own words, of which the most frequent means out', () => {
  // "Ausgabe" stands in two of the three rows and "Einnahme" in one, so "Ausgabe" is taken for
  // money out, and its 25 becomes -2500.
  const rows = ['Shop,Ausgabe,25', 'Ann,Einnahme,500', 'Cafe,Ausgabe,5'].map((row) => `2026-09-13,${row}`);
  const { lines, reading } = recognize(['Date,Payee,Way,Amount', ...rows].join('\n'), YEAR);
  // Columns are counted from 0, so 2 is "Way". `decide` works on the lines that were already
  // split, without the text.
  const chosen = decide(lines, { ...reading, columns: { ...reading.columns, direction: 2 } }, YEAR);
  const read = createReader(chosen.reading, YEAR);
  expect(lines.map((line) => short(read(line)))).toMatchObject([
    ['2026-09-13', -25_00, 'Shop'],
    ['2026-09-13', 500_00, 'Ann'],
    ['2026-09-13', -5_00, 'Cafe'],
  ]);
  // Which word means out was only told from how often each occurs, so the question remains open.
  expect(chosen.doubts).toEqual(['isReversed']);
});

test('an answer still holds when another column is chosen, unless nobody needs it any more', () => {
  // The days under "Date" can be read in two ways, and those under "Due" in only one.
  const { lines, reading } = recognize('Date,Due,Amount,Payee\n03/04/2026,13/04/2026,-5.00,Shop', YEAR);
  const choose = (changes: Columns, dayOrder: DayOrder) =>
    decide(lines, { ...reading, columns: { ...reading.columns, ...changes } }, YEAR, { dayOrder }).reading.dayOrder;
  // Choosing a column for notes leaves the date as unclear as before, so the answer "dmy" holds.
  // With "Due" as the date, 13/04 can only begin with the day, so the answer "mdy" gives way to
  // "dmy".
  expect([choose({ notes: 1 }, 'dmy'), choose({ date: 1 }, 'mdy')]).toEqual(['dmy', 'dmy']);
});

/**
 * The letters "ö" and "ß" are written with other bytes in each of these encodings, so a wrong
 * guess changes the text.
 */
const TEXT = 'Date;Größe\n';
test.each([
  ['UTF-8', Buffer.from(TEXT)],
  ['UTF-8 with a mark', Buffer.from(`\uFEFF${TEXT}`)],
  ['UTF-16 with a mark', Buffer.from(`\uFEFF${TEXT}`, 'utf16le')],
  ['UTF-16 without', Buffer.from(TEXT, 'utf16le')],
  ['UTF-16, the other way round', Buffer.from(`\uFEFF${TEXT}`, 'utf16le').swap16()],
  ['Windows-1252', Buffer.from(TEXT, 'latin1')],
])('reads %s', (_, bytes) => {
  // The expected text has no mark in front, so decoding must also take the mark away: left there,
  // it would become part of the first heading.
  expect(decodeText(bytes)).toBe(TEXT);
});

/** As the programs of banks write them, which Node can only read. */
test.each([
  ['Polish', 'Żabka, spółka', 'af61626b612c207370f3b36b61'],
  ['Czech', 'Částka, příští nákup', 'c8e173746b612c2070f8ed9a74ed206ee16b7570'],
  ['French', 'Libellé, où', '4c6962656c6ce92c206ff9'],
  ['English with signs of typography', '“Shop” – 5 €', '9353686f7094209620352080'],
  ['Russian', 'Дата, Сумма', 'c4e0f2e02c20d1f3ecece0'],
  ['Japanese', '日付,コンビニ', '93fa95742c835283938372836a'],
  ['Chinese', '日期,金额,摘要', 'c8d5c6da2cbdf0b6ee2cd5aad2aa'],
])('reads %s in its own code page', (_, text, bytes) => {
  // Nothing but the bytes is passed in, so the code page has to be told from them alone.
  expect(decodeText(Buffer.from(bytes, 'hex'))).toBe(text);
});

/**
 * One good row stands above each of the broken texts, to show that it survives them.
 */
const HEAD = 'Date,Description,Amount\n2026-03-13,Shop,-1.00\n';
// The texts have between three and six million characters. Work that grows with the square of such
// a length would take far longer than the limit, while a single pass fits in easily.
test.each([
  ['a quote that never closes', `${HEAD}2026-03-14,"${'x'.repeat(5_000_000)}`],
  ['quotes in quotes', `${HEAD}2026-03-14,"${'a"b'.repeat(2_000_000)}`],
  ['a million columns', `${HEAD}${','.repeat(5_000_000)}`],
  ['many columns', `${HEAD}${','.repeat(100_000)}\n`.repeat(30)],
  ['only line breaks', HEAD + '\n'.repeat(5_000_000)],
  ['only quotes', HEAD + '"\n'.repeat(2_000_000)],
])('gives up early on %s', (_, text) => {
  // Only the first entry is compared; what becomes of the broken rest is left open.
  const ms = measureMs(() => expect(read(text).entries.map(short)[0]).toEqual(['2026-03-13', -100, 'Shop']));
  expect(ms).toBeLessThan(5000);
});

test.each([
  ['blank rows of many columns', `${','.repeat(400)}\n`],
  ['very short rows', 'a\n'],
])('goes through %s in small steps', (_, row) => {
  // `readLines` gives its lines in groups, one for each step, and whoever goes through them has
  // control again in between.
  const steps = [...readLines(row.repeat(500_000 / row.length), ',')];
  // Half a million characters in at least nine steps makes at most some 56,000 for a step on
  // average.
  expect(steps.length).toBeGreaterThan(8);
});

test('a long note with line breaks is one cell', () => {
  const note = 'What we ate\n'.repeat(20_000);
  const lines = [...readLines(`a,b\n1,"${note}"\n2,c\n`, ',')].flat();
  expect(lines.map(({ number, cells }) => [number, cells[1]?.length])).toEqual([
    [1, 1],
    [2, note.length],
    [20_003, 1],
  ]);
});

test('what a spreadsheet may take for the end of a cell stands in quotation marks', () => {
  // A comma is the separator here, but a spreadsheet may split at semicolons or tabs instead.
  // Without quotes, it would then take "=1+1" for a cell of its own, and so for a formula.
  expect(writeRows([['x;=1+1', 'a\tb', 'a,b', 'plain']])).toBe('"x;=1+1","a\tb","a,b",plain\r\n');
});

test('a thousand accounts of one name get their names at once', () => {
  // All thousand share a name of 200 characters, so comparing each name with all the others would
  // cost the most here.
  const accounts = Array.from({ length: 1000 }, (_, id) => ({ id: `${id}`, name: 'Long name '.repeat(20) }));
  let names = new Map<string, string>();
  // `measureMs` gives back the time, so the names are handed out through a variable.
  expect(measureMs(() => (names = nameAccounts(accounts)))).toBeLessThan(300);
  // A set drops duplicates, so a size of 1000 proves that no two accounts ended up with the same
  // name.
  expect(new Set(names.values()).size).toBe(1000);
});
