/*
 * Checks that plans and carried balances survive when a household's history, accounts, categories,
 * groups or budget system change. The tests in the describe block start from one small home on 18
 * March, apply a change through the API and compare the months with known rows of dollars. Usually
 * a month that is over keeps what it had left even if its transactions go, unless somebody
 * corrects them by hand, while the open month takes the change. Moving the clock ends further
 * months in between, so the order of clock, change and reading matters. Two more tests look at the
 * flexible budgets of new households, and the last applies random changes to a larger sample and
 * compares sums before and after.
 */
import { sum } from 'es-toolkit';
import { listAccounts } from '../accounts/accounts.ts';
import { listCategories, listCategoryGroups } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import { createRandom } from '../frame/random.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { createBudgetingHome, type BudgetingHome, MOVE_CATEGORY, SET_SYSTEM } from '../testing/budgeting.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { linkBank } from '../testing/visitBank.ts';
import { readBudget } from './budget.ts';
import { followMonths } from './past.ts';
import { isInBudget } from './plannable.ts';
import { plan } from './planning.ts';
import { FLEXIBLE_BUCKET } from './plans.ts';
import { readSetup } from './setup.ts';

const server = setUpTestServer();

/**
 * Spread into both the preview and the deletion, so that both select the same transactions.
 */
const KINDS = { includeManual: true, includeSynced: true, includeUploaded: true };
/**
 * `graphql` takes a whole document like this one, or just the name of an operation, such as
 * `Common_DeleteCategoryGroup`.
 */
const DELETE_HISTORY = `mutation ($input: DeleteTransactionsInput!) {
  deleteTransactions(input: $input) { success errors { message } }
}`;
const DELETE_ACCOUNT = 'mutation ($id: UUID!) { deleteAccount(id: $id) { deleted errors { message } } }';
const RESTORE_ACCOUNT = 'mutation ($id: ID!) { undeleteAccount(input: { id: $id }) { undeleted errors { message } } }';
const RESTORE_CATEGORY = 'mutation ($id: UUID!) { restoreCategory(id: $id) { category { id } } }';
const UPDATE_ACCOUNT = `mutation ($input: UpdateAccountMutationInput!) {
  updateAccount(input: $input) { errors { message } }
}`;
const DELETE_CONNECTION = `mutation ($input: DeleteCredentialMutationInput!) {
  deleteCredential(input: $input) { errors { message } }
}`;
const DELETE_TICKED = `mutation ($ids: [ID!]!, $count: Int!) {
  bulkDeleteTransactions(
    input: { isAllSelected: false, selectedTransactionIds: $ids, expectedAffectedTransactionCount: $count }
  ) { errors { message } }
}`;
const FILL = 'mutation ($input: ResetBudgetMutationInput!) { resetBudget(input: $input) { errors { message } } }';
const FILL_FLEXIBLE = `mutation ($input: InitializeFlexBudgetMutationInput!) {
  initializeFlexBudget(input: $input) { budgetItem { id } }
}`;
/**
 * Without `moveToCategoryId` it answers for a category that is deleted with no successor, and the
 * name is null.
 */
const GET_TAKEOVER = `query ($id: UUID!, $moveToCategoryId: UUID) {
  categoryDeletionInfo(id: $id) { budgetTakeover(moveToCategoryId: $moveToCategoryId) { name amount endingAmount } }
}`;

/**
 * Narrow enough that both the small home and the random sample household fit.
 */
type Home = Pick<BudgetingHome, 'graphql' | 'scope'>;

/**
 * Deletes what lies before a day, which itself stays. The preview has to come first, since the
 * mutation wants to be told how many transactions it will affect.
 */
async function deleteHistory({ graphql }: Home, beforeDate: string) {
  const { previewDeleteTransactions: preview } = await graphql<{ previewDeleteTransactions: { totalCount: number } }>(
    'Common_PreviewDeleteTransactions',
    { beforeDate, ...KINDS },
  );
  const input = { beforeDate, ...KINDS, expectedAffectedTransactionsCount: preview.totalCount };
  // A refused deletion fails here, rather than later in a comparison of balances that would be
  // hard to read.
  expect(await graphql(DELETE_HISTORY, { input })).toMatchObject({ deleteTransactions: { success: true } });
}

