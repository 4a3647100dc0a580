import type { SystemCategory } from '../categories/defaults.ts';
import { shiftDay } from '../frame/dates.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { createBudgetingHome, type BudgetingHome } from '../testing/budgeting.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { readBudget } from './budget.ts';
import { findUsual } from './usual.ts';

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

test('a first plan is the mean of the whole months that are known, and leaves alone what has one', async () => {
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
  expect(plannedFor('paychecks')).toEqual([0, 900, 900]);
  expect(plannedFor('groceries')).toEqual([0, 30, 30]);
  expect(plannedFor('travel')).toEqual([0, 100, 100]);
  expect(plannedFor('clothing')).toEqual([0, 0, 0]);
  expect(plannedFor('restaurants')).toEqual([15, 15, 15]);
  expect(budgetItem).toEqual({ plannedCashFlowAmount: 33, budgetTarget: 'flex_expense' });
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

test('the set-up plans for a flexible budget whose categories were sorted just before', async () => {
  for (const date of ['2026-01-05', '2026-02-05']) {
    await home.add('Market', -400, 'groceries', { date });
    await home.add('Diner', -60, 'restaurants', { date });
  }
  await home.graphql('mutation { updateBudgetSettings(input: { budgetSystem: "fixed_and_flex" }) { budgetSystem } }');
  await home.update('groceries', { budgetVariability: 'fixed' });
  expect(await readStatus()).toMatchObject({ hasBudget: false });
  await fill({ categoryType: 'expense', budgetVariability: 'fixed' });
  await home.mutate(FILL_FLEXIBLE, { input: { startDate: '2026-03-01' } });
  const { category, flexible } = await home.read('2026-03-01');
  expect([category('groceries'), flexible()].map((rows) => rows?.[0]?.[0])).toEqual([400, 60]);
});

/** What a household plans that begins its budget on a day. Each payment has its day, its category and its amount. */
async function readFirstPlans(today: string, payments: [string, SystemCategory, number][]) {
  home.setClock(`${today}T12:00:00Z`);
  for (const [date, category, amount] of payments) await home.add(category, amount, category, { date });
  const month = startOfMonth(today);
  await home.mutate(FILL, { input: { startDate: month, overwriteExisting: false } });
  const { category } = await home.read(month);
  return Object.fromEntries(payments.map(([, key]) => [key, category(key)?.[0]?.[0]]));
}

test('where no whole month is known, a first plan is what the last weeks had', async () => {
  const plans = await readFirstPlans('2026-10-12', [
    ['2026-09-12', 'restaurants', -20],
    ['2026-09-20', 'groceries', -234],
    ['2026-09-25', 'paychecks', 1525],
    ['2026-09-28', 'travel', -600],
    ['2026-10-01', 'rent', -951],
    ['2026-10-05', 'auto_payment', -360],
    ['2026-10-08', 'groceries', -355],
    ['2026-10-09', 'paychecks', 1511],
  ]);
  expect(plans).toMatchObject({ rent: 951, auto_payment: 360, groceries: 589, paychecks: 3036, travel: 50 });
});

test('what comes each month is planned as it came last, and all else as a year’s mean', async () => {
  const months = Array.from({ length: 13 }, (_, index) => addMonths('2025-04-01', index));
  const plans = await readFirstPlans('2026-05-04', [
    ...months.map((month, index): [string, SystemCategory, number] => [month, 'rent', index < 11 ? -2931.5 : -3231.5]),
    ...months.map((month): [string, SystemCategory, number] => [month, 'paychecks', 11293]),
    ['2026-04-30', 'paychecks', 3822],
    ['2026-04-10', 'other_income', 2092.52],
    ...['2025-07-09', '2025-11-09'].map((day): [string, SystemCategory, number] => [day, 'insurance', -658.63]),
    ['2026-03-09', 'insurance', -222.01],
    // A loan that was paid off in February
    ...months.slice(0, 11).map((month): [string, SystemCategory, number] => [month, 'loan_repayment', -400]),
  ]);
  expect(plans).toEqual({ paychecks: 11293, rent: 3232, other_income: 174, insurance: 129, loan_repayment: 0 });
});

test('a month that the last file doesn’t reach isn’t one without expenses', () => {
  const known = { from: '2025-01-01', until: '2026-06-30' };
  const trip = { day: '2025-07-20', cents: 120_000 };
  const travel = { type: 'expense', variability: 'non_monthly' } as const;
  expect(findUsual([trip], known, '2026-09-10', travel)).toBe(10_000);
});

test('without two weeks of history a household gets a sample plan that its income covers', async () => {
  expect(await readStatus()).toEqual({
    hasBudget: false,
    hasTransactions: false,
    willCreateBudgetFromEmptyDefaultCategories: true,
  });
  // Less than two weeks say nothing of a month.
  await home.add('Market', -80, 'groceries', { date: '2026-03-05' });
  await fill();
  const budget = await home.read('2026-03-01');
  const [[income] = [], [expenses] = []] = [budget.total('totalIncome')[0], budget.total('totalExpenses')[0]];
  expect(expenses).toBeGreaterThan(1000);
  expect(income).toBeGreaterThan(Number(expenses));

  await home.add('Market', -80, 'groceries', { date: '2026-03-04' });
  expect(await readStatus()).toMatchObject({ willCreateBudgetFromEmptyDefaultCategories: false });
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
