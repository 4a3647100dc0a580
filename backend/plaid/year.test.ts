import { sumBy } from 'es-toolkit';
import type { AccountBase } from 'plaid';
import { MINUTE_MS, shiftDay } from '../frame/dates.ts';
import { createRandom, type Random } from '../frame/random.ts';
import { setUpPlaid } from '../testing/plaidHome.ts';
import {
  closeAccount,
  createItem,
  renew,
  replaceAccount,
  tell,
  toAccount,
  type Item,
  type ScriptedPlaid,
} from '../testing/scriptedPlaid.ts';
import type { TestHousehold } from '../testing/testServer.ts';

/** `QUORVAN_SEEDS=one,two npm run jest -- backend/plaid/year` has the same happen in the orders of these seeds, too. */
const SEEDS = process.env.QUORVAN_SEEDS?.split(',') ?? ['first'];
const FIRST_DAY = '2026-01-05';
const WEEKS = 52;

const { server, link, sync, startedPlaid } = setUpPlaid();
let plaid: ScriptedPlaid;
beforeAll(() => void (plaid = startedPlaid()));

const toLoan = (id: string, owed: number) => ({
  ...toAccount(id, 'Direct Loan', ['loan', 'student'], owed),
  mask: '5555',
});

/** A household's bank, which keeps books of its own. Accounts are found by their names and what they are for. */
function openBank(random: Random) {
  let item = createItem(
    [
      toAccount('checking-1111', 'Everyday Checking', ['depository', 'checking'], 9000),
      toAccount('card-2222', 'Maple Card', ['credit', 'credit card'], 0, { limit: 5000 }),
      toAccount('savings-3333', 'Rainy Days', ['depository', 'savings'], 4000),
      toAccount('pension-4444', 'Acme 401(k)', ['investment', '401k'], 50_000),
      toLoan('loan-1', 4000),
      toLoan('loan-2', 9000),
    ],
    { products: ['transactions', 'investments', 'liabilities'] },
  );
  /** What was spent, by the day of the purchase. */
  const spent: { date: string; amount: number; name: string }[] = [];
  let pending: ReturnType<typeof tell>[] = [];
  let count = 0;
  const find = (name: string) => item.accounts.find((account) => account.name === name);

  function move({ account_id }: { account_id: string }, amount: number) {
    const { balances, type } = item.accounts.find((account) => account.account_id === account_id)!;
    const sign = ['credit', 'loan'].includes(String(type)) ? 1 : -1;
    balances.current = Math.round(((balances.current ?? 0) + sign * amount) * 100) / 100;
  }

  return {
    item: () => item,
    setItem: (next: Item) => {
      // What was pending has other ids now.
      pending = pending.flatMap((each) =>
        next.log.flatMap(({ transaction }) => (transaction.name === each.name ? transaction : [])),
      );
      item = next;
    },
    find,
    spent,
    /** What the household has, as far as the bank tells. */
    worth: () =>
      sumBy(item.accounts, ({ type, balances }) =>
        ['credit', 'loan'].includes(String(type)) ? -(balances.current ?? 0) : (balances.current ?? 0),
      ),
    /** Books a transfer from an account that is told no more by then. */
    receive(name: string, amount: number) {
      const date = spent.at(-1)!.date;
      const transfer = { date, amount: -amount, name: 'Transfer' };
      const account = find(name)!;
      tell(item, { ...transfer, account_id: account.account_id });
      spent.push(transfer);
      move(account, -amount);
    },
    live(date: string) {
      for (const { account_id, name, amount, transaction_id } of pending) {
        if (!item.accounts.some((account) => account.account_id === account_id)) continue;
        const told = { account_id, name, amount: amount + 3, authorized_date: shiftDay(date, { days: -7 }) };
        tell(item, { ...told, date: shiftDay(date, { days: -5 }), pending_transaction_id: transaction_id });
        const removed = item.log.findLast(({ transaction }) => transaction.transaction_id === transaction_id)!;
        item.log.push({ kind: 'removed', transaction: removed.transaction });
        spent.find((purchase) => purchase.name === name)!.amount += 3;
        move({ account_id }, amount + 3);
      }
      pending = [];
      for (const account of [find('Everyday Checking'), find('Maple Card')]) {
        if (!account) continue;
        count += 1;
        const purchase = { date, amount: random.int(500, 9000) / 100, name: `Shop ${count}` };
        const isPending = String(account.type) !== 'depository';
        const told = tell(item, { ...purchase, account_id: account.account_id, pending: isPending });
        spent.push({ ...purchase });
        if (isPending) pending.push(told);
        else move(account, purchase.amount);
      }
    },
  };
}

type Bank = ReturnType<typeof openBank>;
type Happening = (bank: Bank, home: TestHousehold, random: Random) => Promise<unknown> | void;

const rename = (bank: Bank, name: string, changes: Partial<AccountBase>) => {
  const account = bank.find(name);
  if (account) replaceAccount(bank.item(), account.account_id, changes);
};

