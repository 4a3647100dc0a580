import { readSystemCategoryIds } from './categories.ts';
import type { SystemCategory } from './defaults.ts';
import { createLedger, type Ledger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const LIST = `{ categoryGroups { id name order type categories(includeDisabledSystemCategories: true) { id name order isDisabled } } }`;

interface Group {
  id: string;
  name: string;
  order: number;
  type: string;
  categories: { id: string; name: string; order: number; isDisabled: boolean }[];
}

let home: Ledger;

beforeEach(async () => {
  home = await createLedger(server);
});

/** Fails when any order has a gap. */
async function listGroups() {
  const { categoryGroups } = await home.graphql<{ categoryGroups: Group[] }>(LIST);
  for (const ofType of Map.groupBy(categoryGroups, ({ type }) => type).values()) {
    expect(ofType.map(({ order }) => order)).toEqual(ofType.map((_, index) => index + 1));
  }
  for (const { categories } of categoryGroups) {
    expect(categories.map(({ order }) => order)).toEqual(categories.map((_, index) => index));
  }
  return categoryGroups;
}

async function findGroup(name: string) {
  const group = (await listGroups()).find((candidate) => candidate.name === name);
  return { id: group?.id, names: group?.categories.map((category) => category.name), categories: group?.categories };
}

const create = (input: object) =>
  home.mutate('Mobile_CreateCategoryMutation', { input: { name: 'Tea', icon: '🫖', type: 'expense', ...input } });

const createGroup = (input: object) =>
  home.mutate('Common_CreateCategoryGroup', { input: { name: 'Fun', type: 'expense', ...input } });

const move = (id: string | undefined, groupName: string, order: number) =>
  findGroup(groupName).then(({ id: categoryGroupId }) =>
    home.mutate(
      `mutation ($id: UUID!, $categoryGroupId: UUID!, $order: Int!) {
        updateCategoryOrderInCategoryGroup(id: $id, categoryGroupId: $categoryGroupId, order: $order) { errors { message } }
      }`,
      { id, categoryGroupId, order },
    ),
  );

const remove = (id: string | undefined, moveToCategoryId?: string) =>
  home.mutate('Mobile_DeleteCategoryMutation', { id, moveToCategoryId });

const removeGroup = (id: string | undefined, moveToGroupId?: string) =>
  home.mutate('Common_DeleteCategoryGroup', { id, moveToGroupId });

test('categories are added, edited and moved, and no order has a gap', async () => {
  const food = await findGroup('Food & Dining');
  const { category } = await create({ group: food.id, budgetVariability: 'fixed' });
  const { id } = category as { id: string };
  expect(category).toMatchObject({ name: 'Tea', order: 3, budgetVariability: 'fixed', isSystemCategory: false });

  await move(id, 'Food & Dining', 1);
  expect((await findGroup('Food & Dining')).names).toEqual(['Groceries', 'Tea', 'Restaurants', 'Coffee Shops']);
  await move(id, 'Housing', 0);
  expect((await findGroup('Housing')).names).toEqual(['Tea', 'Mortgage', 'Rent', 'Home Improvement']);
  await home.mutate('Mobile_UpdateCategoryMutation', { input: { id, name: ' Tea & Cake ', group: food.id } });
  expect((await findGroup('Food & Dining')).names).toEqual(['Groceries', 'Restaurants', 'Coffee Shops', 'Tea & Cake']);
});

test.each([
  [{ group: 'Income' }, 'This group holds categories of another type.'],
  [{ group: 'Nowhere' }, 'Please choose a group.'],
  [{ group: 'Housing', name: ' ' }, 'This field is required'],
  [{ group: 'Housing', budgetVariability: 'sometimes' }, 'Please choose one of the options.'],
])('a category like %j is refused', async ({ group, ...input }, message) => {
  expect(await create({ ...input, group: (await findGroup(group)).id })).toEqual({
    category: null,
    errors: { message, code: null, fieldErrors: [expect.anything()] },
  });
});

test("a category keeps its own variability while a form sends back its group's", async () => {
  const id = home.categoryId('groceries');
  const update = (input: object) => home.mutate('Mobile_UpdateCategoryMutation', { input: { id, ...input } });
  const { id: group } = await findGroup('Food & Dining');
  const budgetAsWhole = (groupLevelBudgetingEnabled: boolean) =>
    home.mutate('Common_UpdateCategoryGroup', {
      input: { id: group, groupLevelBudgetingEnabled, budgetVariability: 'fixed' },
    });
  await budgetAsWhole(true);
  expect(await update({ budgetVariability: 'fixed' })).toMatchObject({ category: { budgetVariability: 'fixed' } });
  await budgetAsWhole(false);
  expect(await update({})).toMatchObject({ category: { budgetVariability: 'flexible' } });

  // In another group the form has shown it as the category's own.
  await budgetAsWhole(true);
  const { id: housing } = await findGroup('Housing');
  const moved = await update({ group: housing, budgetVariability: 'fixed' });
  expect(moved).toMatchObject({ category: { budgetVariability: 'fixed' } });
});

test('groups are added before another, and moved among those of their type', async () => {
  const housing = await findGroup('Housing');
  await createGroup({ orderBefore: housing.id });
  const { categoryGroup } = await createGroup({ name: 'Side Jobs', type: 'income' });
  expect(categoryGroup).toMatchObject({ order: 2, budgetVariability: null });
  const namesOf = async (type: string) =>
    (await listGroups()).flatMap((group) => (group.type === type ? group.name : [])).slice(0, 3);
  expect(await namesOf('expense')).toEqual(['Fun', 'Housing', 'Bills & Utilities']);

  await home.mutate(
    'mutation ($id: UUID!, $order: Int!) { updateCategoryGroupOrder(id: $id, order: $order) { errors { message } } }',
    { id: housing.id, order: 1 },
  );
  expect(await namesOf('expense')).toEqual(['Housing', 'Fun', 'Bills & Utilities']);
  expect(await namesOf('income')).toEqual(['Income', 'Side Jobs']);
});

test('a category in use goes only with a successor, which takes over its transactions', async () => {
  const { id: group } = await findGroup('Food & Dining');
  const { category } = await create({ group });
  const { id } = category as { id: string };
  const transactionId = await home.add('Tea Shop', -5, 'groceries', { categoryId: id });
  const split = await home.add('Market', -10, 'groceries', { categoryId: id });
  await home.mutate(
    'mutation ($input: UpdateTransactionSplitMutationInput!) { updateTransactionSplit(input: $input) { errors { message } } }',
    {
      input: {
        transactionId: split,
        splitData: [{ amount: -4 }, { amount: -6 }].map((part) => ({ ...part, categoryId: home.categoryId('fuel') })),
      },
    },
  );
  expect(await home.graphql('Mobile_GetCategoryDeletionInfo', { id })).toMatchObject({
    categoryDeletionInfo: { category: { name: 'Tea' }, transactionsCount: 1, rulesCount: 0 },
  });

  const refused = { deleted: false, errors: { message: 'Please choose another category to take over.' } };
  expect(await remove(id)).toMatchObject(refused);
  expect(await remove(id, id)).toMatchObject(refused);
  expect(await remove(id, home.categoryId('restaurants'))).toEqual({ deleted: true, errors: null });
  expect(await home.list({ categories: [home.categoryId('restaurants')] })).toMatchObject([{ id: transactionId }]);
  expect((await findGroup('Food & Dining')).names).toEqual(['Groceries', 'Restaurants', 'Coffee Shops']);
});

test('a default category is disabled, can come back to its place, and some are needed', async () => {
  const id = home.categoryId('coffee_shops');
  expect(await remove(id)).toEqual({ deleted: true, errors: null });
  const listed = async () => (await findGroup('Food & Dining')).categories?.map(({ isDisabled }) => isDisabled);
  expect(await listed()).toEqual([false, false, true]);
  expect(await remove(home.categoryId('groceries'), id)).toMatchObject({ deleted: false });

  await home.mutate('Web_RestoreCategory', { id });
  expect(await listed()).toEqual([false, false, false]);
  for (const key of ['uncategorized', 'transfer'] satisfies SystemCategory[]) {
    expect(await remove(home.categoryId(key), id)).toMatchObject({
      deleted: false,
      errors: { message: "This category is needed and can't be removed." },
    });
  }
});

test('what took the place of a default category also gets what banks file under it, until that is back', async () => {
  const id = home.categoryId('restaurants');
  const { category } = await create({ group: (await findGroup('Food & Dining')).id });
  const tea = (category as { id: string }).id;
  const restaurants = async () => (await readSystemCategoryIds(home.scope))('restaurants');

  await remove(id, tea);
  expect(await restaurants()).toBe(tea);
  await remove(tea, home.categoryId('groceries'));
  expect(await restaurants()).toBe(home.categoryId('groceries'));
  await home.mutate('Web_RestoreCategory', { id });
  expect(await restaurants()).toBe(id);
  await remove(id);
  expect(await restaurants()).toBe(home.categoryId('uncategorized'));
});

test("a group's deletion moves its categories, unseen ones too", async () => {
  const message = 'Please choose another group of this type for the categories.';
  const [food, housing, income, transfers] = [
    await findGroup('Food & Dining'),
    await findGroup('Housing'),
    await findGroup('Income'),
    await findGroup('Transfers'),
  ];
  for (const successor of [undefined, food.id, income.id]) {
    expect(await removeGroup(food.id, successor)).toMatchObject({ deleted: false, errors: { message } });
  }
  expect(await removeGroup(food.id, housing.id)).toEqual({ deleted: true, errors: null });
  expect((await findGroup('Housing')).names).toHaveLength(6);

  // Only disabled ones are left, of which the question before the deletion says nothing.
  const giving = await findGroup('Giving');
  for (const category of giving.categories ?? []) await remove(category.id);
  expect(await removeGroup(giving.id)).toEqual({ deleted: true, errors: null });
  expect((await findGroup('Housing')).names).toEqual(expect.arrayContaining(['Gifts', 'Charity']));
  expect(await removeGroup(transfers.id)).toMatchObject({ deleted: false, errors: { message } });

  const { categoryGroup } = await createGroup({});
  expect(await removeGroup((categoryGroup as Group).id)).toEqual({ deleted: true, errors: null });
});
