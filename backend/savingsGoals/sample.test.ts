/*
 * Checks the sample household through the same query that a client would send. One test moves the
 * clock on and expects the linked goal to follow its account; the other expects one goal in each
 * state and the same answer after a restart.
 */
import type { Goal } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const READ = `{
  savingsGoals { id name status currentBalance imageStorageProviderId currentMonthPlannedContributionAmount
    goalEvents { type date amount } }
  goalAccountsAllocationSummary { totalBalance availableBalance account { balanceNeedingReconciliation linkedGoal { id } }
    balancesByGoal { amount } }
  goalReconciliationHistory { amount }
}`;

interface Sample {
  savingsGoals: (Goal & { name: string; imageStorageProviderId: string })[];
  goalAccountsAllocationSummary: {
    totalBalance: number;
    availableBalance: number;
    account: { balanceNeedingReconciliation: number; linkedGoal: object | null };
    balancesByGoal: { amount: number }[];
  }[];
  goalReconciliationHistory: { amount: number }[];
}

test('a goal gains or loses each day what the holdings of its linked account do', async () => {
  const home = await server.createHousehold({ sample: true });
  const lastDay = home.scope.today();
  // Three days in milliseconds. Each of them should bring one price change, hence the three
  // expected below.
  home.advanceClock(3 * 86_400_000);
  const { savingsGoals, goalAccountsAllocationSummary } = await home.graphql<Sample>(READ);
  const retirement = savingsGoals.find(({ status }) => status === 'ahead');
  // Days are compared as text. Events of the last day itself are left out, as they were there
  // before the clock moved.
  const news = retirement?.goalEvents.filter(({ date }) => date > lastDay) ?? [];
  expect(news.map(({ type }) => type)).toEqual(['price_change', 'price_change', 'price_change']);
  const linked = goalAccountsAllocationSummary.find(({ account }) => account.linkedGoal);
  // The linked goal holds all that is in the account, so nothing is available for others.
  expect(linked).toMatchObject({ availableBalance: 0, totalBalance: retirement?.currentBalance });
});

test('the sample has a goal in each state, and keeps them through a restart', async () => {
  const home = await server.createHousehold({ sample: true });
  const before = await home.graphql<Sample>(READ);
  expect(before.savingsGoals.map(({ status }) => status).sort()).toEqual([
    'ahead',
    'archived',
    'at_risk',
    'completed',
    'on_track',
  ]);
  const planned = before.savingsGoals.map((goal) => goal.currentMonthPlannedContributionAmount);
  // The sample plans 450 dollars for one goal and 250 for another, and nothing for the rest.
  expect(planned.reduce((sum, amount) => sum + amount)).toBe(700);
  expect(before.goalReconciliationHistory).toHaveLength(1);
  const waiting = before.goalAccountsAllocationSummary.map(({ account }) => account.balanceNeedingReconciliation);
  // Of the two card purchases in the sample, one is covered and gives the single record above; the
  // other still waits.
  expect(waiting.filter((amount) => amount > 0)).toHaveLength(1);

  const oldUrl = server.url();
  await server.restart();
  // Picture addresses contain the server's own, which may differ after the restart. It is replaced
  // in the first answer, so that only real differences count.
  const moved = JSON.parse(JSON.stringify(before).replaceAll(oldUrl, server.url())) as Sample;
  const { body } = await server
    .newDevice()
    .rest<{ token: string }>('POST', '/auth/login/', { username: home.email, password: home.password });
  const again = server.newDevice().as({ token: body.token });
  expect(await again.graphql(READ)).toEqual(moved);
});
