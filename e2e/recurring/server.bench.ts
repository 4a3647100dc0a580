/*
 * Measures how long the server takes to answer GraphQL queries about recurring items, without a
 * browser page. The month and the dashboard card share one path: many streams are added, the query
 * is warmed up, and one more request is timed. The merchant search is measured differently, by
 * asking for its state over and over while it runs and keeping the slowest answer.
 */
import { benchmark } from '../testing/benchmark.ts';
import type { App } from '../testing/fixtures.ts';
import { addManyStreams } from './manyStreams.ts';

const ITEM = `date amount amountDiff isPast isMissed isCompleted
  stream { id name frequency logoUrl merchant { id } creditReportLiabilityAccount { account { id } } }`;

const MONTH = `query ($startDate: Date!, $endDate: Date!) {
  aggregatedRecurringItems(startDate: $startDate, endDate: $endDate, groupBy: "status") {
    groups { groupBy { status } results { ${ITEM} } summary { ...Sums } }
    aggregatedSummary { ...Sums }
  }
}
fragment Sums on SummaryByRecurringType { income { ...Sum } expense { ...Sum } creditCard { ...Sum } }
fragment Sum on AggregatedSummary { count total completed remaining }`;

const CARD = `query ($startDate: Date!, $endDate: Date!) {
  recurringRemainingDue(startDate: $startDate, endDate: $endDate, includeLiabilities: true) { amount }
  recurringTransactionItems(
    startDate: $startDate, endDate: $endDate, includeLiabilities: true, filters: { isCompleted: false }
  ) { ${ITEM} }
}`;

const SEARCH = '{ recurringMerchantSearch { finishedAt } }';

/**
 * The date is cut from an ISO string and so is the day in UTC. At 2026-01-05T23:30Z, 7 days on
 * gives 2026-01-12.
 */
const dayAfter = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);

async function timeOf(app: App, query: string, days: number) {
  await addManyStreams(app);
  const range = { startDate: dayAfter(0), endDate: dayAfter(days) };
  // The first requests of a process also compile the code that answers them.
  for (let time = 0; time < 3; time++) await app.graphql(query, range);
  const start = performance.now();
  await app.graphql(query, range);
  return performance.now() - start;
}

benchmark({ name: 'Server: a month of recurring items', unit: 'ms', goal: 50 }, ({ app }) => timeOf(app, MONTH, 30));

benchmark({ name: "Server: the dashboard's recurring card", unit: 'ms', goal: 30 }, ({ app }) => timeOf(app, CARD, 7));

benchmark({ name: 'Server: longest wait during a merchant search', unit: 'ms', goal: 100 }, async ({ app }) => {
  await app.graphql('mutation { resetRecurringMerchantSearch { success } }');
  const waits: number[] = [];
  // Not awaited yet, so that the queries below compete with the running search.
  const started = app.graphql('mutation { triggerRecurringMerchantSearch { success } }');
  for (let isRunning = true; isRunning;) {
    const start = performance.now();
    const { recurringMerchantSearch } = await app.graphql<{
      recurringMerchantSearch: { finishedAt: string | null } | null;
    }>(SEARCH);
    waits.push(performance.now() - start);
    // A finish date ends the loop, and so does a missing search, since undefined is not null.
    // Three answers are the least, even if the search is done by the first.
    isRunning = recurringMerchantSearch?.finishedAt === null || waits.length < 3;
  }
  // Awaiting the mutation here lets its failure fail the benchmark, and keeps it from running on
  // past the end.
  await started;
  return Math.max(...waits);
});
