import type { AccountSum } from './accountSums.ts';
import { findKnownTime, findUnknown, isKnownIn } from './rule.ts';

const YEARS = [
  { startDate: '2026-01-01', endDate: '2026-12-31' },
  { startDate: '2025-01-01', endDate: '2025-12-31' },
];
const OLD = '2024-03-01';
const TODAY = '2027-01-05';

const sumOf = (
  name: string,
  month: string,
  cents: number,
  known: { from?: string; until?: string } = {},
): AccountSum => ({
  ...{ accountId: name, name, month: `${month}-01`, cents },
  ...{ from: OLD, until: TODAY, ...known },
});

test.each([
  // An account beside one with 1000, the time for which it is known, what came from it, and whether it keeps two years apart
  ['a partner’s account', { from: '2026-07-20' }, 300, true],
  ['a wallet', { from: '2026-07-20' }, 50, false],
  ['one that is known since January 15', { from: '2025-01-15' }, 300, false],
  ['one whose file ends in November', { until: '2026-11-30' }, 300, true],
  ['one whose file ends at Christmas', { until: '2026-12-24' }, 300, false],
])('%s and two years', (_, known, cents, isMissed) => {
  const sums = [
    sumOf('Joint', '2025-05', 500),
    sumOf('Joint', '2026-05', 500),
    sumOf('Other', '2026-10', cents, known),
  ];
  expect(findUnknown(sums, YEARS).map(({ name }) => name)).toEqual(isMissed ? ['Other'] : []);
});

test('the longer a time, the more days at either end may be without a transaction', () => {
  const known = { from: '2026-06-06', until: TODAY };
  const isKnown = (startDate: string, endDate: string) => isKnownIn(known, { startDate, endDate });
  expect([isKnown('2026-06-01', '2026-06-30'), isKnown('2026-06-01', '2026-06-07')]).toEqual([true, false]);
  expect(isKnown('2026-06-05', '2026-06-11')).toBe(true);
});

const MONTHS = ['2026-07', '2026-08', '2026-09'];
const LATE = { from: '2026-07-20' };

test.each([
  [
    'begins with a large account',
    [sumOf('Other', '2026-07', 20, LATE), sumOf('Other', '2026-08', 60, LATE)],
    LATE.from,
    TODAY,
  ],
  ['passes over a small one', [sumOf('Wallet', '2026-08', 4, LATE)], OLD, TODAY],
  [
    'judges an account by the time since it began',
    [sumOf('Other', '2026-09', 10, { from: '2026-09-02' })],
    '2026-09-02',
    TODAY,
  ],
  ['ends with a file', [sumOf('Other', '2026-07', 50, { until: '2026-08-31' })], OLD, '2026-08-31'],
  // An old card was used up to June, and the purchases moved to a new one.
  [
    'passes over what had ended when the last one began',
    [
      ...['2026-06', '2026-07'].map((month) => sumOf('Old Card', month, 90, { until: '2026-07-10' })),
      ...MONTHS.map((month) => sumOf('New Card', month, 90, { from: '2026-07-12' })),
    ],
    '2026-07-12',
    TODAY,
  ],
])('an average %s', (_, others, from, until) => {
  const joint = MONTHS.map((month) => sumOf('Joint', month, 100));
  expect(findKnownTime([...joint, ...others])).toEqual({ from, until });
});