describe('on 18 March', () => {
  // Replaced before each test. The helpers below look it up when they are called, so they read the
  // home of the running test.
  let home: BudgetingHome;

  /**
   * Two funds, Travel and Entertainment, and Shopping, budgeted as a whole. They have $160 and $65 from February, and
   * $1,025 are left in all.
   */
  beforeEach(async () => {
    home = await createBudgetingHome(server);
    // The last argument lets a plan go on into later months. So the amounts from January also
    // stand in February and March: 100 + 40 + 300, and 395 for the Shopping group, make 835 in
    // both.
    await home.plan('travel', '2026-01-01', 100, true);
    await home.plan('entertainment', '2026-01-01', 40, true);
    await home.plan('groceries', '2026-01-01', 300, true);
    await home.updateGroupOf('shopping', { groupLevelBudgetingEnabled: true });
    const shopping = { categoryGroupId: home.groupOf('shopping'), startDate: '2026-01-01', timeframe: 'month' };
    await home.mutate('Common_UpdateBudgetItem', { input: { ...shopping, amount: 395, applyToFuture: true } });

    // What is spread with `card` is paid by credit card, the rest from another account. By card it
    // is 60 + 15 + 50 = 125 in February and 10 in March, which are the amounts that go when a test
    // deletes the account.
    const card = { accountId: home.accountId('credit_card') };
    await home.add('Trains', -30, 'travel', { date: '2026-01-10' });
    await home.add('Trains', -60, 'travel', { date: '2026-02-10', ...card });
    // Without a date, a purchase counts in March, the month that is still open.
    await home.add('Trains', -10, 'travel', card);
    await home.add('Cinema', -15, 'entertainment', { date: '2026-02-11', ...card });
    await home.add('Cinema', -5, 'entertainment');
    await home.add('Shoes', -100, 'clothing', { date: '2026-02-12' });
    await home.add('Mall', -50, 'shopping', { date: '2026-02-13', ...card });
    await home.add('Mall', -20, 'shopping');
    // Both funds reach back to January, so the earlier months count. Travel has 50 + 100 - 30 =
    // 120 after January and 120 + 100 - 60 = 160 after February. Entertainment has 40, then 40 +
    // 40 - 15 = 65.
    const fund = { rolloverEnabled: true, rolloverStartMonth: '2026-01-01' };
    await home.update('travel', { ...fund, rolloverStartingBalance: 50 });
    await home.update('entertainment', fund);
    // Checks the setup itself, so that a later failure is due to the change under test. The
    // constants are declared further down, but a hook runs only after the whole describe body has
    // been evaluated.
    expect(await readTotals()).toEqual([FEBRUARY, MARCH]);
  });

  // The columns are planned, carried in, spent and left, in dollars. Here that is 835 + (120 + 40)
  // - (60 + 15 + 100 + 50) = 770.
  const FEBRUARY = [835, 160, 225, 770];
  // The funds bring in 160 + 65, and 10 + 5 + 20 are spent: 835 + 225 - 35 = 1025. What groceries
  // and Shopping had left in February is missing, as they don't roll over.
  const MARCH = [835, 225, 35, 1025];
  const readTotals = async () => (await home.read('2026-02-01', '2026-03-31')).total('totalExpenses');
  // What comes into Travel in each month from January to April. A month whose history has been
  // deleted gives null, which is not the same as a zero.
  const readCarried = async () =>
    (await home.read('2026-01-01', '2026-04-30')).category('travel')?.map(([, carried]) => carried);

  test('a history that is deleted leaves balances behind, and no plans that would seem unspent', async () => {
    await deleteHistory(home, '2026-03-01');
    // The 225 that come into March no longer follow from February, whose columns all read zero.
    // They have to be kept as a balance of their own.
    expect(await readTotals()).toEqual([[0, 0, 0, 0], MARCH]);
    expect(await readCarried()).toEqual([null, null, 160, 250]);
  });

  test('what is deleted of a month stays paid', async () => {
    // The cut falls between purchases of one month: Travel's 60 of the 10th and the cinema's 15 of
    // the 11th go, while the 100 and 50 of the 12th and 13th stay.
    await deleteHistory(home, '2026-02-12');
    const { category, groupOf } = await home.read('2026-02-01', '2026-03-31');
    // February no longer adds up by its own columns: 100 + 120 - 0 would be 220, but 160 are left
    // because the deleted 60 still count as paid. March begins with these 160.
    expect(category('travel')).toEqual([
      [100, 120, 0, 160],
      [100, 160, 10, 250],
    ]);
    // None of the group's purchases was deleted, so its row still adds up: 395 - (100 + 50) = 245.
    expect(groupOf('shopping')?.[0]).toEqual([395, 0, 150, 245]);
  });

  // Two o'clock UTC on 1 April is ten in the evening of 31 March in New York, so March is still
  // open in both cases. Judged by UTC it would be over, and its 10 would stay paid.
  test.each([
    ['on 18 March', 'UTC', '2026-03-18T12:00:00Z'],
    ['on the last evening of the month, which is April elsewhere', 'America/New_York', '2026-04-01T02:00:00Z'],
  ])(
    'an account that is deleted %s gives back only that month, and a restored one takes only that',
    async (_, timezone, deletedAt) => {
      await home.rest('PATCH', '/users/me/', { timezone });
      const id = home.accountId('credit_card');
      // Read before the deletion, because April has to look the same again after the restoration,
      // by which time it is the open month.
      const april = (await home.read('2026-04-01')).total('totalExpenses');
      home.setClock(deletedAt);
      // The card's 125 leave 100 as spent in February, with 770 left as before. March gets its 10
      // back: 25 are spent and 1035 left.
      await home.graphql(DELETE_ACCOUNT, { id });
      // What it spent in February isn't left over there: it stays paid.
      expect(await readTotals()).toEqual([
        [835, 160, 100, 770],
        [835, 225, 25, 1035],
      ]);

      // Now March is over too, and it ended with the 10 given back. Restoring has to take them
      // there again, or April would begin with 10 too much.
      home.setClock('2026-04-10T12:00:00Z');
      await home.graphql(RESTORE_ACCOUNT, { id });
      expect(await readTotals()).toEqual([FEBRUARY, MARCH]);
      expect((await home.read('2026-04-01')).total('totalExpenses')).toEqual(april);
    },
  );

  test.each(['groups_and_categories', 'fixed_and_flex'])(
    'what comes back has its plan again, though the budget has another system by now than %s',
    async (budgetSystem) => {
      const setSystem = (input: object) => home.graphql(SET_SYSTEM, { input });
      // Drops what is carried and left. Those columns differ between the systems, since a common
      // budget that begins anew keeps the money of funds beside it. Planned and spent amounts can
      // be compared in both.
      const readPlans = async () => (await readTotals()).map(([planned, , actual]) => [planned, actual]);
      const before = await readPlans();
      const id = home.accountId('credit_card');
      // Puts Travel into the flexible budget, so that the card's purchases belong to the common
      // plan under one system and to the category's own under the other.
      await home.update('travel', { budgetVariability: 'flexible' });
      await setSystem({ budgetSystem });
      await home.graphql(DELETE_ACCOUNT, { id });
      const without = await readPlans();
      const isFlexible = budgetSystem === 'fixed_and_flex';
      // The account is deleted under one system and restored under the other, so the plan that
      // comes back has to fit a budget of another shape.
      await setSystem({ budgetSystem: isFlexible ? 'groups_and_categories' : 'fixed_and_flex' });
      expect(await readPlans()).toEqual(without);
      await home.graphql(RESTORE_ACCOUNT, { id });
      expect(await readPlans()).toEqual(before);
      // Back in the system of the setup, all four columns can be compared again, balances
      // included.
      await setSystem({ budgetSystem: 'groups_and_categories' });
      expect(await readTotals()).toEqual([FEBRUARY, MARCH]);
    },
  );

  test('what comes back finds the plan of its own category again, though its group was budgeted as a whole', async () => {
    const id = home.accountId('credit_card');
    await home.plan('restaurants', '2026-02-01', 100, true);
    await home.add('Diner', -80, 'restaurants', { date: '2026-02-14', accountId: id });
    const before = await readTotals();
    // Restaurants is in the same group as groceries, and its 80 were paid by card. The account
    // goes while the group has the plan, and returns when the categories have their own again.
    await home.updateGroupOf('groceries', { groupLevelBudgetingEnabled: true });
    await home.graphql(DELETE_ACCOUNT, { id });
    await home.updateGroupOf('groceries', { groupLevelBudgetingEnabled: false });
    await home.graphql(RESTORE_ACCOUNT, { id });
    expect(await readTotals()).toEqual(before);
  });

  test('an account that brought more refunds than purchases leaves plans alone when it is deleted and restored', async () => {
    const id = home.accountId('credit_card');
    // With no other groceries purchase on the card, its spending there in February is -30. Taking
    // that away and bringing it back has to cancel out for an amount below zero as well.
    await home.add('Market', 30, 'groceries', { date: '2026-02-10', accountId: id });
    const before = await readTotals();
    await home.graphql(DELETE_ACCOUNT, { id });
    await home.graphql(RESTORE_ACCOUNT, { id });
    expect(await readTotals()).toEqual(before);
  });

  test('who takes over the transactions of a category takes over its plan and balance', async () => {
    const [id, moveToCategoryId] = [home.categoryId('travel'), home.categoryId('entertainment')];
    // Travel has 160 + 100 - 10 = 250 in March. Entertainment rolls over too, so nothing of that
    // ends.
    expect(await home.graphql(GET_TAKEOVER, { id, moveToCategoryId })).toEqual({
      categoryDeletionInfo: { budgetTakeover: { name: 'Entertainment', amount: 250, endingAmount: 0 } },
    });
    await home.mutate('Mobile_DeleteCategoryMutation', { id, moveToCategoryId });
    expect(await readTotals()).toEqual([FEBRUARY, MARCH]);
    // Each column is the sum of both categories: 100 + 40, 160 + 65 and 10 + 5, which leaves 350.
    expect((await home.read('2026-03-01')).category('entertainment')).toEqual([[140, 225, 15, 350]]);

    home.setClock('2026-05-10T12:00:00Z');
    // Restoring Travel takes nothing back from its successor, so it stands at zero from March to
    // May.
    await home.graphql(RESTORE_CATEGORY, { id });
    // Entertainment was not deleted. Restoring it anyway must leave its March as it is.
    await home.graphql(RESTORE_CATEGORY, { id: moveToCategoryId });
    const { category, rolloverTypes } = await home.read('2026-03-01', '2026-05-31');
    expect(category('travel')).toEqual([1, 2, 3].map(() => [0, 0, 0, 0]));
    // Travel rolls over again from May, the month in which it came back. For the two months
    // before, it has no type.
    expect(rolloverTypes('travel')).toEqual([null, null, 'non_monthly']);
    expect(category('entertainment')?.[0]).toEqual([140, 225, 15, 350]);
  });

  test.each<[string, SystemCategory]>([
    ['never', 'groceries'],
    ['only lately', 'entertainment'],
  ])('past months have as much left when a fund goes to one that rolls over %s', async (when, successor) => {
    // Entertainment has been a fund since January. Defined anew from March with a balance of zero,
    // it has no rollover in the earlier months, so Travel's balances of that time find no fund to
    // go to.
    const lately = { rolloverStartMonth: '2026-03-01', rolloverStartingBalance: 0 };
    if (when === 'only lately') await home.update(successor, { ...lately, rolloverEnabled: true });
    // Adds up planned and carried, since a balance that goes to a category without rollover may
    // turn into plan. Their sum and what is left are what must hold. A null counts as zero.
    const readLeft = async () =>
      (await home.read('2026-01-01', '2026-03-31'))
        .total('totalExpenses')
        .map(([planned, carried, , left]) => [(planned ?? 0) + (carried ?? 0), left]);
    const before = await readLeft();
    await home.mutate('Mobile_DeleteCategoryMutation', {
      id: home.categoryId('travel'),
      moveToCategoryId: home.categoryId(successor),
    });
    expect(await readLeft()).toEqual(before);
  });

  test('a category without transactions says what is lost with it, and can hand on its budget as well', async () => {
    const fund = { rolloverEnabled: true, rolloverStartMonth: '2026-02-01' };
    await home.plan('gifts', '2026-02-01', 20, true);
    await home.update('gifts', fund);
    // Read once Gifts is a fund, so March has 835 + 20 planned and 225 + 20 carried here.
    const before = await readTotals();
    const readTakeover = async (moveTo?: SystemCategory) =>
      (
        await home.graphql(GET_TAKEOVER, {
          id: home.categoryId('gifts'),
          moveToCategoryId: moveTo && home.categoryId(moveTo),
        })
      ).categoryDeletionInfo?.budgetTakeover;
    // The 40 are 20 carried from February and 20 planned for March.
    expect(await readTakeover()).toEqual({ name: null, amount: 40, endingAmount: 0 });
    // Paychecks gives the same answer as no successor at all: it can't take over this budget.
    expect(await readTakeover('paychecks')).toEqual({ name: null, amount: 40, endingAmount: 0 });
    // Groceries doesn't roll over, so 20 of the 40 end there. Travel is a fund and loses nothing.
    expect(await readTakeover('groceries')).toEqual({ name: 'Groceries', amount: 40, endingAmount: 20 });
    expect(await readTakeover('travel')).toEqual({ name: 'Travel', amount: 40, endingAmount: 0 });
    await home.mutate('Mobile_DeleteCategoryMutation', {
      id: home.categoryId('gifts'),
      moveToCategoryId: home.categoryId('travel'),
    });
    expect(await readTotals()).toEqual(before);
  });

  test.each([
    [
      'its categories move to another group',
      (id: string) => ['Common_DeleteCategoryGroup', { id, moveToGroupId: home.groupOf('travel') }] as const,
    ],
    [
      'it is budgeted by category',
      (id: string) => ['Common_UpdateCategoryGroup', { input: { id, groupLevelBudgetingEnabled: false } }] as const,
    ],
  ])('the plan of a group is shared among its categories when %s', async (_, toMutation) => {
    const before = await readTotals();
    const [mutation, variables] = toMutation(home.groupOf('shopping'));
    await home.graphql(mutation, variables);
    // The 395 are split in the ratio of February's 100 and 50, which would be 263.33 and 131.67.
    // The shares are whole dollars, 264 and 131, which still add up to 395. Electronics had no
    // purchases and gets nothing.
    const { category } = await home.read('2026-03-01');
    // By what they took in February, the one whole month that the household knows of.
    expect([category('clothing'), category('shopping'), category('electronics')]).toEqual([
      [[264, 0, 0, 264]],
      [[131, 0, 20, 111]],
      [[0, 0, 0, 0]],
    ]);
    expect(await readTotals()).toEqual(before);
  });

  test('a group takes the plans that its categories have by now, and gives each its own back', async () => {
    const switchGroup = (groupLevelBudgetingEnabled: boolean) =>
      home.updateGroupOf('groceries', { groupLevelBudgetingEnabled });
    await home.plan('restaurants', '2026-03-01', 120.5, true);
    // This first round gives the group 300 + 120.50 = 420.50. That sum must not come back at the
    // next switch, when groceries has changed to 280.25 and the group should have 400.75.
    await switchGroup(true);
    await switchGroup(false);
    await home.plan('groceries', '2026-03-01', 280.25, true);
    await switchGroup(true);
    expect((await home.read('2026-03-01')).groupOf('groceries')).toEqual([[400.75, 0, 0, 400.75]]);
    await switchGroup(false);
    // Both months are read, because the changes count from March on: in February, groceries still
    // has 300 and restaurants nothing.
    const { category } = await home.read('2026-02-01', '2026-03-31');
    expect([category('groceries'), category('restaurants')].map((rows) => rows?.map(([planned]) => planned))).toEqual([
      [300, 280.25],
      [0, 120.5],
    ]);
  });

  test.each<[string, (isBack: boolean) => Promise<unknown>]>([
    [
      'flexible',
      (isBack) =>
        home.graphql(SET_SYSTEM, { input: { budgetSystem: isBack ? 'groups_and_categories' : 'fixed_and_flex' } }),
    ],
    ['by group', (isBack) => home.updateGroupOf('travel', { groupLevelBudgetingEnabled: !isBack })],
  ])('whoever tries a budget that is %s and goes back finds everything as it was', async (_, change) => {
    // Needed for the first case, where Travel has to be among the flexible categories. The other
    // case goes by its group.
    await home.update('travel', { budgetVariability: 'flexible' });
    // Goes as far as April, so that plans and balances of months to come have to return as well.
    const read = async () => {
      const { category, groupOf } = await home.read('2026-02-01', '2026-04-30');
      return [category('travel'), category('entertainment'), category('groceries'), groupOf('shopping')];
    };
    const before = await read();
    // In March the 225 of the funds leave the totals: 835 - 35 = 800. February is over and keeps
    // its row.
    await change(false);
    // What funds have is beside it at once, or it would be there to spend twice.
    expect(await readTotals()).toEqual([FEBRUARY, [835, 0, 35, 800]]);
    await change(true);
    expect(await read()).toEqual(before);
  });

  test.each<[string, (isBack: boolean) => Promise<unknown>]>([
    [
      'flexible',
      (isBack) =>
        home.graphql(SET_SYSTEM, { input: { budgetSystem: isBack ? 'groups_and_categories' : 'fixed_and_flex' } }),
    ],
    ['by group', (isBack) => home.updateGroupOf('travel', { groupLevelBudgetingEnabled: !isBack })],
    [
      'by group, where that has nothing else,',
      async (isBack) => {
        // Leaves Travel as the one member of its group that counts, by a change in the table
        // itself. It is made on the way in alone; the way back just switches the group.
        const { db } = home.scope;
        const others = db.updateTable('category').where('id', '!=', home.categoryId('travel'));
        const ofGroup = others.where('groupId', '=', home.groupOf('travel'));
        if (!isBack) await ofGroup.set({ excludeFromBudget: true }).execute();
        await home.updateGroupOf('travel', { groupLevelBudgetingEnabled: !isBack });
      },
    ],
  ])('a fund outlasts some months with a budget that is %s and begins anew each month', async (_, change) => {
    await home.update('travel', { budgetVariability: 'flexible' });
    // On 18 March this is a forecast. It has to come true once May is there, although a common
    // budget was in force in between.
    const readMay = async () => (await home.read('2026-05-01')).category('travel');
    const before = await readMay();
    await change(false);
    // March and April end under the common budget. Their totals are read before the way back,
    // which must not change them any more.
    home.setClock('2026-05-10T12:00:00Z');
    const past = (await home.read('2026-02-01', '2026-04-30')).total('totalExpenses');
    await change(true);
    expect(await readMay()).toEqual(before);
    expect((await home.read('2026-02-01', '2026-04-30')).total('totalExpenses')).toEqual(past);
  });

  describe('what is planned for rare expenses', () => {
    const setSystem = (budgetSystem: string) => home.graphql(SET_SYSTEM, { input: { budgetSystem } });
    // One entry for each month from February to June. The type is `non_monthly` where Gifts rolls
    // over and null elsewhere.
    const readGifts = async () => {
      const { category, rolloverTypes } = await home.read('2026-02-01', '2026-06-30');
      return { carried: category('gifts')?.map(([, carried]) => carried), types: rolloverTypes('gifts') };
    };

    beforeEach(() => home.plan('gifts', '2026-02-01', 20, true));

    test('ceases to roll over after a try of the flexible budget, unless somebody wanted it to', async () => {
      const [before, travel] = [await readGifts(), await readCarried()];
      await setSystem('fixed_and_flex');
      // Rollover begins in March, the open month, so February's 20 are not carried. From April on,
      // each month adds 20.
      expect((await readGifts()).carried).toEqual([0, 0, 20, 40, 60]);
      // A new name goes through the same update as a target does, but it isn't a wish to save, so
      // the rollover still ends with the flexible budget.
      await home.update('gifts', { name: 'Presents' });
      await setSystem('groups_and_categories');
      expect([await readGifts(), await readCarried()]).toEqual([before, travel]);

      await setSystem('fixed_and_flex');
      // Setting a target shows that somebody wants the fund. The same way back now leaves its
      // balances alone.
      await home.update('gifts', { rolloverTargetAmount: 200 });
      await setSystem('groups_and_categories');
      expect((await readGifts()).carried).toEqual([0, 0, 20, 40, 60]);
    });

    test('leaves each month what it has when the flexible budget ends, and savings of more than a month whole', async () => {
      await setSystem('fixed_and_flex');
      home.setClock('2026-04-10T12:00:00Z');
      const { carried } = await readGifts();
      // April has 20 from March and keeps them, although the system changes on the 10th. Rollover
      // ends with April, so May and June receive nothing.
      await setSystem('groups_and_categories');
      expect(await readGifts()).toEqual({
        carried: [0, 0, 20, 0, 0],
        types: [null, 'non_monthly', 'non_monthly', null, null],
      });
      // Switching back within the same month closes the gap, and the balances read 20, 40 and 60
      // again.
      await setSystem('fixed_and_flex');
      expect((await readGifts()).carried).toEqual(carried);

      // This time a month ends between the two switches. June still gets its 60, 20 each from
      // March, April and May, though the flexible budget was off when May ended.
      home.setClock('2026-05-30T12:00:00Z');
      await setSystem('groups_and_categories');
      home.setClock('2026-06-02T12:00:00Z');
      await setSystem('fixed_and_flex');
      expect((await readGifts()).carried).toEqual(carried);
    });

    test('rolls over only while it is planned as such', async () => {
      await setSystem('fixed_and_flex');
      await home.update('groceries', { budgetVariability: 'non_monthly' });
      const read = async () => (await home.read('2026-03-01', '2026-04-30')).category('groceries');
      // The first index picks April and the second what is carried into it. None of March's 300
      // has been spent, so all of it comes over.
      expect((await read())?.[1]?.[1]).toBe(300);
      await home.update('groceries', { budgetVariability: 'fixed' });
      expect((await read())?.[1]?.[1]).toBe(0);
    });
  });

  test.each([
    ['later', [{ budgetSystem: 'fixed_and_flex' }, { rolloverEnabled: true }]],
    // A form defines it as a whole, with a balance of zero unless somebody enters another.
    [
      'at once',
      [
        {
          budgetSystem: 'fixed_and_flex',
          rolloverEnabled: true,
          rolloverStartMonth: '2026-03-01',
          rolloverStartingBalance: 0,
        },
      ],
    ],
  ])('a budget that begins to roll over %s keeps what has come to it before', async (_, inputs) => {
    await home.update('travel', { budgetVariability: 'flexible' });
    // In both cases the 225 of the funds have to go into the common budget. With the form's zero
    // taken literally, March would have nothing carried and 800 left.
    for (const input of inputs) await home.graphql(SET_SYSTEM, { input });
    expect(await readTotals()).toEqual([FEBRUARY, MARCH]);
  });

  const updateAccount = (changes: object) =>
    home.graphql(UPDATE_ACCOUNT, { input: { id: home.accountId('credit_card'), ...changes } });

  test.each<[string, () => Promise<unknown>]>([
    ['an account no longer counts', () => updateAccount({ hideTransactionsFromReports: true })],
    [
      "an account is a business's, which the budget leaves out",
      async () => {
        // The preference is set first, so that giving the account to the business is what takes
        // its purchases out of the budget.
        await home.graphql('Common_UpdateHouseholdPreferences', { input: { excludeBusinessFromBudget: true } });
        const business = home.scope.db.selectFrom('businessEntity').select('id');
        await updateAccount({ businessEntityId: (await business.executeTakeFirstOrThrow()).id });
      },
    ],
    [
      'a connection is deleted',
      async () => {
        const card = home.scope.db
          .selectFrom('account')
          .select('credentialId')
          .where('id', '=', home.accountId('credit_card'));
        const { credentialId } = await card.executeTakeFirstOrThrow();
        await home.graphql(DELETE_CONNECTION, { input: { credentialId } });
      },
    ],
  ])('a fund keeps what it has from earlier months when %s', async (_, rewrite) => {
    // Read before the change to show that it has an effect: 60 of February's spending must be gone
    // afterwards.
    const spentBefore = (await home.read('2026-02-01')).category('travel')?.[0]?.[2];
    await rewrite();
    const { category } = await home.read('2026-02-01', '2026-03-31');
    // Counted anew without the card, February would leave 120 + 100 = 220. March still begins with
    // 160, as the money was paid whether or not the account counts.
    expect(category('travel')?.map(([, carried]) => carried)).toEqual([120, 160]);
    expect([spentBefore, category('travel')?.[0]?.[2]]).toEqual([60, 0]);
  });

  describe('a business that the budget leaves out', () => {
    // December to February are all over on 18 March, so none of these rows may change when a
    // business is removed.
    const readAll = async () => {
      const { category, flexible, total } = await home.read('2025-12-01', '2026-02-28');
      return [category('groceries'), category('travel'), flexible(), total('totalExpenses')];
    };

    // Creates the business on a given day and returns to 18 March. The day matters: in one test
    // the business is older than its purchases, in the other it is younger than the card's from
    // February.
    async function addBusiness(day: string) {
      home.setClock(`${day}T12:00:00Z`);
      const { businessEntity } = await home.mutate('Common_UpsertBusinessEntity', { input: { name: 'Bakery' } });
      home.setClock('2026-03-18T12:00:00Z');
      await home.graphql('Common_UpdateHouseholdPreferences', { input: { excludeBusinessFromBudget: true } });
      return (businessEntity as { id: string }).id;
    }

    test.each(['groups_and_categories', 'fixed_and_flex'])(
      'changes no month that is over when it is removed (%s)',
      async (budgetSystem) => {
        const businessEntityId = await addBusiness('2026-01-05');
        await home.graphql(SET_SYSTEM, { input: { budgetSystem } });
        for (const date of ['2026-01-20', '2026-02-20', '2026-03-02']) {
          await home.add('Mill', -500, 'groceries', { businessEntityId, date });
          await home.add('Fair', -70, 'travel', { businessEntityId, date });
        }
        const before = await readAll();
        await home.graphql('Common_DeleteBusinessEntity', { id: businessEntityId });
        expect(await readAll()).toEqual(before);
        // March is open, so the purchase of the 2nd counts for the household as soon as the
        // business is gone.
        expect((await home.read('2026-03-01')).category('groceries')?.[0]?.[2]).toBe(500);

        // The latest comes first: `flour` is the purchase of 20 February and `older` that of 20
        // January.
        const [flour, older] = await home.list({ search: 'Mill', endDate: '2026-02-28' });
        const edit = (input: object) => home.graphql('Mobile_UpdateTransactionDetailScreen', { input });
        // Taking the business off a single purchase is a correction by hand, so it counts in
        // February even though that month is over.
        await edit({ id: flour?.id, businessEntityId: null });
        expect((await home.read('2026-02-01')).category('groceries')?.[0]?.[2]).toBe(500);
        // Moved into the open month, January's purchase joins that of 2 March: 500 + 500 = 1000.
        await edit({ id: older?.id, date: '2026-03-03' });
        expect((await home.read('2026-03-01')).category('groceries')?.[0]?.[2]).toBe(1000);
      },
    );

    test('gives back what was taken for its own by mistake', async () => {
      const before = await readAll();
      // The business is one day old when it gets the card, with purchases from February on it.
      // Once it is removed, these have to count again as if it had not existed.
      const id = await addBusiness('2026-03-17');
      await updateAccount({ businessEntityId: id });
      await home.graphql('Common_DeleteBusinessEntity', { id });
      expect(await readAll()).toEqual(before);
    });
  });

  test('the past of an account that is linked later leaves a fund what it has', async () => {
    // The card has a subscription in every month; anything else that it bought may be missing from one.
    await home.plan('subscriptions', '2026-01-01', 300, true);
    await home.update('subscriptions', { rolloverEnabled: true, rolloverStartMonth: '2026-01-01' });
    const read = async () => (await home.read('2026-02-01', '2026-03-31')).category('subscriptions') ?? [];
    // January and February leave 300 each, as nothing has been spent on subscriptions yet.
    expect((await read()).map(([, carried]) => carried)).toEqual([300, 600]);
    await linkBank(home, ['creditCard'], 'ospreyline');
    const rows = await read();
    expect(rows.map(([, carried]) => carried)).toEqual([300, 600]);
    // Equal balances would prove nothing if the card had brought no purchases, so both months must
    // show some.
    for (const [, , spent] of rows) expect(spent).toBeGreaterThan(15);
  });

  test('transactions that somebody ticks and deletes were never spent', async () => {
    // Travel's purchases of January and February, 30 and 60.
    const old = await home.list({ endDate: '2026-02-28', categories: [home.categoryId('travel')] });
    await home.graphql(DELETE_TICKED, { ids: old.map(({ id }) => id), count: 2 });
    // In contrast to a deleted history, these amounts return to the fund: 50 + 100 = 150, then
    // 250, then 250 + 100 - 10 = 340.
    expect(await readCarried()).toEqual([50, 150, 250, 340]);
  });

  test('a correction counts as far back as the books are open', async () => {
    // The list begins with the latest, so `old` is the purchase of 60 from February.
    const [old] = await home.list({ endDate: '2026-02-28', categories: [home.categoryId('travel')] });
    await home.graphql('Mobile_UpdateTransactionDetailScreen', { input: { id: old?.id, amount: -70 } });
    // With 70 instead of 60, February leaves 120 + 100 - 70 = 150, and April begins with 10 less
    // as well.
    expect(await readCarried()).toEqual([50, 120, 150, 240]);
    // January goes, but its 120 remain as what February begins with. From there a correction can
    // still be worked out: back at 60, February leaves 160 again.
    await deleteHistory(home, '2026-02-01');
    await home.graphql('Mobile_UpdateTransactionDetailScreen', { input: { id: old?.id, amount: -60 } });
    expect(await readCarried()).toEqual([null, 120, 160, 250]);
  });
});

