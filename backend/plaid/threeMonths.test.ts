import { sumBy } from 'es-toolkit';
import type { Transaction } from 'plaid';
import { centsOn, loadHistory } from '../accounts/balances.ts';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { HOUR_MS, shiftDay } from '../frame/dates.ts';
import { createRandom } from '../frame/random.ts';
import { CARD, CHECKING, setUpPlaid } from '../testing/plaidHome.ts';
import { createItem, tell, toAccount, type ScriptedPlaid } from '../testing/scriptedPlaid.ts';
import { openPlaid } from '../testing/visitBank.ts';

const { server, link, startedPlaid } = setUpPlaid();
let plaid: ScriptedPlaid;
beforeAll(() => void (plaid = startedPlaid()));

const FIRST_DAY = '2026-02-10';
const LINKED_ON = '2026-03-10';
const DAYS = 92;

/** A bank that keeps books: what it tells, what it holds, and what each day closed with. */
function openBank() {
  const random = createRandom('three months');
  const accounts = [
    toAccount(CHECKING, 'Everyday Checking', ['depository', 'checking'], 3000),
    toAccount(CARD, 'Maple Card', ['credit', 'credit card'], 0, { limit: 2000 }),
  ];
  const item = createItem(accounts);
  const booked = new Map<string, Transaction>();
  const closings = new Map<string, [checking: number, card: number]>();
  let pending: Transaction[] = [];
  /** What it tells with the news of the next day. */
  const belated: (() => void)[] = [];

  /** What leaves lowers a balance, and raises what is owed. */
  function move(accountId: string, amount: number) {
    const { balances } = accounts.find(({ account_id }) => account_id === accountId)!;
    const current = (balances.current ?? 0) + (accountId === CARD ? amount : -amount);
    balances.current = Math.round(current * 100) / 100;
  }
  function book(told: Parameters<typeof tell>[1]) {
    const transaction = tell(item, told);
    booked.set(transaction.transaction_id, transaction);
    move(transaction.account_id, transaction.amount);
    return transaction;
  }
  const price = () => random.int(300, 9900) / 100;

  function live(date: string) {
    for (const tellLate of belated.splice(0)) tellLate();
    for (const earlier of pending) {
      const remove = () => void tell(item, earlier, 'removed');
      // Some are never posted, and some come to more, as with a tip.
      if (random.int(1, 8) === 1) {
        remove();
        continue;
      }
      const amount = random.int(1, 3) === 1 ? Math.round(earlier.amount * 120) / 100 : earlier.amount;
      const { transaction_id: pending_transaction_id, account_id, name } = earlier;
      const order = random.int(1, 3);
      if (order === 1) remove();
      book({ account_id, name, pending_transaction_id, amount, date });
      if (order === 2) remove();
      if (order === 3) belated.push(remove);
    }
    pending = Array.from({ length: random.int(0, 3) }, () =>
      tell(item, { account_id: CARD, amount: price(), date, name: `Shop ${random.int(1, 9)}`, pending: true }),
    );
    if (/-(01|15)$/.test(date)) book({ account_id: CHECKING, amount: -2100.4, date, name: 'Acme Payroll' });
    if (date.endsWith('-02')) book({ account_id: CHECKING, amount: 1450, date, name: 'Maple Court' });
    if (date.endsWith('-20')) {
      const owed = accounts[1]!.balances.current ?? 0;
      book({ account_id: CHECKING, amount: owed, date, name: 'Card Payment' });
      book({ account_id: CARD, amount: -owed, date, name: 'Card Payment' });
    }
    // It corrects itself on the same day: an amount, and something that it had booked by mistake.
    if (date.endsWith('-05')) {
      const wrong = book({ account_id: CHECKING, amount: 30, date, name: 'Gym' });
      const right = tell(item, { ...wrong, amount: 33 }, 'modified');
      booked.set(right.transaction_id, right);
      move(CHECKING, 3);
    }
    if (date.endsWith('-07')) {
      const mistake = book({ account_id: CHECKING, amount: 99, date, name: 'Mistake' });
      tell(item, mistake, 'removed');
      booked.delete(mistake.transaction_id);
      move(CHECKING, -99);
    }
    closings.set(date, [accounts[0]!.balances.current ?? 0, accounts[1]!.balances.current ?? 0]);
  }
  return { item, accounts, closings, live, listAll: () => [...booked.values(), ...pending] };
}

