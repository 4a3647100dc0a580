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

test('a name that the account has under two merchants leads to neither', async () => {
  const home = await createLedger(server);
  const [rows, cents] = [[] as string[], [-11, -12, -13]];
  for (const [index, merchant] of ['Lake', 'Lake Park', 'Lake'].entries()) {
    const date = `2026-03-1${index}`;
    await home.bring(merchant, cents[index]!, date);
    rows.push(`${date},LAKE PARK TAVERN,${cents[index]}`);
  }
  const text = ['Date,Description,Amount', ...rows, '2026-02-10,LAKE PARK TAVERN,-14'].join('\n');
  const { id } = await importHistory(server, home, text, { accountId: home.accountId('checking') });
  const brought = await home.list({ uploadedStatement: id });
  expect(brought.map(({ merchant }) => merchant.name)).toEqual(['Lake Park Tavern']);
});
