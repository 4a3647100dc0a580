import { sql } from 'kysely';
import type { SystemCategory } from '../categories/defaults.ts';
import { migrations as rulesMigrations } from '../rules/tables.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { migrations } from './tables.ts';

const server = setUpTestServer();

test('what a person or a rule chose is told from what came along, until it is Uncategorized again', async () => {
  const home = await createLedger(server);
  const { scope, categoryId } = home;
  const listChosen = async () => {
    const rows = await scope.db.selectFrom('transaction').selectAll().orderBy('cents', 'desc').execute();
    return Object.fromEntries(rows.map((row) => [row.cents / -100, row.categoryOverriddenAt !== null]));
  };
  await home.bring('Gym', -1, '2026-03-02');
  const [changed, deleted] = [await home.bring('Gym', -2, '2026-03-02'), await home.bring('Gym', -3, '2026-03-02')];
  await home.add('Gym', -4);
  await home.add('Gym', -5, 'uncategorized');
  const update =
    'mutation ($input: UpdateTransactionMutationInput!) { updateTransaction(input: $input) { __typename } }';
  await home.graphql(update, { input: { id: changed, category: categoryId('personal_care') } });
  await home.graphql(update, { input: { id: deleted, category: categoryId('pets') } });
  expect(await listChosen()).toEqual({ 1: false, 2: true, 3: true, 4: true, 5: false });

  await home.graphql(
    'mutation ($id: UUID!, $successor: UUID) { deleteCategory(id: $id, moveToCategoryId: $successor) { deleted } }',
    { id: categoryId('pets'), successor: categoryId('uncategorized') },
  );
  const input = {
    merchantNameCriteria: [{ operator: 'equals', value: 'Gym' }],
    setCategoryAction: categoryId('personal_care'),
  };
  await home.graphql(
    'mutation ($input: CreateTransactionRuleInput!) { createTransactionRuleV2(input: $input) { errors { message } } }',
    { input },
  );
  await home.bring('Gym', -6, '2026-03-17');
  expect(await listChosen()).toEqual({ 1: false, 2: true, 3: false, 4: true, 5: false, 6: true });
});

test('of what was there before anybody noted it, all counts as chosen that has a telling category', async () => {
  const home = await createLedger(server);
  for (const category of ['groceries', 'transfer', 'uncategorized', 'other_income'] as const)
    await home.bring(category, -1, '2026-03-02', { category });
  const { database } = server.services();
  await sql.raw(migrations.chosenCategories.split(';')[1] ?? '').execute(database);
  const rows = await home.scope.db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .select(['merchant.name', 'categoryOverriddenAt'])
    .where('categoryOverriddenAt', 'is not', null)
    .orderBy('merchant.name')
    .execute();
  const categoryOverriddenAt = '2026-03-02T12:00:00.000Z';
  expect(rows).toEqual(['groceries', 'transfer'].map((name) => ({ name, categoryOverriddenAt })));
});

test('an update takes each earlier choice for a person’s, and what has the same category there for what followed it', async () => {
  const home = await createLedger(server);
  const bring = (category: SystemCategory) => home.bring('Big Bazaar', -1, '2026-03-02', { category });
  const [chosenId] = [await bring('groceries'), await bring('groceries'), await bring('gifts')];
  const { database } = server.services();
  const categoryOverriddenAt = '2026-03-02T12:00:00.000Z';
  await database.updateTable('transaction').set({ categoryOverriddenAt }).where('id', '=', chosenId).execute();
  for (const statement of rulesMigrations.earlierChoosers.split(';').filter((text) => text.trim()))
    await sql.raw(statement).execute(database);
  const rows = await home.scope.db
    .selectFrom('transaction')
    .select(['categoryId', 'categorizedBy'])
    .orderBy('categorizedBy')
    .execute();
  const [groceries, gifts] = [home.categoryId('groceries'), home.categoryId('gifts')];
  expect(rows).toEqual([
    { categoryId: gifts, categorizedBy: null },
    { categoryId: groceries, categorizedBy: 'earlierChoice' },
    { categoryId: groceries, categorizedBy: 'person' },
  ]);
});
