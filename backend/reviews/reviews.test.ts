import { print, type DocumentNode } from 'graphql';
import { addMonths, endOfMonth, startOfMonth } from '../frame/months.ts';
import type { InfoBlock, Review, TransactionsListBlock } from '../generated/resolvers.ts';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';
import { updateTransaction } from '../transactions/edits.ts';
import { splitTransaction } from '../transactions/splits.ts';

const server = setUpTestServer();

const { ReviewQueryDocument } = jest.requireActual<{ ReviewQueryDocument: DocumentNode }>(
  '../../common/generated/graphql.ts',
);

const toCents = (amount: string | number) => Math.round(Number(String(amount).replace(/[$,]/g, '')) * 100);

interface Answered {
  bars?: { rightLabel: string; link: unknown }[];
  slices?: { value: number; link: unknown }[];
  data?: { groups: number[]; links: unknown[] }[];
  children?: { content?: string; link: unknown }[];
  value?: string;
  link?: unknown;
}

/** Each amount that leads to a list of transactions, with that list. */
const listFigures = ({ pages }: Review) =>
  (pages ?? [])
    // Its figures lead to accounts.
    .filter(({ analyticsName }) => analyticsName !== 'net_worth')
    .flatMap(({ blocks }) => (blocks ?? []) as unknown as Answered[])
    .flatMap(({ bars = [], slices = [], data = [], children = [], value = '', link: ownLink }) => [
      ...(value.startsWith('$') ? [{ cents: toCents(value), link: ownLink }] : []),
      ...bars.map(({ rightLabel, link }) => ({ cents: toCents(rightLabel), link })),
      ...slices.map(({ value, link }) => ({ cents: toCents(value), link })),
      ...data.flatMap(({ groups, links }) =>
        groups.map((amount, index) => ({ cents: toCents(amount), link: links[index] })),
      ),
      ...children.flatMap(({ content, link }) =>
        link && content ? { cents: toCents(content.split('$')[1] ?? ''), link } : [],
      ),
    ]);

const SUMS = `query ($filters: TransactionFilterInput!, $day: Date!) {
  aggregates(filters: $filters) { summary { sum count } }
  aggregateSnapshots(filters: { startDate: $day, endDate: $day }) { balance }
}`;

interface Sums {
  aggregates: { summary: { sum: number; count: number } }[];
  aggregateSnapshots: { balance: number }[];
}

async function readReview(home: Pick<TestHousehold, 'graphql'>, startDate: string, endDate: string) {
  const { review } = await home.graphql<{ review: Review }>(print(ReviewQueryDocument), { startDate, endDate });
  const named = (name: string) => review.pages?.find(({ analyticsName }) => analyticsName === name);
  return { review, named };
}

