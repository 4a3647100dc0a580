import type { SystemCategory } from '../categories/defaults.ts';
import { createBudgetingHome, type BudgetingHome, MOVE_CATEGORY, SET_SYSTEM } from '../testing/budgeting.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const GET_TAKEOVER = `query ($id: UUID!, $moveToCategoryId: UUID) {
  categoryDeletionInfo(id: $id) { budgetTakeover(moveToCategoryId: $moveToCategoryId) { name amount endingAmount } }
}`;

/** What the household spends in each month. */
const USUAL = { groceries: 800, restaurants: 300, clothing: 100, shopping: 200 } as const;

let home: BudgetingHome;

/** On 18 March, a flexible budget has twice what its categories usually take, and Rent $1,000. */
beforeEach(async () => {
  home = await createBudgetingHome(server);
  for (const [category, amount] of Object.entries(USUAL)) {
    for (const month of ['2025-12', '2026-01', '2026-02']) {
      await home.add('Market', -amount, category as SystemCategory, { date: `${month}-10` });
    }
  }
  await setSystem({ budgetSystem: 'fixed_and_flex' });
  await planFlexible(2800);
  await home.plan('rent', '2026-03-01', 1000, true);
});

const setSystem = (input: object) => home.graphql(SET_SYSTEM, { input });
const planFlexible = (amount: number) =>
  home.mutate('Common_UpdateFlexBudgetMutation', { input: { startDate: '2026-03-01', amount, applyToFuture: true } });
const moveTo = (category: SystemCategory, group: SystemCategory) =>
  home.graphql(MOVE_CATEGORY, { id: home.categoryId(category), categoryGroupId: home.groupOf(group) });

const toPlans = (rows: (number | null | undefined)[][] = []) => rows.map(([planned]) => planned);

/** What is planned for this month and the next. */
async function readPlans() {
  const { total, flexible, category, groupOf } = await home.read('2026-03-01', '2026-04-30');
  return {
    total: toPlans(total('totalExpenses')),
    flexible: toPlans(flexible()),
    groceries: toPlans(category('groceries')),
    food: toPlans(groupOf('groceries')),
  };
}

test.each<[string, object, (isBack: boolean) => Promise<unknown>]>([
  [
    'a category that becomes fixed',
    { total: [3800, 3800], flexible: [1200, 1200], groceries: [1600, 1600] },
    (isBack) => home.update('groceries', { budgetVariability: isBack ? 'flexible' : 'fixed' }),
  ],
  [
    'a category that the budget leaves out',
    { total: [2200, 2200], flexible: [1200, 1200], groceries: [] },
    (excludeFromBudget) => home.update('groceries', { excludeFromBudget: !excludeFromBudget }),
  ],
  [
    'a group that becomes fixed as a whole',
    { total: [3800, 3800], flexible: [600, 600], food: [2200, 2200] },
    (isBack) => home.updateGroupOf('groceries', { groupLevelBudgetingEnabled: !isBack, budgetVariability: 'fixed' }),
  ],
  [
    'a category that moves to such a group',
    { total: [3800, 3800], flexible: [1200, 1200], groceries: [null, null] },
    async (isBack) => {
      const rent = { groupLevelBudgetingEnabled: true, budgetVariability: 'fixed' };
      if (!isBack) await home.updateGroupOf('rent', rent);
      await moveTo('groceries', isBack ? 'restaurants' : 'rent');
    },
  ],
])('%s takes its share of the flexible budget along, and gives it back when it returns', async (_, plans, change) => {
  const before = await readPlans();
  expect(before).toMatchObject({ total: [3800, 3800], flexible: [2800, 2800], groceries: [null, null] });
  await change(false);
  expect(await readPlans()).toMatchObject(plans);
  await change(true);
  expect(await readPlans()).toEqual(before);
});

test('several that leave have the same shares in any order, and one with a plan of its own has that alone', async () => {
  await home.plan('restaurants', '2026-04-01', 90);
  await home.update('restaurants', { budgetVariability: 'fixed' });
  await home.update('groceries', { budgetVariability: 'fixed' });
  const { category, flexible } = await home.read('2026-03-01', '2026-05-31');
  expect(toPlans(category('restaurants'))).toEqual([600, 90, 600]);
  expect(toPlans(category('groceries'))).toEqual([1600, 1970, 1600]);
  expect(toPlans(flexible())).toEqual([600, 740, 600]);
});

test('what somebody plans for a category meanwhile stays its own, also when it leaves again', async () => {
  const toKind = (budgetVariability: string) => home.update('groceries', { budgetVariability });
  await toKind('fixed');
  await home.plan('groceries', '2026-03-01', 1650, true);
  const fixed = await readPlans();
  await toKind('flexible');
  expect(await readPlans()).toMatchObject({ flexible: [2850, 2850], groceries: [1650, 1650] });
  await toKind('fixed');
  expect(await readPlans()).toEqual(fixed);
});

test('a category takes along its share of a group that is budgeted as a whole', async () => {
  await setSystem({ budgetSystem: 'groups_and_categories' });
  await home.updateGroupOf('groceries', { groupLevelBudgetingEnabled: true });
  const before = await readPlans();
  expect(before.food).toEqual([2200, 2200]);
  await moveTo('groceries', 'shopping');
  expect(await readPlans()).toEqual({ ...before, food: [600, 600], groceries: [1600, 1600] });
  await moveTo('groceries', 'restaurants');
  expect(await readPlans()).toEqual(before);
});

test('what becomes non-monthly begins to roll over with what it takes along', async () => {
  await home.update('clothing', { budgetVariability: 'non_monthly' });
  const { category } = await home.read('2026-03-01', '2026-05-31');
  expect(category('clothing')?.map(([planned, carried]) => [planned, carried])).toEqual([
    [200, 0],
    [200, 200],
    [200, 400],
  ]);
});

test('what a flexible budget has carried on for a category goes along, too', async () => {
  await setSystem({ rolloverEnabled: true, rolloverStartMonth: '2026-03-01', rolloverStartingBalance: 0 });
  home.setClock('2026-04-10T12:00:00Z');
  const readTotal = async () => (await home.read('2026-04-01', '2026-05-31')).total('totalExpenses');
  const before = await readTotal();
  await home.update('groceries', { budgetVariability: 'fixed' });
  expect(await readTotal()).toEqual(before);
  // Nothing was spent in March, so that each category has left as much of it.
  expect((await home.read('2026-04-01')).category('groceries')?.[0]?.[1]).toBe(127);
  await home.update('groceries', { budgetVariability: 'flexible' });
  expect(await readTotal()).toEqual(before);
});

test('whoever takes the place of a category outside of the flexible budget has its share', async () => {
  const [id, moveToCategoryId] = [home.categoryId('groceries'), home.categoryId('rent')];
  expect(await home.graphql(GET_TAKEOVER, { id, moveToCategoryId })).toEqual({
    categoryDeletionInfo: { budgetTakeover: { name: 'Rent', amount: 1600, endingAmount: 0 } },
  });
  await home.mutate('Mobile_DeleteCategoryMutation', { id, moveToCategoryId });
  const { category, flexible } = await home.read('2026-03-01');
  expect([category('rent'), flexible()].map(toPlans)).toEqual([[2600], [1200]]);
});
