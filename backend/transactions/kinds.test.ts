/*
 * Runs statements in many languages through `findKind` and `findSaid`, and compares what they make
 * of the wording, the direction of the money and the account. The large table gives a statement
 * alone, as from a bank with a single column of text. Later tables add a merchant or a method of
 * payment, an account for retirement, and the finer answers of `findSaid`. The two functions call
 * each other, so a changed pattern or a changed order of checks in one can alter the results of
 * the other. Many rows that expect "uncategorized" are near misses of a pattern that must stay
 * narrow.
 */
import { findKind, findSaid } from './kinds.ts';

/**
 * The keys are used twice: to look up the account and the amount, and as words in the title of the
 * test. Of the amount, `findKind` reads just the sign, so 900 stands for any sum. On a card, a
 * negative amount is uncategorized whatever its text: "DMV CREDIT CARD PAYMENT" has the words of a
 * card's bill, but was bought with the card. A positive one is the bill being paid if it sounds
 * like a payment and not like money back.
 */
const PLACES = {
  'paid from an account': { isAsset: true, cents: -900 },
  'paid into an account': { isAsset: true, cents: 900 },
  'charged to a card': { isAsset: false, cents: -900 },
  'credited to a card': { isAsset: false, cents: 900 },
};

/** Lines as banks of several countries write them. */
test.each([
  [
    'credit_card_payment',
    'paid from an account',
    `
    Payment to Chase card ending in 1234 03/05
    CHASE CREDIT CRD AUTOPAY PPD ID: 4760039224
    CAPITAL ONE CRCARDPMT 3QK7A1B2C3
    BARCLAYCARD US CREDITCARD 029384 WEB ID: 2510407970
    BANK OF AMERICA CREDIT CARD Bill Payment
    Online Banking payment to CRD 4471 Confirmation# xxxxx65013
    WF Credit Card AUTO PAY 210405 90123 SMITH J
    Online payment to credit card ...1234
    CARDMEMBER SERV WEB PYMT ***********1234
    HALIFAX CREDIT CARD
    LLOYDS BANK CREDIT CARD DIRECT DEBIT 5301XXXX
    TD VISA PREAUTH PYMT
    Transfer to Credit Card xx4521
    BPAY CITIBANK CREDIT CARDS
    ANZ CREDIT CARD PAYMENT 4564XXXXXXXX1234
    USAA CREDIT CARD PAYMENT SAN ANTONIO TX
    Cr Card Pymt 8812
    CHASE CARD SERV ONLINE PYMT
    Bill Pay Payment to Citi Card ending 3312
    US BANK CREDIT CARD PMT 123
    NAVY FEDERAL CREDIT CARD PAYMENT 03-05-24
    PAYMENT TO CREDIT CARD 4111
    Crcardpmt Capital One
    MASTERCARD PAYMENT 5555
    SCOTIABANK VISA PAYMENT
    NATWEST CREDITCARD DDR
    Credit Card Autopay
    Transfer to my credit card
    Credit Card Repayment
    WELLS FARGO CREDIT CARD WEB PAYMENT
    Pymt To Credit Card 8891
    TARGET CARD SRVC BILL PYMT
    M&S BANK CREDIT CARD
    CIBC CREDIT CARD PAYMENT
    CHASE CREDIT CRD EPAY 4471 WEB ID: 5760039224
    PAYMENT TO VISA CARD ENDING 4412
    TRANSFER TO VISA 4412
    KREDITKARTENABRECHNUNG 03/26
    ADDEBITO CARTA DI CREDITO
    LIQUIDACION TARJETA DE CREDITO
    LIQUIDACION TARJETA CREDITO VISA 4321
    EIGENE KREDITKARTENABRECHN.
    PAIEMENT CARTE DIFFERE NOVEMBRE 2026
    PAGAMENTO FATURA CARTAO
  `,
  ],
  [
    'credit_card_payment',
    'credited to a card',
    `
    Payment Thank You-Mobile
    AUTOMATIC PAYMENT - THANK YOU
    AUTOPAY 999990000012345RAUTOPAY AUTO-PMT
    DIRECTPAY FULL BALANCE
    CAPITAL ONE MOBILE PYMT
    ACH Deposit Internet transfer from account ending in 1234
    DIRECT DEBIT RECEIVED - THANK YOU
    INTERNET PAYMENT THANK YOU
    PAYMENT RECEIVED - THANK YOU
    Transfer from Checking 4412
    ONLINE PAYMENT FROM CHK 4412 THANK YOU
    PYMT RECD
    Electronic Payment Received
    Mobile Payment - Thank You
    BPAY PAYMENT RECEIVED
    AUTOPAY PAYMENT
    E-PAYMENT RECEIVED
    Bill Payment
    PAYMENT
    AUTOMATIC PMT
    PAIEMENT MERCI
    PAIEMENT RECU
    SU PAGO RECIBIDO GRACIAS
    ZAHLUNG ERHALTEN
    PAGAMENTO RECEBIDO
  `,
  ],
  [
    'interest',
    'paid into an account',
    `
    INTEREST PAYMENT
    INTEREST PAID 03/01 THROUGH 03/31
    Monthly Interest Paid
    CREDIT INTEREST
    GROSS INTEREST TO 31MAR
    INT PAID
    INTRST PYMNT
    DIVIDEND EARNED 0.05% APY
    Interest Credited
    INT EARNED
    SAVINGS INTEREST
    BONUS INTEREST
    Int. Pymt
    INTEREST
    HABENZINSEN 01.01.-31.03.
    Zinsgutschrift Tagesgeld
    INTERETS CREDITEURS 2025
    INTÉRÊTS LIVRET A
    LIQUIDACION INTERESES A SU FAVOR
    INTERESSI ATTIVI
    Juros creditados
    Spaarrente 2025
    RÄNTA SPARKONTO
    ACME AG DIVIDENDE
    Abono dividendos ACME SA
  `,
  ],
  [
    'other_income',
    'paid into an account',
    `
    NYS CHILD SUPPORT PPD
    SSA TREAS 310 XXSOC SEC PPD ID: 9031736042
    REMOTE ONLINE DEPOSIT # 1
    HMRC CHILD BENEFIT
    VA BENEFIT VACP TREAS 310
    MOBILE CHECK DEPOSIT
    VENMO CASHOUT PPD ID 5264681992
    CENTRELINK PARENTING 123A
    FASTER PAYMENT RECEIVED J SMITH RENT SHARE
    ZELLE PAYMENT FROM JOHN SMITH
    ZEL TRANSFER FROM JOHN SMITH
    DEUTSCHE RENTENVERSICHERUNG RENTE 03/26
    RUHEGEHALT LANDESAMT
    LOHNSTEUERHILFE ACME EV
    VIREMENT DE M DUPONT
    VIREMENT CAF ALLOCATIONS
    TRANSFERENCIA ORDENADO POR J GARCIA
    J VAN LOON OVERBOEKING
    MIETE WOHNUNG 3 J MUSTER
    ALQUILER PISO J GARCIA
    UBERWEISUNG J MUSTER
    LON HOLDINGS
    OMA WEIHNACHTSGELD
    ZELLE FROM FAIZ AHMED
  `,
  ],
  [
    'paychecks',
    'paid into an account',
    `
    LAKEVIEW CARE CTR DES:PAYROLL ID:XXXXX4471
    ACME CO DIRECT DEP PPD ID: 9111111101
    ACME INC DIR DEP
    BACS ACME LTD SALARY MAR
    SALARY ACME PTY LTD
    Payroll Deposit ACME WIDGETS
    GUSTO PAY 123456 6semk0 ACME PAYROLL
    Electronic Funds Transfer PAY 1234567 ACME LTD
    DIRECT DEPOSIT ACME WIDGETS LLC
    ACME CORP REG SALARY PPD
    ACME INC PAYROLL 240315
    SALARY MARCH
    DIR DEP ACME
    ACME CORP DIRECTDEP
    WAGE ACME PTY
    ACME LTD NET PAY
    ADP PAYROLL FEES ACME
    Acme Pay Cheque
    ACME HOSPITAL PAYROLL
    DIRECT DEP UNIVERSITY
    LOHN  GEHALT ACME GMBH
    GEHALT MAERZ 2026 ACME GMBH
    SEPA-Gutschrift Acme GmbH Gehaltszahlung 03/26
    Lohnzahlung ACME AG
    BEZUEGE 11/2026 LANDESAMT
    VIR SEPA ACME SAS SALAIRE MARS
    VIREMENT ACME SARL PAIE 03 2026
    ABONO NÓMINA ACME SL
    TRANSFERENCIA DE ACME SL NOMINA MARZO
    Pago de salario Acme SA
    ACME SA SUELDO
    BONIFICO A VOSTRO FAVORE ACME SRL STIPENDIO MARZO
    ACCREDITO STIPENDI ACME SPA
    TRF ACME LDA ORDENADO MARCO
    Salário Acme Ltda
    SEPA OVERBOEKING ACME BV SALARIS MAART
    Acme BV salarisbetaling
    LÖN ACME AB
    Lønoverførsel Acme A/S
    Lønn mars Acme AS
    PRZELEW ACME SP Z O O WYNAGRODZENIE
    ACME SRO MZDA
    MAAŞ ÖDEMESİ ACME AS
    Зарплата ООО Акме
    給与 アクメ
  `,
  ],
  [
    'transfer',
    'paid into an account',
    `
    Deposit from 360 Checking XXXXXXX5678
    Bank Deposit to PP Account
    Requested transfer from ALLY BANK Spending account XXXXXX1234
    Transfer from xx1234 CommBank app
    MOBILE XFER FROM SHARE 01
    TRANSFER FROM CHECKING
    eTransfer Credit, Online Xfer Transfer from CK 4321
    Transfer In
    AUTO TRSF FR CHK 4412
    Online Transfer from CHK ...4412
    XFER FROM CHECKING
    MOBILE DEPOSIT TRANSFER
    Umbuchung vom Tagesgeldkonto
    VIREMENT DEPUIS LIVRET A
    GIROCONTO DA CONTO 1234
    TRASPASO ENTRE CUENTAS
    Overboeking van spaarrekening 1234
  `,
  ],
  [
    'transfer',
    'paid from an account',
    `
    Online Transfer to SAV ...8812 transaction#: 12345678 03/05
    ONLINE TRANSFER REF #IB07V7PFZT TO WAY2SAVE SAVINGS XXXXXX1234 ON 11/30/19
    RECURRING TRANSFER TO DOE J SAVINGS REF #OP0ABC XXXXXX1234
    Online Banking transfer to CHK 4471 Confirmation# 1234567890
    Withdrawal Home Banking Transfer To Share 01
    Transfer to SV 0123 eTransfer
    Transfer to CK 0456
    SAVINGS
    Withdrawal to 360 Performance Savings XXXXXXX1234
    Internet transfer to Online Savings account XXXXXX1234
    TRANSFER TO A/C 12345678
    TFR TO SAVINGS 20-11-22 12345678
    ANZ M-BANKING FUNDS TFER TRANSFER 123456 TO 01234567
    Transfer to xx1234 CommBank app
    CUSTOMER TRANSFER DR. PC TO 12345678910
    KEEP THE CHANGE TRANSFER TO ACCT 1234 FOR 03/05/24
    Funds Transfer to Brokerage -1234
    Transfer to Money Market 0012
    EXTERNAL TRANSFER TO SAVINGS AT MARCUS 1234
    Pot transfer to Holiday Pot
    Transfer to ISA 11223344
    Standing order to savings account 12345678
    TRANSFER TO SAVINGS
    Transfer to savings account
    Online Xfer To Svgs 3311
    INTERNET TFR TO SAV 0033
    FUNDS TRANSFER TO ACCT ENDING 4412
    Internal transfer to Savings
    ACCOUNT TRANSFER TO 12-3456-7890123-00
    Web Branch:TFR TO SV 001
    AUTOMATIC TRANSFER TO HIGH YIELD SAVINGS
    SAVINGS TRANSFER
    Transfer to xxxxxx3312 (Savings)
    TRANSFER TO CHEQUING 0021-332
    Scheduled Transfer to Savings
    Online Banking Transfer to Share 0010
    TRF TO A/C 0034112
    UMBUCHUNG
    Dauerauftrag auf mein Sparkonto
    ÜBERTRAG AUF TAGESGELD
    VIREMENT INTERNE
    VIREMENT PERMANENT VERS LIVRET A
    VIR COMPTE EPARGNE
    TRASPASO A CUENTA DE AHORRO
    Transferencia entre cuentas propias
    GIROCONTO
    TRANSFERÊNCIA PARA POUPANÇA
    Overboeking naar spaarrekening
    Överföring till sparkonto
    Til opsparing
  `,
  ],
  [
    'uncategorized',
    'paid into an account',
    `
    AMZN MKTP US REFUND
    ERSTATTUNG ACME VERSAND
    ACME VERSAND RETOURE 1234
    FINANZAMT EINK.ST 2025 ERSTATT. 123
    AVOIR CARTE X1234 ACME
    CPAM REMBT SOINS
    ABONO COMPRA TARJ. 5402XXXXXXXX1234 ACME
    REMBOURSEMENT ACME
    DEVOLUCION COMPRA ACME
    RIMBORSO ACME
    REEMBOLSO ACME
    TERUGBETALING ACME
  `,
  ],
  [
    'uncategorized',
    'paid from an account',
    `
    CORNER MARKET
    CITY WATER EPAYMENT
    CARD PAYMENT TO CORNER MARKET ON 05 MAR
    DEBIT CARD PAYMENT NETFLIX.COM
    VISA PAYMENT CORNER MARKET 0412
    PAYPAL INST XFER CORNER MARKET
    STUDENT LOAN INTEREST
    DEPT EDUCATION STUDENT LN
    TRANSFER TO SAVANNAH HARBOR HOTEL
    AIRPORT TRANSFER TO CITY
    WIRE TRANSFER TO ACME TITLE AND ESCROW SAVINGS BANK
    ZELLE TRANSFER TO MARIA LANDLORD CHK
    ZEL TRANSFER TO 0123 JOHN SMITH
    Transfer to xx9921 CommBank app Rent
    ZELLE PAYMENT TO JOHN SMITH JPM99ABCD
    INTERAC E-TRANSFER SENT J SMITH
    AUTOPAY VERIZON WIRELESS
    ACME PROPERTY MGMT WEB PMTS
    HONDA FIN SVCS CAR PAYMENT
    ATM WITHDRAWAL 4412 MAIN ST
    CITY TRANSFER STATION
    SAVERS THRIFT 1023
    DMV CREDIT CARD PAYMENT FEE
    CREDIT CARD PURCHASE CORNER MARKET
    ONLINE PAYMENT TO CITY GAS ACCT 123456
    BILL PAYMENT TO ACCOUNT 99812 ELECTRIC CO
    PAYMENT TO VISA APPLICATION CENTRE
    DISCOVER CAR HIRE PAYMENT
    AMEX TRAVEL BOOKING
    TRANSFERWISE INC
    SAINSBURYS SACAT CARD PAYMENT
    DIRECT DEBIT THAMES WATER
    DD EDF ENERGY 671029384
    STANDING ORDER J BLOGGS RENT
    FASTER PAYMENT TO J BLOGGS 12345678
    EFTPOS PURCHASE WOOLWORTHS CARD 4412
    VISA DEBIT PURCHASE CARD 4412 KMART
    Visa Purchase Bunnings
    MASTERCARD PAYMENT SPOTIFY
    TRANSFER TO LANDLORD RENT
    ONLINE TRANSFER TO LOPEZ M EVERYDAY CHECKING XXXXXX1234
    CREDIT CARD CASH ADVANCE FEE
    DISCOVERY PLUS PAYMENT
    SHARE OUR STRENGTH 01 DONATION
    GAME VAULT
    THE MELTING POT
    TRANSFERMATE SCHOOL FEES
    CHECK 1023
    ACH DEBIT CITY GAS BILL PAYMENT
    ACCOUNT MAINTENANCE FEE
    MORTGAGE PMT TO ACCT 99123
    LOAN PAYMENT TO 3312
    STATE FARM RO 27 SFPP
    SAVINGS MART GROCERY
    HOME DEPOT CREDIT CARD PURCHASE
    TRANSFER FROM STATION SHUTTLE TO CITY 2000
    PAYMENT TO ACME DENTAL
    ACME CREDIT UNION LOAN PAYMENT
    PREPAID CARD SERVICES RELOAD
    POSTCARD SHOP
    DD PERKINS RESTAURANT
    TRANSFER DUTY STATE REVENUE
    TITLE TRANSFER DMV
    ONLINE TRANSFER TO DAYCARE CENTER
    DEPOSIT TO HOLD APARTMENT
    WITHDRAWAL TO PAY RENT 1200
    GOFUNDME TRANSFER TO CHKD HOSPITAL
    SVS TIRES
    BANK TRANSFER TO SV HAMBURG
    AMERICAN EXPRESS TRAVEL 3312
    DISCOVER MAGAZINE PAYMENT
    GIFT CARD SERVICES
    SHELL CREDIT CARD READER 33
    BANK TRANSFER TO ACCT 9911 CITY GAS
    ACH DEBIT CREDIT CARD PROCESSING FEES SQUARE
    CREDIT CARD SERVICES MERCHANT
    SAVINGS TRANSFER STATION RECYCLING
    PAYMENT TO CRD PROPERTIES LLC
    TRANSFER TO SAV-A-LOT
    TRF TO CHECK INTO CASH
    DISCOVER 3D PAYMENT
    TRANSFER TO 3RD AVE DENTAL
    STANDING ORDER TO 12345678 J SMITH RENT
    TFR TO 12345678 J SMITH
    TRANSFER TO GREEN POT CAFE
    BILL PAYMENT TO CARDINAL HEALTH
    CARD PAYMENT TO CORNER MARKET, CARD ENDING 1234
    PAYMENT TO CORNER MARKET 3312 CARD ENDING 9981
    Payment to Corner Market with card ending in 1234
    FASTER PAYMENTS TRANSFER TO 12345678 REF RENT
    STANDING ORDER TO 12345678 FOR DAYCARE
    PAYMENT TO VISA 4412 TOURS
    CAPITAL ONE AUTO CARPAY
    UMBUCHUNG ACME AIRLINES FLUG 1234
    UMBUCHUNGSGEBUEHR ACME AIRLINES
    DAUERAUFTRAG MIETE J MUSTER
    VIREMENT LOYER M DUPONT
    TRASPASO A TERCEROS J GARCIA
    BONIFICO AFFITTO J ROSSI
    PAIEMENT PAR CARTE ACME
    KREDITKARTE ACME MARKT
    GEHALT PUTZHILFE J MUSTER
    BARGELDAUSZAHLUNG GELDAUTOMAT 1234
    RETRAIT DAB PARIS
    RETIRADA EFECTIVO CAJERO
    LIBRAIRIE LE LIVRET
  `,
  ],
  [
    'uncategorized',
    'credited to a card',
    `
    CASH BACK REWARD STATEMENT CREDIT
    AMAZON MKTPLACE PMTS AMZN.COM/BILL
    UBER TRIP
    PAYPAL *EBAY
    PAYLESS SHOES
    DD *DOORDASH
    APPLE PAY CORNER MARKET
    GOOGLE PAY CORNER MARKET
    PAY BY PHONE PARKING
  `,
  ],
  [
    'uncategorized',
    'charged to a card',
    `
    DMV CREDIT CARD PAYMENT
    PAYMENTUS CITY UTILITIES PAYMENT
    INTEREST CHARGE ON PURCHASES
    LATE PAYMENT FEE
    AIRPORT TRANSFER TO ACCT 3312 SHUTTLE
    TST* THE PAYMENT BAR
    CITY PARKING AUTOPAY
  `,
  ],
] as const)('%s is what is %s as', (kind, place, lines) => {
  // With `isAsset` alone, the account has neither a type nor a subtype. That keeps the rule for
  // retirement out of this table, and lets income that fits nothing narrower end as "other_income"
  // rather than as the transfer that it would be on an investment account. The order of the checks
  // shows in rows such as "ADP PAYROLL FEES ACME": the word for a fee skips the checks for cards
  // and own accounts, but the later one for wages still makes it a paycheck.
  const { cents, isAsset } = PLACES[place];
  // The split takes the indentation away with the line break, but leaves spaces within a line
  // alone, so "LOHN  GEHALT" keeps both of its own. Trimming has to come first: the template
  // starts and ends with a line break, and would otherwise yield an empty statement at both ends,
  // to be sorted like the rest. As the merchant is empty, `findKind` takes the name from the
  // statement, up to a reference such as "PPD ID".
  const kinds = lines
    .trim()
    .split(/\n\s*/)
    .map((statement) => [findKind({ merchant: '', statement, cents }, { isAsset }), statement]);
  // Keeps the statements that came out wrong, beside the kind that was found for them. One failure
  // thus shows all the lines of a group that a changed pattern broke, where an assertion per line
  // would stop at the first.
  expect(kinds.filter(([found]) => found !== kind)).toEqual([]);
});

