import { createBudgetingHome, type BudgetingHome } from '../testing/budgeting.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const RESET = `mutation ($input: ResetBudgetRolloverInput!) { resetBudgetRollover(input: $input) { errors { message } } }`;

let home: BudgetingHome;

/** 100 planned for each month of 2026, of which January spent 30, February 150 and March 20. */
beforeEach(async () => {
  home = await createBudgetingHome(server);
  await home.plan('groceries', '2026-01-01', 100, true);
  await home.add('Market', -30, 'groceries', { date: '2026-01-31' });
  await home.add('Market', -150, 'groceries', { date: '2026-02-01' });
  await home.add('Market', -20);
});

const period = (rolloverStartMonth: string, rolloverStartingBalance?: number) => ({
  rolloverEnabled: true,
  rolloverStartMonth,
  rolloverStartingBalance,
});

const reset = (startMonth: string) =>
  home.mutate(RESET, { input: { categoryId: home.categoryId('groceries'), startMonth } });

const readCarried = async () =>
  (await home.read('2026-01-01', '2026-04-30')).category('groceries')?.map(([, carried]) => carried);

test.each([
  // What was saved one after another, and what January to April took over from the month before
  [[period('2026-01-01', 10)], [10, 80, 30, 110]],
  [[period('2026-02-01')], [0, 0, -50, 30]],
  // Sent back unchanged, and a later start whose balance nobody gave: both keep the money carried so far.
  [
    [period('2026-01-01', 10), period('2026-01-01', 10)],
    [10, 80, 30, 110],
  ],
  [
    [period('2026-01-01', 10), period('2026-03-01')],
    [10, 80, 30, 110],
  ],
  [
    [period('2026-01-01', 10), period('2026-03-01', 5)],
    [0, 0, 5, 85],
  ],
  [
    [period('2026-01-01', 10), { name: 'Food' }],
    [10, 80, 30, 110],
  ],
  [
    [period('2026-01-01', 10), { rolloverEnabled: false }],
    [0, 0, 0, 0],
  ],
])('saving %j carries %j', async (updates, expected) => {
  for (const changes of updates) expect(await home.update('groceries', changes)).toMatchObject({ errors: null });
  expect(await readCarried()).toEqual(expected);
});

test('a reset begins anew at 0 and leaves earlier months as they were', async () => {
  await home.update('groceries', {
    ...period('2026-01-01', 10),
    budgetVariability: 'non_monthly',
    rolloverTargetAmount: 400,
  });
  expect(await reset('2026-03-01')).toEqual({ errors: null });
  expect(await readCarried()).toEqual([10, 80, 0, 80]);
  expect((await home.read('2025-12-01', '2026-03-31')).rolloverTypes('groceries')).toEqual([
    null,
    'non_monthly',
    'non_monthly',
    'non_monthly',
  ]);

  // The form sends back the new period's values; only a change of them reaches into the old one.
  await home.update('groceries', period('2026-02-01'));
  const { category } = await home.update('groceries', period('2026-03-01', 0));
  expect(category).toMatchObject({
    rolloverPeriod: { startMonth: '2026-03-01', startingBalance: 0, targetAmount: 400, frequency: 'variable' },
  });
  expect(await readCarried()).toEqual([10, 80, 0, 80]);
  await reset('2026-02-01');
  expect(await readCarried()).toEqual([10, 0, 0, 80]);
  await home.update('groceries', period('2026-02-01', 7));
  expect(await readCarried()).toEqual([10, 7, -43, 37]);

  await home.update('groceries', { rolloverEnabled: false });
  expect(await readCarried()).toEqual([0, 0, 0, 0]);
  expect(await reset('2026-03-01')).toEqual({ errors: { message: 'Nothing rolls over into this month.' } });
});

test.each([
  [{ rolloverFutureBudgetAllocation: 45.5 }, 45.5],
  [{ rolloverFutureBudgetAllocation: 45.5, applyRolloverBudgetToFutureMonths: true }, 45.5],
  [{ rolloverFutureBudgetAllocation: 45.5, applyRolloverBudgetToFutureMonths: false }, 100],
])('the settings %j plan %d from this month on', async (changes, expected) => {
  await home.plan('groceries', '2026-05-01', 1);
  await home.update('groceries', { ...changes, ...period('2026-03-01') });
  const budget = await home.read('2026-02-01', '2026-04-30');
  expect(budget.category('groceries')?.map(([planned]) => planned)).toEqual([100, expected, expected]);
});

test('a group that is budgeted as a whole rolls over as one; income never does', async () => {
  await home.updateGroupOf('groceries', { groupLevelBudgetingEnabled: true, ...period('2026-02-01', 0) });
  await home.add('Diner', -10, 'restaurants', { date: '2026-02-10' });
  await home.update('paychecks', period('2026-01-01', 50));
  const budget = await home.read('2026-01-01', '2026-03-31');
  expect(budget.groupOf('groceries')).toEqual([
    [100, 0, 30, 70],
    [100, 0, 160, -60],
    [100, -60, 20, 20],
  ]);
  expect(budget.rolloverTypes('paychecks')).toEqual([null, null, null]);
});
