import type { Figures } from '../figures.ts';
import { toCard, type MakeCard } from './card.ts';
import { intro } from './intro.ts';
import { netWorth } from './netWorth.ts';
import { outro } from './outro.ts';
import { recurring } from './recurring.ts';

const read = (make: MakeCard, figures: object) => {
  const { headline, message, messageMarkdown } = toCard('intro', '', make(figures as Figures));
  return { text: `${headline} ${message}`, messageMarkdown };
};

const totals = (income: number, spending: number, count = 5) => ({
  income,
  spending,
  count,
  savings: income - spending,
});
const rent = { category: { name: 'Rent' }, amount: 900 };

test.each([
  [totals(1000, 400), [], 'You kept $600.00 last week. $1,000.00 came in and $400.00 went out.'],
  [
    totals(0.42, 1200.5),
    [rent],
    'You spent $1,200.50 last week. $0.42 came in and $1,200.50 went out. Rent alone took',
  ],
  [totals(1000, 1200.5), [rent], 'Rent alone took $900.00. You spent $900.50 more than the week before.'],
  [totals(0, 300), [], 'You spent $300.00 last week. You spent just as much the week before.'],
  [totals(1000, -50), [], '$1,000.00 came in and refunds brought $50.00 more than you spent.'],
  [totals(0, -50), [], 'You kept $50.00 last week. Refunds brought $50.00 more than you spent.'],
  [totals(0, 0, 0), [], 'Last week was quiet.'],
])('the overview of %j', (week, spending, words) => {
  const before = totals(0, 300);
  expect(read(intro, { totals: week, before, spending, missing: [] }).text).toContain(words);
});

test.each([
  [4000, 800, 0, 'You have what this week needs.', '$3,200.00 of it is left.'],
  [500, 800, 0, 'This week may get tight.', '$300.00 less than this week’s bills need.'],
  [500, 800, 400, 'This week may get tight.', 'The $400.00 that should come in makes up for it'],
  [500, 0, 0, 'Another week reviewed—nice work!', 'Your cash accounts held $500.00'],
  [undefined, 800, 0, 'Another week reviewed—nice work!', ''],
])('cash of %s against bills of %s and income of %s', (cash, bills, income, headline, words) => {
  const sums = { expense: { total: -bills }, creditCard: { total: 0 }, income: { total: income } };
  const { text } = read(outro, { cash, due: { sums } });
  expect(text).toContain(headline);
  expect(text).toContain(words);
});

test.each([
  [0, true, 'Nothing is due this week. No bill or subscription falls between Sunday and Saturday.'],
  [80, true, 'In all, $80.00 is due this week. It goes to Gym on Tuesday.'],
  [80, false, 'In all, $80.00 is due this week. It goes to Gym on Tuesday. You haven’t reviewed all of this yet.'],
])('bills of %s, approved: %s', (bills, isApproved, words) => {
  const stream = { name: 'Gym', reviewStatus: isApproved ? 'approved' : 'pending' };
  const items = bills > 0 ? [{ stream, date: '2026-12-29', cents: -bills * 100 }] : [];
  const sum = { total: 0, count: 0, pendingAmountCount: 0 };
  const sums = { expense: { ...sum, total: -bills, count: items.length }, creditCard: sum, income: sum };
  expect(read(recurring, { due: { items, sums } }).text).toBe(words);
});

test('a debt that shrank is good news, and names are no Markdown', () => {
  const days = [100, 350.5].map((balance, index) => ({ date: `2026-12-2${index}`, balance }));
  const moves = [
    { name: 'Card *Gold*', isAsset: false, change: 300 },
    { name: 'Savings', isAsset: true, change: -49.5 },
  ];
  expect(read(netWorth, { netWorth: days, moves })).toEqual({
    text: 'Your net worth grew by $250.50. It was $350.50 on Saturday night. You owe $300.00 less on Card *Gold*, while Savings is down by $49.50.',
    messageMarkdown:
      'It was **$350.50** on Saturday night. You owe **$300.00** less on Card \\*Gold\\*, while Savings is down by **$49.50**.',
  });
});
