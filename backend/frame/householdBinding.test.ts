import { CompiledQuery, sql } from 'kysely';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';
import { newId } from './ids.ts';
import type { Db } from './tables.ts';

const directory = {
  name: 'directory',
  migrations: {
    directory: `
      create view member as select id, householdId from user;
      create virtual table memberSearch using fts5 (id unindexed, householdId unindexed, name);
      create trigger memberAdded after insert on user begin
        insert into memberSearch (id, householdId, name) values (new.id, new.householdId, new.name);
      end;
    `,
  },
};

const server = setUpTestServer({ features: [directory] });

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
  ['another spelling', (db) => db.selectFrom('main.User as U' as 'user').select('id')],
  ['a view', (db) => db.selectFrom('member' as 'user').select('id')],
  [
    'a full-text table',
    (db) =>
      db
        .selectFrom('memberSearch' as 'user')
        .select('id')
        .where('name', 'match', 'alex'),
  ],
  [
    'a full-text table as a function',
    (db) => db.selectFrom((eb) => eb.fn<{ id: string }>('memberSearch', [eb.val('alex')]).as('found')).select('id'),
  ],
  [
    'SQL text around a query',
    (db) => ({
      execute: async () => {
        const members = db.selectFrom('user').select(['id', 'name']);
        const { rows } = await sql`
          with ranked as (select id, row_number() over (order by m.name) as place from ${members} as m)
          select id from ranked where place < 10`.execute(db);
        return rows;
      },
    }),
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

test("a row can't be handed to another household", async () => {
  const { householdId } = theirs;
  await expect(ours.scope.db.updateTable('user').set({ householdId }).execute()).rejects.toThrow('another household');
});

test.each([
  sql`select id from user`,
  sql`select id from "User"`,
  sql`select id from main.user`,
  sql`select user.id from household, user`,
  sql`select id from user where 'householdId' <> ''`,
  sql`select id from member`,
  sql`select id from memberSearch('alex')`,
  sql`select c0 from memberSearch_content`,
  sql`select id from ${sql.table('user')}`,
  sql`select id from${sql.id('user')}`,
  sql`select id from ${sql.ref('main.user')}`,
  sql`select id from ${sql.lit('user')}`,
  sql`select id from ${sql.raw('us')}${sql.raw('er')}`,
])('SQL text that names a household table is not run: %#', async (query) => {
  await expect(query.execute(ours.scope.db)).rejects.toThrow("SQL text can't name");
});

test('a query that was compiled elsewhere gives nothing', async () => {
  const query = CompiledQuery.raw('select id from user');
  await expect(ours.scope.db.executeQuery(query)).rejects.toThrow("can't be bound");
});
