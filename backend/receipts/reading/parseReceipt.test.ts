/*
 * Runs whole texts through `parseReceipt` and compares what comes back, with sums in cents and a
 * fixed day as today. A table of receipts with typical layouts and misreadings comes first. Then
 * receipts drawn at random are read twice, once complete and once with a line missing, against the
 * figures that they were printed from. The last tables each look at one result: the currency, the
 * date, or a total that is guessed, refused or kept.
 */
import { isNotNil, isNumber, mapValues, pickBy, sumBy } from 'es-toolkit';
import { parseReceipt, type ReceiptContent } from './parseReceipt.ts';

/**
 * The expected dates hang on this day. "Dec 14" without a year becomes 2024, as that day of 2025
 * is still to come, and 12/06/2025 can't be the 6th of December. Moving it means going through the
 * dates below again.
 */
const TODAY = '2025-07-01';

/** "2 Pizza 31.00" for each item. */
const listItems = ({ items }: ReceiptContent) =>
  items.map(({ title, quantity, total }) => `${quantity} ${title} ${(total / 100).toFixed(2)}`);

// Texts as the reader gave them for photographed receipts, with its mistakes.
test.each([
  [
    'weighed goods, spaces within amounts, no payment among the items',
    `THE CORNER GROCER
Open 7am to 10pm daily
Lane 3 Mon 05/19/2025
GALA APPLES

2.34 1b @ $1.99/1b 4. 66
YELLOW SQUASH
0.87 1b @ $2.49/1b 2.17
HUMMUS CLASSIC 4.99
SUBTOTAL 11. 82
TAX 0.22
BALANCE DUE 12.04
EBT 0. 00
VISA CREDIT 12.04`,
    { merchantName: 'The Corner Grocer', date: '2025-05-19', subtotal: 1182, tax: 22, total: 1204 },
    ['1 GALA APPLES 4.66', '1 YELLOW SQUASH 2.17', '1 HUMMUS CLASSIC 4.99'],
  ],
  [
    'article numbers, counts on a line of their own, cash and change',
    `BOLT & BEAM HARDWARE
990 Industrial Pkwy
Austin, TX 78744
SALE 2025-03-08 11:05
042100551 WOOD SCREWS #8
3 @ 6.98 20.94
033882101 2X4X8 PINE STUD
10 @ 3.65 36.50
SUB-TOTAL 57.44
TAX 8.25% 4.74
TOTAL $62.18
CASH 80.00
CHANGE DUE 17.82`,
    { merchantName: 'Bolt & Beam Hardware', date: '2025-03-08', subtotal: 5744, tax: 474, total: 6218 },
    ['3 WOOD SCREWS #8 20.94', '10 2X4X8 PINE STUD 36.50'],
  ],
  [
    'a service charge between the sums, counts before the names',
    `* SAKURA HOUSE *
Japanese Kitchen
tel: 206.555.0133
Chk 2217 21-Jun'25 19:08
3 Tonkotsu Ramen 50.25
2 Gyoza 17.00
Sub Total 67.25
18% Service Charge 12.11
Sales Tax 6.96
Balance Due 86.32`,
    { merchantName: 'Sakura House', date: '2025-06-21', subtotal: 6725, fees: 1211, tax: 696, total: 8632 },
    ['3 Tonkotsu Ramen 50.25', '2 Gyoza 17.00'],
  ],
  [
    'an unnamed subtotal, an empty line for the tip and suggestions for it',
    `ROSIE'S DINER
SERVER: KIM TBL 4
02/14/25 12:31 PM
1 CLUB SANDWICH 12.95
1 CHILI BOWL 8.50
2 COFFEE 6.50
FOOD 27.95
SALES TAX 2.63
TOTAL 30.58
TIP I
TOTAL ee
SUGGESTED GRATUITY
15% = 4.34
THANK You!`,
    { merchantName: "Rosie's Diner", date: '2025-02-14', subtotal: 2795, tax: 263, total: 3058 },
    ['1 CLUB SANDWICH 12.95', '1 CHILI BOWL 8.50', '2 COFFEE 6.50'],
  ],
  [
    'a discount among the items, and savings told again below the total',
    `PRAIRIE WHOLESALE
MEMBER 111822734
E 512044 ORG EGGS 24 8.79
990177 AA BATT 48 15.99 Y
334/990177 3.00-Y
SUBTOTAL 21.78
TAX 0.91
*%%% TOTAL 22.69
MASTERCARD 22.69
INSTANT SAVINGS $3.00
01/18/2025 14:07 118 4 92 30`,
    { merchantName: 'Prairie Wholesale', date: '2025-01-18', discount: 300, subtotal: 2178, tax: 91, total: 2269 },
    ['1 ORG EGGS 24 8.79', '1 AA BATT 48 15.99'],
  ],
  [
    'columns of counts and prices',
    `GREEN THUMB NURSERY
(541) 555-0188
Mar 22, 2825 9:41 AM
ITEM QTY PRICE TOTAL
TOMATO SEEDLING 4 3.50 14.00
GARDEN GLOVES 1 8.95 8.95
AMOUNT DUE 22.95
CHECK #1182 22.95`,
    { merchantName: 'Green Thumb Nursery', date: '2025-03-22', total: 2295 },
    ['4 TOMATO SEEDLING 14.00', '1 GARDEN GLOVES 8.95'],
  ],
  [
    'commas, the day first, and a tax that the total includes',
    `Brasserie du Canal
8 quai de Valmy
Le 05/06/2025 20:47
2 Plat du jour 31,80 €
1 Salade verte 6,50 €
Total TTC 38,30 €
dont TVA 10% 3,48 €
Carte bancaire 38,30 €`,
    { merchantName: 'Brasserie du Canal', date: '2025-06-05', currency: 'EUR', tax: 348, total: 3830 },
    ['2 Plat du jour 31.80', '1 Salade verte 6.50'],
  ],
  [
    'a misread price, a tax without its point and a misspelt total, which the other figures put right',
    `GREENLEAF MARKET
ORG BANANAS 1.87 F
DISH SOAP 34.49 T
PAPER TOWELS 11.99. T
SUBTOTAL 17.35
TAX S128
T0TAI 18.63
VISA ***x%k**4821 18.63`,
    { merchantName: 'Greenleaf Market', subtotal: 1735, tax: 128, total: 1863 },
    ['1 ORG BANANAS 1.87', '1 DISH SOAP 3.49', '1 PAPER TOWELS 11.99'],
  ],
  [
    'sums by names of their own, and a tax that the prices include',
    `Bakkerij Van Dam
Datum 05-06-2025 08:31
Volkorenbrood 3,15
Krentenbol 2,85
Te betalen 6,00
BTW 9% 0,50`,
    { merchantName: 'Bakkerij Van Dam', date: '2025-06-05', currency: 'XXX', tax: 50, total: 600 },
    ['1 Volkorenbrood 3.15', '1 Krentenbol 2.85'],
  ],
  [
    'an unnamed subtotal that is not what was paid',
    `Luna Hair Studio
Women's Cut 65.00
Shampoo 8oz 24.00
Services & Products 89.00
Tax 2.04
Gratuity 21.00
You paid 112.04`,
    { merchantName: 'Luna Hair Studio', subtotal: 8900, tax: 204, tip: 2100, total: 11204 },
    ["1 Women's Cut 65.00", '1 Shampoo 8oz 24.00'],
  ],
  [
    'figures that were no purchase',
    'METRO CAB CO\nMILES 8.31\nFARE $ 31.50\nTOLLS $ 6.94\nTIP $ 8.00\nTOTAL $ 46.44',
    { merchantName: 'Metro Cab Co', tip: 800, total: 4644 },
    ['1 FARE 31.50', '1 TOLLS 6.94'],
  ],
  [
    'a forwarded mail',
    `Subject: Your order
From: Woolen Way <orders@woolen.example>
Hi Alex,
Yarn Bundle   $24.00
Knitting Needles  $11.50
Subtotal: $35.50
Shipping: $5.00
Total: $40.50`,
    { merchantName: 'Woolen Way', subtotal: 3550, fees: 500, total: 4050 },
    ['1 Yarn Bundle 24.00', '1 Knitting Needles 11.50'],
  ],
  [
    'a refund with a minus before each amount',
    `COBALT & PINE
*** RETURN ***
LINEN CUSHION -34.00
TABLE LAMP -58.50
SUBTOTAL -92.50
SALES TAX -8.15
TOTAL -100.65
VISA **** 2210 -100.65`,
    { merchantName: 'Cobalt & Pine', subtotal: -9250, tax: -815, total: -10065 },
    ['1 LINEN CUSHION -34.00', '1 TABLE LAMP -58.50'],
  ],
  [
    'a refund that is printed like a purchase',
    'PADDOCK SPORTS\nRUNNING SHOES 42 89.95\nREFUND TOTAL 89.95',
    { merchantName: 'Paddock Sports', total: -8995 },
    ['1 RUNNING SHOES 42 -89.95'],
  ],
  [
    "a card's slip with its tip",
    'THE GILDED SPOON\nAmount: $68.40\n+ Tip: 13.60\n= Total: 82.00',
    { merchantName: 'The Gilded Spoon', subtotal: 6840, tip: 1360, total: 8200 },
    [],
  ],
  [
    'a slip without items',
    'CEDAR PARK DENTAL\n06/05/2025 15:14:22\nVISA\nAMOUNT USD$ 145.00',
    { merchantName: 'Cedar Park Dental', date: '2025-06-05', total: 14500 },
    [],
  ],
  [
    'sums apart from their amounts, stray marks, lost blanks, a count before, below and beside, and a day without a year',
    `GOLDEN BUN #4411
Dec 14 7:45 PM
2 x 4.50 Seed Rolls 9.00
Rye Loaf
0421 3.25N
Orange Juice 4.10
Qty: 1
Subtotal
Tax
16.35
$1.31T
TotalDue:$17.66 4`,
    { merchantName: 'Golden Bun', date: '2024-12-14', subtotal: 1635, tax: 131, total: 1766 },
    ['2 Seed Rolls 9.00', '1 Rye Loaf 3.25', '1 Orange Juice 4.10'],
  ],
  [
    'a total that was written by hand and misread, below the one that adds up',
    'HARBOR GRILL\nSubtotal 101.00 Tax 9.63\nTotal 110.63 Total 110.63\nTip 6 0\nTotal 770.63',
    { merchantName: 'Harbor Grill', subtotal: 10_100, tax: 963, total: 11_063 },
    [],
  ],
  [
    'what is taxed beside the tax, in a table that comes with sums of its own',
    `LINDEN CAFE
Soup 12.00
Total (incl. VAT) 12.00
VAT 20% 10.00 2.00 12.00
VAT SUMMARY
Total 10.00 2.00`,
    { merchantName: 'Linden Cafe', currency: 'XXX', tax: 200, total: 1200 },
    ['1 Soup 12.00'],
  ],
  [
    'a mail that begins with the total, and has each amount on a line of its own',
    `From: Dash <orders@dash.example>
Total
$35.60
Turkey Club
$29.50
Subtotal
$29.50
Tax
$2.10
Dasher Tip
$4.00`,
    { merchantName: 'Dash', subtotal: 2950, tax: 210, tip: 400, total: 3560 },
    ['1 Turkey Club 29.50'],
  ],
  [
    'what a gift card has left to pay',
    `PADDOCK SPORTS
Socks 30.00
Subtotal 30.00
Tax 2.40
Total 32.40
Gift card 20.00
Visa 12.40
Gift card balance 5.00`,
    { merchantName: 'Paddock Sports', subtotal: 3000, tax: 240, giftCard: 2000, total: 1240 },
    ['1 Socks 30.00'],
  ],
  [
    'what an insurance has paid, and a bill that is paid',
    'OAK STREET DENTAL\nCleaning 120.00\nX-ray 46.30\nInsurance paid 77.90\nPaid by Visa 88.40\nBalance 0.00',
    { merchantName: 'Oak Street Dental', giftCard: 7790, total: 8840 },
    ['1 Cleaning 120.00', '1 X-ray 46.30'],
  ],
  [
    'an invoice that names who gets it first',
    `INVOICE 1007
Bill to:  Job site
Alex Morgan  The same
Brightside Painting  Date 06/04/2025
20 River St, Salem, OR 97302
Paint living room  320.00
Qty 4  Primer  130.00
Amount due  450.00`,
    { merchantName: 'Brightside Painting', date: '2025-06-04', total: 45_000 },
    ['1 Paint living room 320.00', '4 Primer 130.00'],
  ],
  [
    'a total before the tip, and lines for the tip and the sum that are still empty',
    'GOLDEN WOK\nFried Rice 38.20\nTax 3.40\nTotal before tip: $41.60\nTip ____\nTotal ____',
    { merchantName: 'Golden Wok', tax: 340, total: 4160 },
    ['1 Fried Rice 38.20'],
  ],
  [
    'sections that are added up among the goods, and an invoice that names its sender last',
    `INVOICE 06/20/2025
Work  Amount
Front bumper  389.00
Body work  180.00
Paint  150.00
Parts  389.00
Labor  330.00
Supplies  45.00
Total amount due  764.00
Make checks payable to Precision Collision`,
    { merchantName: 'Precision Collision', date: '2025-06-20', total: 76_400 },
    ['1 Front bumper 389.00', '1 Body work 180.00', '1 Paint 150.00', '1 Supplies 45.00'],
  ],
  [
    'what each counter adds up before the whole, and tips that are suggested',
    `FOOD HALL
Gnocchi 14.00
Total 14.00
Green Juice 9.00
Total 9.00
Order total 23.00
Good Tip 3.45
Great Tip 4.60`,
    { merchantName: 'Food Hall', total: 2300 },
    ['1 Gnocchi 14.00', '1 Green Juice 9.00'],
  ],
  [
    'charges and credits that leave nothing to pay',
    'HARBOR INN\n06/12 Room 189.00\n06/13 Breakfast 36.00\nCharges 225.00  Credits 225.00\nBalance 0.00',
    { merchantName: 'Harbor Inn', total: 22_500 },
    ['1 Room 189.00', '1 Breakfast 36.00'],
  ],
])('reads %s', (_, text, figures, items) => {
  // Figures must come out as the receipt meant them, not as they were misread: "DISH SOAP 34.49"
  // is expected as 3.49, since 1.87 + 3.49 + 11.99 make the printed subtotal of 17.35. A refund is
  // expected with negative sums even if it is printed without a minus, and a total is what remains
  // after a gift card: 32.40 - 20.00 = 12.40.
  const content = parseReceipt(text, TODAY);
  // `toEqual` passes over keys that are undefined, so a case lists only what its receipt tells. A
  // figure that turns up without being listed fails, and so does `isTotalGuessed`: the totals of
  // this table have to be read, not added up.
  expect({ ...content, items: listItems(content) }).toEqual({ ...figures, items });
});

