import { sumBy } from 'es-toolkit';
import { shiftDay } from '../frame/dates.ts';
import { createRandom } from '../frame/random.ts';
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

/** What really comes in or goes out, whatever the app makes of it. */
interface Source {
  kind: string;
  /** As the household knows it by now, and as the bank writes it. */
  name: string;
  bankName: string;
  amount: number;
  varies?: boolean;
  /** Days from one payment to the next; otherwise they come on a day of each month. */
  every?: number;
  next: string;
  account: 'checking' | 'savings';
  /** Payments since the amount or the day was another. */
  alike: number;
  /** Out of sight until its next payment, since all others went with their account. */
  isAway?: boolean;
  /** Its payments were given another name than what else the merchant has. */
  isSetApart?: boolean;
}

interface Item {
  date: string;
  amount: number;
  isCompleted: boolean;
  isMissed: boolean;
  stream: { name: string };
}

const CREATE_RULE = `mutation ($input: CreateTransactionRuleInput!) {
  createTransactionRuleV2(input: $input) { errors { message } }
}`;
const YEAR = `{ items: recurringTransactionItems(startDate: "2026-01-01", endDate: "2027-01-31") {
  date amount isCompleted isMissed stream { name }
} }`;

const findNext = ({ next, every }: Source) => shiftDay(next, every ? { days: every } : { months: 1 });

/** Four bills and a pay check, which the household has approved as they were found in the months before. */
async function startYear(seed: string) {
  const home = await createLedger(server);
  const { scope } = home;
  await scope.db.deleteFrom('recurringStream').execute();
  const random = createRandom(seed);
  const start = { account: 'checking', alike: 9 } as const;
  const sources = [
    { ...start, kind: 'Payroll', amount: 2640.8, every: 14, next: '2025-09-05' },
    { ...start, kind: 'Rent', amount: -1500, next: '2025-09-01' },
    { ...start, kind: 'Tunes', amount: -9.99, next: '2025-09-07' },
    { ...start, kind: 'Cleaners', amount: -60, every: 7, next: '2025-09-02' },
    { ...start, kind: 'Power', amount: -140, varies: true, next: '2025-09-12' },
  ].map((source): Source => ({ ...source, name: source.kind, bankName: source.kind }));

  const bring = ({ account, bankName }: Source, amount: number, date: string) =>
    home.bring(bankName, amount, date, { account, category: amount > 0 ? 'paychecks' : 'subscriptions' });

  async function pay(source: Source) {
    await bring(source, source.varies ? (source.amount * random.int(80, 120)) / 100 : source.amount, source.next);
    source.next = findNext(source);
    source.alike++;
    source.isAway = false;
  }

  home.setClock('2026-01-01T00:00:00Z');
  for (const source of sources) while (source.next < '2026-01-01') await pay(source);
  await home.graphql('Common_TriggerRecurringMerchantSearch');
  await server.runJobs();
  const found = await scope.db.selectFrom('recurringStream').select('id').execute();
  expect(found).toHaveLength(sources.length);
  for (const { id: streamId } of found) {
    await home.mutate('Common_ReviewStream', { input: { streamId, reviewStatus: 'approved' } });
  }
  const readYear = async () => (await home.graphql<{ items: Item[] }>(YEAR)).items;
  return { ...home, random, sources, bring, pay, readYear };
}

type Home = Awaited<ReturnType<typeof startYear>>;

