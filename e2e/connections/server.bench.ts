/*
 * Times a single GraphQL mutation that deletes a connection along with its transactions. Each run
 * makes a household, finds the connection of its largest account, makes sure that it carries
 * enough transactions, and only then starts the clock.
 */
import { expect } from '@playwright/test';
import { benchmark } from '../testing/benchmark.ts';
import { createHousehold } from '../testing/fixtures.ts';

const TRANSACTIONS = 20_000;

interface Account {
  transactionsCount: number;
  credential: { id: string } | null;
}

// Each run needs a household of its own, since it leaves one connection fewer.
benchmark(
  { name: 'Server: a connection with 20,000 transactions deleted', unit: 'ms', goal: 2_000, runs: 3 },
  async ({ server }) => {
    // Asks for 40,000 transactions, because they are spread over several accounts and a single
    // connection must still end up with 20,000.
    const { user } = await createHousehold(server, { sample: true, transactions: 2 * TRANSACTIONS, years: 10 });
    async function ask<Data>(query: string, variables?: object) {
      const response = await fetch(`${server.url}/graphql`, {
        method: 'POST',
        headers: { 'content-type': 'application/json', authorization: `Token ${user.token}` },
        body: JSON.stringify({ query, variables }),
      });
      return ((await response.json()) as { data: Data }).data;
    }

    const { accounts } = await ask<{ accounts: Account[] }>('{ accounts { transactionsCount credential { id } } }');
    const [largest] = accounts.toSorted((one, other) => other.transactionsCount - one.transactionsCount);
    const id = largest?.credential?.id;
    // A connection can have several accounts, and it is their sum that counts: 15,000 and 6,000
    // make 21,000, which is enough although neither account reaches 20,000 by itself.
    const own = accounts.filter(({ credential }) => credential?.id === id);
    const count = own.reduce((sum, { transactionsCount }) => sum + transactionsCount, 0);
    expect(count).toBeGreaterThanOrEqual(TRANSACTIONS);

    const start = performance.now();
    const { result } = await ask<{ result: { deleted: boolean } }>(
      'mutation ($id: ID!) { result: deleteCredential(input: { credentialId: $id }) { deleted } }',
      { id },
    );
    // Taken before the result is checked, so the time covers the request and the reading of its
    // answer, and nothing else.
    const duration = performance.now() - start;
    expect(result.deleted).toBe(true);
    return duration;
  },
);
