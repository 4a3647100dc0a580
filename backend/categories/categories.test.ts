import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

interface Categories {
  categories: { id: string; name: string }[];
  categoryGroups: { type: string; categories: { id: string }[] }[];
}

test('a new household has categories in groups; a disabled one comes only when asked for', async () => {
  const home = await server.createHousehold();
  await home.scope.db.updateTable('category').set({ isDisabled: true }).where('systemCategory', '=', 'pets').execute();

  const { categories, categoryGroups } = await home.graphql<Categories>('Mobile_GetCategories');
  expect(new Set(categoryGroups.map(({ type }) => type))).toEqual(new Set(['income', 'expense', 'transfer']));
  expect(categoryGroups.flatMap((group) => group.categories)).toEqual(categories.map(({ id }) => ({ id })));

  const all = await home.graphql<Categories>('Mobile_GetCategories', { includeSystemDisabledCategories: true });
  expect(all.categories.filter(({ id }) => !categories.some((shown) => shown.id === id))).toMatchObject([
    { name: 'Pets' },
  ]);
});
