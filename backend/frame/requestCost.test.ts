import {
  execute,
  getOperationAST,
  getNullableType,
  GraphQLError,
  isEnumType,
  isListType,
  isObjectType,
  isScalarType,
  visit,
  type DocumentNode,
  type GraphQLOutputType,
  type GraphQLResolveInfo,
} from 'graphql';
import { setUpTestServer } from '../testing/testServer.ts';
import { MAX_COST, metered, withPrice, type RequestCost } from './requestCost.ts';
import { buildSchema } from './schema.ts';

const LIST_LENGTH = 20;
const LEAVES: Record<string, unknown> = { Int: 100, Float: 100, Boolean: true };

test("each of the app's documents costs well under the limit, also where every list is long", async () => {
  const schema = buildSchema('common/graphql', []);

  function sampleOf(type: GraphQLOutputType): unknown {
    const plain = getNullableType(type);
    if (isListType(plain)) return Array.from({ length: LIST_LENGTH }, () => sampleOf(plain.ofType));
    if (isEnumType(plain)) return plain.getValues()[0]?.value;
    if (isScalarType(plain)) return LEAVES[plain.name] ?? 'x'.repeat(20);
    return { __typename: isObjectType(plain) ? plain.name : schema.getPossibleTypes(plain)[0]?.name };
  }
  for (const type of Object.values(schema.getTypeMap()).filter(isObjectType)) {
    for (const field of type.name.startsWith('__') ? [] : Object.values(type.getFields())) {
      field.args = [];
      field.resolve = metered(() => sampleOf(field.type));
    }
  }

  const documents = Object.values(jest.requireActual<object>('../../common/generated/graphql.ts')).filter(
    (value: object): value is DocumentNode => 'definitions' in value && Boolean(getOperationAST(value as DocumentNode)),
  );
  expect(documents.length).toBeGreaterThan(400);

  // The sample is the same whatever is asked for, so no document needs its variables.
  const remove = () => null;
  const costs: { name?: string; cost: number }[] = [];
  for (const document of documents) {
    const bare = visit(document, { Argument: remove, Directive: remove, VariableDefinition: remove });
    const cost: RequestCost = { total: 0 };
    expect(await execute({ schema, document: bare, contextValue: { cost } })).not.toHaveProperty('errors');
    costs.push({ name: getOperationAST(document)?.name?.value, cost: cost.total });
  }
  expect(costs.filter(({ cost }) => cost > MAX_COST / 2)).toEqual([]);
});

describe('a request that asks for too much', () => {
  const server = setUpTestServer();

  test('is refused once, not anew for each look-up that it has left behind', async () => {
    const cost: RequestCost = { total: 0 };
    const lookUp = metered(() => Promise.reject(new Error('Transaction is already rolled back')));
    const answer = lookUp({}, {}, { cost }, { path: { key: 'merchant' } } as GraphQLResolveInfo);
    cost.refusal = new GraphQLError('Too much');
    await expect(answer).rejects.toBe(cost.refusal);
  });

  test.each([
    ['pays for its statements', false, 1],
    ['pays less for each while it writes', true, 4],
  ])('%s, and for none that it is refused', async (_, isWriting, affordable) => {
    const cost: RequestCost = { total: MAX_COST - 10_000, isWriting };
    const db = withPrice(server.services().database, cost);
    const read = () => db.selectFrom('user').select('id').limit(1).execute();
    for (let count = 0; count < affordable; count++) await read();
    await expect(read()).rejects.toThrow('asks for too much');
  });

  const nameFifty = (field: string) => Array.from({ length: 50 }, (_, index) => `a${index}: ${field}`).join(' ');
  const nest = (times: number, open: string, inner: string, close: string) =>
    open.repeat(times) + inner + close.repeat(times);

  test.each([
    ['lists within lists', `{ categories ${nest(6, '{ group { categories', '{ id }', '} }')} }`, /too much/],
    ['600 nested braces', nest(600, '{ a ', '', '}'), /depth limit/],
    ['1,900 nested brackets', `{ a(b: ${nest(1900, '[', '', '')}`, /nested too deeply/],
    ['errors by the thousand', `{ ${nameFifty('categories { systemBusinessCategory }')} }`, /too much/],
    ['a search of 900 KB', `{ merchants(search: "${'x'.repeat(900_000)}") { id } }`, /too long/],
  ])('%s is refused in clear words', async (_, operation, message) => {
    const home = await server.createHousehold();
    expect((await home.send(operation)).errors?.[0]?.message).toMatch(message);
  });
});
