import { HOUR_MS } from '../frame/dates.ts';
import { createItem, KEYS, startScriptedPlaid, toAccount, type Item, type ScriptedPlaid } from './scriptedPlaid.ts';
import { setUpTestServer, type TestHousehold } from './testServer.ts';
import { exchange, openPlaid } from './visitBank.ts';

export const INSTITUTION = 'ins_100001';
export const CHECKING = 'acc-checking-1111';
export const CARD = 'acc-card-2222';

export const createBank = (more: Partial<Item> = {}) =>
  createItem(
    [
      toAccount(CHECKING, 'Everyday Checking', ['depository', 'checking'], 1000, { available: 950 }),
      toAccount(CARD, 'Maple Card', ['credit', 'credit card'], 50, { limit: 2000 }),
    ],
    more,
  );

export const readRows = ({ scope: { db } }: TestHousehold) =>
  db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .innerJoin('category', 'category.id', 'categoryId')
    .select(['transaction.id', 'date', 'cents', 'merchant.name', 'systemCategory', 'pending', 'notes'])
    .orderBy('date')
    .orderBy('cents')
    .execute();

/** A server with keys for a scripted Plaid, which runs as long as the file's tests. */
export function setUpPlaid() {
  let plaid: ScriptedPlaid;
  const env: Record<string, string> = { ...KEYS };
  beforeAll(async () => {
    plaid = await startScriptedPlaid();
    env.QUORVAN_PLAID_ENVIRONMENT = plaid.url;
  });
  afterAll(() => plaid.stop());
  afterEach(() => plaid.endFaults());
  const server = setUpTestServer({ env });

  /** Goes through Plaid's page, and gives what the app has to exchange. */
  async function visit(client: Parameters<typeof openPlaid>[0], item: Item) {
    plaid.offer(item);
    const { linkToken } = await openPlaid(client, { plaidInstitutionId: INSTITUTION });
    const { public_token, link_session_id, institution } = plaid.visit(linkToken ?? '')!;
    return {
      publicToken: public_token,
      linkSessionId: link_session_id,
      plaidInstitutionId: institution.institution_id,
      plaidInstitutionName: institution.name,
    };
  }

  return {
    server,
    startedPlaid: () => plaid,
    visit,

    /** Links a bank from the first tap to the last, as a phone does. */
    async link(home: TestHousehold, item: Item) {
      const answer = await visit(home, item);
      const { accounts, errors } = await exchange(home, answer);
      if (!accounts) throw new Error(errors?.message);
      const { id: credentialId } = await home.scope.db
        .selectFrom('credential')
        .select('id')
        .orderBy('id', 'desc')
        .limit(1)
        .executeTakeFirstOrThrow();
      await server.runJobs();
      return { accounts, credentialId, answer };
    },

    /** Lets the connection be asked again. */
    async sync(home: TestHousehold, afterMs = 8 * HOUR_MS) {
      home.advanceClock(afterMs);
      await server.runJobs();
    },
  };
}
