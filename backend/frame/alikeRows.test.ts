/*
 * Checks that a list answered through answerAlike equals one answered row by row, and what it
 * costs. The resolver hands GraphQL just the first row about each category; the test then calls
 * the completion stored under the alias list, which makes the whole list from that short answer.
 */
import { execute, parse } from 'graphql';
import { answerAlike, type Completions } from './alikeRows.ts';
import type { Feature } from './feature.ts';
import type { OperationContext } from './mutations.ts';
import { MAX_COST, type RequestCost } from './requestCost.ts';
import { buildSchema } from './schema.ts';

/**
 * The null serves rows without a category: their id is undefined, and the find below stops at this
 * null because its id reads as undefined too.
 */
const CATEGORIES = [{ id: '1' }, { id: '2' }, null];
const rows = Array.from({ length: 50 }, (_, index) => ({
  groupBy: { category: CATEGORIES[index % 3]?.id, date: index % 7 ? `2026-01-${10 + index}` : null },
  summary: { sum: index / 4, count: index },
}));
type Row = (typeof rows)[number];

let loaded = 0;
const feature: Feature = {
  name: 'alike',
  resolvers: {
    Query: {
      reports: (_, _args, context: OperationContext, info) =>
        answerAlike(rows, context, info, ({ groupBy }) => String(groupBy.category)),
    },
    ReportsGroupByData: {
      category: ({ category }: Row['groupBy']) => {
        loaded += 1;
        return Promise.resolve(CATEGORIES.find((known) => known?.id === category) ?? null);
      },
    },
    Category: { name: ({ id }: { id: string }) => `Category ${id}` },
  },
};
const schema = buildSchema('common/graphql', [feature]);

const DOCUMENT = parse(`query ($withCount: Boolean!) {
  list: reports(filters: {}) {
    __typename
    groupBy { day: date ...Names }
    summary { sum }
    summary { total: sum count @include(if: $withCount) }
  }
}
fragment Names on ReportsGroupByData { category { id name } }`);

test.each([true, false])('rows about the same records are answered as each by itself would be', async (withCount) => {
  const ask = (contextValue: Partial<OperationContext>) =>
    execute({ schema, document: DOCUMENT, variableValues: { withCount }, contextValue });
  // Without completions, answerAlike returns the rows as they are, which gives the full answer to
  // compare with.
  const { data: plain, errors } = await ask({});
  expect(errors).toBeUndefined();

  loaded = 0;
  const completions: Completions = new Map();
  const { data: quick } = await ask({ completions });
  // Fifty rows name three different categories, counting none as one, so the category resolver
  // runs three times.
  expect(loaded).toBe(CATEGORIES.length);
  expect(completions.get('list')?.(quick?.list)).toEqual(JSON.parse(JSON.stringify(plain?.list)));
});

test('they cost what their answer is long', async () => {
  const completions: Completions = new Map();
  const cost: RequestCost = { total: 0 };
  const { data } = await execute({
    schema,
    document: DOCUMENT,
    variableValues: { withCount: true },
    contextValue: { completions, cost },
  });
  const before = cost.total;
  const answer = completions.get('list')?.(data?.list);
  // Each row is charged the length of its first row's text. Commas, brackets and values of other
  // lengths make up the small difference that is allowed here.
  expect((cost.total - before) / JSON.stringify(answer).length).toBeCloseTo(1, 1);
  cost.total = MAX_COST;
  expect(() => completions.get('list')?.(data?.list)).toThrow('too much at once');
});
