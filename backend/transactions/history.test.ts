/*
 * Checks the answers about a household's past over GraphQL: suggested categories and merchants,
 * the explanation of a transaction, the make-up of sample data and the search for merchants. The
 * tests share one server, but start from a `createLedger` or `createHousehold` call of their own,
 * so the counts they expect come from the rows made there.
 */
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { changeTransactions } from './writes.ts';

const server = setUpTestServer();

test("recommendations and the explanation come from the household's own history", async () => {
  const home = await createLedger(server);
  for (const category of ['shopping', 'groceries', 'groceries', 'uncategorized'] as const) {
    const id = await home.add('Bulk *Barn*', -20, category, { date: '2026-03-01' });
    await changeTransactions(home.scope, [id], { statement: 'BULK BARN WHSE #12 SALEM OR' });
  }
  const [known, unknown] = [await home.add('Bulk *Barn*', -90, 'gifts'), await home.add('Whse', -5)];
  // The merchant "Whse", the store number and the town all differ from the earlier rows, so a
  // match has to come from what the statements share: "BULK BARN WHSE".
  await changeTransactions(home.scope, [unknown], { statement: 'POS DEBIT BULK BARN WHSE #98 BEND OR' });

  // Four earlier rows give counts of 2 and 1, as the uncategorized one suggests nothing. The
  // "gifts" of the known transaction itself isn't offered either.
  const categories = [
    { category: { name: 'Groceries' }, occurrences: 2 },
    { category: { name: 'Shopping' }, occurrences: 1 },
  ];
  const answer = await home.graphql(`{
    known: recommendedCategories(id: "${known}") { category { name } occurrences }
    unknown: recommendedCategories(id: "${unknown}") { category { name } occurrences }
    recommendedMerchants(id: "${unknown}") { name }
    explainTransaction(id: "${known}") { explanation }
  }`);
  expect(answer).toMatchObject({
    known: categories,
    unknown: categories,
    recommendedMerchants: [{ name: 'Bulk *Barn*' }, { name: 'Bulk Barn Whse' }],
  });
  // Here the uncategorized row does count, which makes 4 earlier transactions. The asterisks of
  // the name must arrive escaped within the bold markers.
  expect(answer.explainTransaction?.explanation).toMatch(
    /\*\*Bulk \\\*Barn\\\*\*\* on March 18.*4 earlier transactions.*March 1, 2026.*more than usual/s,
  );
});

describe('the sample', () => {
  test.each([50, 5000])('has exactly the %d transactions asked for', async (transactions) => {
    const home = await server.createHousehold({ transactions });
    expect(
      await home.graphql('{ allTransactions(filters: { transactionVisibility: all_transactions }) { totalCount } }'),
    ).toEqual({
      allTransactions: { totalCount: transactions },
    });
  });

  test('has some of every kind, and its transfers come in pairs', async () => {
    const home = await server.createHousehold({ sample: true });
    for (const key of [
      'isPending',
      'isSplit',
      'hasNotes',
      'needsReview',
      'hideFromReports',
      'isUncategorized',
      'isRecurring',
    ]) {
      const { allTransactions } = await home.graphql(`{ allTransactions(filters: { ${key}: true }) { totalCount } }`);
      // Having the key on both sides makes a failure name the filter that found nothing.
      expect({ key, ...allTransactions }).not.toEqual({ key, totalCount: 0 });
    }
    // Two halves of a transfer cancel out, so a half without its partner would show in this sum.
    expect(await home.graphql('{ aggregates { summary { sumTransfer } } }')).toEqual({
      aggregates: [{ summary: { sumTransfer: 0 } }],
    });
  });
});

test('a search for merchants also brings those that it is told to include, whatever the limit', async () => {
  const home = await createLedger(server);
  for (const name of ['Bakery', 'Barber', 'Barber', 'Zoo']) await home.add(name, -5);
  const { id } = await home.scope.db
    .selectFrom('merchant')
    .select('id')
    .where('name', '=', 'Zoo')
    .executeTakeFirstOrThrow();

  // An included merchant takes up a place: with a limit of 2, Zoo leaves room for one match, and
  // Barber has two transactions to Bakery's one.
  const answer = await home.graphql(`{
    some: merchants(search: "ba", limit: 2, includeIds: ["${id}"]) { name }
    none: merchants(limit: 0, includeIds: ["${id}"]) { name }
  }`);
  expect(answer).toEqual({ some: [{ name: 'Zoo' }, { name: 'Barber' }], none: [{ name: 'Zoo' }] });
});
