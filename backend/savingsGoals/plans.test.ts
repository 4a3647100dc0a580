/*
 * Tests the monthly plans of savings goals through the GraphQL API: what is planned, what has been
 * moved, what is still to come, and the advice, forecast and status that follow from it. Each test
 * builds its own home on a shared test server, changes it with mutations and compares what the
 * queries then answer. The helpers plan and readPlan do this for the budget amounts, with readPlan
 * looking at March to June 2026. Several tests move the clock, since the month in which something
 * happens decides the numbers. The last test checks that answers for different months can be
 * stored side by side.
 */
import { setFlag } from '../flags/treatments.ts';
import { runVisit } from '../frame/context.ts';
import { createGoalsHome, type GoalsHome } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

/**
 * The plain amounts belong to the general plan, which isn't tied to an account; the total ones add
 * the accounts that have a plan of their own. The breakdown is optional because one query below
 * doesn't ask for it.
 */
interface Month {
  month: string;
  plannedAmount: number;
  actualAmount: number;
  totalPlannedAmount: number;
  totalActualAmount: number;
  totalRemainingAmount: number;
  accountBreakdown?: { account: { id: string }; plannedAmount: number; actualAmount: number }[];
}

/**
 * A plan holds from its month onwards unless more says otherwise. As more is spread last, it can
 * replace applyToFuture or add an accountId, which makes it the plan of that account.
 */
const plan = (home: GoalsHome, savingsGoalId: string, month: string, amount: number, more: object = {}) =>
  home.change('setSavingsGoalBudgetAmount', 'SetSavingsGoalBudgetAmountInput', {
    savingsGoalId,
    month,
    amount,
    applyToFuture: true,
    ...more,
  });

/**
 * The months come back in order, so index 0 is March and index 3 is June. Overrides are amounts to
 * try out for single accounts, and the advice is cut down to pairs of account id and amount, with
 * null for the general plan.
 */
async function readPlan(
  home: GoalsHome,
  goalId: string,
  overrides: object[] = [],
  recommendationType = 'existing_goal',
) {
  const answer = await home.graphql<{
    savingsGoal: { monthlyBudgetAmounts: Month[] };
    goalRecommendedMonthlyContributions: { account: { id: string } | null; recommendedMonthlyAmount: number }[];
  }>('Common_SavingsGoalBudgetAmountsWithRecommendation', {
    goalId,
    startMonth: '2026-03-01',
    endMonth: '2026-06-30',
    recommendationType,
    overrides,
  });
  return {
    months: answer.savingsGoal.monthlyBudgetAmounts,
    recommended: answer.goalRecommendedMonthlyContributions.map(({ account, recommendedMonthlyAmount }) => [
      account?.id ?? null,
      recommendedMonthlyAmount,
    ]),
  };
}