test('a flexible budget that a new household was given is shared among its categories', async () => {
  const { graphql, scope } = await server.createHousehold();
  const month = startOfMonth(scope.today());
  const fill = (filters: object) => graphql(FILL, { input: { startDate: month, overwriteExisting: false, filters } });
  await fill({ categoryType: 'income' });
  await graphql(SET_SYSTEM, { input: { budgetSystem: 'fixed_and_flex' } });
  await fill({ categoryType: 'expense', budgetVariability: 'fixed' });
  await graphql(FILL_FLEXIBLE, { input: { startDate: month } });
  const before = await readBudget(scope, month, month);
  // Had the flexible budget been given nothing, there would be nothing to share and the comparison
  // below would say little.
  expect(before.flexible[0]?.planned).toBeGreaterThan(0);

  await graphql(SET_SYSTEM, { input: { budgetSystem: 'groups_and_categories' } });
  const { totals, categories, byCategory } = await readBudget(scope, month, month);
  expect(totals.expenses[0]?.planned).toBe(before.totals.expenses[0]?.planned);
  const groceries = categories.find(({ systemCategory }) => systemCategory === 'groceries');
  // Amounts from `readBudget` are in cents, unlike the dollars of `home.read`, so this is $600.
  expect(byCategory.get(groceries?.id ?? '')?.[0]?.planned).toBe(600_00);
});

