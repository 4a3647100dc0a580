import { DAY_MS, HOUR_MS } from '../frame/dates.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import type { UpdateRecurrenceFieldsInput } from '../generated/resolvers.ts';
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

interface Insight {
  id: string;
  merchantNameDisplay: string;
  description: string;
  reasoning: string;
  status: string;
  opportunityType: string;
  savingsEstimateLow: number;
  capturedSavingsLow: number | null;
  currentAnnualCost: number;
  nextChargeDate: string | null;
}

interface Advice {
  financialInsights: Insight[];
  financialInsightSummary: { totalCapturedSavings: number; totalIdentifiedSavingsLow: number; completedCount: number };
  financialInsightRuns: { status: string; expenseCount: number | null; insightsGeneratedCount: number }[];
}

const server = setUpTestServer();

type Home = Pick<Ledger, 'graphql' | 'send'>;

const read = (home: Home, statuses?: string[]) => home.graphql<Advice>('Common_GetFinancialInsights', { statuses });

async function optIn(home: Home) {
  const { setFinancialInsightsEnabled: payload } = await home.graphql<{
    setFinancialInsightsEnabled: { errors: { message: string } | null };
  }>('Common_SetFinancialInsightsEnabled', { input: { enabled: true } });
  return payload.errors?.message;
}

const update = async (home: Home, input: object) => {
  const { errors, data } = await home.send<{
    updateFinancialInsightStatus: { errors: { message: string } | null } | null;
  }>('Common_UpdateFinancialInsightStatus', { input });
  return errors?.[0]?.message ?? data?.updateFinancialInsightStatus?.errors?.message;
};