test('a month has a plan for each account and a general one, and the budget their sum', async () => {
  const home = await createGoalsHome(server);
  const { potId } = home;
  const goalId = await home.addGoal({ targetAmount: 1000, targetDate: '2026-12-01' });
  const contribute = (accountId: string, amount: number, includeInBudget = true) =>
    home.change('createSavingsGoalContribution', 'CreateSavingsGoalContributionInput', {
      id: goalId,
      accountId,
      amount,
      date: '2026-03-10',
      includeInBudget,
    });

  await plan(home, goalId, '2026-03-01', 70);
  // A day in the middle of the month stands for the whole month. As this plan isn't applied to the
  // future, May falls back to the 70 that was set from March on.
  await plan(home, goalId, '2026-04-15', 10, { applyToFuture: false });
  await plan(home, goalId, '2026-03-01', 30, { accountId: potId });
  await plan(home, goalId, '2026-06-01', 90);
  await contribute(potId, 20);
  // This contribution is kept out of the budget, so the 500 must not show up in the actual amounts
  // below.
  await contribute(potId, 500, false);
  await contribute(home.accountId('checking'), 5);

  const { months } = await readPlan(home, goalId);
  // The pot's 30 is added to each month's general plan: 70 + 30 = 100 in March, 10 + 30 = 40 in
  // April, and 90 + 30 = 120 in June.
  expect(months.map((month) => [month.plannedAmount, month.totalPlannedAmount])).toEqual([
    [70, 100],
    [10, 40],
    [70, 100],
    [90, 120],
  ]);
  // Checking has no plan of its own, so its 5 counts towards the general one. With the pot's 20
  // the total is 25, which leaves 75 of the planned 100.
  expect(months[0]).toMatchObject({ actualAmount: 5, totalActualAmount: 25, totalRemainingAmount: 75 });
  expect(months[0]?.accountBreakdown).toContainEqual(
    expect.objectContaining({
      account: expect.objectContaining({ id: potId }) as object,
      plannedAmount: 30,
      actualAmount: 20,
    }),
  );
  const { rows } = await home.graphql<{ rows: { savingsGoal: { id: string }; monthlyAmounts: Month[] }[] }>(
    `{ rows: savingsGoalMonthlyBudgetAmounts(startMonth: "2026-03-01", endMonth: "2026-06-30") {
      savingsGoal { id } monthlyAmounts { totalPlannedAmount totalActualAmount } } }`,
  );
  // The query over all goals must give the same totals as the query for one goal.
  expect(rows).toEqual([
    {
      savingsGoal: { id: goalId },
      monthlyAmounts: months.map(({ totalPlannedAmount, totalActualAmount }) => ({
        totalPlannedAmount,
        totalActualAmount,
      })),
    },
  ]);

  // An account that is switched off leaves its plan to the rest.
  await home.change('withdrawAllGoalContributionsFromAccount', 'WithdrawAllGoalContributionsFromAccountInput', {
    accountId: potId,
  });
  const after = (await readPlan(home, goalId)).months;
  // The totals stay as they were, but the pot's 30 is now part of the general amount, as in March,
  // where 70 becomes 100.
  expect(after.map((month) => [month.plannedAmount, month.totalPlannedAmount])).toEqual([
    [100, 100],
    [40, 40],
    [100, 100],
    [120, 120],
  ]);
});

// The goal needs 8000 and begins with 4000 in the pot. In the first row it ends March with 4000 +
// 250 - 3000 = 1250 and that month's plan is met, so the missing 6750 takes 27 months of 250 from
// April 2026, until June 2028. In the second row the withdrawal leaves 1000, and March still has
// its 250 to come: 7000 / 250 is 28 months counted from March, which ends in the same month.
test.each([
  // plan from anywhere, plan from the pot, moves of the pot and of checking, actual, still to come, forecast
  ['a withdrawal', 250, 0, [[250, -3000], []], -2750, 0, '2028-06-30'],
  ['a withdrawal before the contribution', 250, 0, [[-3000], []], -3000, 250, '2028-06-30'],
  ['savings that move to another account', 250, 0, [[-2000], [2000]], 0, 250, '2027-06-30'],
  ['savings that move, and a contribution', 250, 0, [[-2000, 100], [2000]], 100, 150, '2027-06-30'],
  ['more than the plan', 250, 0, [[400, -50], []], 350, -100, '2027-06-30'],
  ['more than the plan of one account', 250, 50, [[300], []], 300, 0, '2027-04-30'],
] as const)(
  '%s: the budget and the forecast tell the same of what is still to come',
  async (_, general, ofPot, [movesOfPot, movesOfChecking], actual, remaining, forecast) => {
    const home = await createGoalsHome(server);
    const checkingId = home.accountId('checking');
    const goalId = await home.addGoal({ targetAmount: 8000 });
    // The sign of the amount picks the mutation, and the amount itself is sent without it, since
    // both mutations refuse amounts that aren't above zero.
    const move = (accountId: string, amount: number, more = {}) =>
      home.change(
        `createSavingsGoal${amount > 0 ? 'Contribution' : 'Withdrawal'}`,
        `CreateSavingsGoal${amount > 0 ? 'Contribution' : 'Withdrawal'}Input`,
        { id: goalId, accountId, amount: Math.abs(amount), date: '2026-03-10', ...more },
      );
    // The opening 4000 stays out of the budget, otherwise it would count as March's actual amount
    // and use up the plan.
    await move(home.potId, 4000, { includeInBudget: false });
    await plan(home, goalId, '2026-03-01', general);
    await plan(home, goalId, '2026-03-01', ofPot, { accountId: home.potId });
    // The moves run one after the other in the order of the table. Null means that a move wasn't
    // refused; a refusal comes back as its message.
    for (const amount of movesOfPot) expect(await move(home.potId, amount)).toBeNull();
    for (const amount of movesOfChecking) expect(await move(checkingId, amount)).toBeNull();
    const [march, april] = (await readPlan(home, goalId)).months;
    expect([march?.totalActualAmount, march?.totalRemainingAmount]).toEqual([actual, remaining]);
    // What happens in March must not spill over: April still has its whole plan to come, even
    // after a March that went over.
    expect(april?.totalRemainingAmount).toBe(general + ofPot);
    expect((await home.read()).goal(goalId)?.forecastedCompletionDate).toBe(forecast);
  },
);

