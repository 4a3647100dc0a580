/*
 * Checks how goal events become a timeline, an event list and monthly contributions. The timeline
 * tests go from period ends and grouping through history and projection to the joined result of
 * getTimeline. Events come from one factory whose counter restarts before each test, and the
 * timeline functions get their current day as an argument, so results don't depend on the clock.
 */
import { GoalEventType } from '@common/generated/graphql';
import { getContributionMonths } from './eventMonths';
import { aggregateAdjustmentEvents, getGoalEventLabel, makeEventGroups } from './events';
import { getHistory, getPeriodEnd, getTimeline, getTimelineGrouping } from './timeline';
import { getProjection } from './timelineProjection';

const { CONTRIBUTION, WITHDRAWAL, SPENDING, MIGRATION, REBALANCE, PRICE_CHANGE, TRANSACTION_ADJUSTMENT } =
  GoalEventType;

let count = 0;
/**
 * Each later call gives a later createdAt within the same minute, so events of one day have a
 * known order. The remainder keeps the seconds below 60.
 */
const event = (type: GoalEventType, amount: number, date = '2026-03-10', accountId = 'savings') => {
  count += 1;
  const createdAt = `${date}T10:00:${String(count % 60).padStart(2, '0')}Z`;
  return { id: `${type}-${count}`, type, amount, date, createdAt, includeInBudget: true, account: { id: accountId } };
};
beforeEach(() => (count = 0));
afterEach(() => jest.useRealTimers());

const today = '2026-03-15';

