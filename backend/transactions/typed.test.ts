import { requireAccount } from '../accounts/accounts.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { takeInEntries } from './sync.ts';
import { matchTyped } from './typed.ts';

const server = setUpTestServer();

const BISTRO = 'SQ *CORNER BISTRO 0423';
type Line = readonly [day: number, dollars: number, words: string, bookedOn?: number | 'pending'];
const toDate = (day: number) => `2026-03-${String(day).padStart(2, '0')}`;

test.each<[string, typed: Line[], told: Line[], found: [typed: number, told: number][]]>([
  ['in words of one’s own', [[9, 12.5, 'Lunch']], [[11, 12.5, BISTRO]], [[0, 0]]],
  ['a day late', [[10, 12.5, 'Lunch']], [[9, 12.5, BISTRO, 11]], [[0, 0]]],
  ['a day late while it is pending', [[10, 12.5, 'Lunch']], [[9, 12.5, BISTRO, 'pending']], [[0, 0]]],
  ['three days later', [[12, 12.5, 'Lunch']], [[9, 12.5, BISTRO, 'pending']], []],
  ['once it is booked, for the next one', [[10, 12.5, 'Lunch']], [[9, 12.5, BISTRO]], []],
  ['a week before', [[2, 12.5, 'Corner Bistro']], [[9, 12.5, BISTRO]], []],
  ['one of two equal ones', [[9, 4.5, 'Coffee']], [9, 9].map((day) => [day, 4.5, BISTRO]), [[0, 0]]],
  ['twice, on two phones', [9, 9].map((day) => [day, 4.5, 'Coffee']), [[9, 4.5, BISTRO]], [[0, 0]]],
  ['for another shop', [[9, 4.5, 'Corner Bistro']], [[9, 4.5, 'CITY KIOSK'], [10, 4.5, BISTRO]], [[0, 1]]], // prettier-ignore
  ['each day', [8, 9].map((day) => [day, 4.5, 'Coffee']), [[9, 4.5, BISTRO], [8, 4.5, BISTRO]], [[0, 1], [1, 0]]], // prettier-ignore
  ['maybe for cash', [[9, 20, 'Flea market']], [[10, 20, BISTRO]], []],
  ['in whole dollars on its day', [[9, 20, 'Lunch']], [[9, 20, BISTRO, 11]], [[0, 0]]],
  ['in whole dollars by its name', [[9, 20, 'Corner Bistro']], [[11, 20, BISTRO]], [[0, 0]]],
  ['in whole dollars that only moved', [[9, 20, 'To savings']], [[11, 20, 'AUTOPAY 0423']], [[0, 0]]],
  ['in whole dollars that came in', [[9, -2400, 'Paycheck']], [[11, -2400, 'ACME 0423']], [[0, 0]]],
])('typed in %s', (_, typed, told, expected) => {
  const rows = typed.map(([day, dollars, words]) => ({
    date: toDate(day),
    cents: -dollars * 100,
    type: words === 'To savings' ? 'transfer' : 'expense',
    names: [words],
  }));
  const entries = told.map(([day, dollars, statement, booked = day]) => {
    const isPending = booked === 'pending';
    const bookedOn = toDate(isPending ? day : booked);
    return { date: toDate(day), bookedOn, cents: -dollars * 100, merchant: '', statement, isPending };
  });
  const found = [...matchTyped(entries, rows, new Set())].map(([entry, row]) => [
    rows.indexOf(row),
    entries.indexOf(entry),
  ]);
  expect(found.sort()).toEqual(expected);
});

test('an institution tells what was typed in, under the name that people gave its shop', async () => {
  const home = await createLedger(server);
  const account = await requireAccount(home.scope, home.accountId('checking'));
  const tell = (date: string, isPending = false) =>
    takeInEntries(
      home.scope,
      [
        {
          account,
          entries: [
            { date, merchant: 'Corner Bistro', cents: -20_00, statement: BISTRO, category: 'restaurants', isPending },
          ],
        },
      ],
      'refresh',
    );
  const type = (date: string, more = {}) => home.add('Lunch', -20, 'gifts', { date, ...more });
  await type('2026-03-02');
  expect(await tell('2026-03-02')).toBe(0);
  // Nobody had sorted this one.
  await type('2026-03-09', { categoryId: home.categoryId('uncategorized') });
  expect(await tell('2026-03-10')).toBe(0);
  expect(await tell('2026-03-11')).toBe(1);
  await type('2026-03-14');
  expect(await tell('2026-03-13', true)).toBe(0);
  const rows = await home.scope.db.selectFrom('transaction').selectAll().orderBy('date').execute();
  const common = { isManual: false, statement: BISTRO };
  expect(rows).toMatchObject([
    { ...common, date: '2026-03-02', inBalanceFrom: '2026-03-02', categoryId: home.categoryId('gifts') },
    { ...common, date: '2026-03-09', inBalanceFrom: '2026-03-10', categoryId: home.categoryId('restaurants') },
    { ...common, date: '2026-03-11' },
    { ...common, date: '2026-03-14', pending: true, inBalanceFrom: '2026-03-13' },
  ]);
});
