/*
 * Runs budget changes against a test server and compares the monthly figures that come back. A
 * scenario records plans, transactions and settings through the shared home, then reads a span of
 * months and checks its rows. A row holds four figures in this order: planned, carried over,
 * actual and remaining, where remaining is planned plus carried over minus actual. The rows are in
 * currency units, while readBudget itself gives cents. Much of what is expected depends on the
 * order of the edits, since a later edit or a change of the budget system builds on the plans that
 * are there already.
 */
import { updatePreferences } from '../household/preferences.ts';
import { createBudgetingHome, type BudgetingHome } from '../testing/budgeting.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { readBudget } from './budget.ts';
import { keepPlanned } from './nonMonthly.ts';

const server = setUpTestServer();

/**
 * Assigned anew before each test, so plans, preferences and rollovers of one test don't reach the
 * next.
 */
let home: BudgetingHome;

beforeEach(async () => {
  home = await createBudgetingHome(server);
});

// The order of the edits matters, not only their months. In the fourth case May first gets 50 for
// itself, then April sets 70 for the months that follow, which replaces May's 50 as well. In the
// third case nothing comes after May's 50.25, so it stands, and June goes back to the 100 that
// March had set.
test.each([
  // [month, amount, and every later one], what March to June plan
  [[[3, 100]], [100, 0, 0, 0]],
  [[[4, 100, true]], [0, 100, 100, 100]],
  [
    [
      [3, 100, true],
      [5, 50.25],
    ],
    [100, 100, 50.25, 100],
  ],
  [
    [
      [3, 100, true],
      [5, 50],
      [4, 70, true],
    ],
    [100, 70, 70, 70],
  ],
  [
    [
      [3, 100, true],
      [3, 20],
      [3, 30],
    ],
    [30, 100, 100, 100],
  ],
] as const)('the edits %j plan %j', async (edits, expected) => {
  // Collects the ids of the plan items, to tell an item that was changed from one that was newly
  // made.
  const ids = new Set();
  for (const [month, amount, toFuture] of edits) {
    const { budgetItem } = await home.plan('groceries', `2026-0${month}-01`, amount, toFuture);
    expect(budgetItem).toMatchObject({ plannedCashFlowAmount: amount });
    ids.add((budgetItem as { id: string }).id);
  }
  // Planning a month again must change its item and not add a second one. The last case edits
  // March three times and so expects a single id.
  expect(ids.size).toBe(new Set(edits.map(([month]) => month)).size);

  const budget = await home.read('2026-03-01', '2026-06-30');
  expect(budget.category('groceries')?.map(([planned]) => planned)).toEqual(expected);
  expect(budget.total('totalExpenses').map(([planned]) => planned)).toEqual(expected);
  // This read ends in May on purpose: nextPlanned of its last month must still give June's plan,
  // which lies outside the span. That makes three values, for April to June, hence the slice that
  // drops March.
  const { byCategory } = await readBudget(home.scope, '2026-03-01', '2026-05-31');
  const next = byCategory.get(home.categoryId('groceries'))?.map(({ nextPlanned }) => (nextPlanned ?? 0) / 100);
  expect(next).toEqual(expected.slice(1));
});

