/*
 * Runs short statement texts through `recognize` and then through the reader from `createReader`,
 * and checks which column was taken for what, which way money went and what stayed in doubt. The
 * helper `read` does both steps and shortens the result to names and amounts, or to the reason why
 * a row gave no entry. Tables of cases vary the headings, signs, balances and wording, since the
 * same content can be told apart in one layout and not in another. The last test goes one step
 * further and hands the entries, with their lines, to `createLastBalances`. Tests share constants
 * but no state, so their order doesn't matter.
 */
import { createLastBalances } from './lastBalances.ts';
import { createReader, recognize, type Doubt } from './reading.ts';

/**
 * Both steps take the current year as an argument. A fixed one keeps the results the same whenever
 * the tests run, and the dates in the texts lie in it.
 */
const YEAR = 2026;

/**
 * The reading is used as `recognize` settled it, without any answers from an owner, so a doubtful
 * direction shows in `rows` as it was assumed. `changes` replaces parts of that reading before the
 * lines are read.
 */
function read(text: string, changes: Partial<ReturnType<typeof recognize>['reading']> = {}) {
  const { lines, reading, doubts } = recognize(text, YEAR);
  const entries = lines.map(createReader({ ...reading, ...changes }, YEAR));
  // An unreadable or left-out row has a `reason` and becomes that string; an entry becomes a pair,
  // with 140000 cents shown as 1400. The statement stands in where no merchant was found, so
  // `rows` alone doesn't tell which of the two held the name.
  const rows = entries.map((entry) =>
    'reason' in entry ? entry.reason : [entry.merchant || entry.statement, entry.cents / 100],
  );
  // A currency sign in a cell can raise `takesForeign`, as in the case with pounds. That says
  // nothing about columns or direction, so it is dropped here and needn't be listed in the cases.
  return { lines, reading, entries, rows, doubts: doubts.filter((doubt) => doubt !== 'takesForeign') };
}

/**
 * The same three payments, told in several layouts. With balances of 2500, 1100 and 1060 after
 * them, each difference gives the sign: 1100 - 2500 = -1400.
 */
const PLUM = [
  ['Wage', 2500],
  ['Rent', -1400],
  ['Food', -40],
];