/** A receipt in print, with what it says. */
function drawReceipt(random: () => number) {
  // Arguments are worked out before the choice, so those that call `draw` use up random numbers
  // even if they aren't picked. Adding or moving a call changes all receipts that are drawn after
  // it.
  const pick = <Value>(...values: Value[]) => values[Math.floor(random() * values.length)]!;
  // From 1 to `most`, both included: with 5, a random 0.5 gives 1 + 2 = 3.
  const draw = (most: number) => 1 + Math.floor(random() * most);
  const print = (cents: number) => (cents / 100).toFixed(2);
  // What isn't drawn counts as 0 cents and prints no line, so the sums below can add it without
  // asking.
  const add = (chance: number, cents: number, ...names: string[]) =>
    random() < chance ? { cents, lines: [`${pick(...names)} ${print(cents)}`] } : { cents: 0, lines: [] };

  // Whole dollars from 1.00 to 40.00, or odd sums from 1.01 to 36.00. No price is below 1.00,
  // which the discount relies on.
  const prices = Array.from({ length: draw(5) }, () => pick(draw(40) * 100, 100 + draw(3500)));
  // Negative, and 0.99 at most: even a single item of 1.00 leaves a subtotal above zero.
  const discount = add(0.2, -draw(99), 'Coupon', 'Member discount');
  const subtotal = sumBy(prices, (price) => price) + discount.cents;
  // The last name puts the taxed sum before the tax, as in "Tax 8% 20.00 1.65", so the reader has
  // to choose between two amounts. The rate in print is not exactly the one that was used, and may
  // be twice as high.
  const tax = add(0.9, Math.round(subtotal * pick(0.04, 0.0825)), 'Tax', 'Sales tax 8%', `Tax 8% ${print(subtotal)}`);
  const fee = add(0.3, draw(600), 'Service fee', 'City levy');
  const tip = add(0.5, pick(draw(12) * 100, draw(1500)), 'Tip', 'Driver tip', 'Gratuity');
  const total = subtotal + tax.cents + fee.cents + tip.cents;
  // Of a total of 32.40, the card pays between 0.01 and 32.39, which leaves something for the Visa
  // line.
  const giftCard = add(0.2, draw(total - 1), 'Gift card');
  const left = total - giftCard.cents;
  // The order matters to the reader: goods end at the first sum, so the discount stands among
  // them, while tax, fee and tip stand above the total that includes them.
  const lines = [
    ...prices.map((price) => `${pick('Iced Tea', 'Turkey Club', 'Olive Oil')} ${print(price)}`),
    ...discount.lines,
    `Subtotal ${print(subtotal)}`,
    ...[tax, fee, tip].flatMap((part) => part.lines),
    `Total ${print(total)}`,
    ...giftCard.lines,
    `Visa ${print(left)}`,
  ];
  // The discount is printed with a minus but reported without one, and the total is what was left
  // to pay after the gift card, not the sum on the line "Total".
  const said = {
    subtotal,
    tax: tax.cents,
    tip: tip.cents,
    fees: fee.cents,
    discount: Math.abs(discount.cents),
    total: left,
  };
  return { text: lines.join('\n'), said: { ...said, giftCard: giftCard.cents }, prices };
}

