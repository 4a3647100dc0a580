import type { AccountType } from '../accountTypes.ts';
import { toNameKey } from '../names.ts';
import { readCents } from './amounts.ts';
import { holdsBalances, type Entry, type Reading, type Unreadable } from './reading.ts';

/** What a file of transactions says of an account's balances. */
export interface SaidBalances {
  /** Whether it writes what is owed as an amount above 0. */
  isOwed: boolean;
  /** What was left at the end of each day, in cents, the earliest first. */
  days: [date: string, cents: number][];
  /** Whether the file tells of shares too, so that an investment account holds more than this. */
  isCash?: true;
}

/** How a column of balances can follow the amounts: with the file or against it, for what is owned or what is owed. */
const WAYS = [
  { isLatestFirst: false, isOwed: false },
  { isLatestFirst: true, isOwed: false },
  { isLatestFirst: false, isOwed: true },
  { isLatestFirst: true, isOwed: true },
] as const;

interface Row {
  cents: number;
  /** What the account's amounts come to, before this row and with it. */
  before: number;
  after: number;
}

interface Account {
  total: number;
  row?: Row;
  /** How many pairs of rows there are, and how many of them follow each way. */
  pairs: number;
  followed: number[];
  firstDate: string;
  lastDate: string;
  /** The last day of which there is anything. */
  latest: string;
  /** By day, the balances of its first and of its last row in the file. */
  days: Map<string, { first: number; last: number }>;
  /** By day, what its rows come to. */
  moved: Map<string, number>;
  /** What there was before the first day. */
  opening?: [date: string, cents: number];
  /** What there was in the end, if the file doesn't say on which day. */
  closing?: number;
}

/** A file with more is refused. */
const MAX_ACCOUNTS = 1000;

const dayBefore = (date: string) => new Date(Date.parse(date) - 86_400_000).toISOString().slice(0, 10);

/** Whether the balances of two rows differ by the amounts that lie between them, each way. */
const compare = (earlier: Row, later: Row) =>
  WAYS.map(({ isLatestFirst, isOwed }) => {
    const moved = isLatestFirst ? earlier.before - later.before : later.after - earlier.after;
    return later.cents - earlier.cents === (isOwed ? -moved : moved);
  });

/**
 * Finds whether a file lists the latest row first, and writes what is owed as an amount above 0, by how most of its balances follow
 * its amounts. Rows of one day say nothing of their order, but the days do.
 */
function findWay({ pairs, followed, firstDate, lastDate }: Account) {
  const isLatestFirst = firstDate > lastDate;
  if (pairs === 0) return { isLatestFirst, isOwed: false };
  const rate = (way: (typeof WAYS)[number], index: number) =>
    (followed[index] ?? 0) + (way.isLatestFirst === isLatestFirst ? 0.1 : 0);
  const rates = WAYS.map(rate);
  const best = Math.max(...rates);
  return best > pairs / 2 ? WAYS[rates.indexOf(best)] : undefined;
}

/**
 * What was left at the end of each day. Within a day, some files go another way than from day to day, so what follows from the day
 * before is surest.
 */
function listEnds({ days, moved, opening }: Account, { isLatestFirst, isOwed }: (typeof WAYS)[number]) {
  let [, left] = opening ?? ['', 0];
  return [...moved.keys()].sort().flatMap((date): [string, number][] => {
    left += (moved.get(date) ?? 0) * (isOwed ? -1 : 1);
    const day = days.get(date);
    if (!day) return [];
    if (left !== day.first && left !== day.last) left = isLatestFirst ? day.first : day.last;
    return [[date, left]];
  });
}

/** Collects what was left in each account, if a file of transactions tells. */
export function createLastBalances({ columns, decimal }: Pick<Reading, 'columns' | 'decimal'>) {
  const { balance } = columns;
  const isCash = columns.shares === undefined ? undefined : true;
  const accounts = new Map<string, Account>();

  function open(name: string, date: string) {
    const key = toNameKey(name);
    const known = accounts.get(key);
    if (known || accounts.size >= MAX_ACCOUNTS) return known;
    const account: Account = {
      total: 0,
      pairs: 0,
      followed: [],
      firstDate: date,
      lastDate: date,
      latest: date,
      days: new Map(),
      moved: new Map(),
    };
    accounts.set(key, account);
    return account;
  }

  /** By the account's name. */
  function listDays(): Record<string, SaidBalances> {
    const said = [...accounts].flatMap(([key, account]) => {
      const way = findWay(account);
      if (!way || (account.days.size === 0 && !account.opening && account.closing === undefined)) return [];
      const days = listEnds(account, way);
      if (account.closing !== undefined && !account.days.has(account.latest))
        days.push([account.latest, account.closing]);
      if (account.opening) {
        const [, cents] = account.opening;
        // Where only the beginning is told, all else follows from that.
        if (balance === undefined && !account.days.has(account.latest))
          days.push([account.latest, cents + account.total]);
        days.push(account.opening);
      }
      days.sort(([one], [other]) => (one < other ? -1 : 1));
      return [[key, { isOwed: way.isOwed, days, isCash }] as const];
    });
    return Object.fromEntries(said);
  }

  return {
    add(entry: Entry | Unreadable, cells: readonly string[]) {
      if (holdsBalances(columns)) return;
      const left = 'reason' in entry ? entry.left : undefined;
      if ('reason' in entry && !left) return;
      const { account: name, date: toldOn } = left ?? (entry as Entry);
      const date = ('cents' in entry && entry.inBalanceFrom) || toldOn;
      if (!date) {
        const known = accounts.get(toNameKey(name));
        if (known) known.closing = readCents(cells[balance ?? -1] ?? '', decimal) ?? known.closing;
        return;
      }
      const account = open(name, date);
      if (!account) return;
      if (date > account.latest) account.latest = date;
      const before = account.total;
      if (!('reason' in entry) && entry.inBalanceFrom !== null) account.total += entry.cents;
      account.moved.set(date, (account.moved.get(date) ?? 0) + account.total - before);
      const cents = readCents(cells[balance ?? -1] ?? '', decimal) ?? left?.cents;
      if (cents === undefined) return;
      const row = { cents, before, after: account.total };
      if (account.row) {
        account.pairs += 1;
        compare(account.row, row).forEach((follows, way) => {
          if (follows) account.followed[way] = (account.followed[way] ?? 0) + 1;
        });
      }
      account.row = row;
      account.lastDate = date;
      if (left?.isOpening) {
        account.opening = [dayBefore(date), cents];
        return;
      }
      const day = account.days.get(date);
      if (day) day.last = cents;
      else account.days.set(date, { first: cents, last: cents });
    },
    listDays,
    /** The last balance of each account, as the file writes it. */
    list: () => Object.fromEntries(Object.entries(listDays()).map(([key, { days }]) => [key, days.at(-1)?.[1]])),
  };
}

/**
 * The balances that a file gives for an account, negative where it is owed. There are none if they follow the amounts the other
 * way round, or would have a debt paid in advance all the time, as available credit does.
 */
export function toOwnBalances(
  { isOwed, days, isCash }: SaidBalances,
  { isAsset, type }: { isAsset: boolean; type: string },
): SaidBalances['days'] {
  if (isCash && type === ('brokerage' satisfies AccountType)) return [];
  if (isAsset) return isOwed ? [] : days;
  const own = days.map(([date, cents]): [string, number] => [date, isOwed ? 0 - cents : cents]);
  return own.filter(([, cents]) => cents > 0).length * 2 > own.length ? [] : own;
}