// Each case has a title, the lines of a file, the expected rows and the expected doubts. A row is
// a pair, or a string where no entry came out. In the case with the latest first, 1200 - 40 = 1160
// shows that Food was spent, but Wage has no older balance below it, so its direction can't be
// told. Where `isReversed` is expected as a doubt, the amounts are those before anyone has
// answered, such as -2500 for a wage in a debit column.
test.each<[string, string[], unknown[], Doubt[]]>([
  [
    'two columns that nobody knows, by the balance',
    [
      'Päivä,Selite,Tulo,Meno,Jäljellä',
      '13.9.2026,Wage,2500,,2500',
      '14.9.2026,Rent,,1400,1100',
      '15.9.2026,Food,,40,1060',
    ],
    PLUM,
    [],
  ],
  [
    'one column without signs, by the balance, the latest first',
    [
      'Day,Details,How much,Balance',
      '15.9.2026,Food,40.00,1160.00',
      '14.9.2026,Rent,1400.00,1200.00',
      '13.9.2026,Wage,2500.00,2600.00',
    ],
    [['Food', -40], ['Rent', -1400], 'Nothing says whether this was spent or received.'],
    [],
  ],
  [
    'one column without signs, after what there was before',
    [
      'Date,Details,Amount,Balance',
      '2026-09-12,Opening balance,,0',
      '2026-09-13,Wage,2500,2500',
      '2026-09-14,Rent,1400,1100',
      '2026-09-15,Food,40,1060',
    ],
    ['Balances alone', ...PLUM],
    [],
  ],
  [
    'one column that only goes up, as in a savings account or on a card',
    ['Date,Details,Amount,Balance', '2026-08-31,Interest,2.10,502.10', '2026-09-30,Interest,2.20,504.30'],
    [
      ['Interest', 2.1],
      ['Interest', 2.2],
    ],
    ['isReversed'],
  ],
  [
    'a column for both sides, with signs',
    [
      'Date,Details,Debit/Credit,Balance',
      '2026-09-13,Wage,+£2500.00,£2500.00',
      '2026-09-14,Rent,-£1400.00,£1100.00',
      '2026-09-15,Food,-£40.00,£1060.00',
    ],
    PLUM,
    [],
  ],
  [
    'a deposited check, as its sign says, since a debit has a minus',
    [
      'Details,Posting Date,Description,Amount',
      'DEBIT,09/13/2026,Shop,-25',
      'DSLIP,09/14/2026,Deposit,850',
      'DEBIT,09/15/2026,Cafe,-5',
      'DEBIT,09/15/2026,Zoo,-9',
      'CREDIT,09/16/2026,Wage,500',
    ],
    [
      ['Shop', -25],
      ['Deposit', 850],
      ['Cafe', -5],
      ['Zoo', -9],
      ['Wage', 500],
    ],
    [],
  ],
  [
    'a bonus, against its sign, since a credit has a minus',
    [
      'Date,Description,Type,Amount',
      '09/13/2026,Shop,Debit,25',
      '09/14/2026,Bonus,Other,-95',
      '09/15/2026,Cafe,Debit,5',
      '09/15/2026,Zoo,Debit,9',
      '09/16/2026,Bill,Credit,-500',
    ],
    [
      ['Shop', -25],
      ['Bonus', 95],
      ['Cafe', -5],
      ['Zoo', -9],
      ['Bill', 500],
    ],
    [],
  ],
  [
    'two columns that nobody knows, without a balance',
    ['Kuupäev,Selgitus,Sisse,Välja', '13.9.2026,Wage,2500,', '14.9.2026,Rent,,1400', '15.9.2026,Food,,40'],
    [
      ['Wage', -2500],
      ['Rent', 1400],
      ['Food', 40],
    ],
    ['isReversed'],
  ],
  [
    'a ledger that calls money in a debit',
    [
      'Date,Details,Debit,Credit,Balance',
      '2026-09-13,Wage,2500,,2500',
      '2026-09-14,Rent,,1400,1100',
      '2026-09-15,Food,,40,1060',
    ],
    [
      ['Wage', -2500],
      ['Rent', 1400],
      ['Food', 40],
    ],
    ['isReversed'],
  ],
  [
    'a card that owes more with each purchase',
    ['Date,Details,Amount,Balance', '2026-09-13,Shop,25,525', '2026-09-14,Cafe,5,530', '2026-09-15,Thanks,-500,30'],
    [
      ['Shop', 25],
      ['Cafe', 5],
      ['Thanks', -500],
    ],
    ['isReversed'],
  ],
  [
    'a card with as many payments as purchases',
    ['Date,Details,Amount', '2026-09-13,Shop,25', '2026-09-15,Thanks,-500'],
    [
      ['Shop', 25],
      ['Thanks', -500],
    ],
    ['isReversed'],
  ],
  ...['Charges,Payments', 'Withdraw,Deposit', 'Purchases,Credits', 'Cost,Anything'].map(
    (sides): [string, string[], unknown[], Doubt[]] => [
      `${sides}, of which one is known`,
      [`Date,Details,${sides}`, '2026-09-14,Shop,14,', '2026-09-15,Thanks,,86.20'],
      [
        ['Shop', -14],
        ['Thanks', 86.2],
      ],
      [],
    ],
  ),
  [
    'whole amounts beside the numbers of checks',
    ['Date,Check,Details,Sum', '2026-09-14,1021,Plumber,-250', '2026-09-15,1022,Roof,-1400', '2026-09-16,,Food,-40'],
    [
      ['Plumber', -250],
      ['Roof', -1400],
      ['Food', -40],
    ],
    [],
  ],
  [
    'amounts beside a fee that is nearly always 0',
    [
      'Date,Details,Fee Amount,Worth',
      ...[2, 3, 4, 5].map((day) => `2026-09-0${day},Shop No${day},${day > 4 ? 1 : 0}.00,-${day}.50`),
    ],
    [2, 3, 4, 5].map((day) => [`Shop No${day}`, -day - 0.5]),
    [],
  ],
  [
    'a total beside what it is made of',
    ['Date,Item,Subtotal,Tax,Total', '2026-09-14,Shop,10.00,0.80,10.80', '2026-09-15,Cafe,5.00,0.40,5.40'],
    [
      ['Shop', 10.8],
      ['Cafe', 5.4],
    ],
    ['isReversed'],
  ],
  [
    'balances among the amounts',
    [
      'Data,Detalhes,Valor,Tipo',
      '31/08/2026,Saldo Anterior,"100,00",',
      '01/09/2026,Uber,"58,00",Saída',
      '02/09/2026,Pix,"20,00",Entrada',
      '03/09/2026,S A L D O,"62,00",',
    ],
    ['Balances alone', ['Uber', -58], ['Pix', 20], 'Balances alone'],
    [],
  ],
  [
    'an amount that is what a card owes',
    [
      'Date,Details,Charge,Payment,Amount Owed',
      '2026-09-13,Shop,25,,525',
      '2026-09-14,Thanks,,500,25',
      '2026-09-15,Cafe,5,,30',
    ],
    [
      ['Shop', -25],
      ['Thanks', 500],
      ['Cafe', -5],
    ],
    [],
  ],
  [
    'the balances before and after each row',
    ['20260913\t0\t2500\t2500\tWage', '20260914\t2500\t1100\t-1400\tRent', '20260915\t1100\t1060\t-40\tFood'],
    PLUM,
    [],
  ],
  [
    'one column without headings, beside the number of a check',
    [
      '"09/13/2026","-20.50","*","","Shop"',
      '"09/14/2026","-250.00","*","1021","Roof"',
      '"09/15/2026","2500.00","*","","Wage"',
    ],
    [
      ['Shop', -20.5],
      ['Roof', -250],
      ['Wage', 2500],
    ],
    [],
  ],
  [
    'a card that thanks for its payments, of which there are as many as purchases',
    ['Date,Details,Amount', '2026-09-13,Shop,25', '2026-09-15,ONLINE PAYMENT - THANK YOU,-500'],
    [
      ['Shop', -25],
      ['ONLINE PAYMENT - THANK YOU', 500],
    ],
    [],
  ],
  [
    'a column of costs, of which one was paid back',
    ['Date,Details,Cost', '2026-09-13,Shop,25', '2026-09-14,Return,-20', '2026-09-15,Cafe,5'],
    [
      ['Shop', 25],
      ['Return', -20],
      ['Cafe', 5],
    ],
    ['isReversed'],
  ],
  [
    'a card’s file of nothing but a payment',
    ['Date,Details,Amount', '2026-09-15,ONLINE PAYMENT - THANK YOU,-500'],
    [['ONLINE PAYMENT - THANK YOU', 500]],
    [],
  ],
  [
    'a few rows, where what is more often is also more at once',
    ['Date,Details,Amount', '2026-09-13,Shop,25', '2026-09-14,Return,-20', '2026-09-15,Bank,-500'],
    [
      ['Shop', 25],
      ['Return', -20],
      ['Bank', -500],
    ],
    ['isReversed'],
  ],
  [
    'a card that thanks for a payment, where no amount has a sign',
    ['Date,Details,Amount', '2026-09-13,Shop,25', '2026-09-14,Cafe,5', '2026-09-15,ONLINE PAYMENT - THANK YOU,500'],
    [
      ['Shop', 25],
      ['Cafe', 5],
      ['ONLINE PAYMENT - THANK YOU', 500],
    ],
    ['isReversed'],
  ],
  ...['Exp.,Income', '-,+', 'Purchase,Payment', 'DBIT,CRDT'].map((sides): [string, string[], unknown[], Doubt[]] => {
    // The word for money out comes first in each pair. Here the amounts have no sign, so this
    // column has to give the direction.
    const [out, into] = sides.split(',');
    return [
      `${sides} beside amounts without signs`,
      [
        'Date,Details,Way,Amount',
        `2026-09-13,Shop,${out},25`,
        `2026-09-14,Ann,${into},500`,
        `2026-09-15,Cafe,${out},5`,
      ],
      [
        ['Shop', -25],
        ['Ann', 500],
        ['Cafe', -5],
      ],
      [],
    ];
  }),
  [
    'savings that only got deposits',
    ['Date,Amount,Type,Description', '2026-09-13,500,Deposit,Ann', '2026-09-14,12,Deposit,Interest'],
    [
      ['Ann', 500],
      ['Interest', 12],
    ],
    [],
  ],
  [
    'savings that only got credits, by which the balance went up',
    ['Details,Date,Description,Amount,Balance', 'CREDIT,2026-09-13,Ann,500,5500', 'CREDIT,2026-09-14,Interest,12,5512'],
    [
      ['Ann', 500],
      ['Interest', 12],
    ],
    [],
  ],
  [
    'what may be purchases with a credit card as well',
    ['Card,Date,Description,Amount', 'Credit,2026-09-13,Ann,500', 'Credit,2026-09-14,Interest,12'],
    [
      ['Ann', 500],
      ['Interest', 12],
    ],
    ['isReversed'],
  ],
  [
    'a kind of card that only looks like a direction',
    ['Date,Details,Card,Amount', '2026-09-13,Shop,Credit,-25', '2026-09-14,Cafe,Debit,-5', '2026-09-15,Wage,Debit,500'],
    [
      ['Shop', -25],
      ['Cafe', -5],
      ['Wage', 500],
    ],
    [],
  ],
])('tells money in from money out in %s', (_, lines, rows, doubts) => {
  // Arrays have to match in length as well, so an empty list of doubts means that nothing but
  // `takesForeign` may be in doubt.
  expect(read(lines.join('\n'))).toMatchObject({ rows, doubts });
});