describe('a review', () => {
  let home: TestHousehold;
  beforeAll(async () => {
    home = await server.createHousehold({ sample: true, transactions: 2500 });
  });

  const today = new Date().toISOString().slice(0, 10);
  const lastMonth = addMonths(startOfMonth(today), -1);
  const lastYear = Number(today.slice(0, 4)) - 1;

  test.each([
    [lastMonth, endOfMonth(lastMonth), 11],
    [lastMonth, lastMonth.replace(/01$/, '20'), 11],
    [`${lastYear}-01-01`, `${lastYear}-12-31`, 70],
  ])('of %s to %s tells what its lists, the reports and the accounts add up to', async (start, end, least) => {
    const { review, named } = await readReview(home, start, end);
    const figures = listFigures(review);
    expect(figures.length).toBeGreaterThanOrEqual(least);
    for (const { cents, link } of figures) {
      const { categories, startDate, endDate } = (link as { blocks: TransactionsListBlock[] }).blocks[0] ?? {};
      const { aggregates } = await home.graphql<Sums>(SUMS, { filters: { categories, startDate, endDate }, day: end });
      expect(Math.abs(toCents(aggregates[0]?.summary.sum ?? 0))).toBe(cents);
    }

    const sparkline = named('net_worth')?.blocks?.[0] as { values: number[] };
    const { aggregateSnapshots } = await home.graphql<Sums>(SUMS, { filters: {}, day: end });
    expect(sparkline.values.at(-1)).toBe(aggregateSnapshots[0]?.balance);
  });

  test('names a sum beyond what a single amount can be, and refunds that outweigh the purchases', async () => {
    const ledger = await createLedger(server);
    await ledger.add('Castle Shop', -100, 'groceries', { date: '2026-02-03' });
    await ledger.add('Castle Shop', -100, 'groceries', { date: '2026-01-03' });
    for (const day of ['10', '11']) await ledger.add('Castle Shop', 9e9, 'groceries', { date: `2026-02-${day}` });
    const { review, named } = await readReview(ledger, '2026-02-01', '2026-02-28');
    expect(named('overview')).toMatchObject({
      header: { title: 'You kept $17,999,999,900.00.' },
      blocks: [{}, { value: '$17,999,999,900.00', label: 'came back' }, {}],
    });
    expect(JSON.stringify(review)).not.toMatch(/[1-9]\d\d+%/);
  });

  test('measures each share by what was spent, and names a large refund by itself', async () => {
    const ledger = await createLedger(server);
    const categories = [
      'groceries',
      'restaurants',
      'coffee_shops',
      'shopping',
      'fitness',
      'rent',
      'insurance',
      'medical',
    ] as const;
    for (const category of categories) await ledger.add('Castle Shop', -100, category, { date: '2026-02-03' });
    await ledger.add('Castle Bank', -200, 'mortgage', { date: '2026-02-03' });
    await ledger.add('Flights', 500, 'travel', { date: '2026-02-10' });
    const { named } = await readReview(ledger, '2026-02-01', '2026-02-28');
    expect(named('spending')).toMatchObject({
      header: { subtitle: 'It took 20% of the $1,000.00 that you spent. Refunds brought back $500.00.' },
      blocks: [{ slices: [{ value: 200 }, {}, {}, {}, {}, {}, { label: 'Everything else', value: 300 }] }],
    });
  });

  test('counts the rows of the list that its count opens: those of a split, and nothing hidden or moved', async () => {
    const ledger = await createLedger(server);
    const date = '2026-02-03';
    await ledger.add('Cafe', -5, 'restaurants', { date });
    await ledger.add('Savings', -50, 'transfer', { date });
    const hidden = await ledger.add('Gift', -20, 'shopping', { date });
    await updateTransaction(ledger.scope, { id: hidden, hideFromReports: true });
    const transactionId = await ledger.add('Castle Shop', -100, 'groceries', { date });
    await splitTransaction(ledger.scope, { transactionId, splitData: [{ amount: -60 }, { amount: -40 }] });

    const { named } = await readReview(ledger, '2026-02-01', '2026-02-28');
    const shared = named('share')?.blocks?.[0] as { children: InfoBlock[] };
    for (const blocks of [named('overview')?.blocks as InfoBlock[], shared.children]) {
      const { value, link } = blocks.find(({ label }) => label === 'transactions') ?? {};
      const { categories, startDate, endDate } = (link?.blocks?.[0] ?? {}) as TransactionsListBlock;
      const rows = await ledger.list({ categories, startDate, endDate });
      expect([value, rows.map(({ amount }) => amount).sort()]).toEqual(['3', [-40, -5, -60]]);
    }
  });

  test('compares with the month before only if the transactions reach back over all of it', async () => {
    const ledger = await createLedger(server);
    const listBars = async () => {
      const { named } = await readReview(ledger, '2026-02-01', '2026-02-28');
      return (named('cash_flow')?.blocks?.[0] as Answered | undefined)?.bars;
    };
    for (const day of ['2026-01-27', '2026-02-03']) await ledger.add('Castle Shop', -100, 'groceries', { date: day });
    expect(await listBars()).toHaveLength(2);
    await ledger.add('Castle Shop', -100, 'groceries', { date: '2025-11-20' });
    expect(await listBars()).toHaveLength(4);
  });

  test('of a time without transactions says so, and shows nothing that it would have to make up', async () => {
    const { review, named } = await readReview(home, '2010-02-01', '2010-02-28');
    expect(review.pages).toHaveLength(1);
    expect(named('overview')).toMatchObject({ header: { title: 'Nothing is known of February yet.' }, blocks: [] });
  });

  test.each([
    ['2026-12-01', '2026-11-30', "can't end before it begins"],
    ['2025-01-01', '2026-01-02', 'spans a year at most'],
  ])('from %s to %s is refused', async (startDate, endDate, message) => {
    const { errors } = await home.send(print(ReviewQueryDocument), { startDate, endDate });
    expect(errors?.[0]?.message).toContain(message);
  });
});

