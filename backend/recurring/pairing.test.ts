/*
 * Plays payment histories through the pairing of a bill's due days with payments, and checks which
 * days stay missed. The first two tests go through followPayments, which also tells which days
 * were paid and later came undone. The last calls pairPayments directly, to compare one account
 * with two that tell the same.
 */
import { shiftDay } from '../frame/dates.ts';
import { createRandom } from '../frame/random.ts';
import { followPayments } from '../testing/followPayments.ts';
import { pairPayments } from './pairing.ts';

/** Payments on this day of each month, from January on; none where there is no amount. */
const monthly = (day: string, ...amounts: (number | null)[]) =>
  amounts.flatMap((amount, index) => (amount === null ? [] : `${String(index + 1).padStart(2, '0')}-${day} ${amount}`));

const times = (count: number, amount: number) => Array<number>(count).fill(amount);

/**
 * Paid every two weeks from 2 January, between 500 and 1300, while the bill is entered at 950. The
 * rhythm is steady and the sum isn't.
 */
const WAGES = [
  ...['01-02 980', '01-16 620', '01-30 1300', '02-13 510', '02-27 890', '03-13 1150', '03-27 500', '04-10 1210'],
  ...['04-24 700', '05-08 1040', '05-22 560', '06-05 930'],
];

/**
 * Between -8 and -150 on scattered days, none of them a 10th. Some come near one, like the -95 of
 * 07-08, and mustn't pay a bill of -15 that has ended.
 */
const PURCHASES = [
  ...['01-04 -31', '01-22 -80', '02-03 -8', '02-19 -45', '03-16 -120', '03-28 -23', '04-02 -64', '04-20 -9'],
  ...['05-13 -37', '05-25 -150', '06-06 -52', '06-21 -28', '07-08 -95', '07-29 -42', '08-17 -70', '09-05 -33'],
];

/**
 * Takes the first three parameter types from followPayments itself, so the table stops compiling
 * if they change.
 */
type Bill = Parameters<typeof followPayments> extends [infer F, infer D, infer C, ...unknown[]] ? [F, D, C] : never;

/** Kinds of merchants, each with a bill that was typed, all that it is paid, and the days on which that isn't the bill. */
test.each<[merchant: string, bill: Bill, payments: string[], missed?: string[]]>([
  ['power by season', ['monthly', '01-10', -64], monthly('11', -120, -98, -70, -62, -66, -88, -139, -145, -80, -60)],
  ['gas by season', ['monthly', '01-10', -90], monthly('10', -210, -190, -150, -90, -50, -35, -30, -32, -55, -110)],
  ['power and a single fee', ['monthly', '03-10', -64], [...monthly('10', -62, -66, -64, -88, -139), '01-24 -25']],
  [
    'power, and water that nobody entered',
    ['monthly', '01-10', -80],
    [...monthly('10', -78, -85, -110, -150, -190, -180, -120, -90), '02-20 -60', '05-20 -66', '08-20 -58'],
  ],
  ['wages by the hour', ['biweekly', '01-02', 950], WAGES],
  ['wages by the hour and a reimbursement', ['biweekly', '01-16', 950], [...WAGES, '01-07 85']],
  [
    'a price that rises, and a film',
    ['monthly', '01-07', -10],
    [...monthly('07', -10, -10, -13, -13, -13), '02-20 -5'],
  ],
  ['a price that doubles', ['monthly', '01-07', -30], monthly('07', -30, -30, -62, -62, -62, -62)],
  ['a subscription among purchases', ['monthly', '01-10', -15], [...monthly('10', ...times(9, -15)), ...PURCHASES]],
  [
    'one that rises among them',
    ['monthly', '01-10', -15],
    [...monthly('10', ...times(4, -15), ...times(5, -18)), ...PURCHASES],
  ],
  [
    'one that ends among them',
    ['monthly', '01-10', -15],
    [...monthly('10', ...times(5, -15)), ...PURCHASES],
    ['06-10', '07-10', '08-10'],
  ],
  [
    'one that is left out, though something large is bought on its day',
    ['monthly', '01-10', -15],
    [...monthly('10', -15, -15, -15, -220, ...times(5, -15)), ...PURCHASES],
    ['04-10'],
  ],
  [
    'rent by two people, once by one of them alone',
    ['monthly', '01-01', -1650],
    [...monthly('01', -1650, -1650, -1650, null, -1650), ...monthly('02', ...times(5, -1450))],
    ['04-01'],
  ],
  [
    'a second line',
    ['monthly', '01-07', -50],
    [...monthly('07', ...times(5, -50)), ...monthly('21', ...times(5, -50))],
  ],
  ['a bill paid late', ['monthly', '01-07', -50], [...monthly('07', -50, -50, null, -50, -50), '03-25 -50']],
  ['a bill paid early', ['monthly', '01-20', -50], [...monthly('20', -50, -50, null, -50, -50), '03-09 -50']],
  ['a bill paid twice', ['monthly', '01-07', -50], [...monthly('07', ...times(5, -50)), '03-09 -50']],
  ['a bill paid in two parts', ['monthly', '01-07', -900], [...monthly('07', -900, -900, -550, -900), '03-19 -350']],
  ['a bill not paid', ['monthly', '01-07', -50], monthly('07', -50, -50, null, -50, -50), ['03-07']],
])('a merchant with %s', (_, [frequency, baseDate, cents], payments, missed = []) => {
  const typed = { isAmountTyped: true, isDayTyped: true };
  // The lists are joined by kind, so they have to be sorted first. Month and day have two digits
  // each, so sorting the text also sorts by date.
  const { undone, ...told } = followPayments(frequency, baseDate, cents, payments.sort().join(', '), typed);
  // Even where a day ends up missed, none may have been paid at first and lost its payment later.
  expect({ undone, missed: told.missed }).toEqual({ undone: [], missed });
});