// When a file is reversed, `readAmount` turns the sign of an amount unless its row tells the
// direction itself. So 20.00 becomes -20 and -500.00 becomes 500, while 7.00 CR stays 7 instead of
// becoming -7.
test.each([
  ['Shop,20.00\nThanks,500.00 CR\nCafe,3.00', [-20, 500, -3]],
  ['Shop,20.00\nThanks,+500.00\nCafe,3.00', [-20, 500, -3]],
  ['Shop,+20.00\nThanks,-500.00\nCafe,+3.00', [-20, 500, -3]],
  ['Shop,20.00\nThanks,-500.00\nBack,7.00 CR\nCafe,3.00', [-20, 500, 7, -3]],
])('a row’s own mark in %j wins over what was answered for the file', (text, expected) => {
  const rows = text.split('\n').map((row) => `2026-09-13,${row}`);
  const { reading, lines } = read(['Date,Details,Amount', ...rows].join('\n'));
  // The answer depends on how the signs were recognised, so that each text is read with the one
  // that fits it. The lines are then read anew, as `read` had used the assumed direction.
  const isReversed = reading.signs === 'minus';
  const entries = lines.map(createReader({ ...reading, isReversed }, YEAR));
  // A row without an entry gives false here, which fails the comparison instead of passing
  // unnoticed.
  expect(entries.map((entry) => 'cents' in entry && entry.cents / 100)).toEqual(expected);
});

