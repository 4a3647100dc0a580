import { sumBy } from 'es-toolkit';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

test("a business's figures are those of its report and of its accounts", async () => {
  const home = await server.createHousehold({ sample: true, transactions: 800 });
  const { businessEntities } = await home.graphql<{ businessEntities: { id: string }[] }>(
    '{ businessEntities { id } }',
  );
  const entityIds = businessEntities.map(({ id }) => id);
  const range = { startDate: '2000-01-01', endDate: home.scope.today() };
  const { businessEntityFinancials: financials } = await home.graphql<{
    businessEntityFinancials: { entityId: string; sumIncome: number; sumExpense: number; netAssets: number }[];
  }>('Common_GetBusinessEntityFinancials', { entityIds, ...range });
  expect(financials.map(({ entityId }) => entityId)).toEqual(entityIds);

  for (const { entityId, sumIncome, sumExpense, netAssets } of financials) {
    const businessEntitySet = { businessEntityIds: [entityId] };
    const answer = await home.graphql(
      `query ($filters: TransactionFilterInput!, $accounts: AccountFilters) {
        reports(filters: $filters) { summary { sumIncome sumExpense } }
        accounts(filters: $accounts) { displayBalance }
      }`,
      { filters: { ...range, businessEntitySet }, accounts: { businessEntitySet } },
    );
    expect(answer.reports).toEqual([{ summary: { sumIncome, sumExpense } }]);
    const balances = answer.accounts as unknown as { displayBalance: number }[];
    expect(netAssets).toBeCloseTo(sumBy(balances, ({ displayBalance }) => displayBalance));
  }
  expect(financials.some(({ sumIncome, sumExpense }) => sumIncome + sumExpense < 0)).toBe(true);
});
