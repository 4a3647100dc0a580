/*
 * Plays six months of purchases in a household with a flexible budget, and checks after each month
 * that the places that name an amount agree. The test keeps its own tally in left and travel, and
 * compares it with the budget query, the app's own calculations, the assistant's answers and the
 * activity feed. The household, its clock and the chat carry over from month to month, so the
 * months have to run in order.
 */
import { composeSmartPrompts } from './assistant/answerer/smartPrompts.ts';
import { addMonths, endOfMonth } from './frame/months.ts';
import type { SystemCategory } from './categories/defaults.ts';
import { openChat } from './testing/assistant.ts';
import { createBudgetingHome } from './testing/budgeting.ts';
import { setUpTestServer } from './testing/testServer.ts';

const server = setUpTestServer();

interface Line {
  categoryName: string;
  plannedCashFlowAmount: number;
  remainingAmount: number;
}

// What the app makes of the server's answer, on the page of a category and on the home screen.
const { findBudgetOfCategory } = jest.requireActual<{
  findBudgetOfCategory: (data: object, id: string) => { kind: string; amounts: { available: number } } | undefined;
}>('../common/lib/budget/countingBudget');
const { chooseBudgetLine } = jest.requireActual<{ chooseBudgetLine: (data: object, id: string) => Line }>(
  '../src/screens/homeScreenWidgets/budget/budgetLines',
);

const FIRST_MONTH = '2026-03-01';
const INCOME = { categoryType: 'income' };
const FIXED = { categoryType: 'expense', budgetVariability: 'fixed' };
const TRAVEL = 60;

const format = (dollars: number) => dollars.toLocaleString('en-US', { style: 'currency', currency: 'USD' });

/** What each month's purchases come to. In the third, more is spent than the flexible budget has. */
const MONTHS: Partial<Record<SystemCategory, number>>[] = [
  { groceries: 140, restaurants: 60.5 },
  { groceries: 310.25, coffee_shops: 12, travel: 100 },
  { groceries: 2400, entertainment: 900.75 },
  { restaurants: 80 },
  { groceries: 500, travel: 190 },
  { groceries: 20.1 },
];

test('for half a year, everything in a household with a flexible budget names the same amounts', async () => {
  const home = await createBudgetingHome(server);
  // The feed is compared as a whole below, so notices that the setup left behind have to go first.
  await home.scope.db.deleteFrom('notification').execute();
  const chat = await openChat(server, home);

  // As the walkthrough does it.
  const write = (name: string, type: string, result: string, input: object) =>
    home.mutate(`mutation ($input: ${type}!) { ${name}(input: $input) { ${result} } }`, { input });
  const reset = (filters: object) =>
    write('resetBudget', 'ResetBudgetMutationInput', 'errors { message }', { startDate: FIRST_MONTH, filters });
  await reset(INCOME);
  const flex = { budgetSystem: 'fixed_and_flex' };
  await write('updateBudgetSettings', 'UpdateBudgetSettingsMutationInput', 'budgetSystem', flex);
  await reset(FIXED);
  const start = { startDate: FIRST_MONTH };
  await write('initializeFlexBudget', 'InitializeFlexBudgetMutationInput', 'budgetItem { id }', start);
  await home.plan('travel', FIRST_MONTH, TRAVEL, true);
  const planned = (await home.read(FIRST_MONTH)).flexible()[0]?.[0] ?? 0;
  // The ordinary months take at most 500 from the flexible budget, so with more than 1000 planned
  // none of them can go over by accident.
  expect(planned).toBeGreaterThan(1000);

  let travel = 0;
  const told: string[] = [];
  for (const [index, spent] of MONTHS.entries()) {
    const month = addMonths(FIRST_MONTH, index);
    home.setClock(`${endOfMonth(month)}T12:00:00Z`);
    let flexible = planned;
    // Travel keeps what is left from month to month, while the flexible budget starts afresh: 60,
    // then 60 + 60 - 100 = 20, then 80, 140, 200 - 190 = 10, and 70 at the end.
    travel += TRAVEL;
    for (const [category, amount] of Object.entries(spent) as [SystemCategory, number][]) {
      await home.add('Shop', -amount, category, { date: month });
      if (category === 'travel') travel -= amount;
      else flexible -= amount;
    }
    // Subtracting cents can leave floating-point remainders, which would fail the exact
    // comparisons below.
    const left = Math.round(100 * flexible) / 100;
    // A bare date is read as midnight UTC, so formatting it in a time zone further west would name
    // the month before.
    const name = new Date(month).toLocaleString('en-US', { month: 'long', timeZone: 'UTC' });

    const budget = await home.read(month);
    // The flexible part has a single row, and the total repeats its numbers: planned, 0, spent and
    // left.
    expect([budget.flexible(), budget.total('totalFlexibleExpenses')]).toEqual(
      Array(2).fill([[planned, 0, expect.closeTo(planned - left), left]]),
    );
    expect(budget.category('travel')?.[0]?.[3]).toBeCloseTo(travel);

    const data = await home.graphql('Common_GetJointPlanningData', { startDate: month, endDate: endOfMonth(month) });
    const groceries = home.categoryId('groceries');
    expect(findBudgetOfCategory(data, groceries)).toMatchObject({ kind: 'flexible', amounts: { available: left } });
    for (const choice of ['', groceries]) {
      expect(chooseBudgetLine(data, choice)).toMatchObject({ categoryName: 'Flexible', remainingAmount: left });
    }
    const { category } = await home.graphql('Mobile_CategoryDetailQuery', { categoryId: groceries, month });
    // Groceries draws on the shared flexible budget, so its own page gets neither a planned nor a
    // remaining amount.
    expect(category?.budgetAmountsForMonth).toMatchObject({ plannedAmount: null, remainingAmount: null });

    // The words say which side of zero it is, so the sign is turned for the amount: -50 reads as
    // $50.00 over.
    const state = left < 0 ? `are **${format(-left)}** over` : `have **${format(left)}** left in`;
    for (const question of ['How much is left for groceries?', 'How much is left in my flexible budget?']) {
      expect((await chat.ask(question))?.content).toContain(`You ${state} your flexible budget in ${name} 2026`);
    }
    const insights = (await chat.ask(`Provide insights about my expenses budget for ${name} 2026`))?.content;
    expect(insights).toContain(`You ${state} your flexible budget`);
    expect(insights).not.toMatch(/ over(?:, most of all|:) .*(?:Groceries|Restaurants)/);

    if (left < 0) told.push(`${format(planned - left)} of ${format(planned)} spent in ${name}.`);
    // A cent moved as a transfer leaves the flexible amounts alone. The feed is read after it, so
    // a further entry in an overspent month must not bring a second notice.
    await home.add('Shop', -0.01, 'transfer');
    const { activityEvents } = await home.graphql<{ activityEvents: { edges: { node: { body: string } }[] } }>(
      '{ activityEvents(first: 100, excludeEventTypes: [weekly_recap]) { edges { node { title body } } } }',
    );
    expect(activityEvents.edges.map(({ node }) => node)).toEqual(
      told.map((body) => ({ title: '🚨 Your flexible budget is overspent', body })),
    );
  }
  // May is the one month that goes over, with 2400 + 900.75 = 3300.75 spent.
  expect(told).toHaveLength(1);
  expect((await composeSmartPrompts(home.scope)).map(({ promptText }) => promptText)).toContain(
    'How much is left in my flexible budget?',
  );
});
