/*
 * Checks the operations that the app sends against the server's features. Mutations and
 * subscriptions are only looked up among the resolvers, while queries are really sent, with
 * made-up variables, to a household of each of three kinds. The answers are searched for ids,
 * which later queries take as arguments, so all queries run twice with the server's jobs in
 * between. The second round must also leave no recorded change behind.
 */
import { maxBy } from 'es-toolkit';
import {
  getNullableType,
  isEnumType,
  isInputObjectType,
  isListType,
  isNonNullType,
  Kind,
  print,
  typeFromAST,
  visit,
  type FieldNode,
  type GraphQLInputType,
  type SelectionSetNode,
} from 'graphql';
import { features } from './features.ts';
import { readMoment } from './frame/householdChanges.ts';
import { buildSchema } from './frame/schema.ts';
import { listSentOperations, type SentOperation } from './testing/sentOperations.ts';
import { setUpTestServer } from './testing/testServer.ts';

const schema = buildSchema('common/graphql', []);
const TYPE_NAME: FieldNode = { kind: Kind.FIELD, name: { kind: Kind.NAME, value: '__typename' } };

const sent = listSentOperations();

test.each([
  ['mutation', 'Mutation'],
  ['subscription', 'Subscription'],
] as const)('the server has a resolver for every %s of the app', (kind, type) => {
  const asked = sent.filter((operation) => operation.kind === kind).flatMap(({ fields }) => fields);
  // With nothing listed, the check below would pass without having tested anything.
  expect(asked).not.toHaveLength(0);
  expect(
    asked.filter(
      (field) =>
        !features.some(
          ({ resolvers, slowFields }) => field in { ...resolvers?.[type], ...slowFields?.[type as 'Mutation'] },
        ),
    ),
  ).toEqual([]);
});

describe('every query of the app gets an answer', () => {
  const server = setUpTestServer();

  test.each([
    ['a new household', {}],
    ['the sample household', { sample: true }],
    ['one with the earlier goals', { sample: true, earlierGoals: true }],
  ])('in %s', async (_, kind) => {
    const home = await server.createHousehold(kind);
    const ids = new Map<string, string>();

    /** Keeps an id of each type, for the queries that ask for one record. */
    function keepIds(answer: unknown) {
      // Lists are objects too, so the walk goes through them and through nested records alike. The
      // first id met of a type stays.
      if (typeof answer !== 'object' || answer === null) return;
      const { __typename: type, id } = answer as { __typename?: string; id?: string };
      if (type && id && !ids.has(type)) ids.set(type, id);
      Object.values(answer).forEach(keepIds);
    }

    /** The id of the type that a variable or a field is named after. */
    function findId(...names: string[]) {
      for (const name of names) {
        const types = [...ids.keys()].filter((type) => name.toLowerCase().includes(type.toLowerCase()));
        // The longest type name is the most specific one: if both Category and CategoryGroup are
        // known, categoryGroupId contains both and gets the id of the latter.
        const type = maxBy(types, ({ length }) => length);
        if (type) return ids.get(type);
      }
      return '0';
    }

    // Builds a small value that fits the declared type: one item for a list, the first value of an
    // enum, and only the required fields of an input object. Nested fields look for an id by their
    // own name first, then by the query's field.
    function sampleInput(name: string, field: string, declared: GraphQLInputType): unknown {
      const type = getNullableType(declared);
      if (isListType(type)) return [sampleInput(name, field, type.ofType)];
      if (isEnumType(type)) return type.getValues()[0]?.name;
      if (isInputObjectType(type)) {
        const needed = Object.values(type.getFields()).filter((part) => isNonNullType(part.type));
        return Object.fromEntries(needed.map((part) => [part.name, sampleInput(part.name, field, part.type)]));
      }
      const leaves: Record<string, unknown> = {
        Boolean: true,
        Date: home.scope.today(),
        Float: 1,
        Int: 10,
        String: 'a',
      };
      // Scalars that aren't in the table, such as ID, get a kept id. A variable that is just
      // called id matches no longer type name, so the query's field decides.
      return leaves[type.name] ?? findId(name, field);
    }

    async function ask({ name, fields, operation, document }: SentOperation) {
      const variables = (operation.variableDefinitions ?? []).flatMap(({ variable, type }) => {
        const declared = typeFromAST(schema, type) as GraphQLInputType;
        const key = variable.name.value;
        // Optional variables are left out, except those that start with "include", which are sent
        // as true if they are Boolean.
        const isNeeded = isNonNullType(declared) || key.startsWith('include');
        return isNeeded ? [[key, sampleInput(key, fields[0] ?? '', declared)]] : [];
      });
      // Adds the type's name at every level, since keepIds can't file an id without it.
      const typed = visit(document, {
        SelectionSet: (set): SelectionSetNode => ({ ...set, selections: [...set.selections, TYPE_NAME] }),
      });
      const { data, errors = [] } = await home.send(print(typed), Object.fromEntries(variables));
      keepIds(data);
      // A refusal in words, such as of a record that isn't there, is an answer too. It has a place, but no code.
      return errors
        .filter(({ path, extensions }) => !path || extensions?.code)
        .map(({ message, path }) => `${name} ${path?.join('.')}: ${message}`);
    }

    const failures: string[] = [];
    const queries = sent.filter(({ kind }) => kind === 'query');
    // One after another, because each answer can supply ids to the queries after it.
    for (const query of queries) failures.push(...(await ask(query)));
    // This comes before the moment is read, so that what the jobs change isn't blamed on the
    // second round.
    await server.runJobs();
    // By now there are ids for all that ask for a record.
    const before = readMoment();
    for (const query of queries) failures.push(...(await ask(query)));
    expect(failures).toEqual([]);
    // Devices ask anew after each change, so a question that is asked again must change nothing.
    const caller = { householdId: home.householdId, sessionId: '' };
    expect(server.services().recentChanges.findSince(before, caller)).toBeUndefined();
  });
});