test('a clean receipt is taken at its word, and nothing takes the place of a line that was not read', () => {
  // A fixed seed gives the same 500 receipts on each run, so a failure can be repeated. The
  // modulus is prime, so the seed never becomes 0, and the products stay small enough to be exact.
  let seed = 7;
  const random = () => (seed = (seed * 16_807) % 2_147_483_647) / 2_147_483_647;
  for (let count = 0; count < 500; count++) {
    const { text, said, prices } = drawReceipt(random);
    const { items, ...figures } = parseReceipt(text, TODAY);
    // Figures that were not found count as 0, like those that were not printed: without a tip,
    // both sides say 0. Undefined values are dropped first, or they would overwrite these zeros.
    // The text stands on both sides just to show up in a failure. A merchant, date or currency
    // would fail here, as `said` has none.
    expect({ text, ...mapValues(said, () => 0), ...pickBy(figures, isNotNil) }).toEqual({ text, ...said });
    expect(items.map(({ total }) => total)).toEqual(prices);

    const lines = text.split('\n');
    // Any line may go, an item as well as the total.
    const rest = lines.toSpliced(Math.floor(random() * lines.length), 1).join('\n');
    const { items: otherItems, ...others } = parseReceipt(rest, TODAY);
    const shown = [...Object.values(others), ...otherItems.map(({ total }) => total)].filter(isNumber);
    // Compared with the complete text, not with the rest: a figure may be worked out anew if it
    // equals what the missing line said, but a sum that was printed nowhere must not appear. The
    // search is for a part of the text, so a discount of 45 cents is found within "-0.45".
    for (const cents of shown) expect(text).toContain((cents / 100).toFixed(2));
  }
});

