import type { Feature } from '../frame/feature.ts';
import { createLedger } from '../testing/ledger.ts';
import { importHistory } from '../testing/importFile.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const heard: number[] = [];

const listener: Feature = {
  name: 'listener',
  afterTransactionsAdded: (_, ids) => Promise.resolve(void heard.push(ids.length)),
};

const server = setUpTestServer({ features: [listener] });

test('what can wait hears of a long history little by little, so that nobody has to', async () => {
  const home = await createLedger(server);
  heard.splice(0);
  const rows = Array.from({ length: 1300 }, (_, index) => `2025-0${1 + (index % 9)}-11,Shop,-${index}.25`);
  const text = `Date,Description,Amount\n${rows.join('\n')}`;
  await importHistory(server, home, text, { accountId: home.accountId('checking') });
  expect(heard).toEqual([1000, 300]);
  heard.splice(0);
  await home.add('Shop', -10);
  expect(heard).toEqual([1]);
});
