import { importHistory } from '../testing/importFile.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

test('what a file calls a purchase that the bank has told leads to its merchant, also in the months before', async () => {
  const home = await createLedger(server);
  await home.bring('Tunebox', -10.99, '2026-03-14');
  await home.bring('Check', -200, '2026-03-10', { category: 'rent' });
  const rows = [
    '2026-03-14,TUNEBOX PORTLAND ME,-10.99',
    '2026-03-10,CHECK ANN LEE,-200.00',
    '2026-02-14,TUNEBOX PORTLAND ME,-10.99',
    '2026-02-12,TUNER PORTLAND ME,-75.00',
    '2026-02-10,CHECK ANN LEE,-200.00',
  ];
  const text = ['Date,Description,Amount', ...rows].join('\n');
  const { id } = await importHistory(server, home, text, { accountId: home.accountId('checking') });
  const brought = await home.list({ uploadedStatement: id });
  expect(brought.map(({ date, merchant }) => [date, merchant.name])).toEqual([
    ['2026-02-14', 'Tunebox'],
    ['2026-02-12', 'Tuner Portland Me'],
    ['2026-02-10', 'Check Ann Lee'],
  ]);
});