test('a flexible budget whose plan an earlier release left behind has it again', async () => {
  const { graphql, scope } = await server.createHousehold();
  const month = startOfMonth(scope.today());
  // Saves the amount under the flexible budget's own key before the system is switched. The switch
  // has to take up this plan.
  await plan(scope, FLEXIBLE_BUCKET, month, 2400_00, { toFuture: true });
  await graphql(SET_SYSTEM, { input: { budgetSystem: 'fixed_and_flex' } });
  expect((await readBudget(scope, month, month)).flexible[0]?.planned).toBe(2400_00);
});

test.each(['1', '2'])(
  'whatever is deleted, moved or switched, plans and balances keep their sum (seed %s)',
  async (seed) => {
    const home = await server.createHousehold({ sample: true, years: 1, transactions: 600 });
    const { scope, graphql } = home;
    // The choices follow from the seed, and each draw depends on how many came before, so a new
    // step or another order gives a different run.
    const random = createRandom(`books ${seed}`);

    async function listExpenses() {
      const categories = (await listCategories(scope)).filter(({ type }) => type === 'expense');
      return { categories, counting: categories.filter(isInBudget) };
    }
    const pickGroup = async () =>
      random.pick((await listCategoryGroups(scope)).filter(({ type }) => type === 'expense'));
    const readSums = async () => {
      const month = startOfMonth(scope.today());
      // Reads four months: two that are over, the current one at index 2 and the next at index 3.
      const { totals } = await readBudget(scope, addMonths(month, -2), addMonths(month, 1));
      const [, , now, next] = totals.expenses;
      // For the current month, planned and carried amounts are added to what funds have beside,
      // because a switch moves money between these: 835 + 225 may become 835 + 0 + 225. The next
      // month gives its plan alone, as what comes into it hangs on what is spent in this one.
      return {
        past: totals.expenses.slice(0, 2).map(({ remaining }) => remaining),
        now: (now?.planned ?? 0) + (now?.rollover ?? 0) + (await readBeside()),
        next: next?.planned,
        income: totals.income[2]?.planned,
      };
    };

    /** What is kept in funds beside a common budget that begins anew each month. */
    async function readBeside() {
      const month = startOfMonth(scope.today());
      const setup = await readSetup(scope);
      const { stepsOf } = await followMonths(scope, setup, { first: month, last: month });
      // A category's steps may begin before the span, so the last one is this month's. Balances
      // that aren't beside count as zero here, since the totals contain them already.
      return sum(
        setup.categories.map(({ id }) => stepsOf(id).at(-1)).map((step) => (step?.isBeside ? step.carriedCents : 0)),
      );
    }

    const steps = {
      deleteHistory: () => deleteHistory(home, `2026-${random.pick(['03-01', '06-15', '11-20', '12-01', '12-20'])}`),
      async switchAccount() {
        // Deleted accounts are in the draw too, so the same step deletes some and restores others.
        const { id, deletedAt } = random.pick(await listAccounts(scope, { includeDeleted: true }));
        await graphql(deletedAt ? RESTORE_ACCOUNT : DELETE_ACCOUNT, { id });
      },
      async deleteCategory() {
        const { counting } = await listExpenses();
        // The two draws are independent and may give the same category. The sums have to hold then
        // as well.
        const [{ id }, { id: moveToCategoryId }] = [random.pick(counting), random.pick(counting)];
        await graphql('Mobile_DeleteCategoryMutation', { id, moveToCategoryId });
      },
      async enableCategory() {
        const disabled = (await listExpenses()).categories.filter(({ isDisabled }) => isDisabled);
        // Does nothing while no category is disabled, though its name still appears among the
        // steps done.
        if (disabled.length > 0) await graphql(RESTORE_CATEGORY, { id: random.pick(disabled).id });
      },
      deleteGroup: async () =>
        graphql('Common_DeleteCategoryGroup', { id: (await pickGroup()).id, moveToGroupId: (await pickGroup()).id }),
      moveCategory: async () =>
        graphql(MOVE_CATEGORY, {
          id: random.pick((await listExpenses()).counting).id,
          categoryGroupId: (await pickGroup()).id,
        }),
      async switchGroup() {
        const { id, groupLevelBudgetingEnabled } = await pickGroup();
        const input = { id, groupLevelBudgetingEnabled: !groupLevelBudgetingEnabled };
        await graphql('Common_UpdateCategoryGroup', { input });
      },
      async changeVariability() {
        const { id } = random.pick((await listExpenses()).counting);
        const budgetVariability = random.pick(['fixed', 'flexible', 'non_monthly']);
        await graphql('Mobile_UpdateCategoryMutation', { input: { id, budgetVariability } });
      },
      async excludeForAWhile() {
        // Excluding a category changes the sums by itself, so both halves belong to one step and
        // the comparison comes after its return.
        const { id } = random.pick((await listExpenses()).counting);
        for (const excludeFromBudget of [true, false]) {
          await graphql('Mobile_UpdateCategoryMutation', { input: { id, excludeFromBudget } });
        }
      },
      // May pick the system that is already in force, which must change nothing either.
      switchSystem: () =>
        graphql(SET_SYSTEM, { input: { budgetSystem: random.pick(['fixed_and_flex', 'groups_and_categories']) } }),
    };

    /** Between them, the household goes on with its budget. */
    async function live() {
      // Turns rollover on or off for one category and plans it anew, then goes on to the first day
      // of the next month in about one of three rounds. The sums are read after this, so its own
      // changes don't count as a difference.
      const categoryId = random.pick((await listExpenses()).counting).id;
      const month = startOfMonth(scope.today());
      const fund = { rolloverEnabled: random.pick([true, false]), rolloverStartMonth: addMonths(month, -3) };
      const amount = random.pick([0, 45.5, 300]);
      const input = { categoryId, startDate: month, amount, applyToFuture: random.pick([true, false]) };
      await graphql('Mobile_UpdateCategoryMutation', { input: { id: categoryId, ...fund } });
      await graphql('Common_UpdateBudgetItem', { input: { ...input, timeframe: 'month' } });
      if (random.pick([true, false, false])) home.setClock(`${addMonths(month, 1)}T12:00:00Z`);
    }

    const names = Object.keys(steps) as (keyof typeof steps)[];
    const done: string[] = [];
    for (let count = 0; count < 25; count++) {
      await live();
      // Has to come after `live`, which may change plans and move the clock, and before the step.
      const before = await readSums();
      const name = random.pick(names);
      done.push(name);
      await steps[name]();
      // Where transactions go or come, what was left of past months does too.
      const isOfPast = name === 'deleteHistory' || name === 'switchAccount';
      // Matches whatever is left of the past. The current month, the next one and income are still
      // compared exactly.
      const past = isOfPast ? expect.anything() : before.past;
      // The seed and the steps are the same on both sides. They are there so that a failure shows
      // which sequence led to it.
      expect({ seed, done, ...(await readSums()) }).toEqual({ seed, done, ...before, past });
    }
  },
);
