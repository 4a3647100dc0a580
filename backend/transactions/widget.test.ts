import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

interface List {
  allTransactions: { results: { id: string }[]; totalCount: number };
  categories: { id: string; systemCategory: string | null }[];
}

const LIST = `query ($filters: TransactionFilterInput, $limit: Int) {
  allTransactions(filters: $filters) { results(limit: $limit, orderBy: date) { id } totalCount }
}`;

test('under each filter the home screen shows the top of the list, and the sample has something there', async () => {
  const home = await server.createHousehold({ sample: true, transactions: 200 });
  const read = async (operation: string, variables: object) => {
    const { allTransactions, categories } = await home.graphql<List>(operation, { limit: 20, ...variables });
    return { ids: allTransactions.results.map(({ id }) => id), total: allTransactions.totalCount, categories };
  };
  const { categories } = await read('Mobile_GetTransactionsAndCategoriesForWidget', {});
  const uncategorized = categories.find(({ systemCategory }) => systemCategory === 'uncategorized');

  for (const [variables, filters] of [
    [{}, {}],
    [{ needsReview: true }, { needsReview: true }],
    [{ isUncategorized: true }, { categories: [uncategorized?.id] }],
  ]) {
    const widget = await read('Mobile_GetTransactionsAndCategoriesForWidget', variables ?? {});
    const list = await read(LIST, {
      filters: { ...filters, transactionVisibility: 'non_hidden_transactions_only' },
    });
    expect(widget.ids).not.toEqual([]);
    expect([widget.ids, widget.total]).toEqual([list.ids, list.total]);
  }
});