test('what counts as spent or earned is what the transactions sum up to', async () => {
  const { id: businessEntityId } = await home.scope.db
    .selectFrom('businessEntity')
    .select('id')
    .executeTakeFirstOrThrow();
  // Of these, 60.10 less the refund of 10.05 plus the 9 of the business make 59.05. The 500 falls
  // in February, and neither the transfer nor the hidden gift counts.
  await home.add('Market', -60.1);
  await home.add('Market', 10.05);
  await home.add('Market', -500, 'groceries', { date: '2026-02-28' });
  await home.add('Market', -9, 'groceries', { businessEntityId });
  await home.add('Employer', 3000, 'paychecks');
  await home.add('To savings', -400, 'transfer');
  const hidden = await home.add('Gift', -80);
  await home.mutate('Mobile_UpdateTransactionDetailScreen', { input: { id: hidden, hideFromReports: true } });

  const budget = await home.read('2026-03-01');
  // Nothing is planned, so remaining is simply the actual amount below zero.
  expect(budget.category('groceries')).toEqual([[0, 0, 59.05, -59.05]]);
  expect(budget.category('transfer')).toBeUndefined();
  // Income counts upwards as well, so earning 3000 without a plan leaves -3000.
  expect([budget.total('totalIncome'), budget.total('totalExpenses')]).toEqual([
    [[0, 0, 3000, -3000]],
    [[0, 0, 59.05, -59.05]],
  ]);

  // Leaving out the 9 of the business brings 59.05 down to 50.05, with no transaction changed.
  await updatePreferences(home.scope, { excludeBusinessFromBudget: true });
  expect((await home.read('2026-03-01')).category('groceries')).toEqual([[0, 0, 50.05, -50.05]]);
});

// The group's row is at first the sum of its categories: 500 and 200 make 700, and in March 500
// and 250 make 750. With 60 and 20 spent, 670 remain.
test('a group budgeted as a whole has its own plan, and its categories only what was spent', async () => {
  await home.plan('groceries', '2026-01-01', 500, true);
  await home.plan('restaurants', '2026-01-01', 200, true);
  await home.plan('restaurants', '2026-03-01', 250);
  await home.add('Market', -60);
  await home.add('Diner', -20, 'restaurants');
  const before = await home.read('2026-02-01', '2026-04-30');
  expect(before.groupOf('groceries')).toEqual([
    [700, 0, 0, 700],
    [750, 0, 80, 670],
    [700, 0, 0, 700],
  ]);

  // It begins with what its categories had planned.
  await home.updateGroupOf('groceries', { groupLevelBudgetingEnabled: true });
  // Taken out of the budget before money is spent on it, so that the 5 must not show up in the
  // comparisons with the earlier figures.
  await home.update('coffee_shops', { excludeFromBudget: true });
  await home.add('Wren', -5, 'coffee_shops');
  const after = await home.read('2026-02-01', '2026-04-30');
  expect(after.groupOf('groceries')).toEqual(before.groupOf('groceries'));
  expect(after.total('totalExpenses')).toEqual(before.total('totalExpenses'));
  // Null and not 0: the category has no plan, balance or remainder of its own now, only its
  // spending.
  expect(after.category('groceries')?.[1]).toEqual([null, null, 60, null]);
  expect(after.category('coffee_shops')).toBeUndefined();

  // A refusal comes back as data with an errors object beside a null item, so the request itself
  // still succeeds.
  const refused = { budgetItem: null, errors: { message: 'This category has no budget of its own.' } };
  expect(await home.plan('groceries', '2026-03-01', 1)).toMatchObject(refused);
  expect(await home.plan('coffee_shops', '2026-03-01', 1)).toMatchObject(refused);
  // The flexible bucket can't be planned either, because this home hasn't been switched to the
  // fixed_and_flex system.
  const flexible = { input: { amount: 1, startDate: '2026-03-01' } };
  expect((await home.graphql('Common_UpdateFlexBudgetMutation', flexible)).updateOrCreateFlexBudgetItem).toMatchObject({
    budgetItem: null,
    errors: { message: expect.stringContaining('has been turned off') },
  });
  const { category } = await home.graphql('Mobile_CategoryDetailQuery', {
    categoryId: home.categoryId('coffee_shops'),
    month: '2026-03-01',
  });
  // The budget has no row for the excluded category, but its own detail screen still tells what
  // was spent.
  expect(category?.budgetAmountsForMonth).toMatchObject({ actualAmount: 5, plannedAmount: null, rolloverType: null });
});