test('a goal that is taken up again plans nothing for the months in which it was archived', async () => {
  const home = await createGoalsHome(server);
  const id = await home.addGoal({ targetAmount: 1000 });
  await plan(home, id, '2026-03-01', 70);
  await plan(home, id, '2026-03-01', 30, { accountId: home.potId });
  // May gets an amount of its own, to show further down that even a month with its own plan is
  // emptied while the goal is archived.
  await plan(home, id, '2026-05-01', 500, { applyToFuture: false });
  const readTotals = async () => (await readPlan(home, id)).months.map((month) => month.totalPlannedAmount);
  const before = await readTotals();
  // Archived and taken up again within the same month, the goal has missed no month, so the plans
  // must come back unchanged.
  await home.change('archiveSavingsGoal', 'ArchiveSavingsGoalInput', { id });
  await home.change('unarchiveSavingsGoal', 'UnarchiveSavingsGoalInput', { id });
  expect(await readTotals()).toEqual(before);

  await home.change('archiveSavingsGoal', 'ArchiveSavingsGoalInput', { id });
  home.setClock('2026-06-05T12:00:00Z');
  await home.change('unarchiveSavingsGoal', 'UnarchiveSavingsGoalInput', { id });
  // Archived in March and taken up again in June, the goal keeps 100 for both of these months.
  // April and May lie between and plan nothing, not even the 500 set for May.
  expect(await readTotals()).toEqual([100, 0, 0, 100]);
});

test('where accounts don’t grow, an amount is the whole of what the month plans', async () => {
  const home = await createGoalsHome(server);
  const goalId = await home.addGoal({ targetAmount: 9000, targetDate: '2027-12-01' });
  await plan(home, goalId, '2026-03-01', 150);
  await plan(home, goalId, '2026-03-01', 300, { accountId: home.potId });
  // The flag is switched after the first two plans, so that amounts stored for separate accounts
  // are already there when the next plan is set. setFlag needs a context, which runVisit provides.
  await runVisit(server.services(), { baseUrl: '' }, (visit) =>
    setFlag(visit, home.householdId, 'feat-savings-goals-growth-rates', { treatment: 'off' }),
  );
  await plan(home, goalId, '2026-04-01', 500, { applyToFuture: false });
  const readTotals = async () => (await readPlan(home, goalId)).months.map((month) => month.totalPlannedAmount);
  // April shows 500 and not 500 + 300, since with the flag off the amount replaces the pot's plan
  // for that month as well. The other months keep 150 + 300 = 450.
  expect(await readTotals()).toEqual([450, 500, 450, 450]);
  // It can also take money out again.
  await plan(home, goalId, '2026-05-01', -80);
  // The negative plan holds from May onwards, so June has it too, while March and April stay as
  // they were.
  expect(await readTotals()).toEqual([450, 500, -80, -80]);
});