describe('check-ins', () => {
  const LIST = `query ($type: String) {
    reviewCheckinsByMonth(reviewType: $type) {
      reviewStartDate
      inProgressCheckin { id lastPageIndexViewed }
      completedCheckins { id completedAt }
    }
  }`;
  interface Month {
    reviewStartDate: string;
    inProgressCheckin: { id: string; lastPageIndexViewed: number } | null;
    completedCheckins: { id: string; completedAt: string }[];
  }
  type Member = Pick<TestHousehold, 'graphql'>;
  const list = async (member: Member, type?: string) =>
    (await member.graphql<{ reviewCheckinsByMonth: Month[] }>(LIST, { type })).reviewCheckinsByMonth;

  async function begin({ graphql }: Member, reviewStartDate: string, reviewType?: string) {
    const { createReviewCheckin } = await graphql<{ createReviewCheckin: { checkin: { id: string } } }>(
      'Mobile_CreateReviewCheckinMutation',
      { input: { reviewStartDate, reviewType } },
    );
    return createReviewCheckin.checkin.id;
  }
  const update = async ({ graphql }: Member, input: object) =>
    (
      await graphql<{ updateReviewCheckin: { errors: { message: string } | null } }>(
        'Mobile_UpdateReviewCheckinMutation',
        { input },
      )
    ).updateReviewCheckin.errors;

  test('keep the page, then the end, of each pass, and a yearly one stands apart', async () => {
    const home = await server.createHousehold();
    const first = await begin(home, '2026-01-01');
    await begin(home, '2026-01-01', 'yearly');
    await update(home, { id: first, lastPageIndexViewed: 3 });
    expect(await list(home)).toEqual([
      {
        reviewStartDate: '2026-01-01',
        inProgressCheckin: { id: first, lastPageIndexViewed: 3 },
        completedCheckins: [],
      },
    ]);
    // Begun again on another device.
    expect(await begin(home, '2026-01-01')).toBe(first);
    expect((await list(home))[0]?.inProgressCheckin?.lastPageIndexViewed).toBe(3);

    home.setClock('2026-02-02T10:00:00Z');
    await update(home, { id: first, completed: true });
    const second = await begin(home, '2026-01-01');
    home.setClock('2026-02-05T10:00:00Z');
    await update(home, { id: second, completed: true });
    await update(home, { id: first, completed: true });

    const [month] = await list(home);
    expect(month).toEqual({
      reviewStartDate: '2026-01-01',
      inProgressCheckin: null,
      completedCheckins: [
        { id: first, completedAt: expect.stringContaining('2026-02-02') as string },
        { id: second, completedAt: expect.stringContaining('2026-02-05') as string },
      ],
    });
    expect(await list(home, 'yearly')).toMatchObject([{ reviewStartDate: '2026-01-01', completedCheckins: [] }]);
  });

  test('are each member’s own, and go with the member', async () => {
    const home = await server.createHousehold();
    const partner = await joinHousehold(server, home, 'robin@reviews.example.com');
    const id = await begin(partner, '2026-03-01');
    expect(await list(home)).toEqual([]);
    expect(await update(home, { id, completed: true })).toMatchObject({ message: 'This review could not be found.' });
    expect(await list(partner)).toMatchObject([{ inProgressCheckin: { id }, completedCheckins: [] }]);

    await home.scope.db.deleteFrom('user').where('id', '=', partner.id).execute();
    expect(await home.scope.db.selectFrom('reviewCheckin').selectAll().execute()).toEqual([]);
  });

  test.each([{ reviewStartDate: '2026-03-02' }, { reviewStartDate: '2026-03-01', reviewType: 'yearly' }, {}])(
    'don’t begin with %j',
    async (input) => {
      const home = await server.createHousehold();
      await home.send('Mobile_CreateReviewCheckinMutation', { input });
      expect([...(await list(home)), ...(await list(home, 'yearly'))]).toEqual([]);
    },
  );
});

test('the answer to the yearly offer holds for that January alone', async () => {
  const home = await server.createHousehold();
  const isDismissed = async () => {
    const { userProfile } = await home.graphql<{ userProfile: { dismissedYearlyReviewAt: string | null } }>(
      'GetYearlyReviewStatus',
    );
    return userProfile.dismissedYearlyReviewAt !== null;
  };
  home.setClock('2027-01-04T12:00:00Z');
  await home.graphql('Common_SetHasDismissedYearlyReview');
  expect(await isDismissed()).toBe(true);
  home.setClock('2028-01-02T12:00:00Z');
  expect(await isDismissed()).toBe(false);
});

test('the sample has reviewed every month but the last', async () => {
  const home = await server.createHousehold({ sample: true, transactions: 300 });
  const { reviewCheckinsByMonth, me } = await home.graphql<{
    reviewCheckinsByMonth: { reviewStartDate: string }[];
    me: { createdAt: string };
  }>('Mobile_ReviewDashboardQuery');
  const thisMonth = home.scope.today().slice(0, 7);
  const lastReviewed = new Date(`${thisMonth}-01T00:00:00Z`);
  lastReviewed.setUTCMonth(lastReviewed.getUTCMonth() - 2);
  expect(reviewCheckinsByMonth.at(-1)?.reviewStartDate).toBe(lastReviewed.toISOString().slice(0, 10));
  expect(reviewCheckinsByMonth[0]?.reviewStartDate.slice(0, 7)).toBe(me.createdAt.slice(0, 7));
});
