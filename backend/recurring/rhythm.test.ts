import { shiftDay } from '../frame/dates.ts';
import { FREQUENCIES, listOccurrences } from './occurrences.ts';
import { findRhythms } from './contracts.ts';
import { findRhythm } from './rhythm.ts';

const TODAY = '2026-03-18';

test.each(FREQUENCIES)('payments that come %s are recognised, with a late one and one that never came', (frequency) => {
  const schedule = { frequency, baseDate: frequency.startsWith('semimonthly') ? '2024-02-15' : '2024-02-10' };
  const days = listOccurrences(schedule, '2024-01-20', TODAY);
  const missing = days.length > 12 ? 5 : -1;
  const payments = days
    .map((date, index) => ({ date: index === 2 ? shiftDay(date, { days: 1 }) : date, cents: -4200 }))
    .filter((_, index) => index !== missing);
  expect(findRhythm(payments)).toEqual({ ...schedule, cents: -4200, isApproximate: false });
});

const monthly = (days: number[], cents: (index: number) => number) =>
  days.map((day, index) => ({
    date: `2025-${String(index + 7).padStart(2, '0')}-${String(day).padStart(2, '0')}`,
    cents: cents(index),
  }));

test.each([
  [
    'a bill that varies',
    monthly([8, 8, 8, 8, 8, 8], (index) => -[110, 150, 100, 140, 115, 135][index]! * 100),
    { cents: -125_00, isApproximate: true },
  ],
  [
    'a rent that rose with its last payment',
    monthly([1, 1, 1, 1, 1, 1], (index) => (index < 5 ? -1850_00 : -1925_00)),
    { cents: -1850_00, isApproximate: false },
  ],
  ['a month-end bill', monthly([31, 31, 30, 31, 30, 31], () => -50_00), { baseDate: '2025-07-31' }],
  ['purchases as the mood takes it', monthly([2, 25, 11, 29, 6, 17], () => -50_00), undefined],
  [
    'heating, from summer into winter',
    monthly([8, 8, 8, 8, 8, 8], (index) => -[22, 21, 30, 55, 110, 150][index]! * 100),
    { cents: -150_00, isApproximate: true },
  ],
  [
    'power, from winter into spring',
    monthly([8, 8, 8, 8, 8, 8], (index) => -[204, 231, 223, 190, 156, 114][index]! * 100),
    { cents: -114_00, isApproximate: true },
  ],
  [
    'wages by the hour, the last with a bonus',
    monthly([8, 8, 8, 8, 8, 8], (index) => [1980, 2040, 1990, 2010, 2030, 9000][index]! * 100),
    { cents: 2010_00, isApproximate: true },
  ],
  ['sums too different for one bill', monthly([8, 8, 8, 8, 8, 8], (index) => -10_00 * 3 ** index), undefined],
  ['two payments', monthly([8, 8], () => -50_00), undefined],
])('%s', (_, payments, expected) => {
  const rhythm = findRhythm(payments);
  if (expected) expect(rhythm).toMatchObject({ frequency: 'monthly', ...expected });
  else expect(rhythm).toBeUndefined();
});

/** Payments of six months, each of them "8 -45" on these days. */
const repeat = (...monthlyPayments: [day: number, amount: number][]) =>
  monthlyPayments.flatMap(([day, amount]) => monthly(Array<number>(6).fill(day), () => amount * 100));

test.each<[what: string, payments: ReturnType<typeof monthly>, expected: string[]]>([
  ['two rents on one day', repeat([1, -1925], [1, -1450]), ['01 -1925', '01 -1450']],
  ['two rents half a month apart', repeat([1, -1925], [15, -1450]), ['01 -1925', '15 -1450']],
  ['two phones at one price', repeat([8, -45], [10, -45]), ['08 -45', '10 -45']],
  [
    'two phones, of which one became dearer, and a case',
    [...repeat([8, -45]), ...monthly([22, 22, 22, 22, 22, 22], (index) => (index < 3 ? -60_00 : -65_00))].concat(
      monthly([12], () => -19_00),
    ),
    ['08 -45', '22 -65'],
  ],
  [
    'two new rents, of which one came early, before a weekend',
    [
      ...['2025-10-01', '2025-11-01', '2025-11-29'].map((date) => ({ date, cents: -1925_00 })),
      ...['2025-10-15', '2025-11-15', '2025-12-15'].map((date) => ({ date, cents: -1450_00 })),
    ],
    ['01 -1925', '15 -1450'],
  ],
  [
    'water and waste, which take turns',
    monthly([8, 8, 8, 8, 8, 8], (i) => (i % 2 ? -60_00 : -25_00)),
    ['08 -25', '08 -60'],
  ],
  [
    'seven policies, of which three came later',
    [
      ...repeat([1, -10], [5, -20], [9, -30], [13, -40]),
      ...repeat([17, -50], [21, -60], [25, -70]).filter(({ date }) => date > '2025-08'),
    ],
    ['01 -10', '05 -20', '09 -30', '13 -40', '17 -50', '21 -60', '25 -70'],
  ],
  [
    'shopping twice a month for about the same',
    [8, 22].flatMap((day) => monthly(Array<number>(6).fill(day), (i) => -[50, 56, 49, 55, 51, 57][i]! * day * 10)),
    [],
  ],
  ['a salary whose amounts take turns', repeat([1, 2000], [15, 1900]), ['01 1950']],
  ['a salary on the 5th and the 20th', repeat([5, 2000], [20, 2000]), ['05 2000', '20 2000']],
  [
    'purchases at the same few prices',
    monthly([2, 25, 11, 29, 6, 17], (index) => (index % 2 ? -4_50 : -6_00)).concat(
      monthly([14, 3, 30, 8, 21, 27], (index) => (index % 3 ? -4_50 : -6_00)),
    ),
    [],
  ],
])('a merchant with several bills: %s', (_, payments, expected) => {
  const ordered = payments.toSorted((one, other) => one.date.localeCompare(other.date));
  const found = findRhythms(ordered, '2025-12-31').map(({ baseDate, cents }) => `${baseDate.slice(8)} ${cents / 100}`);
  expect(found.sort()).toEqual(expected.sort());
});

test('what ended long ago is no longer regular', () => {
  const payments = monthly([8, 8, 8, 8, 8, 8], () => -50_00);
  expect(findRhythms(payments, '2026-03-18')).toEqual([]);
});
