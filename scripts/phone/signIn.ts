import { mapValues } from 'es-toolkit';
import { createHousehold } from '../../e2e/testing/fixtures.ts';
import type { Server } from '../../e2e/testing/server.ts';

const FIND_SAVINGS =
  'mutation { setFinancialInsightsEnabled(input: { enabled: true }) { householdPreferences { id } } }';

/** Makes a household for the phone, and gives what a sign-in leaves there. */
export async function signIn(server: Server, phone: string): Promise<Record<string, string>> {
  // These also show the advice that was found, and the goals that came before savings goals.
  const isOlder = phone.startsWith('android');
  const options = { sample: true, transactions: 1200, likeness: phone, earlierGoals: isOlder };
  const { token, ...member } = (await createHousehold(server, options)).user;
  if (isOlder) {
    const headers = { authorization: `Token ${token}`, 'content-type': 'application/json' };
    await fetch(`${server.url}/graphql`, { method: 'POST', headers, body: JSON.stringify({ query: FIND_SAVINGS }) });
  }
  const slices = {
    user: member,
    appSettings: { isLocalAuthenticationEnabled: false },
    _persist: { version: 2, rehydrated: true },
  };
  return { userToken: token, 'persist:root': JSON.stringify(mapValues(slices, (slice) => JSON.stringify(slice))) };
}
