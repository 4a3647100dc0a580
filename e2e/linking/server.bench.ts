/*
 * Measures how long the server takes to exchange a finished Plaid visit for three accounts. The
 * visit itself is made before the clock starts, and the cleanup comes after it stops.
 */
import { createClient } from '../../backend/testing/client.ts';
import { connectAtPlaid, exchange } from '../../backend/testing/visitBank.ts';
import { benchmark } from '../testing/benchmark.ts';

benchmark({ name: 'Server: three accounts linked', unit: 'ms', goal: 500 }, async ({ household, server }) => {
  const client = createClient(server.url, { deviceId: 'benchmark', token: household.user.token });
  const answer = await connectAtPlaid(client, ['checking', 'savings', 'creditCard'], 'ospreyline');
  const start = performance.now();
  const { accounts } = await exchange(client, answer);
  const duration = performance.now() - start;
  // Deleting the credential keeps the accounts of one run from piling up in the next.
  await client.graphql('mutation ($id: ID!) { deleteCredential(input: { credentialId: $id }) { deleted } }', {
    id: accounts?.[0]?.credential.id,
  });
  return duration;
});