/** All that can happen to a source on a day. */
function listEvents({ graphql, mutate, scope, random, bring }: Home) {
  let count = 0;
  const idOf = async (name: string) =>
    (await scope.db.selectFrom('merchant').select('id').where('name', '=', name).executeTakeFirstOrThrow()).id;
  /** The newest first. */
  async function listPayments(name: string) {
    const payments = scope.db
      .selectFrom('transaction')
      .select(['id', 'cents'])
      .where('merchantId', '=', await idOf(name));
    return payments.orderBy('date', 'desc').execute();
  }
  const merge = async (name: string, successor: string) =>
    graphql('Common_DeleteMerchant', { merchantId: await idOf(name), moveToId: await idOf(successor) });
  async function editMerchant(payments: { id: string }[], merchantName: string) {
    const ids = payments.map(({ id }) => id);
    const answer = await mutate('Common_BulkUpdateTransactionsMutation', {
      selectedTransactionIds: ids,
      allSelected: false,
      expectedAffectedTransactionCount: ids.length,
      updates: { merchantName },
    });
    expect(answer).toMatchObject({ affectedCount: ids.length });
  }
  const withoutNumber = (name: string) => name.replace(/ #.*/, '');

  const events: Record<string, (source: Source, today: string) => unknown> = {
    async rename(source) {
      const input = { merchantId: await idOf(source.name), name: `Renamed ${++count}` };
      expect(await mutate('Common_UpdateMerchant', { input })).toMatchObject({ errors: null });
      source.name = input.name;
    },
    async giveWayToAnother(source, today) {
      const successor = `Another ${++count}`;
      await bring({ ...source, bankName: successor }, -source.amount / 10, today);
      await merge(source.name, successor);
      source.name = successor;
    },
    async getAnotherNameByHand(source) {
      const payments = await listPayments(source.name);
      source.name = `Edited ${++count}`;
      await editMerchant(payments, source.name);
    },
    /** Its merchant is paid for something else as well, and keeps that alone. */
    async getSetApartByHand(source, today) {
      const payments = await listPayments(source.name);
      // A single payment may just have been another merchant's.
      const alike = payments.filter(({ cents }) => cents === Math.round(source.amount * 100));
      if (source.varies || source.isSetApart || alike.length < 2) return;
      await bring(source, source.amount / 10, today);
      source.name = `Apart ${++count}`;
      source.isSetApart = true;
      await editMerchant(payments, source.name);
    },
    async endAndComeBack(source) {
      const merchantId = await idOf(source.name);
      const stream = scope.db.selectFrom('recurringStream').select('id').where('merchantId', '=', merchantId);
      const { id: streamId } = await stream.executeTakeFirstOrThrow();
      await graphql('Common_MarkAsNotRecurring', { streamId });
      await mutate('Common_ReviewStream', { input: { streamId, reviewStatus: 'approved' } });
    },
    /** The last payment gets another name, and the app offers a rule that does the same. */
    async getAnotherNameByRule(source) {
      // A new day that is still to be learned isn't while its payments are at two merchants.
      if (source.alike < 2) return;
      const [last] = await listPayments(source.name);
      const merchantNameCriteria = [{ operator: 'equals', value: source.name }];
      source.name = `Corrected ${++count}`;
      await mutate('Mobile_UpdateTransactionDetailScreen', { input: { id: last?.id, name: source.name } });
      const applyToExistingTransactions = random.chance(0.5);
      const input = { merchantNameCriteria, setMerchantAction: source.name, applyToExistingTransactions };
      expect(await mutate(CREATE_RULE, { input })).toMatchObject({ errors: null });
      // What tells of a new amount may lie with both merchants.
      if (source.alike < 4) source.alike = 0;
    },
    comeFromAnotherShop(source) {
      source.bankName = `${withoutNumber(source.bankName)} #${random.int(1000, 9999)}`;
    },
    async getAnotherNameAtTheBank(source, today) {
      source.bankName = `${withoutNumber(source.bankName)}*${'x'.repeat(++count)}`;
      await bring(source, -source.amount / 10, today);
      await merge(source.bankName, source.name);
    },
    changeItsAmount(source) {
      // Its bank's name tells nothing, so it is known by its amount.
      if (source.isSetApart) return;
      source.amount = Math.round(source.amount * random.int(105, 130)) / 100;
      source.alike = 0;
    },
    changeItsDay(source, today) {
      if (source.alike < 3) return;
      const day = Number(source.next.slice(8));
      const days = random.int(1, Math.floor((source.every ?? 28) / 2)) * random.pick([1, -1]);
      const moved = shiftDay(source.next, { days: source.every ? days : Math.min(Math.max(1, day + days), 28) - day });
      source.next = moved > today ? moved : shiftDay(today, { days: 1 });
      source.alike = 0;
    },
    moveToAnotherAccount(source) {
      source.account = source.account === 'checking' ? 'savings' : 'checking';
    },
  };
  return events;
}

/** Each is another year. When something here changes, let some dozen go by. */
const SEEDS = ['one'];

test.each(SEEDS)(
  'a year in which everything changes leaves no paid bill missed and no past month another: %s',
  async (seed) => {
    const home = await startYear(seed);
    const { random, sources, accountId, graphql, readYear } = home;
    const events = listEvents(home);
    const log: string[] = [];
    /** An account that is deleted for some weeks, and what the months before had come to. */
    let away: { id: string; until: string; past: string[] } | undefined;
    /** Says what had happened when something isn't as it should be. */
    function check(what: string, actual: unknown, expected: unknown) {
      try {
        expect(actual).toEqual(expected);
      } catch (cause) {
        throw new Error(`${what}, after\n${log.slice(-400).join('\n')}`, { cause });
      }
    }

    /** What the months before this one came to. None of their bills is missed once it comes as it used to. */
    async function readPast(today: string) {
      const items = await readYear();
      const settled = new Set(sources.filter(({ alike }) => alike > 1).map(({ name }) => name));
      check(
        'missed',
        items.filter(({ isMissed, stream }) => isMissed && settled.has(stream.name)),
        [],
      );
      const past = items.filter(({ date }) => date.slice(0, 7) < today.slice(0, 7));
      return [...Map.groupBy(past, ({ date }) => date.slice(0, 7))].map(
        ([month, ofMonth]) =>
          `${month}: ${ofMonth.length} come to ${sumBy(ofMonth, ({ amount }) => amount).toFixed(2)}`,
      );
    }

    for (let today = '2026-01-01'; today <= '2026-12-31'; today = shiftDay(today, { days: 1 })) {
      home.setClock(`${today}T12:00:00Z`);
      const paying = sources.filter(({ next }) => next === today);
      const expected = paying.length > 0 ? await readYear() : [];
      for (const source of paying) {
        const due = expected.find(({ stream, isCompleted }) => stream.name === source.name && !isCompleted);
        if (source.alike > 1 && !source.isAway) {
          const amount = source.varies ? due?.amount : source.amount;
          check(source.name, [due?.date, due?.amount], [today, amount]);
        }
        log.push(`${today} ${source.kind} ${source.amount} ${source.account}`);
        await home.pay(source);
      }

      if (away && away.until <= today) {
        await graphql('mutation ($id: ID!) { undeleteAccount(input: { id: $id }) { undeleted } }', { id: away.id });
        log.push(`${today} an account is back`);
        check('restored', (await readPast(today)).slice(0, away.past.length), away.past);
        away = undefined;
      } else if (!away && random.chance(0.02)) {
        const [gone, other] = random.chance(0.5)
          ? (['checking', 'savings'] as const)
          : (['savings', 'checking'] as const);
        away = {
          id: accountId(gone),
          until: shiftDay(today, { days: random.int(0, 50) }),
          past: await readPast(today),
        };
        await graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id: away.id });
        log.push(`${today} ${gone} is gone`);
        for (const source of sources) {
          // What told of a new amount or day may be away as well.
          Object.assign(source, { account: other, isAway: true, alike: source.alike < 4 ? 0 : source.alike });
        }
        await readPast(today);
      }
      if (away || !random.chance(0.2)) continue;

      const before = await readPast(today);
      const [event, source] = [random.pick(Object.keys(events)), random.pick(sources)];
      log.push(`${today} ${event} ${source.kind}`);
      await events[event]?.(source, today);
      check('past months', await readPast(today), before);
    }
  },
);