test('a column of its own for the merchant says that a payment by card is no bill of the card', () => {
  // Money leaves an account in these cases, and they differ in the name and the text alone.
  // `findKind` tests `CARD_BILL` on all the text, but `CARD_NAME` on the merchant, and on the
  // statement only if there is no merchant.
  const kindOf = (merchant: string, statement: string) =>
    findKind({ merchant, statement, cents: -900 }, { isAsset: true });
  // Without a merchant both statements would be bills: "VISA PAYMENT" and "Credit card" are whole
  // names that end with the card. Beside "Corner Market" they only tell how the shop was paid.
  // `CARD_NAME` then sees the shop's name and fails, `CARD_BILL` finds no match in the full text,
  // and the negative amount ends as uncategorized.
  expect([kindOf('Corner Market', 'VISA PAYMENT'), kindOf('Corner Market', 'Credit card')]).toEqual([
    'uncategorized',
    'uncategorized',
  ]);
  // A merchant doesn't rule out a bill. "CRCARDPMT" has the card and the payment in one word,
  // which `CARD_BILL` finds anywhere in the text, so the bank's name beside it changes nothing.
  expect(kindOf('Capital Bank', 'CAPITAL BANK CRCARDPMT 33')).toBe('credit_card_payment');
});

// The columns are merchant, method and statement. "UMBUCHUNG" that fills the method is a transfer,
// while "Umbuchung Flug 1234" beside an airline is a changed booking, which is why `findKind`
// tests method and statement apart for such words. For incoming money the method counts less:
// "Credit Transfer" from Acme GmbH is other income, as it says how the company paid. In the last
// row there is no merchant and the statement is just a number, so "Transfer" in the method is all
// there is to go by, and it decides.
test.each([
  ['paychecks', 'Acme GmbH', 'LOHN  GEHALT', '12/2026', 900],
  ['credit_card_payment', '', 'EIGENE KREDITKARTENABRECHN.', 'ABRECHNUNG 4***1234', -900],
  ['transfer', 'Erika Muster', 'DAUERAUFTRAG', 'Sparen Tagesgeld', -900],
  ['transfer', 'Erika Muster', 'GUTSCHR. UEBERWEISUNG', 'Umbuchung', 900],
  ['transfer', 'Erika Muster', 'UMBUCHUNG', 'Urlaub', -900],
  ['uncategorized', 'Acme Airlines', 'LASTSCHRIFT', 'Umbuchung Flug 1234', -900],
  ['uncategorized', 'Modehaus Zinser', 'KARTENZAHLUNG', '', -900],
  ['other_income', 'Jonas Weber', 'GUTSCHR. UEBERWEISUNG', 'Untermiete', 900],
  ['other_income', 'Acme GmbH', 'Credit Transfer', '12/2026', 900],
  ['transfer', '', 'Transfer', '01-1234-0123456-00', 900],
])('%s is what columns of their own tell of %s, %s, %s', (kind, merchant, method, statement, cents) => {
  // Passes the method as a field of its own. The tests that leave it out get an empty string for
  // it, so their results say nothing about how a method is weighed.
  expect(findKind({ merchant, method, statement, cents }, { isAsset: true })).toBe(kind);
});