describe('in a household with a few regular payments', () => {
  let home: Ledger;

  beforeEach(async () => {
    home = await createLedger(server);
    await home.scope.db.deleteFrom('recurringStream').execute();
  });

  /** Payments on the 5th of each month up to March, oldest first, and their approved stream. */
  async function pay(
    name: string,
    category: SystemCategory,
    amounts: number[],
    recurrence: UpdateRecurrenceFieldsInput = {},
  ) {
    const merchantId = await findOrAddMerchant(home.scope, name, 'name');
    for (const [index, amount] of amounts.toReversed().entries()) {
      const date = new Date(Date.UTC(2026, 2 - index, 5)).toISOString().slice(0, 10);
      await home.add(name, -amount, category, { date });
    }
    await home.mutate('Common_RecurringUpdateMerchant', {
      input: {
        merchantId,
        recurrence: {
          isRecurring: true,
          frequency: 'monthly',
          baseDate: '2025-06-05',
          amount: -(amounts.at(-1) ?? 0),
          ...recurrence,
        },
      },
    });
    return merchantId;
  }

  test.each<[string, () => Promise<unknown>, object[]]>([
    [
      'a monthly subscription',
      () => pay('Reader', 'subscriptions', [10, 10, 10]),
      [{ opportunityType: 'annual_billing', savingsEstimateLow: 10, currentAnnualCost: 120 }],
    ],
    ['a yearly one', () => pay('Reader', 'subscriptions', [10], { frequency: 'yearly', baseDate: '2026-03-05' }), []],
    [
      'an insurance, which gives less for a year paid at once',
      () => pay('Evergreen', 'insurance', [90.5, 90.5]),
      [{ opportunityType: 'annual_billing', savingsEstimateLow: 45, currentAnnualCost: 1086 }],
    ],
    [
      'a price that rose and held, while the stream keeps the old one',
      () => pay('Fiber', 'internet', [50, 50, 50, 60.5, 60.5], { amount: -50 }),
      [{ opportunityType: 'price_increase', savingsEstimateLow: 126, currentAnnualCost: 726 }],
    ],
    ['a trial offer that ended', () => pay('Fiber', 'internet', [5, 5, 50, 50]), []],
    ['one dear month', () => pay('Fiber', 'internet', [50, 50, 50, 50, 60]), []],
    ['a bill of usage', () => pay('Power', 'gas_and_electric', [90, 104, 98, 121, 130]), []],
    ['a price that fell', () => pay('Fiber', 'internet', [60, 60, 50, 50]), []],
    [
      'two services of one kind',
      async () => {
        await pay('Netflix', 'subscriptions', [15, 15]);
        await pay('Hulu', 'subscriptions', [8, 8]);
      },
      [
        { merchantNameDisplay: 'Hulu', opportunityType: 'overlapping_services', savingsEstimateLow: 48 },
        { merchantNameDisplay: 'Netflix', opportunityType: 'annual_billing', savingsEstimateLow: 15 },
      ],
    ],
    [
      'two phone plans of one provider',
      async () => {
        const merchantId = await pay('Larkspur Mobile', 'phone', [45, 45]);
        const moveToId = await pay('Larkspur', 'phone', [80, 80]);
        await home.mutate('Common_DeleteMerchant', { merchantId, moveToId });
      },
      [],
    ],
  ])('%s', async (_, set, expected) => {
    await set();
    expect(await optIn(home)).toBeUndefined();
    await server.runJobs();
    const { financialInsights: insights, financialInsightRuns: runs } = await read(home);
    const byName = insights.toSorted((a, b) => a.merchantNameDisplay.localeCompare(b.merchantNameDisplay));
    expect(byName).toEqual(expected.map((insight) => expect.objectContaining(insight) as Insight));
    expect(runs).toEqual([expect.objectContaining({ status: 'completed', insightsGeneratedCount: expected.length })]);
    for (const { description, reasoning } of insights) expect(description + reasoning).not.toMatch(/\d|\$/);
  });

  test('an insight follows its payments, counts once completed, and is never made twice', async () => {
    const merchantId = await pay('Reader', 'subscriptions', [10, 10]);
    await pay('Fiber', 'internet', [50, 50, 60, 60]);
    await optIn(home);
    await server.runJobs();
    const [first] = (await read(home)).financialInsights.filter((each) => each.merchantNameDisplay === 'Reader');
    expect(first).toMatchObject({ nextChargeDate: '2026-04-05', status: 'new' });

    await home.mutate('Common_RecurringUpdateMerchant', {
      input: { merchantId, recurrence: { isRecurring: true, amount: -12, baseDate: '2025-06-20' } },
    });
    expect((await read(home)).financialInsights).toContainEqual(
      expect.objectContaining({ currentAnnualCost: 144, nextChargeDate: '2026-03-20' }),
    );

    expect(await update(home, { id: first?.id, status: 'completed' })).toBeUndefined();
    const done = await read(home);
    expect(done.financialInsightSummary).toMatchObject({
      totalCapturedSavings: 10,
      totalIdentifiedSavingsLow: 130,
      completedCount: 1,
    });
    const fiber = (await read(home, ['new'])).financialInsights;
    expect(fiber).toHaveLength(1);
    expect(await update(home, { id: fiber[0]?.id, status: 'denied', denialReason: '  No time  ' })).toBeUndefined();

    // A week later the list's reader sets off another run, which finds only what is new.
    home.advanceClock(8 * DAY_MS);
    await pay('Yoga Loft', 'fitness', [30, 30]);
    expect((await read(home)).financialInsightRuns).toHaveLength(1);
    await server.runJobs();
    const later = await read(home);
    expect(later.financialInsights.map(({ merchantNameDisplay }) => merchantNameDisplay).sort()).toEqual([
      'Fiber',
      'Reader',
      'Yoga Loft',
    ]);
    expect(later.financialInsightRuns).toMatchObject([{ status: 'completed', insightsGeneratedCount: 1 }]);
    const news = await home.scope.db.selectFrom('notification').select(['title', 'action']).execute();
    expect(news.filter(({ action }) => action === 'advice').map(({ title }) => title)).toEqual([
      '2 new ways to save',
      '2 new ways to save',
      'A new way to save',
      'A new way to save',
    ]);

    // Once deleted, it may come back.
    for (const { id } of later.financialInsights) {
      await home.graphql('mutation ($id: ID!) { softDeleteFinancialInsight(id: $id) { success } }', { id });
    }
    expect(await read(home)).toMatchObject({
      financialInsights: [],
      financialInsightRuns: [{ insightsGeneratedCount: 0 }],
    });
    await optIn(home);
    await server.runJobs();
    expect((await read(home)).financialInsights).toHaveLength(3);
  });

  test('two services are not held against each other again once the other is the cheaper one', async () => {
    await pay('Netflix', 'subscriptions', [15, 15]);
    const merchantId = await pay('Hulu', 'subscriptions', [8, 8]);
    await optIn(home);
    await server.runJobs();
    for (const { id } of (await read(home)).financialInsights) await update(home, { id, status: 'denied' });
    await home.mutate('Common_RecurringUpdateMerchant', {
      input: { merchantId, recurrence: { isRecurring: true, amount: -20 } },
    });
    home.advanceClock(8 * DAY_MS);
    await read(home);
    await server.runJobs();
    const known = ['annual_billing', 'annual_billing', 'overlapping_services'];
    const types = (await read(home)).financialInsights.map(({ opportunityType }) => opportunityType);
    expect(types.sort()).toEqual(known);
  });

  test('merged merchants keep one insight of a kind', async () => {
    const reader = await pay('Reader', 'subscriptions', [10, 10]);
    const weekly = await pay('Weekly Post', 'subscriptions', [9, 9]);
    await optIn(home);
    await server.runJobs();
    await home.graphql(
      'mutation ($id: ID!, $to: ID!) { deleteMerchant(id: $id, moveRelationsToMerchantId: $to) { success } }',
      {
        id: weekly,
        to: reader,
      },
    );
    expect((await read(home)).financialInsights).toMatchObject([{ merchantNameDisplay: 'Reader' }]);
  });

  test('without AI features the opt-in is refused and no run starts, while the list is answered', async () => {
    await pay('Reader', 'subscriptions', [10, 10]);
    await optIn(home);
    await server.runJobs();
    await home.mutate('Common_UpdateHouseholdPreferences', { input: { aiAssistantEnabled: false } });
    expect(await optIn(home)).toMatch('switched off');
    home.advanceClock(30 * DAY_MS);
    await read(home);
    await server.runJobs();
    const { financialInsights } = await read(home);
    expect(financialInsights).toHaveLength(1);
    expect(await home.scope.db.selectFrom('insightRun').select('id').execute()).toHaveLength(1);
  });
});

