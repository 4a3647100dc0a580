import { shiftDay } from '../frame/dates.ts';
import { FREQUENCIES, listOccurrences } from './occurrences.ts';
import { findRhythm } from './rhythm.ts';

const TODAY = '2026-03-18';

test.each(FREQUENCIES)('payments that come %s are recognised, with a late one and one that never came', (frequency) => {
  const schedule = { frequency, baseDate: frequency.startsWith('semimonthly') ? '2024-02-15' : '2024-02-10' };
  const days = listOccurrences(schedule, '2024-01-20', TODAY);
  const missing = days.length > 12 ? 5 : -1;
  const payments = days
    .map((date, index) => ({ date: index === 2 ? shiftDay(date, { days: 1 }) : date, cents: -4200 }))
    .filter((_, index) => index !== missing);
  expect(findRhythm(payments, TODAY)).toEqual({ ...schedule, cents: -4200, isApproximate: false });
});

const monthly = (days: number[], cents: (index: number) => number) =>
  days.map((day, index) => ({
    date: `2025-${String(index + 7).padStart(2, '0')}-${String(day).padStart(2, '0')}`,
    cents: cents(index),
  }));

test.each([
  [
    'a bill that varies',
    monthly([8, 8, 8, 8, 8, 8], (index) => -100_00 - index * 10_00),
    { cents: -125_00, isApproximate: true },
  ],
  ['a month-end bill', monthly([31, 31, 30, 31, 30, 31], () => -50_00), { baseDate: '2025-07-31' }],
  ['purchases as the mood takes it', monthly([2, 25, 11, 29, 6, 17], () => -50_00), undefined],
  ['sums too different for one bill', monthly([8, 8, 8, 8, 8, 8], (index) => -10_00 * 3 ** index), undefined],
  ['two payments', monthly([8, 8], () => -50_00), undefined],
])('%s', (_, payments, expected) => {
  const rhythm = findRhythm(payments, '2026-01-10');
  if (expected) expect(rhythm).toMatchObject({ frequency: 'monthly', ...expected });
  else expect(rhythm).toBeUndefined();
});

test('what ended long ago is no longer regular', () => {
  const payments = monthly([8, 8, 8, 8, 8, 8], () => -50_00);
  expect(findRhythm(payments, '2026-03-18')).toBeUndefined();
});