/** What goes wrong, by the days since the link. */
const TROUBLE: Record<number, (bank: ReturnType<typeof openBank>) => void> = {
  10: () => plaid.fail('/transactions/sync', { status: 503, code: 'INTERNAL_SERVER_ERROR', times: Infinity }),
  12: () => plaid.endFaults(),
  25: ({ item }) => void (item.error = 'ITEM_LOGIN_REQUIRED'),
  45: () => plaid.fail('/accounts/get', { status: 429, code: 'RATE_LIMIT_EXCEEDED', times: 2 }),
  50: ({ accounts }) => void (accounts[1]!.balances.limit = 3500),
  60: () =>
    plaid.fail('/transactions/sync', {
      status: 400,
      code: 'TRANSACTIONS_SYNC_MUTATION_DURING_PAGINATION',
      when: ({ cursor }) => Number(cursor) % 2 === 1,
    }),
};
const REPAIRED_AFTER = 29;

test('after three months with a bank, each figure is what the bank holds', async () => {
  const home = await server.createHousehold({ now: `${LINKED_ON}T18:00:00Z` });
  const bank = openBank();
  for (const day of daysBetween(toDayNumber(FIRST_DAY), toDayNumber(LINKED_ON))) bank.live(fromDayNumber(day));
  plaid.setPageSize(5);
  const { accounts, credentialId } = await link(home, bank.item);

  for (let count = 1; count <= DAYS; count++) {
    const date = shiftDay(LINKED_ON, { days: count });
    bank.live(date);
    TROUBLE[count]?.(bank);
    if (count === REPAIRED_AFTER) {
      const repair = await openPlaid(home, { credentialId });
      plaid.visit(repair.linkToken ?? '');
      await home.graphql('Common_SyncCredentialAfterReconnect', { input: { id: credentialId } });
    }
    home.setClock(`${date}T18:00:00Z`);
    await server.runJobs();
  }
  // By then, what was pending and is never posted has gone too.
  for (let count = 0; count < 2; count++) {
    home.advanceClock(HOUR_MS);
    await server.runJobs();
  }

  const { db } = home.scope;
  const rows = await db.selectFrom('transaction').select(['accountId', 'date', 'cents', 'pending']).execute();
  const toText = (account: string, date: string, cents: number, isPending: boolean) =>
    [account, date, cents, isPending].join(' ');
  const ids = { [accounts[0]!.id]: CHECKING, [accounts[1]!.id]: CARD };
  const held = bank.listAll();
  expect(held.length).toBeGreaterThan(150);
  expect(rows.map((row) => toText(ids[row.accountId]!, row.date, row.cents, row.pending)).sort()).toEqual(
    held
      .map(({ account_id, date, amount, pending }) => toText(account_id, date, 0 - Math.round(amount * 100), pending))
      .sort(),
  );

  const told = await home.graphql('{ accounts { displayBalance limit } credentials { updateRequired } }');
  const [checking, card] = bank.accounts.map(({ balances }) => balances.current);
  expect(told).toMatchObject({
    accounts: [{ displayBalance: checking }, { displayBalance: card, limit: 3500 }],
    credentials: [{ updateRequired: false }],
  });
  // The closing balance of every day since the first transaction, those included on which nobody heard of the bank.
  for (const [index, { id }] of accounts.entries()) {
    const history = (await loadHistory(home.scope, id))!;
    const days = [...bank.closings]
      .filter(([date]) => toDayNumber(date) >= history.firstDay)
      .map(([date, closing]) => [date, Math.round(closing[index]! * 100)]);
    expect(days.length).toBeGreaterThan(DAYS + 20);
    const sign = index === 0 ? 1 : -1;
    expect(days.map(([date]) => [date, sign * centsOn(history, toDayNumber(String(date))) + 0])).toEqual(days);
  }
  const { aggregates } = await home.graphql<{ aggregates: { summary: { sum: number } }[] }>(
    '{ aggregates(filters: {}) { summary { sum } } }',
  );
  expect(aggregates[0]?.summary.sum).toBeCloseTo(-sumBy(held, ({ amount }) => amount));
});
