import { shiftDay } from '../frame/dates.ts';
import { createBudgetingHome, type BudgetingHome } from '../testing/budgeting.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { readBudget } from './budget.ts';

const server = setUpTestServer();

const FILL = `mutation ($input: ResetBudgetMutationInput!) { resetBudget(input: $input) { errors { message } } }`;
const FILL_FLEXIBLE = `mutation ($input: InitializeFlexBudgetMutationInput!) {
  initializeFlexBudget(input: $input) { budgetItem { plannedCashFlowAmount budgetTarget } }
}`;
const STATUS = '{ budgetStatus { hasBudget hasTransactions willCreateBudgetFromEmptyDefaultCategories } }';

let home: BudgetingHome;

beforeEach(async () => {
  home = await createBudgetingHome(server);
});

const fill = (filters?: object) =>
  home.mutate(FILL, { input: { startDate: '2026-03-01', overwriteExisting: false, filters } });

const readStatus = async () => (await home.graphql(STATUS)).budgetStatus;

test('a first plan is the mean of the last whole months, and leaves alone what has one', async () => {
  await home.add('Market', -200, 'groceries', { date: '2026-01-05' });
  await home.add('Market', -101, 'groceries', { date: '2026-02-28' });
  await home.add('Market', -5000, 'groceries', { date: '2026-03-01' });
  await home.add('Airline', -1200, 'travel', { date: '2025-04-02' });
  await home.add('Refund', 30, 'clothing', { date: '2026-02-02' });
  await home.add('Diner', -60, 'restaurants', { date: '2026-02-02' });
  await home.add('Employer', 9000, 'paychecks', { date: '2026-02-02' });
  expect(await readStatus()).toEqual({
    hasBudget: false,
    hasTransactions: true,
    willCreateBudgetFromEmptyDefaultCategories: false,
  });

  await fill({ categoryType: 'income' });
  expect(await readStatus()).toMatchObject({ hasBudget: false });
  await home.plan('restaurants', '2026-01-01', 15, true);
  await fill({ categoryType: 'expense', budgetVariability: 'non_monthly' });
  await fill({ categoryType: 'expense' });
  const { budgetItem } = await home.mutate(FILL_FLEXIBLE, { input: { startDate: '2026-03-01' } });

  const budget = await home.read('2026-02-01', '2026-04-30');
  const plannedFor = (key: Parameters<typeof budget.category>[0]) => budget.category(key)?.map(([planned]) => planned);
  expect(plannedFor('paychecks')).toEqual([0, 3000, 3000]);
  expect(plannedFor('groceries')).toEqual([0, 100, 100]);
  expect(plannedFor('travel')).toEqual([0, 100, 100]);
  expect(plannedFor('clothing')).toEqual([0, 0, 0]);
  expect(plannedFor('restaurants')).toEqual([15, 15, 15]);
  expect(budgetItem).toEqual({ plannedCashFlowAmount: 110, budgetTarget: 'flex_expense' });
  expect(await readStatus()).toMatchObject({ hasBudget: true });
});

test('a month that the records cover only in part is left out of a first plan', async () => {
  for (const date of ['2026-01-28', '2026-02-01']) await home.add('Transit', -15, 'public_transit', { date });
  await home.add('Landlord', -1450, 'rent', { date: '2026-02-02' });
  await home.add('Insurer', -118.4, 'insurance', { date: '2026-02-03' });
  // Another account's records reach further back, which says nothing of this one's bills.
  const accountId = home.accountId('savings');
  for (const date of ['2025-12-02', '2026-01-02', '2026-02-02'])
    await home.add('Gym', -39, 'fitness', { date, accountId });
  await fill({ categoryType: 'expense' });
  const { category } = await home.read('2026-03-01');
  const planned = (['rent', 'public_transit', 'insurance', 'fitness'] as const).map((key) => category(key)?.[0]?.[0]);
  // A bill is planned in full, or paying it would go over its budget.
  expect(planned).toEqual([1450, 15, 119, 39]);
});

test('without history a household gets a sample plan that its income covers', async () => {
  expect(await readStatus()).toEqual({
    hasBudget: false,
    hasTransactions: false,
    willCreateBudgetFromEmptyDefaultCategories: true,
  });
  await fill();
  const budget = await home.read('2026-03-01');
  const [[income] = [], [expenses] = []] = [budget.total('totalIncome')[0], budget.total('totalExpenses')[0]];
  expect(expenses).toBeGreaterThan(1000);
  expect(income).toBeGreaterThan(Number(expenses));
});

test('the sample household has a budget that fits its spending, with something overspent and something left', async () => {
  // On the first day of a month, its whole plan would stand against next to no spending.
  const sample = await server.createHousehold({ now: '2026-03-18T12:00:00Z', sample: true });
  const today = sample.scope.today();
  const { totals, byCategory, groups } = await readBudget(sample.scope, shiftDay(today, { months: -11 }), today);
  const sum = (name: 'planned' | 'actual') => totals.expenses.reduce((total, month) => total + (month[name] ?? 0), 0);
  expect(Math.abs(sum('planned') / sum('actual') - 1)).toBeLessThan(0.1);
  expect(totals.income.at(-1)?.planned).toBeGreaterThan(totals.expenses.at(-1)?.planned ?? Infinity);
  expect([...byCategory.values()].some((amounts) => (amounts.at(-1)?.remaining ?? 0) < 0)).toBe(true);
  expect(groups.filter((group) => group.groupLevelBudgetingEnabled)).toHaveLength(1);
});
