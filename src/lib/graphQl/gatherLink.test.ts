/*
 * Checks when the gather link passes answers on, and in which order. Each operation reads from a
 * subject of its own, picked by its `index` variable, so a test decides when either answer comes.
 * Timers are real here, and a `setTimeout` without a delay lets one turn of the link go by.
 */
import { ApolloLink, execute, gql, type ApolloClient } from '@apollo/client';
import { Subject, type Observer } from 'rxjs';

import { createGatherLink } from './gatherLink';

const READ = gql('query Read { hasAccounts }');

function open() {
  const server = [new Subject<ApolloLink.Result>(), new Subject<ApolloLink.Result>()] as const;
  const link = createGatherLink().concat(new ApolloLink(({ variables }) => server[variables.index as 0 | 1]));
  const watch = (index: number, observer: Partial<Observer<ApolloLink.Result>>) =>
    execute(link, { query: READ, variables: { index } }, { client: {} as ApolloClient }).subscribe(observer);
  return { server, watch };
}

test('answers that came one after the other are handed over in one task, in their order', async () => {
  const { server, watch } = open();
  const told: string[] = [];
  for (const index of [0, 1]) {
    watch(index, { next: () => told.push(`answer ${index}`), error: () => told.push(`failure ${index}`) });
  }

  server[1].next({ data: {} });
  await Promise.resolve();
  server[0].error(new Error('Lost'));
  expect(told).toEqual([]);
  await new Promise((resolve) => setTimeout(resolve));
  expect(told).toEqual(['answer 1', 'failure 0']);
});

test('an answer that keeps the app busy leaves the next one to a task of its own', async () => {
  const { server, watch } = open();
  const told: number[] = [];
  const clock = jest.spyOn(performance, 'now').mockReturnValue(0);
  // `push` returns 1, so taking this answer moves the clock from 0 to 100, past the turn of 16 ms,
  // and the loop stops before the second answer.
  watch(0, { next: () => void clock.mockReturnValue(100 * told.push(0)) });
  watch(1, { next: () => void told.push(1) });

  for (const answer of server) answer.next({ data: {} });
  await new Promise((resolve) => setTimeout(resolve));
  expect(told).toEqual([0]);
  await new Promise((resolve) => setTimeout(resolve));
  expect(told).toEqual([0, 1]);
});