describe('the timeline', () => {
  test.each([
    ['day', '2026-03-10', '2026-03-10'],
    ['month', '2028-02-01', '2028-02-29'],
    ['bimonthly', '2026-03-31', '2026-04-30'],
    ['biannual', '2026-07-01', '2026-12-31'],
    ['annual', '2026-01-01', '2026-12-31'],
  ] as const)('the period "%s" of %s ends on %s', (grouping, date, end) => {
    // The end of a period must map to itself. For two-month periods, March is month 3, which
    // rounds up to 4 and so ends on 30 April.
    expect(getPeriodEnd(date, grouping)).toBe(end);
    expect(getPeriodEnd(end, grouping)).toBe(end);
  });

  // The span runs from the first event to the later of today and the forecast. Without a forecast
  // it is 54 days, under a quarter of a year; the others come to just under 2, 5, 15 and 35 years.
  test.each([
    ['day', '2026-01-20', null],
    ['month', '2026-01-20', '2027-12-31'],
    ['bimonthly', '2026-01-20', '2030-12-31'],
    ['biannual', '2026-01-20', '2040-12-31'],
    ['annual', '2026-01-20', '2060-12-31'],
  ])('is drawn by "%s" from %s to %s', (grouping, first, forecastedCompletionDate) => {
    expect(getTimelineGrouping({ forecastedCompletionDate }, [event(CONTRIBUTION, 1, first)], today)).toBe(grouping);
  });

  test.each([
    [false, 570, 20],
    [true, 550, 20],
  ])('spending takes from the savings of a sinking fund only (%s)', (isSinkingFund, totalSavings, totalSpending) => {
    // The moves add up to 500 + 100.1 - 30.1 = 570. The refund of 30 cuts the spending of 50 to
    // 20, which a sinking fund also loses from its savings: 550.
    const events = [
      event(MIGRATION, 500),
      event(CONTRIBUTION, 100.1),
      event(WITHDRAWAL, -30.1),
      event(SPENDING, -50),
      event(SPENDING, 30),
    ];
    // The period would end on 31 March, but a running period is dated today.
    expect(getHistory(events, { isSinkingFund, grouping: 'month', today })).toMatchObject([
      { date: today, totalSavings, totalSpending },
    ]);
  });

  // The current month has half of the general amount left and a negative amount for the account.
  // The expected balances show that the negative remainder takes nothing away.
  const plan = (amount: number, accountAmount?: number, growthRate?: number, id = 'savings') =>
    ['2026-03-01', '2026-04-01', '2026-05-01', '2026-06-01'].map((month, index) => ({
      month,
      remainingAmount: index === 0 ? amount / 2 : amount,
      accountBreakdown:
        accountAmount === undefined
          ? []
          : [{ account: { id, growthRate }, remainingAmount: index === 0 ? -5 : accountAmount }],
    }));

  // The growing account holds 5000, though the goal's balance is 1000, and earns on all of it: 12%
  // a year is 5000 × (1.12^(1/12) - 1) = 47.44 in the first full month. The shared account has no
  // linked goal, so its growth rate is ignored.
  test.each([
    // what, plan, growth rates, completion, today, balances
    ['a general plan', plan(200), true, '2026-06-15', today, [1100, 1300, 1500]],
    ['an account that grows', plan(0, 0, 12), true, '2026-05-31', today, [1000, 1047.44, 1095.33]],
    ['an account that grows for others, too', plan(0, 50, 12, 'shared'), true, '2026-05-31', today, [1000, 1050, 1100]],
    ['an account without growth rates', plan(0, 50, 12), false, '2026-05-31', today, [1000, 1050, 1100]],
    ['nothing planned', plan(0, 0, 12), false, '2026-05-31', today, []],
    ['a goal reached this month', plan(200), true, '2026-03-31', today, []],
    ['a goal that is never reached', plan(200), true, null, today, []],
    ["a month's last day", plan(200), true, '2026-05-31', '2026-03-31', [1300, 1500]],
  ])('%s is projected', (_, budgetMonths, isGrowthRatesEnabled, completionDate, day, balances) => {
    // On a month's last day the points start with the next month, yet what was left of this one
    // still counts: 1000 + 100 + 200 = 1300 at the end of April.
    const projection = getProjection({
      budgetMonths,
      allocations: [
        { goalId: 'trip', totalAmount: 5000, account: { id: 'savings', linkedGoal: { id: 'trip' } } },
        { goalId: 'trip', totalAmount: 900, account: { id: 'shared', linkedGoal: null } },
      ],
      startingBalance: 1000,
      completionDate,
      isGrowthRatesEnabled,
      today: day,
    });
    expect(projection.map(({ balance }) => balance)).toEqual(balances);
  });

  // Overrides replace whole fields of the default input, so a goal passed here loses the default
  // forecast and target.
  const getPoints = (input: Partial<Parameters<typeof getTimeline>[0]>) =>
    getTimeline({
      goal: { forecastedCompletionDate: '2026-05-31', targetAmount: 500 },
      events: [event(CONTRIBUTION, 100, '2025-11-02'), event(CONTRIBUTION, 50, '2026-02-03')],
      budgetMonths: plan(200),
      isGrowthRatesEnabled: true,
      today,
      ...input,
    }).map(({ date, totalSavings, projection }) => [date, totalSavings, projection]);

  test('history and projection meet today', () => {
    // Today's point carries both values so that the two lines connect. March then adds the
    // remaining 100, and April and May add 200 each.
    expect(getPoints({})).toEqual([
      ['2025-11-30', 100, null],
      ['2026-02-28', 150, null],
      [today, 150, 150],
      ['2026-03-31', null, 250],
      ['2026-04-30', null, 450],
      ['2026-05-31', null, 650],
    ]);
    // A plan alone still gets a starting point at zero; with neither events nor a plan there is
    // nothing to draw.
    expect(getPoints({ events: [] })[0]).toEqual([today, 0, 0]);
    expect(getPoints({ events: [], budgetMonths: [] })).toEqual([]);
  });

  test('leaves out what came before the update that carried the goal over', () => {
    const events = [event(MIGRATION, 80, '2025-11-30'), event(CONTRIBUTION, 50, '2026-02-03')];
    const migratedAt = '2025-11-30T10:00:00';
    const goal = {};
    // The point of the update's day goes, but its 80 stays in the running total: 80 + 50 = 130.
    expect(getPoints({ goal, events, migratedAt })[0]).toEqual(['2026-02-28', 130, null]);
    // Without a migration event nothing is dropped, although the contribution is older than
    // migratedAt.
    expect(getPoints({ goal, events: events.slice(1), migratedAt: '2026-03-01T10:00:00' })).toHaveLength(2);
  });
});

