import type { Security } from 'plaid';
import { DAY_MS } from '../frame/dates.ts';
import { setUpPlaid } from '../testing/plaidHome.ts';
import { createItem, toAccount } from '../testing/scriptedPlaid.ts';
import { adjustToSplit, type Prices } from './splits.ts';

const { server, link, sync } = setUpPlaid();

/** Prices of one day after the other. */
const daily = (prices: number[]): Prices => prices.map((cents, day) => [day, cents]);

test.each<[string, number[], [before: number, after: number], number[]]>([
  ['2:1', [200, 210, 100], [10, 20], [100, 105]],
  ['3:2, while the price moves', [150, 153, 95], [7, 10.5], [100, 102]],
  ['1:10 that leaves no part of a share', [10, 11, 100], [45, 4], [100, 110]],
  ['10:1 whose shares come two days later', [1000, 1010, 102, 99, 100], [5, 50], [100, 101, 102, 99]],
  ['10:1 that another institution told first', [100, 101, 1020, 100], [5, 50], [100, 101, 102]],
  ['no split, but a purchase', [200, 190, 180], [10, 20], [200, 190]],
  ['no split, but a purchase once it had halved', [200, 170, 145, 120, 100], [10, 20], [200, 170, 145, 120]],
  ['no split, but a crash', [200, 200, 100], [10, 10], [200, 200]],
])('earlier prices after %s', (_, prices, [before, after], expected) => {
  const all = daily(prices);
  const adjusted = adjustToSplit(all.slice(0, -1), all.at(-1)!, { before, after });
  expect(adjusted.map(([, cents]) => cents)).toEqual(expected.map((cents) => expect.closeTo(cents) as number));
});

interface Answer {
  portfolio: {
    pricedSince: string;
    performance: { totalChangeDollars: number; topMovers: { name: string }[]; historicalChart: { value: number }[] };
  };
}

test('a split is no loss, in whichever accounts the shares are', async () => {
  const home = await server.createHousehold({ now: '2026-03-10T12:00:00Z' });
  const accounts = ['ira', 'brokerage'].map((id) => toAccount(id, id, ['investment', id], 9260));
  const item = createItem(accounts, { products: ['investments'] });
  const dollars = { iso_currency_code: 'USD', unofficial_currency_code: null };
  const hold = (security_id: string, quantity: number, institution_price: number) =>
    accounts.map(({ account_id }) => {
      const institution_value = quantity * institution_price;
      const held = { account_id, security_id, quantity, institution_price, institution_value, cost_basis: null };
      return { ...held, ...dollars };
    });
  item.securities = [
    { security_id: 'chips', name: 'Orvexa', ticker_symbol: 'ORVX', type: 'equity', ...dollars } as Security,
    { security_id: 'cash', name: 'US Dollar', ticker_symbol: 'CUR:USD', type: 'cash', ...dollars } as Security,
  ];
  item.holdings = [...hold('chips', 10, 916), ...hold('cash', 100, 1)];
  await link(home, item);
  await sync(home, DAY_MS);
  item.holdings = [...hold('chips', 100, 92), ...hold('cash', 100, 1)];
  for (const account of item.accounts) account.balances.current = 9300;
  await sync(home, DAY_MS);
  await sync(home, DAY_MS);

  const { portfolio } = await home.graphql<Answer>(`{ portfolio {
    pricedSince performance { totalChangeDollars topMovers { name } historicalChart { value } }
  } }`);
  expect(portfolio).toMatchObject({
    pricedSince: '2026-03-10',
    performance: { totalChangeDollars: 80, topMovers: [{ name: 'Orvexa' }] },
  });
  expect(portfolio.performance.historicalChart.slice(-4).map(({ value }) => value)).toEqual([
    18520, 18520, 18600, 18600,
  ]);
});