test('the advised plan shares what is needed, and keeps the goal on track', async () => {
  const home = await createGoalsHome(server);
  const { potId } = home;
  home.setClock('2026-03-15T12:00:00Z');
  const goalId = await home.addGoal({ targetAmount: 1000, targetDate: '2026-12-31' });
  home.setClock('2026-03-18T12:00:00Z');
  // March still counts in full for a goal begun on the 15th, though it is the 18th by now. That
  // makes ten months until December, and 1000 / 10 = 100.
  expect((await readPlan(home, goalId)).recommended).toEqual([[null, 100]]);

  await home.change('createGoalAccountInitialContributions', 'GoalAccountInitialContributionInput', {
    accountId: potId,
    contributedGoals: [{ goalId, contributionAmount: 100, overrideInitialContribution: true }],
  });
  // After the first 100, the missing 900 is spread over ten months. The 90 goes to the pot, which
  // now holds money for the goal, and nothing is left for the general plan.
  expect((await readPlan(home, goalId)).recommended).toEqual([
    [potId, 90],
    [null, 0],
  ]);
  // With 60 tried out for the pot, the other 30 of the needed 90 moves to the general plan. The
  // pot's own advice stays at 90.
  expect((await readPlan(home, goalId, [{ accountId: potId, amount: 60 }])).recommended).toEqual([
    [potId, 90],
    [null, 30],
  ]);

  const status = async () => (await home.read()).goal(goalId)?.status;
  const targetDate = (date: string | null) =>
    home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id: goalId, targetDate: date });
  expect(await status()).toBe('at_risk');
  // Following the advice must be enough: ten months of 90 bring the missing 900 by the end of
  // December, exactly on the target date.
  await plan(home, goalId, '2026-03-01', 90, { accountId: potId });
  expect((await home.read()).goal(goalId)?.forecastedCompletionDate).toBe('2026-12-31');
  expect(await status()).toBe('on_track');
  // The forecast stays at 2026-12-31 while the target moves around it. One day later already
  // counts as ahead, an earlier target is at risk, and without a target there is no status.
  await targetDate('2027-01-01');
  expect(await status()).toBe('ahead');
  await targetDate('2026-11-01');
  expect(await status()).toBe('at_risk');
  await targetDate(null);
  expect(await status()).toBeNull();
});

// A goal begun by the 15th counts its first month, one begun later doesn't: ten months give 1200 /
// 10 = 120, and nine give 133.33, rounded up to 134. The last two rows come down to a single
// month, even where the target is the very day on which the goal begins.
test.each([
  ['2026-03-15', '2026-12-31', 120],
  ['2026-03-16', '2026-12-31', 134],
  ['2026-03-31', '2026-04-30', 1200],
  ['2026-03-31', '2026-03-31', 1200],
])('a goal that is begun on %s, and is to be reached by %s, needs $%d a month', async (day, targetDate, advised) => {
  const home = await createGoalsHome(server);
  home.setClock(`${day}T12:00:00Z`);
  const goalId = await home.addGoal({ targetAmount: 1200, targetDate });
  // The advice has to be the same whether the goal is asked about as a new one or as an existing
  // one.
  expect((await readPlan(home, goalId, [], 'new_goal')).recommended).toEqual([[null, advised]]);
  expect((await readPlan(home, goalId)).recommended).toEqual([[null, advised]]);
});

test('only a goal to which a whole account belongs is promised what that earns', async () => {
  const home = await createGoalsHome(server);
  const { potId } = home;
  // The growth rate is written straight to the database, so that the pot earns something before
  // any goal uses it.
  await home.scope.db.updateTable('account').set({ growthRate: 12 }).where('id', '=', potId).execute();
  const [tripId, boatId] = [await home.addGoal(), await home.addGoal()];
  const update = (id: string, changes: object) =>
    home.change('updateSavingsGoal', 'UpdateSavingsGoalInput', { id, ...changes });
  const read = async (id: string) => ({
    status: (await home.read()).goal(id)?.status,
    recommended: (await readPlan(home, id)).recommended,
  });
  for (const id of [tripId, boatId]) {
    await update(id, { targetAmount: 1100, targetDate: '2027-12-31' });
    await home.change('createGoalAccountInitialContributions', 'GoalAccountInitialContributionInput', {
      accountId: potId,
      contributedGoals: [{ goalId: id, contributionAmount: 1000, overrideInitialContribution: true }],
    });
  }
  // Each goal has 1000 of its 1100 in the pot, and the 100 it lacks is spread over the months
  // until the end of 2027 and rounded up to 5. No growth is taken off, because the pot is shared
  // by two goals.
  const needed = [
    [potId, 5],
    [null, 0],
  ];
  expect(await read(tripId)).toEqual({ status: 'at_risk', recommended: needed });
  expect(await read(boatId)).toEqual({ status: 'at_risk', recommended: needed });

  // The other goal has to leave first, so that the whole pot can belong to the one that remains.
  await home.change('deleteSavingsGoal', 'DeleteSavingsGoalInput', { id: boatId });
  expect(await update(tripId, { accountIdsToLink: [potId], targetAmount: 5500 })).toBeNull();
  // The goal now has the pot's whole 5000 and lacks 500, yet it is advised to add nothing and is
  // ahead, since the growth of the linked account is counted.
  expect(await read(tripId)).toMatchObject({
    status: 'ahead',
    recommended: [
      [potId, 0],
      [null, 0],
    ],
  });
});

