import { sql, type RawBuilder } from 'kysely';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const inInput = (field: string, input: string) => `${field}(input: { ${input} }) { errors { message } }`;
const HOLDING = 'accountId: "$account", securityId: "security-vti", quantity: 1';

test.each([
  ['account', 1000, inInput('createManualAccount', 'name: "A", type: "depository", subtype: "checking"')],
  ['businessEntity', 100, inInput('upsertBusinessEntity', 'name: "B"')],
  ['category', 1000, inInput('createCategory', 'name: "C", icon: "🍏", group: "$categoryGroup"')],
  ['categoryGroup', 200, inInput('createCategoryGroup', 'name: "G", type: "expense"')],
  ['holding', 2000, inInput('createManualHolding', HOLDING)],
  [
    'rule',
    300,
    inInput(
      'createTransactionRuleV2',
      'merchantCriteria: [{ operator: "contains", value: "a" }], setMerchantAction: "b", addTagsAction: []',
    ),
  ],
  ['tag', 1000, inInput('createTransactionTag', 'name: "T", color: "#0090ff"')],
])('a household with too many records of the kind %s keeps them, and gets no more', async (table, max, mutation) => {
  const home = await server.createHousehold({ sample: true, transactions: 0 });
  const db = server.services().database;
  const ids = async (name: string, condition = sql`true`) => {
    const rows = sql<{
      id: string;
    }>`select id from ${sql.table(name)} where householdId = ${home.scope.householdId} and ${condition}`;
    return (await rows.execute(db)).rows.map(({ id }) => id);
  };
  const [groupId = ''] = await ids('categoryGroup', sql`type = 'expense'`);
  const [accountId = ''] = await ids('account', sql`trackingMethod = 'holdings'`);
  const create = () =>
    home.send(`mutation { made: ${mutation.replace('$categoryGroup', groupId).replace('$account', accountId)} }`);
  expect(await create()).toMatchObject({ data: { made: { errors: null } } });

  const { rows: columns } = await sql<{ name: string }>`select name from pragma_table_info(${table})`.execute(db);
  // Accounts that nobody sees need no balances.
  const copies: Record<string, RawBuilder<unknown>> = { id: sql`id || '-' || copy`, deletedAt: sql`createdAt` };
  const copied = columns.map(({ name }) => copies[name] ?? sql.ref(name));
  await sql`with recursive copies (copy) as (select 1 union all select copy + 1 from copies where copy <= ${max})
    insert into ${sql.table(table)} (${sql.join(columns.map(({ name }) => sql.ref(name)))})
    select ${sql.join(copied)} from copies, (select * from ${sql.table(table)} where id = ${(await ids(table)).at(-1)})`.execute(
    db,
  );
  expect(JSON.stringify(await create())).toContain(`A household can have at most ${max} `);
  expect((await ids(table)).length).toBeGreaterThan(max);
});
