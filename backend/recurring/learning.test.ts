/*
 * Plays short payment histories against a stream and checks which terms it expects next, then
 * times the pairing on a very long history. The table goes through `followPayments`, so a row's
 * outcome rests on pairing and learning together: a payment first has to complete a due date
 * before its day or amount can teach anything. The last test calls `pairPayments` directly and
 * looks at its speed alone, not at what it pairs.
 */
import { measureMs } from '../../common/rules/testing/measureMs.ts';
import { shiftDay } from '../frame/dates.ts';
import { followPayments } from '../testing/followPayments.ts';
import { pairPayments } from './pairing.ts';

// In `args`, a payment without an amount comes to the stream's own, and `~` in `next` marks an
// estimate. A day moves only if the last two payments agree on it: paid on 03-01 and 04-01 instead
// of the 7th, the stream goes on with 05-01. An amount becomes an estimate once three payments in
// a row miss the fixed one, as -120, -150 and -130 do for -100.
test.each<
  [what: string, args: Parameters<typeof followPayments>, expected: Partial<ReturnType<typeof followPayments>>]
>([
  [
    'a raise counts after two payments',
    ['biweekly', '01-02', 2640, '01-02, 01-16, 01-30 2910, 02-13 2910'],
    { next: ['02-27 2910', '03-13 2910'] },
  ],
  [
    'a single odd payment teaches nothing',
    ['monthly', '01-05', -50, '01-05, 02-05 -70'],
    { next: ['03-05 -50', '04-05 -50'] },
  ],
  [
    'a typed amount stays',
    ['monthly', '01-05', -50, '01-05, 02-05 -70, 03-05 -70', { isAmountTyped: true }],
    { next: ['04-05 -50', '05-05 -50'] },
  ],
  [
    'an estimate follows the latest payments',
    ['monthly', '01-05', -100, '01-05 -120, 02-05 -140, 03-05 -160', { isApproximate: true }],
    { next: ['04-05 ~-140', '05-05 ~-140'] },
  ],
  [
    'what varies from now on is estimated',
    ['monthly', '01-05', -100, '01-05, 02-05 -120, 03-05 -150, 04-05 -130'],
    { next: ['05-05 ~-125', '06-05 ~-125'] },
  ],
  [
    'from the 7th to the 1st',
    ['monthly', '01-07', -50, '01-07, 02-07, 03-01, 04-01'],
    { next: ['05-01 -50', '06-01 -50'] },
  ],
  [
    'from the 1st to the 20th',
    ['monthly', '01-01', -50, '01-01, 02-01, 03-20, 04-20'],
    { next: ['05-20 -50', '06-20 -50'] },
  ],
  [
    'from the 25th to the 3rd',
    ['monthly', '01-25', -50, '01-25, 02-25, 04-03, 05-03'],
    { next: ['06-03 -50', '07-03 -50'] },
  ],
  [
    'from the 3rd to the 25th before',
    ['monthly', '01-03', -50, '01-03, 02-03, 02-25, 03-25'],
    { next: ['04-25 -50', '05-25 -50'] },
  ],
  ['another weekday', ['biweekly', '01-02', 9, '01-02, 01-16, 01-29, 02-12'], { next: ['02-26 9', '03-12 9'] }],
  ['half a period later', ['biweekly', '01-02', 9, '01-02, 01-16, 02-06, 02-20'], { next: ['03-06 9', '03-20 9'] }],
  [
    'a typed day stays, and is paid all the same',
    ['monthly', '01-07', -50, '01-07, 02-01, 03-01, 04-01', { isDayTyped: true }],
    { next: ['05-07 -50', '06-07 -50'] },
  ],
  [
    'a new day and a new amount',
    ['monthly', '01-07', -50, '01-07, 02-01 -60, 03-01 -60'],
    { next: ['04-01 -60', '05-01 -60'] },
  ],
  // 1 February and 1 March are Sundays.
  ['a weekend moves no day', ['monthly', '01-01', -50, '01-01, 02-02, 03-02'], { next: ['04-01 -50', '05-01 -50'] }],
  ['once late', ['monthly', '01-07', -50, '01-07, 02-24, 03-07'], { next: ['04-07 -50', '05-07 -50'] }],
  // The second of two lines is none of its payments, wherever it lies.
  [
    'two bills alike',
    ['monthly', '01-07', -50, '01-07, 01-28, 02-07, 02-28, 03-07, 03-28'],
    { unused: ['01-28', '02-28', '03-28'], next: ['04-07 -50', '05-07 -50'] },
  ],
  [
    'a payment taken twice',
    ['monthly', '01-07', -50, '01-07, 02-07, 02-08'],
    { unused: ['02-08'], next: ['03-07 -50', '04-07 -50'] },
  ],
  [
    'something small from the same merchant, just after the day that moved',
    ['monthly', '01-07', -50, '01-07, 02-01, 02-09 -5'],
    { unused: ['02-09'], next: ['03-07 -50', '04-07 -50'] },
  ],
  [
    'left out',
    ['monthly', '01-07', -50, '01-07, 03-07, 04-07'],
    { missed: ['02-07'], next: ['05-07 -50', '06-07 -50'] },
  ],
])('%s', (_, args, expected) => {
  // A row that doesn't name `undone`, `missed` or `unused` claims that the list is empty, so a
  // stray payment or a skipped due date fails it too. The row is spread last to override these
  // defaults.
  expect(followPayments(...args)).toEqual({ undone: [], missed: [], unused: [], ...expected });
});

test('a merchant who is paid hundreds of times a day is gone through quickly', () => {
  // The amounts run from -99,997 up to -50,001, less than twice the expected -50,000, so size
  // alone rules out none as about the same. At 200 a day, they fill 250 days.
  const stream = {
    frequency: 'monthly' as const,
    baseDate: '2026-01-15',
    dayOfTheMonth: 15,
    cents: -50_000,
    isApproximate: true,
  };
  // Each is nearer to the amount than the last one, but not than the first.
  const payments = Array.from({ length: 50_000 }, (_, index) => ({
    id: `${index}`,
    date: shiftDay('2026-02-01', { days: Math.floor(index / 200) }),
    cents: index < 3 ? -50_001 : index - 100_000,
  }));
  // The payments are built beforehand, so that only the pairing is timed. Comparing each payment
  // with all the others would take 2.5 billion steps.
  expect(measureMs(() => pairPayments({ ...stream, earlierTerms: [] }, payments))).toBeLessThan(1500);
});