async function linkAnew(bank: Bank, home: TestHousehold, more?: Partial<Item>) {
  bank.item().error = 'USER_PERMISSION_REVOKED';
  await sync(home, MINUTE_MS * 60);
  const next = renew(bank.item(), more);
  next.accounts.reverse();
  bank.setItem(next);
  await link(home, next);
}

const EVENTS: Record<string, Happening> = {
  'a pension is rolled over at the same house': (bank) => {
    const pension = bank.find('Acme 401(k)')!;
    closeAccount(bank.item(), pension.account_id);
    bank.item().accounts.push(toAccount('ira-6666', 'Rollover IRA', ['investment', 'ira'], 50_000));
  },
  'a card is replaced': (bank) => rename(bank, 'Maple Card', { account_id: 'card-7777', mask: '7777' }),
  'savings are closed, and their money moved': (bank) => {
    const { balances, account_id } = bank.find('Rainy Days')!;
    bank.receive('Everyday Checking', balances.current ?? 0);
    closeAccount(bank.item(), account_id);
  },
  'a connection is renewed': (bank, home) => linkAnew(bank, home),
  'the bank has a new record': (bank, home) => linkAnew(bank, home, { institutionId: 'ins_200002' }),
  'the bank tells all anew': () =>
    plaid.fail('/transactions/sync', {
      status: 400,
      code: 'INVALID_FIELD',
      when: ({ cursor }: { cursor?: unknown }) => Boolean(cursor),
    }),
  'loans get other ids, in another order': (bank) => {
    const loans = bank.item().accounts.filter(({ name }) => name === 'Direct Loan');
    for (const { account_id } of loans) replaceAccount(bank.item(), account_id, { account_id: `${account_id} anew` });
    bank.item().accounts.reverse();
  },
  'loans can’t be read for a while': () =>
    plaid.fail('/liabilities/get', { status: 500, code: 'INTERNAL_SERVER_ERROR', times: 7 }),
};

async function read(home: TestHousehold) {
  const { days } = await home.graphql<{ days: { date: string; balance: number }[] }>(
    '{ days: aggregateSnapshots(filters: {}) { date balance } }',
  );
  const rows = await home.scope.db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .select(['transaction.id', 'date', 'cents', 'merchant.name', 'notes'])
    .execute();
  return { worthOn: new Map(days.map(({ date, balance }) => [date, balance])), rows };
}

/** Notes on each purchase what it was. */
async function addNotes(home: TestHousehold) {
  for (const { id, name: notes } of (await read(home)).rows) {
    await home.scope.db.updateTable('transaction').set({ notes }).where('id', '=', id).execute();
  }
}

test.each(SEEDS)(
  'after a year in which the bank has changed, each figure and note is what it was: %s',
  async (seed) => {
    const log = jest.spyOn(console, 'error').mockImplementation();
    const random = createRandom(seed);
    const bank = openBank(random);
    const home = await server.createHousehold({ now: `${FIRST_DAY}T18:00:00Z` });
    bank.live(FIRST_DAY);
    await link(home, bank.item());
    await addNotes(home);

    const names = Object.keys(EVENTS)
      .map((name) => ({ name, place: random.next() }))
      .sort((one, other) => one.place - other.place)
      .map(({ name }) => name);
    const seen = new Map<string, number>();
    let noted = bank.spent.length;
    let happened = '';
    for (let week = 1; week < WEEKS; week++) {
      const date = shiftDay(FIRST_DAY, { days: 7 * week });
      home.setClock(`${date}T12:00:00Z`);
      bank.live(date);
      const name = week % 6 === 3 ? names.pop() : undefined;
      if (name) {
        happened += `${date} ${name}\n`;
        await EVENTS[name]!(bank, home, random);
      }
      await sync(home, 30 * MINUTE_MS);
      await sync(home, 30 * MINUTE_MS);

      const { worthOn, rows } = await read(home);
      seen.set(date, bank.worth());
      const about = { seed, happened };
      expect({ ...about, worth: worthOn.get(date) }).toEqual({
        ...about,
        worth: expect.closeTo(bank.worth()) as number,
      });
      const toTexts = (purchases: { date: string; cents: number; name: string }[]) =>
        purchases.map((each) => `${each.date} ${each.name} ${each.cents}`).sort();
      expect({ ...about, spent: toTexts(rows) }).toEqual({
        ...about,
        spent: toTexts(bank.spent.map(({ amount, ...each }) => ({ ...each, cents: -Math.round(amount * 100) }))),
      });
      expect({ ...about, notes: rows.filter(({ notes, name }) => notes !== null && notes !== name) }).toMatchObject({
        notes: [],
      });
      expect({ ...about, noted: rows.filter(({ notes }) => notes !== null).length }).toEqual({
        ...about,
        noted,
      });
      await addNotes(home);
      noted = rows.length;
    }
    expect(names).toEqual([]);
    // The past is what it was.
    const { worthOn } = await read(home);
    const past = [...seen].map(([date]) => [date, worthOn.get(date)]);
    expect(past).toEqual([...seen].map(([date, worth]) => [date, expect.closeTo(worth) as number]));
    log.mockRestore();
  },
);
