import { centsOn, loadHistory } from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import { HOUR_MS, MINUTE_MS } from '../frame/dates.ts';
import {
  createItem,
  KEYS,
  startScriptedPlaid,
  tell,
  toAccount,
  type Item,
  type ScriptedPlaid,
} from '../testing/scriptedPlaid.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';
import { exchange, openPlaid } from '../testing/visitBank.ts';

let plaid: ScriptedPlaid;
const env: Record<string, string> = { ...KEYS };
beforeAll(async () => {
  plaid = await startScriptedPlaid();
  env.QUORVAN_PLAID_ENVIRONMENT = plaid.url;
});
afterAll(() => plaid.stop());
afterEach(() => plaid.endFaults());
const server = setUpTestServer({ env });

const INSTITUTION = 'ins_100001';
const CHECKING = 'acc-checking-1111';
const CARD = 'acc-card-2222';

const createBank = (more: Partial<Item> = {}) =>
  createItem(
    [
      toAccount(CHECKING, 'Everyday Checking', ['depository', 'checking'], 1000, { available: 950 }),
      toAccount(CARD, 'Maple Card', ['credit', 'credit card'], 50, { limit: 2000 }),
    ],
    more,
  );

/** Links a bank from the first tap to the last, as a phone does. */
async function link(home: TestHousehold, item: Item) {
  plaid.offer(item);
  const { linkToken } = await openPlaid(home, { plaidInstitutionId: INSTITUTION });
  const { public_token, link_session_id, institution } = plaid.visit(linkToken ?? '')!;
  const answer = {
    publicToken: public_token,
    linkSessionId: link_session_id,
    plaidInstitutionId: institution.institution_id,
    plaidInstitutionName: institution.name,
  };
  const { accounts, errors } = await exchange(home, answer);
  if (!accounts?.[0]) throw new Error(errors?.message);
  await server.runJobs();
  return { accounts, credentialId: accounts[0].credential.id, answer };
}

const readRows = ({ scope: { db } }: TestHousehold) =>
  db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .innerJoin('category', 'category.id', 'categoryId')
    .select(['transaction.id', 'date', 'cents', 'merchant.name', 'systemCategory', 'pending', 'notes'])
    .orderBy('date')
    .orderBy('cents')
    .execute();

test('a link brings accounts with their balances, limits and two years of history, page by page', async () => {
  const home = await server.createHousehold({ now: '2026-03-10T12:00:00Z' });
  const item = createBank();
  plaid.setPageSize(3);
  for (let day = 1; day <= 8; day++) {
    tell(item, { account_id: CHECKING, amount: 10 + day, date: `2026-03-0${day}`, name: `Shop ${day}` });
  }
  tell(item, {
    account_id: CHECKING,
    amount: -2000,
    date: '2026-03-05',
    name: 'ACME PAYROLL',
    personal_finance_category: { primary: 'INCOME', detailed: 'INCOME_WAGES' },
  });
  const { accounts } = await link(home, item);
  expect(accounts.map(({ name }) => name)).toEqual(['Everyday Checking', 'Maple Card']);
  const answer = await home.graphql(
    '{ accounts { displayName displayBalance limit mask type { name } syncDisabled institution { name logo url } } }',
  );
  expect(answer.accounts).toMatchObject([
    { displayBalance: 1000, mask: '1111', type: { name: 'depository' }, institution: { name: 'Maple & Sons Bank' } },
    { displayBalance: 50, limit: 2000, type: { name: 'credit' } },
  ]);
  const rows = await readRows(home);
  expect(rows).toHaveLength(9);
  expect(rows.find(({ cents }) => cents === 2000_00)).toMatchObject({ systemCategory: 'paychecks' });
  expect(rows[0]).toMatchObject({ cents: -11_00, name: 'Shop 1', systemCategory: 'groceries' });
  // The balance of each day follows from what was booked since.
  const history = (await loadHistory(home.scope, accounts[0]!.id))!;
  expect(centsOn(history, toDayNumber('2026-03-04'))).toBe(1000_00 - 2000_00 + (15 + 16 + 17 + 18) * 100);
  const { body } = plaid.heard.find(({ path }) => path === '/link/token/create')!;
  expect(body).toMatchObject({
    products: ['transactions'],
    required_if_supported_products: ['investments', 'liabilities'],
    transactions: { days_requested: 730 },
  });
});
void HOUR_MS;
void MINUTE_MS;