test('a household without regular payments is told so, and looked through again once it may have some', async () => {
  const home = await server.createHousehold();
  await optIn(home);
  await server.runJobs();
  expect((await read(home)).financialInsightRuns).toMatchObject([{ status: 'completed', expenseCount: 0 }]);
  const countRuns = async () => {
    await read(home);
    await server.runJobs();
    return (await home.scope.db.selectFrom('insightRun').select('id').execute()).length;
  };
  expect(await countRuns()).toBe(1);
  home.advanceClock(DAY_MS + 1);
  expect(await countRuns()).toBe(2);
});

test('the sample household finds savings in several groups, which are its own, and a run can fail', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  const home = await server.createHousehold({ sample: true });
  const { householdId } = home;
  server
    .services()
    .controls.intercept({ householdId }, { name: 'insights.run', times: 1, refusal: { message: 'No luck' } });
  await optIn(home);
  await server.runJobs();
  expect(await read(home)).toMatchObject({ financialInsights: [], financialInsightRuns: [{ status: 'failed' }] });
  log.mockRestore();

  // It is tried again by itself.
  home.advanceClock(HOUR_MS);
  await server.runJobs();
  const { financialInsights: insights } = await read(home);
  expect(new Set(insights.map(({ opportunityType }) => opportunityType)).size).toBe(3);
  expect(insights.length).toBeGreaterThanOrEqual(4);
  for (const { savingsEstimateLow, currentAnnualCost } of insights) {
    expect(savingsEstimateLow).toBeLessThanOrEqual(currentAnnualCost);
  }
  const today = new Date(home.scope.today()).getTime();
  const rangeOf = ({ nextChargeDate }: Insight) => {
    const days = (new Date(nextChargeDate ?? '').getTime() - today) / DAY_MS;
    return days <= 7 ? 'week' : days <= 30 ? 'month' : 'later';
  };
  expect(new Set(insights.map(rangeOf)).size).toBeGreaterThan(1);

  const other = await server.createHousehold();
  const id = insights[0]?.id;
  expect(await update(other, { id, status: 'denied' })).toMatch('could not be found');
  expect(await update(home, { id, status: 'forgotten' })).toMatch('forgotten');
  expect((await read(home)).financialInsights[0]).toMatchObject({ id, status: 'new' });
});