// Money that leaves such an account is a transfer unless its text says what it paid for. "PRE-TAX
// WITHDRAWAL" stays one, since the pattern for taxes skips "tax" after "pre-", while "FEDERAL TAX
// WITHHELD" matches it. For the others `findSaid` decides: the fee is "something else", and the
// rest are "check", "purchase" and "bill", all of which mean uncategorized. "RETURN OF EXCESS
// CONTRIBUTION" guards the order: it reads as a refund, so it would be uncategorized if the check
// for money back came before the rule for retirement.
test.each([
  [
    'transfer',
    [
      'NORMAL DISTRIBUTION',
      'DIRECT ROLLOVER',
      'PRE-TAX WITHDRAWAL',
      '401K LOAN ISSUED',
      'RETURN OF EXCESS CONTRIBUTION',
    ],
  ],
  [
    'uncategorized',
    [
      'FEDERAL TAX WITHHELD',
      'STATE WITHHOLDING',
      'CUSTODIAL FEE',
      'CHECK # 1042',
      'POS CORNER MARKET',
      'BILL PAY MAPLE COURT',
    ],
  ],
])('%s is what leaves an account for retirement as %j', (kind, texts) => {
  // The subtype is what counts here: "ira" is in the list of accounts for retirement. The type is
  // read in the last step of `findKind`, which a negative amount never reaches.
  const account = { isAsset: true, type: 'brokerage', subtype: 'ira' };
  // While sorting these, `findKind` may ask `findSaid`, which calls `findKind` again. It hands on
  // `isAsset` without the subtype, so the inner call skips the rule for retirement and the
  // recursion ends there.
  const kinds = texts.map((statement) => findKind({ merchant: '', statement, cents: -900 }, account));
  // Repeats the expected kind once per text, so a wrong answer shows at the position of its text.
  expect(kinds).toEqual(texts.map(() => kind));
});