describe('the event list', () => {
  test('joins the adjustments of an account and day, unless they cancel out', () => {
    const first = event(REBALANCE, 0.1);
    const adjustments = [event(TRANSACTION_ADJUSTMENT, 5), first, event(PRICE_CHANGE, 0.2)];
    // The joined event keeps the id and type of the rebalance, not of the transaction adjustment
    // created before it.
    expect(aggregateAdjustmentEvents(adjustments)).toEqual([{ ...first, amount: 5.3, aggregatedFrom: adjustments }]);
    expect(aggregateAdjustmentEvents([...adjustments, event(REBALANCE, -5.3)])).toEqual([]);
    expect(aggregateAdjustmentEvents([first, event(REBALANCE, 2, first.date, 'stocks')])).toHaveLength(2);
    // A transaction adjustment with no other kind of adjustment beside it yields no entry.
    expect(aggregateAdjustmentEvents([event(TRANSACTION_ADJUSTMENT, 5)])).toEqual([]);
    // Interest may be left out of the budget in which the deposit of that day counts.
    const interest = { ...event(PRICE_CHANGE, 0.2), includeInBudget: false };
    // One event that counts in the budget is enough for the joined one to count. The sum must be
    // exactly 0.3, which plain floating-point addition of 0.1 and 0.2 misses.
    expect(aggregateAdjustmentEvents([interest, first])).toMatchObject([{ amount: 0.3, includeInBudget: true }]);
    expect(getGoalEventLabel(first)).toBe('Adjustment');
  });

  test('lists the newest first, by day', () => {
    const events = [
      event(CONTRIBUTION, 0.1, '2026-01-05'),
      event(MIGRATION, 500),
      event(CONTRIBUTION, 0),
      event(SPENDING, -0.3),
      event(CONTRIBUTION, 0.1),
    ];
    // The arrays must match in length, so this also proves that the migration and the zero
    // contribution are left out. The contribution created last comes before the spending of its
    // day.
    expect(makeEventGroups(events)).toMatchObject([
      { date: '2026-03-10', dailyTotal: -0.2, events: [{ amount: 0.1 }, { amount: -0.3 }] },
      { date: '2026-01-05', dailyTotal: 0.1 },
    ]);
  });
});

describe('the monthly contributions', () => {
  const getMonths = (events: Parameters<typeof getContributionMonths>[0]) =>
    getContributionMonths(events, 6).map(({ month, total }) => [month.slice(0, 7), total]);

  test('fill the gaps, and count what is in the budget', () => {
    // The December event is outside the budget, so the months start with January. Spending leaves
    // February at 0, and the rebalances of April net to 40 - 15 = 25.
    const events = [
      event(CONTRIBUTION, 100, '2026-01-31'),
      { ...event(CONTRIBUTION, 900, '2025-12-01'), includeInBudget: false },
      event(SPENDING, -70, '2026-02-10'),
      event(REBALANCE, 40, '2026-04-10'),
      event(REBALANCE, -15, '2026-04-20'),
    ];
    expect(getMonths(events)).toEqual([
      ['2026-01', 100],
      ['2026-02', 0],
      ['2026-03', 0],
      ['2026-04', 25],
      ['2026-05', 0],
      ['2026-06', 0],
    ]);
    // Index 3 is April; withdrawals are reported as a positive amount.
    expect(getContributionMonths(events, 6)[3]).toMatchObject({ contributions: 40, withdrawals: 15 });
  });

  test('of a new goal start with next month', () => {
    // Month 11 is December, so next month also crosses into a new year.
    jest.useFakeTimers({ now: new Date(2026, 11, 31) });
    expect(getMonths([])[0]).toEqual(['2027-01', 0]);
  });
});
