import { StatementSync } from 'node:sqlite';
import { getNamedType, isLeafType } from 'graphql';
import { createQueryWriter } from './testing/schemaWays.ts';
import { setUpTestServer, type TestHousehold } from './testing/testServer.ts';

const server = setUpTestServer();
const ROWS = 200;
/** What a field may take besides the statements that don't depend on how many rows there are. */
const STATEMENTS_OF_FIELD = 2;
const STATEMENTS_OF_TYPE = 20;

const { toText, findWays } = createQueryWriter(ROWS);

async function countStatements(home: TestHousehold, query: string) {
  const methods = (['all', 'run'] as const).map((method) => jest.spyOn(StatementSync.prototype, method));
  await home.send(query);
  const count = methods.reduce((sum, { mock }) => sum + mock.calls.length, 0);
  methods.forEach((method) => method.mockRestore());
  return count;
}

test('no field asks the database again for each row of a list', async () => {
  const home = await server.createHousehold({ sample: true, transactions: 400 });
  await server.runJobs();
  const ways = findWays().slice(1);
  expect(ways.length).toBeGreaterThan(150);

  const costly: string[] = [];
  for (const [type, { open, close }] of ways) {
    const fields = Object.values(type.getFields()).flatMap((field) => {
      const text = toText(field);
      return text ? [isLeafType(getNamedType(field.type)) ? text : `${text} { __typename }`] : [];
    });
    const most = STATEMENTS_OF_TYPE + fields.length * STATEMENTS_OF_FIELD;
    const count = async (texts: string[]) => countStatements(home, `${open} ${texts.join(' ')} ${close}`);
    const toTheRows = await count(['__typename']);
    if ((await count(fields)) - toTheRows <= most) continue;
    for (const field of fields)
      if ((await count([field])) - toTheRows > STATEMENTS_OF_TYPE) costly.push(`${type.name}.${field}`);
  }
  expect(costly).toEqual([]);
});
