/*
 * Builds the large household that the benchmarks measure. It can be called repeatedly: once the
 * goal named in NAME exists, it is returned and nothing is added.
 */
import type { App } from '../testing/fixtures.ts';

const GOALS = 20;
const EVENTS = 2000;
const EVENTS_PER_REQUEST = 50;
const NAME = 'World tour';

const READ = `{
  savingsGoals { id name }
  accounts(filters: { accountSubtype: "checking" }) { id }
}`;

/**
 * Counts days in UTC. A negative number lies ahead, so -1500 gives a date about four years from
 * now.
 */
const dayBefore = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString().slice(0, 10);

/** Fills a household up to twenty goals, and gives the one that has two thousand events. */
export async function addManyGoals(app: App) {
  const { savingsGoals, accounts } = await app.graphql<{
    savingsGoals: { id: string; name: string }[];
    accounts: { id: string }[];
  }>(READ);
  const known = savingsGoals.find(({ name }) => name === NAME);
  if (known) return known;

  const goals = Array.from({ length: GOALS - savingsGoals.length }, (_, index) => ({
    name: index === 0 ? NAME : `Goal ${index}`,
    type: 'vacation',
    targetAmount: 20_000,
    targetDate: dayBefore(-1500),
    plannedMonthlyContribution: 10,
  }));
  const { createSavingsGoals } = await app.graphql<{ createSavingsGoals: { savingsGoals: { id: string }[] } }>(
    `mutation ($input: CreateSavingsGoalsInput!) { createSavingsGoals(input: $input) { savingsGoals { id } } }`,
    { input: { goals } },
  );
  // The goal at index 0 carries NAME, so the first id of the answer is taken as its own.
  const id = createSavingsGoals.savingsGoals[0]?.id ?? '';
  // 40 requests of 50 contributions, dated from 2 to 2,001 days ago, one a day. At 0.25 each they
  // add up to 500.
  for (let start = 0; start < EVENTS; start += EVENTS_PER_REQUEST) {
    const moves = Array.from({ length: EVENTS_PER_REQUEST }, (_, index) => {
      const date = dayBefore(2 + start + index);
      const input = `{ id: "${id}", accountId: "${accounts[0]?.id}", amount: 0.25, date: "${date}" }`;
      // GraphQL needs a separate alias for the same field with different arguments, hence move0 to
      // move49.
      return `move${index}: createSavingsGoalContribution(input: ${input}) { userNotice }`;
    });
    await app.graphql(`mutation { ${moves.join(' ')} }`);
  }
  return { id, name: NAME };
}