// Several texts fit more than one answer, and the first check that matches wins. "Zelle payment to
// Maple Court" also reads as a bill, and "RETURNED ITEM CHECK 1042" as a check. "Transfer to SV
// 0123 eTransfer" isn't between people, although it has the word, because it names an account of
// one's own. "Transfer to xx9921 CommBank app Rent" is "sent" and not "moved": a word after the
// app's name tells what the money was for, and without "Rent" the same line would be a transfer to
// an own account. The row with `undefined` holds texts that tell nothing, even with "PMT" in them.
test.each([
  ['between people', -900, ['Zelle payment to Maple Court', 'ZEL TO ANN LEE', 'APPLE CASH SENT MONEY']],
  ['bill', -900, ['ONLINE PAYMENT 123456 TO MAPLE COURT', 'BILL PAY MAPLE COURT APTS ON-LINE XXXXX1234']],
  ['check', -900, ['CHECK # 1043', 'CASHIERS CHECK']],
  ['purchase', -900, ['POS DEBIT CORNER MARKET', 'DEBIT CARD PURCHASE CORNER MARKET']],
  ['refund', 900, ['POS REFUND HOME DEPOT', 'RETURNED ITEM CHECK 1042']],
  ['something else', 900, ['ACME CORP DIRECT DEP', 'INTEREST PAYMENT']],
  ['cash', -900, ['NON-CHASE ATM WITHDRAW']],
  ['moved', -900, ['Online Transfer to SAV ...9912', 'Transfer to SV 0123 eTransfer']],
  ['sent', -900, ['ALLY BANK $TRANSFER 12345', 'Transfer to xx9921 CommBank app Rent']],
  [undefined, -900, ['CORNER MARKET', 'LAKE BANK ACH PMT M1234']],
])('hears that it was "%s" for %d cents in %j', (said, cents, texts) => {
  // The account is an asset throughout, which matters for "check": on a card, `findSaid` doesn't
  // look for that word. The sign matters too, as a bill needs a negative amount, and wages or
  // interest a positive one.
  expect(texts.map((text) => findSaid(text, cents, { isAsset: true }))).toEqual(texts.map(() => said));
});