// Undefined stands for US dollars, and XXX, the ISO code for no currency, for one that can't be
// told. A code beside the amount of the total outweighs the sign: "VISA CAD 4.50" makes the
// dollars Canadian, and "VISA USD 4.50" overrules the hint of HST. "USD 5.21" beside a total of
// 4.50 changes nothing.
test.each([
  ['Tea 4.50\nTotal $4.50', undefined],
  ['Tea 4.50\nTotal USD$ 4.50', undefined],
  ['Tea 4,50\nTotal EUR4,50', 'EUR'],
  ['Tea £4.50\nTotal 4.50', 'GBP'],
  ['AMOUNT (RM)\nTeh Tarik 4.50\nTOTAL 4.50', 'MYR'],
  ['Kaffe 45,00 kr\nTotal 45,00', 'kr'],
  ['Tea $4.50\nTotal $4.50\nVISA CAD 4.50', 'CAD'],
  ['Tea €4.50\nTotal €4.50\nCharged as USD 5.21\nRate 1.1578 $', 'EUR'],
  // What tells another country tells no currency, but no dollars of the US either.
  ['Tea 4.50\nTotal 4.50\nGST Reg : 001658445824', 'XXX'],
  ['Tea 4.50\nTotal 4.50\n*6% GST Included 0.25', 'XXX'],
  ['Tea 4.50\nTotal 4.50\nTea House Sdn Bhd', 'XXX'],
  ['Kaffee 4.50\nTotal 4.50\nincl. 19% MwSt 0.72', 'XXX'],
  ['Tea $4.50\nTotal $4.50\nIncludes GST 10% $0.41', 'XXX'],
  ['Tea $4.50\nTotal $4.50\nHST 13% 0.52\nVISA USD 4.50', undefined],
  ['Tea $4.50\nTotal $4.50\nHST 13% 0.52', 'CAD'],
  ['Edmonton AB T5P 4A9\nTea $4.50\nTotal $4.50\nGST # 120907092', 'CAD'],
  ['Tea 4,50\nCake 3,20\nTotal 7,70', 'XXX'],
  // These are no currencies.
  ['Table 4 Gst 2 Server Iva\nTea 4,50\nTotal 4.50\nTax 8% VATMAN', undefined],
  ['RM 204\nEuro Cookie 4.50\nTotal 4.50\nSan Jose, CA', undefined],
])('%j is in %s', (text, currency) => {
  expect(parseReceipt(`Corner Shop\n${text}`, TODAY).currency).toBe(currency);
});