// A category's own kind goes before that of its group, unless the group is budgeted as a whole.
// Then only the group's kind counts, and flexible stands in where it has none. That is why the
// last case ends as flexible although the category says fixed.
test.each([
  // variability of the category, of its group, budgeted as a whole; the bucket that counts
  [null, null, false, 'totalFlexibleExpenses'],
  ['fixed', 'non_monthly', false, 'totalFixedExpenses'],
  ['fixed', 'non_monthly', true, 'totalNonMonthlyExpenses'],
  ['fixed', null, true, 'totalFlexibleExpenses'],
] as const)(
  '%s in a group of %s (whole: %s) counts for %s',
  async (own, ofGroup, groupLevelBudgetingEnabled, bucket) => {
    await home.update('groceries', { budgetVariability: own });
    await home.updateGroupOf('groceries', { budgetVariability: ofGroup, groupLevelBudgetingEnabled });
    // Income is given a kind too, to show that it has no effect: the 3000 turns up in none of the
    // three expense totals, and the kind reads back as null.
    await home.update('paychecks', { budgetVariability: 'fixed' });
    await home.add('Market', -10);
    await home.add('Employer', 3000, 'paychecks');

    const budget = await home.read('2026-03-01');
    const buckets = ['totalFixedExpenses', 'totalFlexibleExpenses', 'totalNonMonthlyExpenses'] as const;
    expect(buckets.map((name) => budget.total(name)[0]?.[2])).toEqual(
      buckets.map((name) => (name === bucket ? 10 : 0)),
    );
    // The filter of the transaction list must follow the same rule as the totals. The paycheck
    // isn't found by it in either case.
    expect(await home.list({ isFlexSpending: true })).toHaveLength(bucket === 'totalFlexibleExpenses' ? 1 : 0);

    const { category } = await home.graphql(
      '{ category(id: "' + home.categoryId('paychecks') + '") { budgetVariability } }',
    );
    expect(category).toEqual({ budgetVariability: null });
  },
);

test('in a flexible budget the bucket has its own plan, of which categories are shares', async () => {
  const setUp = (input: object) =>
    home.mutate(
      'mutation ($input: UpdateBudgetSettingsMutationInput!) { updateBudgetSettings(input: $input) { budgetSystem budgetRolloverPeriod { startMonth startingBalance } } }',
      { input },
    );
  await home.plan('groceries', '2026-02-01', 300, true);
  await home.plan('rent', '2026-02-01', 1000, true);
  await home.add('Market', -40);
  expect((await home.read('2026-03-01')).total('totalFlexibleExpenses')).toEqual([[300, 0, 40, 260]]);

  expect(await setUp({ budgetSystem: 'fixed_and_flex' })).toEqual({
    budgetSystem: 'fixed_and_flex',
    budgetRolloverPeriod: null,
  });
  // On the switch the bucket takes over the 300 that groceries had planned, while rent stays
  // outside it as a fixed expense.
  expect((await home.read('2026-02-01')).flexible()).toEqual([[300, 0, 0, 300]]);
  // Groceries is only a share of the bucket by now, so this 999 must not raise the bucket's plan
  // or the totals.
  await home.plan('groceries', '2026-03-01', 999);
  await home.mutate('Common_UpdateFlexBudgetMutation', { input: { startDate: '2026-03-01', amount: 350 } });
  expect(
    await setUp({ rolloverEnabled: true, rolloverStartMonth: '2026-03-01', rolloverStartingBalance: -12.5 }),
  ).toMatchObject({ budgetRolloverPeriod: { startMonth: '2026-03-01', startingBalance: -12.5 } });

  const budget = await home.read('2026-03-01', '2026-04-30');
  // March comes to 350 - 12.50 - 40 = 297.50, which April takes over. April plans 300 again, since
  // the 350 was for March alone, and so has 597.50.
  expect(budget.flexible()).toEqual([
    [350, -12.5, 40, 297.5],
    [300, 297.5, 0, 597.5],
  ]);
  expect(budget.total('totalFlexibleExpenses')).toEqual(budget.flexible());
  // Here rent's 1000 joins the bucket's 350. Adding up the categories instead would count the 999
  // of groceries.
  expect(budget.total('totalExpenses')[0]).toEqual([1350, -12.5, 40, 1297.5]);
  expect(budget.category('groceries')?.[0]).toEqual([999, 0, 40, 959]);
});

