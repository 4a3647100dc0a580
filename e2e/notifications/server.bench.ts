/*
 * Times two kinds of server work: sending a further page of a long notification history, and what
 * an expense edit costs more when its date falls in the current month. Both talk to GraphQL
 * directly and open no screen. The first takes one measurement after untimed requests for the same
 * page; the second moves the same expenses through three dates in a fixed order and returns the
 * difference of two medians.
 */
import { benchmark } from '../testing/benchmark.ts';
import type { App } from '../testing/fixtures.ts';
import { fillCentreOnce } from './manyNotifications.ts';

const EDITS = 15;

const PAGE = `query ($after: String) { activityEvents(first: 10, after: $after) {
  pageInfo { hasNextPage endCursor }
  edges { node { id createdAt readAt title body action actionLabel eventPriority isPinned logo eventType eventData } }
} }`;
const HAS_NEW = '{ me { id hasNewActivity } }';
const EXPENSES = `{ allTransactions(filters: { categoryType: expense }) { results(limit: ${EDITS}) { id } } }`;
const EDIT = `mutation ($input: UpdateTransactionMutationInput!) {
  updateTransaction(input: $input) { errors { message } }
}`;

async function time(work: () => Promise<unknown>) {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

benchmark({ name: 'Server: a page of notifications', unit: 'ms', goal: 30 }, async ({ app, server, household }) => {
  await fillCentreOnce(server, household);
  const { activityEvents } = await app.graphql<{ activityEvents: { pageInfo: { endCursor: string } } }>(PAGE);
  const after = activityEvents.pageInfo.endCursor;
  // Three untimed requests go first, so the measured fourth does not pay for what only a first run
  // costs.
  for (let times = 0; times < 3; times++) await app.graphql(PAGE, { after });
  return time(() => app.graphql(PAGE, { after }));
});

const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString().slice(0, 10);

/** The median time until an expense has another date and the bell knows whether there is something new. */
async function timeOfMoves(app: App, ids: string[], date: string) {
  const times = [];
  for (const id of ids) {
    times.push(
      await time(async () => {
        await app.graphql(EDIT, { input: { id, date } });
        await app.graphql(HAS_NEW);
      }),
    );
  }
  // The comparer is needed because sort compares as text by default. Fifteen times give index 7,
  // the eighth smallest; no ids give NaN.
  return times.sort((a, b) => a - b)[Math.floor(times.length / 2)] ?? NaN;
}

// Only what is dated in this month is weighed against the budget.
benchmark({ name: 'Server: what notifying adds to an edit', unit: 'ms', goal: 10 }, async ({ app }) => {
  const { allTransactions } = await app.graphql<{ allTransactions: { results: { id: string }[] } }>(EXPENSES);
  const ids = allTransactions.results.map(({ id }) => id);
  // This round's time is dropped: it brings the expenses to one known date. The next round uses
  // 101 days, so its edits still change something.
  await timeOfMoves(app, ids, daysAgo(100));
  const usual = await timeOfMoves(app, ids, daysAgo(101));
  // A median of 48 ms today against 40 ms usually gives 8; noise that would make it negative
  // counts as 0.
  return Math.max(0, (await timeOfMoves(app, ids, daysAgo(0))) - usual);
});