// The second case adds up 31.50 + 2.50 = 34.00, the third its items, 14.50 + 17.00 = 31.50. That
// one has no subtotal, so only its date lets it pass as a purchase.
test.each([
  ['the subtotal, without a tip', 'Pizza 14.50\nSalad 17.00\nSubtotal 31.50\nTip ____\nTotal ____', 3150],
  ['the subtotal and its tax', 'Visa 4821\nSubtotal 31.50\nTax 2.50', 3400],
  ['the goods of a day', '06/07/2025\nPizza 14.50\nSalad 17.00', 3150],
])('without a total, %s stand for it', (_, text, total) => {
  expect(parseReceipt(`CASA MARISOL\n${text}`, TODAY)).toMatchObject({ total, isTotalGuessed: true });
});

// The menu has the same prices as the receipt above, but neither a day nor a subtotal, so nothing
// is guessed. The account does print a total, yet is given up before any line is read: its
// balances are one sign of a statement, however often they appear, and the line that ends in
// "BANK" is the second.
test.each([
  ['a text that was misread', '< SRA oI 288\nN No 0 lS Oo NE\nHy ® ; 12:30'],
  ['a menu', 'CASA MARISOL\nLunch menu\nPizza 14.50\nSalad 17.00'],
  [
    'an account',
    'PRAIRIE BANK\n06/30/2025\nOpening balance 1,900.00\nCheck 1021 600.00\nTotal 600.00\nClosing balance 1,300.00',
  ],
  ['a card', 'SUMMIT CARD\nStatement date 06/22/2025\nNew balance 640.11\nMinimum payment due 35.00'],
])('finds no total in %s', (_, text) => {
  expect(parseReceipt(text, TODAY).total).toBeUndefined();
});