test('in a flexible budget, what is set aside for rare expenses rolls over from its first plan on', async () => {
  const left = async () => (await home.read('2026-03-01', '2026-05-31')).category('travel')?.map((row) => row[3]);
  // Made flexible first, so that its later change to non_monthly is what starts its rollover.
  await home.update('gifts', { budgetVariability: 'flexible' });
  await home.plan('travel', '2026-03-01', 100, true);
  await home.plan('gifts', '2026-03-01', 30, true);
  expect(await left()).toEqual([100, 100, 100]);
  const settings = { budgetSystem: 'fixed_and_flex' };
  await home.mutate(
    'mutation ($input: UpdateBudgetSettingsMutationInput!) { updateBudgetSettings(input: $input) { budgetSystem } }',
    { input: settings },
  );
  expect(await left()).toEqual([100, 200, 300]);

  // A plan of 0 from before the change of kind must not keep the later plan of 20 from starting a
  // rollover.
  await home.plan('education', '2026-03-01', 0, true);
  await home.update('education', { budgetVariability: 'non_monthly' });
  await home.plan('education', '2026-03-01', 20, true);
  await home.update('gifts', { budgetVariability: 'non_monthly' });
  const budget = await home.read('2026-03-01', '2026-05-31');
  expect(budget.category('education')?.map((row) => row[3])).toEqual([20, 40, 60]);
  expect(budget.category('gifts')?.map((row) => row[3])).toEqual([30, 60, 90]);

  // Plans from before are taken along.
  await home.scope.db.deleteFrom('budgetRollover').execute();
  // With the rollovers deleted, only the plans are left. The job has to find them and let them
  // roll over again, and it must have run before the figures are read.
  await home.scope.schedule(keepPlanned, null);
  await server.runJobs();
  expect(await left()).toEqual([100, 200, 300]);

  // Whoever ends it has ended it.
  await home.update('travel', { rolloverEnabled: false });
  // A new plan would start a rollover for a category that never had one. Here it must not, so 50
  // remains in each month instead of adding up.
  await home.plan('travel', '2026-03-01', 50, true);
  expect(await left()).toEqual([50, 50, 50]);
});

