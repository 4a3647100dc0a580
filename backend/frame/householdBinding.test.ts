import { sql } from 'kysely';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';
import { newId } from './ids.ts';
import type { Db } from './tables.ts';

const server = setUpTestServer();

let ours: TestHousehold;
let theirs: TestHousehold;

beforeAll(async () => {
  ours = await server.createHousehold();
  theirs = await server.createHousehold();
});

const readTheirName = async () => (await theirs.scope.db.selectFrom('user').selectAll().executeTakeFirstOrThrow()).name;

test.each<[string, (db: Db) => { execute: () => Promise<unknown[]> }]>([
  ['a plain select', (db) => db.selectFrom('user').select('id')],
  [
    'an "or" in SQL text',
    (db) =>
      db
        .selectFrom('user')
        .select('id')
        .where(sql<boolean>`1 = 0 or 1 = 1`),
  ],
  ['two sources', (db) => db.selectFrom(['household', 'user as u']).select('u.id')],
  [
    'a join',
    (db) =>
      db
        .selectFrom('household')
        .leftJoin('user', (join) => join.onTrue())
        .select('user.id'),
  ],
  ['a cross join', (db) => db.selectFrom('household').crossJoin('user').select('user.id')],
  [
    'a subquery',
    (db) =>
      db.selectNoFrom((eb) =>
        eb
          .selectFrom('user')
          .select(({ fn }) => fn.max('id').as('id'))
          .as('id'),
      ),
  ],
  [
    'a common table',
    (db) =>
      db
        .with('all', (from) => from.selectFrom('user').select('id'))
        .selectFrom('all')
        .select('id'),
  ],
  [
    'a union',
    (db) =>
      db
        .selectFrom('user')
        .select('id')
        .union((eb) => eb.selectFrom('user').select('id')),
  ],
])('%s sees one household only', async (_, query) => {
  expect(await query(ours.scope.db).execute()).toEqual([{ id: ours.user.id }]);
});

test("updates, deletes and upserts never reach another household's row", async () => {
  const { db } = ours.scope;
  const { id } = theirs.user;
  await db.updateTable('user').set({ name: 'Taken' }).execute();
  await db.deleteFrom('user').where('id', '=', id).execute();
  await db
    .insertInto('user')
    .values({ id, externalId: id, email: 'x@example.com', name: 'Taken', householdRole: 'member', createdAt: '' })
    .onConflict((conflict) => conflict.column('id').doUpdateSet({ name: 'Taken' }))
    .execute();
  expect(await readTheirName()).toBe('Alex Morgan');
});

test('an insert lands in our household whatever it says', async () => {
  const row = await ours.scope.db
    .insertInto('businessEntity')
    .values({ id: newId(), householdId: theirs.householdId, name: 'Planted', createdAt: '', updatedAt: '' })
    .returning('householdId')
    .executeTakeFirst();
  expect(row).toEqual({ householdId: ours.householdId });
});

test("a reference to another household's row fails like one to nothing", async () => {
  const { db } = ours.scope;
  const choice = (userId: string) => db.insertInto('chosenFinancialGoal').values({ id: newId(), userId, goalId: '1' });
  await choice(ours.user.id).execute();
  for (const userId of [theirs.user.id, 'unknown']) {
    await expect(choice(userId).execute()).rejects.toThrow('FOREIGN KEY constraint failed');
    await expect(db.updateTable('chosenFinancialGoal').set({ userId }).execute()).rejects.toThrow('FOREIGN KEY');
  }
});

test('SQL text that names a table without binding it is not run', async () => {
  for (const query of [sql`select * from user`, sql`select * from ${sql.table('user')}`]) {
    await expect(query.execute(ours.scope.db)).rejects.toThrow('must filter by householdId');
  }
});