test('going back and forth through the first contributions adds nothing twice', async () => {
  const home = await createGoalsHome(server);
  const goalId = await home.addGoal();
  // With overrideInitialContribution, a new first contribution takes the place of the earlier one.
  // The contribution is spread last, so a step can send a fixed amount or ask for the entire
  // balance.
  const begin = (contribution: object) =>
    home.change('createGoalAccountInitialContributions', 'GoalAccountInitialContributionInput', {
      accountId: home.potId,
      contributedGoals: [{ goalId, overrideInitialContribution: true, ...contribution }],
    });
  const balance = async () => (await home.read()).goal(goalId)?.currentBalance;

  // Each step must end at its own amount and not at a sum: 300 and then 200 gives 200, not 500.
  // Taking the entire balance twice stays at 5000, and 0 takes everything back out.
  for (const [contribution, expected] of [
    [{ contributionAmount: 300 }, 300],
    [{ contributionAmount: 200 }, 200],
    [{ useEntireBalance: true }, 5000],
    [{ useEntireBalance: true }, 5000],
    [{ contributionAmount: 40 }, 40],
    [{ contributionAmount: 0 }, 0],
  ] as const) {
    expect(await begin(contribution)).toBeNull();
    expect(await balance()).toBe(expected);
  }
  // One cent more than the pot's 5000 is refused.
  expect(await begin({ contributionAmount: 5000.01 })).toMatch('more than');
  // First contributions count neither as this month's saving nor as events in the goal's history.
  expect((await home.read()).goal(goalId)).toMatchObject({ currentMonthActualBudgetAmount: 0, goalEvents: [] });
});

/** Every record of an answer that has an id, as a client would store it. */
const listRecords = (value: unknown): { id: string }[] =>
  typeof value !== 'object' || value === null
    ? []
    : [...('id' in value ? [value as { id: string }] : []), ...Object.values(value).flatMap(listRecords)];

test('a client can keep two months of the budget, since no record of one stands for another in the other', async () => {
  const home = await createGoalsHome(server);
  await plan(home, await home.addGoal({ targetAmount: 1000 }), '2026-04-01', 70);
  const readMonth = async (startDate: string, endDate: string) => {
    // The goals list is taken out of the answer before its records are gathered, so it isn't part
    // of the comparison.
    const { goalsV2: _, ...data } = await home.graphql<{ goalsV2: unknown }>('Common_GetJointPlanningData', {
      startDate,
      endDate,
    });
    // The key joins the id with the names of the fields, so that two records are compared just
    // where they carry the same fields.
    return listRecords(data).map((record) => [`${record.id} ${Object.keys(record).join()}`, record] as const);
  };
  const march = new Map(await readMonth('2026-03-01', '2026-03-31'));
  const april = await readMonth('2026-04-01', '2026-04-30');
  // A record found in one month alone can't clash, so the comparison is limited to keys that both
  // months have. Those must hold equal values, or storing April would overwrite what March shows.
  const both = april.filter(([key]) => march.has(key));
  expect(both.map(([, record]) => record)).toEqual(both.map(([key]) => march.get(key)));
});
