import type { Holding, Security } from 'plaid';
import { centsOn, loadHistory } from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import { importHistory } from '../testing/importFile.ts';
import { CHECKING, createBank, readRows, setUpPlaid } from '../testing/plaidHome.ts';
import { createItem, tell, toAccount } from '../testing/scriptedPlaid.ts';
import { toBalance } from './accountTypes.ts';

const { server, link, sync } = setUpPlaid();

test('what a loan account receives is a transfer, so its payment stays what was spent', async () => {
  const home = await server.createHousehold({ now: '2026-03-10T12:00:00Z' });
  const item = createBank({
    accounts: [...createBank().accounts, toAccount('loan', 'Loan', ['loan', 'student'], 4000)],
  });
  const detailed = 'LOAN_PAYMENTS_STUDENT_LOAN_PAYMENT';
  const payment = {
    date: '2026-03-04',
    name: 'Loan',
    personal_finance_category: { primary: 'LOAN_PAYMENTS', detailed },
  };
  tell(item, { ...payment, account_id: CHECKING, amount: 250 });
  tell(item, { ...payment, account_id: 'loan', amount: -250 });
  await link(home, item);
  expect(await readRows(home)).toMatchObject([
    { cents: -250_00, systemCategory: 'loan_repayment' },
    { cents: 250_00, systemCategory: 'transfer' },
  ]);
});

test('a purchase has the day on which it was made, and moves the balance when it is booked', async () => {
  const home = await server.createHousehold({ now: '2026-12-01T12:00:00Z' });
  const item = createBank();
  const made = { account_id: CHECKING, amount: 80, name: 'Greengrocer', authorized_date: '2026-11-30' };
  const pending = tell(item, { ...made, date: '2026-11-30', pending: true });
  const { accounts } = await link(home, item);
  home.setClock('2026-12-03T12:00:00Z');
  tell(item, { ...made, date: '2026-12-02', pending_transaction_id: pending.transaction_id });
  tell(item, pending, 'removed');
  tell(item, { ...made, amount: 20, name: 'Kiosk', date: '2026-12-02' });
  item.accounts[0]!.balances.current = 900;
  await server.runJobs();
  const rows = [
    { name: 'Greengrocer', date: '2026-11-30', pending: false },
    { name: 'Kiosk', date: '2026-11-30' },
  ];
  expect(await readRows(home)).toMatchObject(rows);
  const history = (await loadHistory(home.scope, accounts[0]!.id))!;
  expect(['2026-12-01', '2026-12-02'].map((day) => centsOn(history, toDayNumber(day)))).toEqual([1000_00, 900_00]);
  // A file has the day of booking.
  const text = 'Date,Description,Amount\n2026-12-02,Greengrocer,-80.00\n2026-12-02,Kiosk,-20.00';
  await importHistory(server, home, text, { accountId: accounts[0]!.id });
  expect(await readRows(home)).toMatchObject(rows);
});

test('a fund that is held twice is one position, at a price that no crumb sets', async () => {
  const home = await server.createHousehold({ now: '2026-03-10T12:00:00Z' });
  const BROKERAGES = ['broker-1', 'broker-2'];
  const item = createItem(
    BROKERAGES.map((id) => toAccount(id, id, ['investment', 'brokerage'], 1000)),
    { products: ['investments'] },
  );
  const dollars = { iso_currency_code: 'USD', unofficial_currency_code: null };
  const hold = (account_id: string, security_id: string, quantity: number, value: number, price: number) =>
    ({
      ...{ account_id, security_id, quantity, ...dollars, cost_basis: quantity },
      ...{ institution_value: value, institution_price: price },
    }) as Holding;
  item.securities = ['fund', 'bond'].map(
    (security_id) => ({ security_id, name: security_id, type: 'etf', close_price: 20, ...dollars }) as Security,
  );
  item.holdings = [
    hold('broker-1', 'fund', 0.0002, 0.02, 43.21),
    hold('broker-2', 'fund', 10, 432.1, 43.21),
    hold('broker-2', 'fund', 5, 216.05, 43.21),
    hold('broker-2', 'bond', 3, 0, 0),
  ];
  await link(home, item);
  const read = () =>
    home.scope.db
      .selectFrom('holding')
      .innerJoin('heldSecurity', 'heldSecurity.id', 'securityId')
      .select(['name', 'quantity', 'costBasisCents', 'prices'])
      .orderBy('quantity')
      .execute();
  const held = [
    { name: 'fund', quantity: 0.0002 },
    { name: 'bond', quantity: 3, prices: [[expect.any(Number), 2000]] },
    { name: 'fund', quantity: 15, costBasisCents: 15_00, prices: [[expect.any(Number), expect.closeTo(4321)]] },
  ];
  expect(await read()).toMatchObject(held);
  await sync(home);
  expect(await read()).toMatchObject([{}, { quantity: 3 }, { quantity: 15 }]);

  // What a bank's balance has beyond the positions that it tells is held, too.
  const { portfolio } = await home.graphql<{
    portfolio: { performance: object; aggregateHoldings: { edges: { node: object }[] } };
  }>(
    '{ portfolio { performance { totalValue } aggregateHoldings { edges { node { totalValue security { name } } } } } }',
  );
  expect(portfolio.performance).toEqual({ totalValue: 2000 });
  expect(portfolio.aggregateHoldings.edges.map(({ node }) => node)).toMatchObject([
    { security: { name: 'Rest of broker-1' }, totalValue: 999.99 },
    { security: { name: 'fund' } },
    { security: { name: 'Rest of broker-2' } },
    { security: { name: 'bond' } },
  ]);
});

test('a card of which only the limit and what is available are known owes the difference', () => {
  const { balances } = toAccount('card', 'Card', ['credit', 'credit card'], null, { limit: 2000, available: 1400 });
  expect(
    toBalance({ type: 'credit', subtype: 'credit card', balances } as Parameters<typeof toBalance>[0]),
  ).toMatchObject({
    cents: -600_00,
  });
});