// Each `{}` is filled with a name. Columns beside it are constant, empty, or differ in each row
// without naming anyone, so neither variety nor position alone can decide.
test.each([
  ['a description that says the same of all', 'Date,Description,Memo,Amount', 'Withdrawal CARD,{},-1', ''],
  ['a memo that is free', 'Date,Type,Memo,Notes,Amount', 'Purchase,{},,-1', ''],
  ['an empty column for notes', 'Date,Notes,Text,Amount', ',{},-1', ''],
  ['a reference that differs in each row', 'Date,Description,Reference,Amount', '{},REF 4{}9,-1', ''],
  ['the number of an account', 'Date,Name,Counterparty,Amount', '{},NL12ABCD0123456701,-1', ''],
  ['headings that nobody knows', 'Pvm,Laji,Saaja,Viite,Summa', 'Kortti,{},ab12,-1', ''],
])('finds who was paid beside %s', (_, headings, row) => {
  const names = ['Corner Market', 'Blue Door Cafe', 'City Water', 'Roof Repair'];
  // `replaceAll` matters for the reference: it contains the name too, as in "REF 4Corner Market9",
  // so choosing that column would give a visibly wrong result.
  const rows = names.map((name, index) => `2026-09-1${index},${row.replaceAll('{}', name)}`);
  const { entries } = read([headings, ...rows].join('\n'));
  expect(entries.map((entry) => 'statement' in entry && (entry.merchant || entry.statement))).toEqual(names);
});

test('who was paid stands in the column that names most, however many kinds of payment there are', () => {
  // The first column has ten different texts, because of the numbers in it, and the second has six
  // in seven filled cells. Counting different values would therefore choose the kinds of payment.
  const rows = [
    ['Contactless Interac purchase - 0411', 'LOBLAWS #55'],
    ['Contactless Interac purchase - 0412', 'BLUE DOOR CAFE'],
    ['Interac purchase - 2231', 'LOBLAWS #55'],
    ['Visa Debit purchase - 7712', 'AMAZON'],
    ['e-Transfer sent', 'MAPLE COURT'],
    ['Payroll Deposit', 'ACME LTD'],
    ['Utility Bill Pmt', 'CITY WATER'],
    ['ATM withdrawal - AB1234', ''],
    ['Online Banking transfer - 4471', ''],
    ['Monthly fee', ''],
  ];
  const text = ['Date,Description 1,Description 2,Amount', ...rows.map((row) => `2026-09-13,${row.join()},-1`)];
  // The last three rows name nobody, so their kind is expected in place of a name.
  expect(read(text.join('\n')).rows.map((row) => row[0])).toEqual(rows.map(([kind, name]) => name || kind));
});