describe('moving money', () => {
  const move = (from: object, to: object, amount?: number) =>
    home.mutate(
      'mutation ($input: MoveMoneyMutationInput!) { moveMoneyBetweenCategories(input: $input) { fromBudgetItem { budgetAmount } toBudgetItem { budgetAmount } errors { message } } }',
      {
        input: { startDate: '2026-03-01', timeframe: 'month', amount, ...from, ...to },
      },
    );

  // Sets the preference directly, without the mutation for budget settings that the tests above
  // use.
  const useFlexBudget = () => updatePreferences(home.scope, { budgetSystem: 'fixed_and_flex' });

  test('changes two plans of one month, and may take what was carried over', async () => {
    await useFlexBudget();
    await home.update('rent', {
      rolloverEnabled: true,
      rolloverStartMonth: '2026-03-01',
      rolloverStartingBalance: 80,
    });
    // The plan of 50 and the 80 carried into March make 130, just what is moved next. The plan
    // drops to 50 - 130 = -80, which the balance evens out to 0, and April keeps its 50.
    await home.plan('rent', '2026-01-01', 50, true);
    const [from, to] = [{ fromCategoryId: home.categoryId('rent') }, { toBudgetTarget: 'flex_expense' }];
    expect(await move(from, to, 130)).toEqual({
      fromBudgetItem: { budgetAmount: -80 },
      toBudgetItem: { budgetAmount: 130 },
      errors: null,
    });
    const budget = await home.read('2026-03-01', '2026-04-30');
    expect(budget.category('rent')).toEqual([
      [-80, 80, 0, 0],
      [50, 0, 0, 50],
    ]);
    expect(budget.flexible().map(([planned]) => planned)).toEqual([130, 0]);
  });

  test('never takes it out of the whole budget', async () => {
    const rent = { fromCategoryId: home.categoryId('rent') };
    const message = "Money can't be moved between these two budgets.";
    await home.plan('rent', '2026-03-01', 900);
    expect(await move(rent, { toBudgetTarget: 'flex_expense' }, 50)).toMatchObject({ errors: { message } });
    expect(await move(rent, { toCategoryId: home.categoryId('groceries') }, 50)).toMatchObject({ errors: null });
    await useFlexBudget();
    // Here that is only a part of the flexible budget.
    expect(await move(rent, { toCategoryId: home.categoryId('groceries') }, 50)).toMatchObject({ errors: { message } });
    // Only the one move that was allowed has left a mark: 900 - 50 = 850.
    expect((await home.read('2026-03-01')).total('totalFixedExpenses')[0]?.[0]).toBe(850);
  });

  // The first case asks for one cent more than the 50 that are planned, so it pins down the exact
  // limit.
  test.each([
    ['groceries', 'restaurants', 50.01, 'This is more than the budget has left.'],
    ['groceries', 'restaurants', 0, 'Please enter an amount greater than 0.'],
    ['groceries', 'restaurants', -5, 'Please enter an amount greater than 0.'],
    ['groceries', 'groceries', 5, 'Please choose two different budgets.'],
    ['groceries', undefined, 5, 'Please choose a budget.'],
    [undefined, 'groceries', 5, 'Please choose a budget.'],
  ] as const)('from %s to %s of %d is refused', async (from, to, amount, message) => {
    await home.plan('groceries', '2026-03-01', 50);
    // An undefined name stays undefined here, so that the server sees a side without a category.
    const refused = await move(
      { fromCategoryId: from && home.categoryId(from) },
      { toCategoryId: to && home.categoryId(to) },
      amount,
    );
    expect(refused).toEqual({ fromBudgetItem: null, toBudgetItem: null, errors: { message } });
    // A refused move must leave both plans as they were, not just report an error.
    expect((await home.read('2026-03-01')).total('totalExpenses')).toEqual([[50, 0, 0, 50]]);
  });
});

// Restaurants is fixed with 500 and groceries has 200, so the group counts as fixed. Once
// restaurants is excluded, only the 200 of groceries decide, and the group turns flexible.
test('a group of which nobody has said so is of the kind that most of its money has', async () => {
  const group = { categoryGroupId: home.groupOf('restaurants'), startDate: '2026-03-01', timeframe: 'month' };
  const readGroup = () => home.graphql('GetCategoryGroup', { id: group.categoryGroupId });
  await home.update('restaurants', { budgetVariability: 'fixed' });
  await home.plan('restaurants', '2026-02-01', 500, true);
  await home.plan('groceries', '2026-02-01', 200, true);
  expect(await readGroup()).toMatchObject({ categoryGroup: { budgetVariability: 'fixed' } });

  await home.update('restaurants', { excludeFromBudget: true });
  expect(await readGroup()).toMatchObject({ categoryGroup: { budgetVariability: 'flexible' } });
  await home.update('restaurants', { excludeFromBudget: false });

  // What its categories have since they were budgeted together comes on top of that.
  await home.updateGroupOf('restaurants', { groupLevelBudgetingEnabled: true });
  // Raises the group's common plan above the 700 that its categories had together. After the group
  // is split up again, the larger part must still be with the fixed category.
  await home.mutate('Common_UpdateBudgetItem', { input: { ...group, amount: 800, applyToFuture: true } });
  await home.updateGroupOf('restaurants', { groupLevelBudgetingEnabled: false });
  expect(await readGroup()).toMatchObject({ categoryGroup: { budgetVariability: 'fixed' } });
});
