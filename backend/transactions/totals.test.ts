import { chunk, sumBy } from 'es-toolkit';
import { setUpTestServer } from '../testing/testServer.ts';
import { removeTransactions } from './writes.ts';

const server = setUpTestServer();

test('running totals follow thousands of deletions at once as they follow single ones', async () => {
  const { scope } = await server.createHousehold({ sample: true, transactions: 1600, years: 1 });
  const { db } = scope;
  const list = () => db.selectFrom('transaction').select(['id', 'hasSplits']).orderBy('id').execute();
  const readTotals = async () => ({
    plain: await db.selectFrom('transactionTotal').selectAll().execute(),
    searched: await db.selectFrom('searchTotal').selectAll().execute(),
  });
  const ids = (await list()).map(({ id }) => id);
  const [original, ...others] = ids;
  await db.updateTable('transaction').set({ hasSplits: true }).where('id', '=', original!).execute();
  const part = { parentId: original, notes: 'Half of 12, for 2026' };
  await db.updateTable('transaction').set(part).where('id', 'in', others.slice(-2)).execute();

  await removeTransactions(scope, ids.slice(0, 1200));
  const rest = await list();
  const count = rest.filter(({ hasSplits }) => !hasSplits).length;
  const { plain, searched } = await readTotals();
  expect([sumBy(plain, (total) => total.count), sumBy(searched, (total) => total.count)]).toEqual([count, count]);

  // Whatever had been taken from a wrong total would remain in the end.
  for (const some of chunk(rest, 50)) {
    await removeTransactions(
      scope,
      some.map(({ id }) => id),
    );
  }
  expect(await readTotals()).toEqual({ plain: [], searched: [] });
});