// It takes two different signs to make a statement, and these lines have one at most. A beginning
// and an ending balance match the same pattern and count once, and "bank" is a sign only at the
// end of a line. The amounts below the total must not replace it either.
test.each([
  'Gift card beginning balance 50.00\nEnding balance 45.50',
  'EBT 4.50\nSNAP ending balance 81.20',
  'This charge will appear on your bank statement as CORNER*SHOP',
  'Available balance on your card 45.50',
])('what a receipt says beside its total makes no statement of it: %s', (text) => {
  expect(parseReceipt(`CORNER SHOP\nTea 4.50\nTotal 4.50\n${text}`, TODAY).total).toBe(450);
});

// Without a hint of another country, the month is taken to come first, unless that gives no valid
// day, as in 14/06/2025. "RM" turns the order round, so 06/05 is the 6th of May. For 07/02/2026
// both orders lie ahead of today, which leaves no date.
test.each([
  ['06/14/25', '2025-06-14'],
  ['14/06/2025', '2025-06-14'],
  ['14.06.2025', '2025-06-14'],
  ['Sat 14 June 2025', '2025-06-14'],
  ['O6/l4/2025', '2025-06-14'],
  ['06/05/2025\nTotal RM4.50', '2025-05-06'],
  // Only the other order lies in the past.
  ['12/06/2025', '2025-06-12'],
  ['07/02/2026', undefined],
  ['Returns accepted until 06/30/2025', undefined],
  ['Valid until 06/30/2025\nDate 06/14/2025', '2025-06-14'],
])('%s is %s', (line, date) => {
  expect(parseReceipt(`Corner Shop\n${line}`, TODAY).date).toBe(date);
});