test('who was paid stands before what people note of it', () => {
  // Eight different notes stand beside two alternating names, so the column with more variety is
  // again the wrong one. Two rows are enough to check, as the names repeat after them.
  const notes = ['apples', 'bread', 'party food', 'for Ann', 'cheese', 'with Tom', 'lamp', 'socks'];
  const rows = notes.map((note, index) => `2026-09-13,${index % 2 ? 'Market' : 'Cafe'},${note},-1`);
  expect(read(['Date,Description,Notes,Amount', ...rows].join('\n')).rows.slice(0, 2)).toEqual([
    ['Cafe', -1],
    ['Market', -1],
  ]);
});

test('a card of one store has its name in each row, and not the letters of a reference', () => {
  const codes = ['P934200QWEHMB0S1G', 'P934200TXKLRA7D2H', 'P934200VNBZCE3F4J'];
  // The roles are turned round here: the name is the same in each row, and the codes are what
  // differs.
  const rows = codes.map((code) => `2026-09-13,${code},-1,CORNER MARKET`);
  const { entries } = read(['Transaction Date,Reference Number,Amount,Description', ...rows].join('\n'));
  // The name is expected as the statement, with the merchant left empty. Had the code been taken
  // for a merchant, it would stand before the name wherever the two are shown.
  expect(entries[2]).toMatchObject({ merchant: '', statement: 'CORNER MARKET' });
});

test('a row that names nobody has its kind or its category for a name', () => {
  const text =
    'Date,Payee,Type,Amount\n2026-09-13,Ann,Payment,-1\n2026-09-14,,Withdrawal,-2\n2026-09-15,Ben,Payment,-2';
  // The empty payee leaves both merchant and statement without a name, and the reader then falls
  // back on the method, and after it on the category.
  expect(read(text).rows).toEqual([
    ['Ann', -1],
    ['Withdrawal', -2],
    ['Ben', -2],
  ]);
  expect(read('Date,Payee,Category,Amount\n2026-09-13,Ann,Food,-1\n2026-09-14,,Fun,-2').rows[1]).toEqual(['Fun', -2]);
  // Here the kinds stand in the one text column there is, so they have to serve as names
  // themselves.
  expect(read('Date,Text,Amount\n2026-09-13,DEPOSIT,20\n2026-09-14,WITHDRAWAL,-50').rows).toEqual([
    ['DEPOSIT', 20],
    ['WITHDRAWAL', -50],
  ]);
  // The text has one `,,`, in the row without a payee. A filler put there has to count as no name,
  // or it would hide the kind.
  expect(read(text.replace(',,', ',No Description,')).rows[1]).toEqual(['Withdrawal', -2]);
  // A currency is neither a kind nor a category, so nothing is left to fall back on. The row gives
  // a reason, a string; an entry would be a pair, on which `toMatch` fails.
  expect(read('Date,Payee,Unit,Amount\n2026-09-13,Ann,USD,-1\n2026-09-14,,USD,-2').rows[1]).toMatch('no merchant');
});

test.each([
  ['#Date,#Merchant,#Category,#Amount', ['Shop', 'Food']],
  ['(1)Date,(2)Payee,(3)Envelope,(4)Amount', ['Shop', 'Food']],
])('knows the headings %s', (headings, expected) => {
  // One row says little by its content, so the headings have to be known despite the marks and
  // numbers before them.
  const [entry] = read(`${headings}\n2026-09-13,Shop,Food,-1`).entries;
  expect(entry).toMatchObject({ merchant: expected[0], category: expected[1] });
});

/**
 * With three kinds, each one comes twice, with different payees: Greenleaf and Taqueria Sol both
 * get the second. That repetition is what makes a column look like categories.
 */
const PAYEES = ['Maple Court', 'Greenleaf', 'Noodle Bar', 'Corner Market', 'Taqueria Sol', 'City Park'];