test('whatever a merchant is paid for, no later payment leaves a day open that was paid', () => {
  const random = createRandom('merchants');
  // Sixty random histories of forty payments. Three of the four amounts to pick from are the
  // bill's own 50, so several payments often compete for one due day.
  for (let count = 0; count < 60; count++) {
    const payments = Array.from({ length: 40 }, () => {
      const day = shiftDay('2026-01-01', { days: random.int(0, 364) }).slice(5);
      return `${day} -${random.pick([50, 50, 50, random.int(5, 200)])}`;
    });
    const frequency = random.pick(['weekly', 'biweekly', 'monthly', 'quarterly'] as const);
    const { undone } = followPayments(frequency, '01-10', -50, payments.sort().join(', '));
    // The payments stand on both sides, so that a failure prints the history that led to it.
    expect([payments, undone]).toEqual([payments, []]);
  }
});

test.each([
  ['power', [-120, -98, -70, -62, -66, -88, -139, -145, -80, -60]],
  ['gas', [-184, -169, -114, -71, -49, -39, -47, -106, -150, -170]],
  ['wages by the hour', [980, 620, 1300, 510, 890, 1150, 500, 1210, 700, 1040]],
])('each day is paid by the same sum, though the account that tells of %s is there twice', (_, amounts) => {
  const schedule = { frequency: 'monthly', baseDate: '2026-01-10', dayOfTheMonth: null } as const;
  // The first sum serves as the bill's amount, and the others lie far from it: for power, -120
  // against payments down to -60.
  const stream = { ...schedule, cents: amounts[0]!, isApproximate: true, earlierTerms: [] };
  const pay = (accountIds: string[]) => {
    // Each month has one payment per account, with the same day and sum but an id of its own. Two
    // accounts thus offer two equal candidates for a due day.
    const payments = amounts.flatMap((cents, index) =>
      accountIds.map((accountId) => ({
        id: `${accountId} ${index}`,
        accountId,
        date: shiftDay('2026-01-11', { months: index }),
        cents,
      })),
    );
    // The account is left out, since it doesn't matter which of two equal payments is taken.
    return pairPayments(stream, payments).map(({ due, payment }) => `${due} ${payment.cents}`);
  };
  // Makes sure that each month is paid with one account. Otherwise two empty lists could pass as
  // equal below.
  expect(pay(['own'])).toHaveLength(amounts.length);
  expect(pay(['own', "partner's"])).toEqual(pay(['own']));
});
