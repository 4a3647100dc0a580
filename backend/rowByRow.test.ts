import { StatementSync } from 'node:sqlite';
import {
  getNamedType,
  getNullableType,
  isAbstractType,
  isEnumType,
  isInputObjectType,
  isLeafType,
  isNonNullType,
  isObjectType,
  type GraphQLField,
  type GraphQLInputType,
  type GraphQLObjectType,
} from 'graphql';
import { buildSchema } from './frame/schema.ts';
import { setUpTestServer, type TestHousehold } from './testing/testServer.ts';

const server = setUpTestServer();
const schema = buildSchema('common/graphql', []);

const ROWS = 200;
/** What a field may take besides the statements that don't depend on how many rows there are. */
const STATEMENTS_OF_FIELD = 2;
const STATEMENTS_OF_TYPE = 20;

const LEAVES: Record<string, string> = { Boolean: 'true', Date: '"2026-01-01"', Float: '1', Int: '20', String: '"a"' };

/** GraphQL text for an argument that must be there; nothing where only a known id would do. */
function sampleOf(declared: GraphQLInputType): string | undefined {
  const type = getNullableType(declared);
  if (isEnumType(type)) return type.getValues()[0]?.name;
  if (!isInputObjectType(type)) return LEAVES[String(type)];
  const fields = Object.values(type.getFields()).filter((field) => isNonNullType(field.type));
  const values = fields.map((field) => [field.name, sampleOf(field.type)]);
  return values.some(([, value]) => !value) ? undefined : `{${values.map((pair) => pair.join(': ')).join(', ')}}`;
}

/** The field as a query asks for it, with as many rows as there are; nothing where it needs an id. */
function toText({ name, args }: GraphQLField<unknown, unknown>) {
  const given = args.flatMap((arg) => {
    if (arg.name === 'limit' || arg.name === 'first') return [`${arg.name}: ${ROWS}`];
    return isNonNullType(arg.type) ? [`${arg.name}: ${sampleOf(arg.type) ?? ''}`] : [];
  });
  if (given.some((text) => text.endsWith(': '))) return undefined;
  return given.length > 0 ? `${name}(${given.join(', ')})` : name;
}

/** All types that a query can reach, each with what opens and closes the way to it. The list of transactions is the longest. */
function findWays() {
  const start = schema.getQueryType()!;
  const ways = new Map<GraphQLObjectType, [string, string]>([[start, ['{', '}']]]);
  for (const [type, [open, close]] of ways) {
    const fields = Object.values(type.getFields()).toSorted(
      (one, other) => Number(other.name === 'allTransactions') - Number(one.name === 'allTransactions'),
    );
    for (const field of fields) {
      const target = getNamedType(field.type);
      const text = toText(field);
      if (isLeafType(target) || !text) continue;
      const targets = isAbstractType(target) ? schema.getPossibleTypes(target) : [target].filter(isObjectType);
      for (const next of targets) {
        if (!ways.has(next)) ways.set(next, [`${open} ${text} { ... on ${next.name} {`, `} } ${close}`]);
      }
    }
  }
  ways.delete(start);
  return [...ways];
}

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
  const ways = findWays();
  expect(ways.length).toBeGreaterThan(150);

  const costly: string[] = [];
  for (const [type, [open, close]] of ways) {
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