// The third value is the category expected for the second row, or undefined where the column must
// not be taken for categories. The same words count under one heading and not under another, and
// the same heading counts with some words and not with others.
test.each<[string, string[], string | undefined]>([
  ...['Type', 'What for', 'Description'].map((heading): [string, string[], string] => [
    heading,
    ['Rent', 'Groceries', 'Eating out'],
    'Groceries',
  ]),
  // Whoever pays by a wallet notes this, too.
  ['Notes', ['Rent', 'Groceries', 'Eating out'], undefined],
  // Banks name these, too.
  ['Type', ['Transfer', 'Bank fee', 'ATM'], undefined],
])('finds what people sort their payments by under the heading %s, if it is %j', (heading, kinds, expected) => {
  const rows = PAYEES.map((payee, index) => `2026-09-1${index},${payee},${kinds[index % kinds.length]},-1`);
  const { entries } = read([`Date,Payee,${heading},Amount`, ...rows].join('\n'));
  expect(entries[1]).toMatchObject({ merchant: 'Greenleaf', category: expected ?? '' });
});

test.each(['excluded,true,false', 'Exclude from budget,yes,no', 'Ignored From,everything,'])(
  'what another app leaves out of its reports is hidden: %s',
  (text) => {
    // The last case ends in a comma, so its `no` is an empty string. As the column exists, an
    // empty cell means false, and not undefined as in a file without such a column.
    const [heading, yes, no] = text.split(',');
    const { entries } = read(`Date,Payee,Amount,${heading}\n2026-09-13,Shop,-1,${yes}\n2026-09-14,Cafe,-2,${no}`);
    expect(entries).toMatchObject([{ isHidden: true }, { isHidden: false }]);
  },
);

test('what one heading leaves open, the others still say', () => {
  const text = 'postedOn,payee,category,tags,account,amount\n2026-09-13,Cafe,Coffee,Trip,Card,-4.50';
  // The separator in `-4_50` stands where the decimal point would: -450 cents.
  expect(read(text).entries).toMatchObject([
    { merchant: 'Cafe', category: 'Coffee', tags: ['Trip'], account: 'Card', cents: -4_50 },
  ]);
});

// Both texts hold words that also occur in headings, but beside real values. A line taken for
// headings is not read as a row, so the first text would lose its CAFE payment that way.
test.each([
  '"Value Date: 09/01/2026 CAFE",09/13/2026,-4.50',
  'Account 12,Date: 09/01/2026,\nBalance as on 13 Sep 2026,"1,234.00",\nSHOP,09/13/2026,-4.50',
])('takes no row for headings in %j', (text) => {
  const rows = '\nSHOP A,09/14/2026,-5.00\nSHOP B,09/15/2026,-6.00';
  // Lines about the account come back as reasons, which the filter drops. Two payments are
  // appended to the one in each text, which makes three; fewer means that a payment was lost, more
  // that another line was read as one.
  expect(read(text + rows).rows.filter((row) => Array.isArray(row))).toHaveLength(3);
});

// One file says it with a single word under Status, the other within a phrase under Info, with
// semicolons and decimal commas. The payment above the booked one must be left out, not reported
// as unreadable.
test.each([
  'Date,Description,Amount,Status\n2026-09-14,DINNER,-40,Pending\n2026-09-13,CAFE,-4,Posted',
  'Buchungstag;Zahlungsempfänger;Betrag;Info\n14.09.26;DINNER;-40,00;Umsatz vorgemerkt\n13.09.26;CAFE;-4,00;Umsatz gebucht',
])('what is pending comes with a later file: %j', (text) => {
  expect(read(text).rows).toEqual(['Pending, and come with a later file', ['CAFE', -4]]);
});

test('an opening balance is the account’s, from which all others follow', () => {
  // The opening balance stands in the column for money in, like a payment. It is known by its name
  // alone, and left out with its amount, account and day.
  const text = 'Account,Date,Payee,Outflow,Inflow\nCash,2026-09-13,Starting Balance,0,1000\nCash,2026-09-14,Cafe,5,0';
  const { lines, entries, reading, rows } = read(text);
  expect(rows).toEqual(['Balances alone', ['Cafe', -5]]);
  const balances = createLastBalances(reading);
  // Entries were mapped from the lines one by one, so an index finds the same row in both.
  // Left-out rows are passed on too, since the opening balance is one of them.
  entries.forEach((entry, index) => balances.add(entry, lines[index]!.cells));
  // The opening balance holds before the first transaction of its day, so it counts for the day
  // before, the 12th. From there 1000 - 5 gives 995 on the 14th.
  expect(balances.listDays()).toEqual({
    cash: {
      isOwed: false,
      days: [
        ['2026-09-12', 1000_00],
        ['2026-09-14', 995_00],
      ],
    },
  });
});
