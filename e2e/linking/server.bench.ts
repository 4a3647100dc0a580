import { benchmark } from '../support/benchmark.ts';
import { connectAtPlaid } from './standInBank.helpers.ts';

const EXCHANGE = `mutation (
  $publicToken: String!, $plaidInstitutionId: String!, $plaidInstitutionName: String!, $linkSessionId: String!
) {
  result: createAccountsFromPlaidToken(
    publicToken: $publicToken, plaidInstitutionId: $plaidInstitutionId
    plaidInstitutionName: $plaidInstitutionName, linkSessionId: $linkSessionId
  ) { accounts { credential { id } } }
}`;

benchmark({ name: 'Server: three accounts linked', unit: 'ms', goal: 500 }, async ({ app, server }) => {
  const answer = await connectAtPlaid(app, server, ['checking', 'savings', 'creditCard']);
  const start = performance.now();
  const { result } = await app.graphql<{ result: { accounts: { credential: { id: string } }[] } }>(EXCHANGE, answer);
  const duration = performance.now() - start;
  await app.graphql('mutation ($id: ID!) { deleteCredential(input: { credentialId: $id }) { deleted } }', {
    id: result.accounts[0]?.credential.id,
  });
  return duration;
});
