import { ApolloLink, execute, gql, type ApolloClient } from '@apollo/client';
import { Subject } from 'rxjs';

import { createGatherLink } from './gatherLink';

const READ = gql('query Read { hasAccounts }');

test('answers that came one after the other are handed over in one task, in their order', async () => {
  const server = [new Subject<ApolloLink.Result>(), new Subject<ApolloLink.Result>()];
  const link = createGatherLink().concat(new ApolloLink(({ variables }) => server[variables.index as number]!));
  const told: string[] = [];
  for (const index of [0, 1]) {
    execute(link, { query: READ, variables: { index } }, { client: {} as ApolloClient }).subscribe({
      next: () => told.push(`answer ${index}`),
      error: () => told.push(`failure ${index}`),
    });
  }

  server[1]?.next({ data: {} });
  await Promise.resolve();
  server[0]?.error(new Error('Lost'));
  expect(told).toEqual([]);
  await new Promise((resolve) => setTimeout(resolve));
  expect(told).toEqual(['answer 1', 'failure 0']);
});
