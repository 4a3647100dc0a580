import { measureMs } from '../../common/rules/testing/measureMs.ts';
import { FORECAST_LIMIT_YEARS, isPaidOff, PLANNED, simulate, type Debt, type Strategy } from './simulation.ts';

const debt = (cents: number, paymentCents: number, rate = 0): Debt => ({ cents, paymentCents, rate });

test.each<[string, Debt[], Partial<Strategy>, number[][]]>([
  ['the last payment is what is left', [debt(100, 40)], {}, [[40, 40, 20]]],
  ['a twelfth of the rate comes first', [debt(100_000, 50_000, 12)], {}, [[50_000, 50_000, 1_525]]],
  ['planned payments stay with their debts', [debt(50, 50), debt(100, 25)], {}, [[50], [25, 25, 25, 25]]],
  // With a method, what a paid-off debt leaves helps the others, from the same month on.
  [
    'the highest rate first',
    [debt(50, 20), debt(100, 20, 0.001)],
    { method: 'avalanche', monthlyCents: 10 },
    [
      [20, 20, 10],
      [30, 30, 40],
    ],
  ],
  [
    'the smallest balance first',
    [debt(50, 20), debt(100, 20, 0.001)],
    { method: 'snowball', monthlyCents: 10 },
    [
      [30, 20],
      [20, 30, 50],
    ],
  ],
  ['the one-time payment counts once', [debt(100, 20)], { method: 'snowball', oneTimeCents: 30 }, [[50, 20, 20, 10]]],
  [
    'what went out this month isn’t paid again, but more can be',
    [{ ...debt(100, 40, 12), isPaid: true }, debt(90, 30)],
    { method: 'avalanche', monthlyCents: 10 },
    [
      [10, 50, 41],
      [30, 30, 30],
    ],
  ],
  ['nothing owed, nothing left to others', [debt(0, 500), debt(40, 20)], { method: 'avalanche' }, [[], [20, 20]]],
])('%s', (_, debts, strategy, payments) => {
  const courses = simulate(debts, { ...PLANNED, ...strategy });
  expect(courses.map((course) => course.payments)).toEqual(payments);
  expect(courses.every(isPaidOff)).toBe(true);
});

test.each([
  // years, rate, the exact payment of $400,000, rounded
  [30, 6.5, 252_827],
  [30, 3.125, 171_350],
  [30, 0, 111_111],
  [15, 6, 337_543],
])('a loan of %d years at %d%% ends with them', (years, rate, paymentCents) => {
  const [course] = simulate([debt(40_000_000, paymentCents, rate)], PLANNED);
  expect(course && isPaidOff(course)).toBe(true);
  expect(course?.payments).toHaveLength(12 * years);
});

test('a payment that only covers the interest never pays off the debt', () => {
  const [course] = simulate([debt(100_000, 2500, 30)], PLANNED);
  expect(course?.balances.at(-1)).toBe(100_000);
});

test('a debt that never falls ends at the limit, and the others still get paid off', () => {
  const [endless, other] = simulate([debt(100_000, 100, 20), debt(100, 50)], PLANNED);
  expect(endless?.payments).toHaveLength(12 * FORECAST_LIMIT_YEARS);
  expect([endless, other].map((course) => course && isPaidOff(course))).toEqual([false, true]);
});

test('ten debts over thirty years take 30 ms', () => {
  const debts = Array.from({ length: 10 }, (_, index) => debt(40_000_000 + index, 200_000, 4 + index / 10));
  const strategy: Strategy = { method: 'avalanche', monthlyCents: 10_000, oneTimeCents: 0 };
  const times = Array.from({ length: 5 }, () => measureMs(() => simulate(debts, strategy)));
  // The first ones are compiled on the way.
  expect(Math.min(...times)).toBeLessThan(30);
});
