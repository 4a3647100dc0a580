/*
 * Checks that samples can stand in for a server's answers, and that they give way to real data.
 * The first test renders the hook with a real client over a stubbed `fetch` and counts the
 * requests. The others run queries through the engine directly and compare the answers with the
 * fixtures, so a changed fixture can change the fixed numbers expected here.
 */
import { gql, type TypedDocumentNode } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { renderHook, waitFor } from '@testing-library/react-native';
import { sumBy } from 'es-toolkit';
import { buildSchema } from 'graphql';
import type { ReactNode } from 'react';

import { createClient } from '@/lib/graphQl/client';
import {
  Common_GetAggregateSnapshotsDocument,
  Mobile_GetInvestmentsPortfolioDocument,
} from '@common/generated/graphql';
import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';

import { executeMockQuery, executeMockQueryFromSchema, executeMockQuerySync } from './engine';
import { MOCK_ACCOUNTS_LIST } from './fixtures/accounts';
import { useMockableQuery } from './useMockableQuery';

const ROWS: TypedDocumentNode<{ allTransactions: { results: object[] } }, { limit: number }> = gql(`
  query Rows($limit: Int) {
    allTransactions { results(limit: $limit) { id amount pending merchant { name logoUrl } tags { id } } }
  }
`);

test('samples stand still and cost no request, until the real data takes over', async () => {
  createTestStore();
  const client = createClient();
  // The server's list is empty, so it can't be mistaken for the samples, which have three or five
  // rows.
  const requests = stubFetch(() => ({
    body: { data: { allTransactions: { __typename: 'TransactionList', results: [] } } },
  }));
  const { result, rerender } = await renderHook(
    ({ useMock, limit }: { useMock: boolean; limit: number }) =>
      useMockableQuery(ROWS, useMock, { variables: { limit } }),
    {
      initialProps: { useMock: true, limit: 3 },
      wrapper: ({ children }: { children: ReactNode }) => <ApolloProvider client={client}>{children}</ApolloProvider>,
    },
  );
  const getRows = () => result.current.data?.allTransactions.results;

  await waitFor(() => expect(getRows()).toHaveLength(3));
  const rows = getRows();
  expect(rows?.[0]).toMatchObject({ __typename: 'Transaction', pending: false, merchant: { logoUrl: null }, tags: [] });

  // `variables` is a new object at each render, though its content is the same. Samples contain
  // random values, so `toBe` shows that neither the render nor the refetch made them again.
  await rerender({ useMock: true, limit: 3 });
  await result.current.refetch();
  expect(getRows()).toBe(rows);
  await rerender({ useMock: true, limit: 5 });
  expect(getRows()).toHaveLength(5);
  // Counted before the switch, because the real query may send its request from then on.
  expect(requests).toHaveLength(0);

  await rerender({ useMock: false, limit: 5 });
  await waitFor(() => expect(getRows()).toEqual([]));
});

test('the net worth climbs, oldest first, to the sum of the sample accounts', () => {
  // Without an answer the list is empty and its last balance undefined, so the comparison with the
  // sum fails.
  const snapshots = executeMockQuerySync(Common_GetAggregateSnapshotsDocument).data?.aggregateSnapshots ?? [];
  const dates = snapshots.map(({ date }) => date);

  // ISO dates sort as text in the order of time.
  expect(dates).toEqual([...dates].sort());
  expect(snapshots.at(-1)?.balance).toBe(sumBy(MOCK_ACCOUNTS_LIST, ({ signedBalance }) => signedBalance));
});

test('the alias of a summary says how it is grouped', () => {
  // All three aliases ask for the same field. The range counts both its ends, and 2024 is a leap
  // year, so it gives two days; without a range, the months number six.
  const query: TypedDocumentNode<{ byDay: object[]; byMonth: object[]; total: object[] }> = gql(`
    query Summaries {
      byDay: aggregates(filters: { startDate: "2024-02-28", endDate: "2024-02-29" }) { groupBy { day } }
      byMonth: aggregates { groupBy { month } }
      total: aggregates { summary { savings } }
    }
  `);
  const { data } = executeMockQuerySync(query);

  expect(data?.byDay).toMatchObject([{ groupBy: { day: '2024-02-28' } }, { groupBy: { day: '2024-02-29' } }]);
  expect(data?.byMonth).toHaveLength(6);
  expect(data?.total).toMatchObject([{ summary: { savings: 500 } }]);
});

test("the investments screen's query is answered in full, with the worth of the sample investment accounts", () => {
  const { data, errors } = executeMockQuerySync(Mobile_GetInvestmentsPortfolioDocument, {});

  // A query that throws yields neither `errors` nor `data`, so the total on the next line is what
  // proves an answer.
  expect(errors).toBeUndefined();
  expect(data?.portfolio?.batchedPerformance?.totalValue).toBe(250_000);
  const accounts = MOCK_ACCOUNTS_LIST.filter(({ type }) => type.name === 'brokerage');
  // Adding decimal balances can leave a tiny rounding error, hence the loose comparison.
  expect(sumBy(accounts, ({ signedBalance }) => signedBalance)).toBeCloseTo(250_000);
});

test('an answer that is awaited is the same, and another schema may take its time', async () => {
  const goals: TypedDocumentNode<{ goalsV2: object[] }> = gql('query Goals { goalsV2 { name } }');
  const { data } = await executeMockQuery(goals);
  expect(data?.goalsV2).toHaveLength(3);
  // Two separate runs can be equal because the goals' names are fixed, not drawn.
  expect(data).toEqual(executeMockQuerySync(goals).data);

  const schema = buildSchema('type Query { rate: Float, goalsV2: [GoalV2] } type GoalV2 { name: String }');
  // A schema built from text has no resolvers, so one is attached to `rate`. It returns a promise,
  // which the synchronous executor can't finish; `goalsV2` has none and comes from the samples.
  Object.assign(schema.getQueryType()?.getFields().rate ?? {}, { resolve: () => Promise.resolve(4.5) });
  const query: TypedDocumentNode<object> = gql('query Rate { rate goalsV2 { name } }');
  expect((await executeMockQueryFromSchema(schema, query)).data).toMatchObject({ rate: 4.5, goalsV2: data?.goalsV2 });
});
