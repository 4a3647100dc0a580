/*
 * Times the server alone, without a page: two queries that read goals and one mutation that links
 * transactions. The household comes from addManyGoals, whose work is done before the clock starts.
 */
import { benchmark } from '../testing/benchmark.ts';
import type { App } from '../testing/fixtures.ts';
import { addManyGoals } from './manyGoals.ts';

const GOALS = `{ savingsGoals {
  id name type status priority archivedAt progress currentBalance netContribution balanceThisMonth targetAmount targetDate
  forecastedCompletionDate imageStorageProvider imageStorageProviderId
  allocationAmountsByAccount { goalId totalAmount account { id displayName icon logoUrl } }
} }`;

const SUMMARY = `{ goalAccountsAllocationSummary {
  totalBalance availableBalance account { id displayName icon logoUrl balanceNeedingReconciliation }
  balancesByGoal { accountId amount goal { id name imageStorageProvider imageStorageProviderId } }
} }`;

const PURCHASES = `{ allTransactions(filters: { debitsOnly: true, categoryType: expense }) {
  results(limit: 1000) { id }
} }`;

/**
 * The expected count is fixed at 1000, matching the limit in PURCHASES, so the household has to
 * have that many expenses.
 */
const LINK = `mutation ($ids: [ID!]!, $goalId: ID) {
  bulkUpdateTransactions(
    allSelected: false, selectedTransactionIds: $ids, expectedAffectedTransactionCount: 1000
    updates: { savingsGoalId: $goalId }
  ) { success }
}`;

/**
 * Gives the duration of the fourth run, after three that are not timed.
 */
async function timeOf(app: App, query: string) {
  await addManyGoals(app);
  // The first requests of a process also compile the code that answers them.
  for (let time = 0; time < 3; time++) await app.graphql(query);
  const start = performance.now();
  await app.graphql(query);
  return performance.now() - start;
}

benchmark({ name: 'Server: savings goals', unit: 'ms', goal: 30 }, ({ app }) => timeOf(app, GOALS));

benchmark({ name: 'Server: what accounts hold for goals', unit: 'ms', goal: 30 }, ({ app }) => timeOf(app, SUMMARY));

benchmark({ name: 'Server: 1,000 transactions linked to a goal', unit: 'ms', goal: 1000 }, async ({ app }) => {
  const { id: goalId } = await addManyGoals(app);
  const { allTransactions } = await app.graphql<{ allTransactions: { results: { id: string }[] } }>(PURCHASES);
  const ids = allTransactions.results.map(({ id }) => id);
  const start = performance.now();
  await app.graphql(LINK, { ids, goalId });
  const duration = performance.now() - start;
  // Unlinks the transactions after the duration has been taken, so the goal does not keep them and
  // a further run starts from unlinked ones again.
  await app.graphql(LINK, { ids, goalId: null });
  return duration;
});
