import { isDeepStrictEqual as isEqual } from 'node:util';
import { maxBy, sum } from 'es-toolkit';
import { listAccounts, toCounted } from '../accounts/accounts.ts';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { loadWorth } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { formatCents, fromCents } from '../frame/money.ts';
import { notify, type News } from '../notifications/notify.ts';

const STEP_CENTS = 5_000_000;
const DAYS_OF_YEAR = 365;
const DAYS_OF_MONTH = DAYS_OF_YEAR / 12;
/** How long the net worth has to be positive, or twice what it was, before that is worth a celebration. */
const LASTING_DAYS = 31;
/** For how many more days it is still news, in case nothing was checked on the day itself. */
const NEWS_FOR_DAYS = 31;

/** The accounts of the net worth, each with the day on which the household added it. */
async function readCounted(scope: Scope) {
  const accounts = toCounted(scope, await listAccounts(scope));
  return Promise.all(
    accounts.map(async (account) => {
      const { firstDay, on } = await loadWorth(scope, account);
      const addedOn = Math.max(firstDay, toDayNumber(scope.dayOf(account.createdAt)));
      const closedOn = account.closedOn && toDayNumber(account.closedOn);
      return { id: account.id, firstDay, on, addedOn, closedOn };
    }),
  );
}

type Counted = Awaited<ReturnType<typeof readCounted>>;

/** The sum of what the accounts held when the household added them. Growth is counted from there. */
const broughtBy = (counted: Counted, day: number) =>
  sum(counted.map(({ on, addedOn }) => (addedOn > day ? 0 : on(addedOn))));

/** How the net worth has grown a month since the first account was added, and in the last year. */
function readGrowth(counted: Counted, day: number) {
  const growthSince = (start: number) =>
    sum(counted.map(({ on, addedOn }) => (addedOn > day ? 0 : on(day) - on(Math.max(start, addedOn)))));
  const joinedOn = Math.min(...counted.map(({ addedOn }) => addedOn));
  const months = (day - joinedOn) / DAYS_OF_MONTH;
  const yearAgo = day - DAYS_OF_YEAR;
  return {
    avg_monthly_growth: months >= 1 ? Math.round(growthSince(joinedOn) / months / 100) : null,
    growth_since_last_year: joinedOn <= yearAgo ? Math.round(growthSince(yearAgo) / 100) : null,
  };
}

/** An amount or a growth that the net worth has reached. `eventData` is what its card shows. */
interface Milestone {
  title: string;
  key: string;
  eventData: object;
}

/** The round amount that the net worth has passed, where it never had so much before. */
function findAmount(after: number, highest: number): Milestone[] {
  const threshold = Math.floor(after / STEP_CENTS) * STEP_CENTS;
  if (threshold <= Math.max(0, highest)) return [];
  return [
    {
      title: `Your net worth passed ${formatCents(threshold).replace('.00', '')}`,
      key: `net worth ${threshold}`,
      eventData: { type: 'dollar', threshold: fromCents(threshold) },
    },
  ];
}

const worthOn = (counted: Counted, day: number) => sum(counted.map(({ on, addedOn }) => (addedOn > day ? 0 : on(day))));

/**
 * The net worth of the day before, with the accounts that there are on this day: a new account isn't growth. Nor is a debt whose account
 * was closed, since another loan may have taken its place.
 */
const worthBefore = (counted: Counted, day: number) =>
  sum(
    counted.map(({ on, addedOn, closedOn }) => {
      const cents = addedOn > day ? 0 : on(Math.max(addedOn, day - 1));
      return closedOn === day ? Math.max(0, cents) : cents;
    }),
  );

/**
 * Finds the milestones that the net worth has reached, since `firstDay` at the earliest, and kept for a month: after payday, many are
 * out of debt only until the rent is due. Each comes with the day on which that month was over.
 */
function findLasting(counted: Counted, today: number, firstDay: number): (Milestone & { day: number })[] {
  const after = worthOn(counted, today);
  if (after <= 0) return [];
  const brought = broughtBy(counted, today);
  const lasting = [
    {
      title: 'Your net worth is positive',
      key: 'net worth positive',
      eventData: { type: 'zero_crossing' },
      isReached: (cents: number) => cents >= 0,
    },
    {
      title: 'Your net worth has doubled',
      key: 'net worth doubled',
      eventData: { type: 'percentage', growth_pct: Math.round((100 * (after - brought)) / brought) },
      isReached: (cents: number, day: number) => broughtBy(counted, day) > 0 && cents >= 2 * broughtBy(counted, day),
    },
  ];
  return lasting.flatMap(({ isReached, ...milestone }) => {
    let since = today + 1;
    while (since > firstDay && isReached(worthOn(counted, since - 1), since - 1)) since--;
    const isNewlyReached = since <= today - LASTING_DAYS && !isReached(worthBefore(counted, since), since);
    return isNewlyReached ? { ...milestone, day: since + LASTING_DAYS } : [];
  });
}

const toNews = (counted: Counted, day: number, { eventData, title, key }: Milestone): News => ({
  ...{ title, key },
  type: 'NetWorthMilestone',
  body: 'See how far you have come, and share it.',
  url: (id) => `milestones/${id}`,
  eventData: { ...eventData, ...readGrowth(counted, day) },
});

const readBalances = (counted: Counted, day: number) => Object.fromEntries(counted.map(({ id, on }) => [id, on(day)]));

async function saveMark({ db }: Scope, balances: Record<string, number>, highestCents: number) {
  const mark = { balances: JSON.stringify(balances), highestCents };
  await db
    .insertInto('netWorthMark')
    .values(mark)
    .onConflict((conflict) => conflict.column('householdId').doUpdateSet(mark))
    .execute();
}

const highestUntil = (counted: Counted, day: number) =>
  daysBetween(Math.min(...counted.map(({ firstDay }) => firstDay)), day).reduce(
    (highest, each) => Math.max(highest, sum(counted.map(({ on }) => on(each)))),
    -Infinity,
  );

/**
 * Sends the news of milestones that the net worth has reached since this was last called. A new account isn't growth, nor is a debt whose
 * account was closed: another loan may have taken its place.
 */
export async function tellOfMilestones(scope: Scope) {
  const counted = await readCounted(scope);
  if (counted.length === 0) return;
  const day = toDayNumber(scope.today());
  const balances = readBalances(counted, day);
  const mark = await scope.db.selectFrom('netWorthMark').selectAll().executeTakeFirst();
  const known = mark?.balances ?? {};

  const after = sum(Object.values(balances));
  const before = sum(counted.map(({ id, closedOn }) => (closedOn ? undefined : known[id]) ?? balances[id] ?? 0));
  const isSameSet = isEqual(Object.keys(known).sort(), Object.keys(balances).sort());
  const highest = Math.max(before, mark && isSameSet ? mark.highestCents : highestUntil(counted, day - 1));
  await saveMark(scope, balances, Math.max(highest, after));
  const lasting = findLasting(counted, day, day - LASTING_DAYS - NEWS_FOR_DAYS);
  for (const each of [...findAmount(after, highest), ...lasting]) await notify(scope, toNews(counted, day, each));
}

/** Finds the latest milestone of a household's history, with its day, and begins to watch from today. */
export async function recallMilestone(scope: Scope) {
  const counted = await readCounted(scope);
  if (counted.length === 0) return [];
  const today = toDayNumber(scope.today());
  const joinedOn = Math.min(...counted.map(({ addedOn }) => addedOn));
  const reached: (Milestone & { day: number })[] = findLasting(counted, today, joinedOn);
  let highest = -Infinity;
  for (const day of daysBetween(joinedOn, today)) {
    const after = worthOn(counted, day);
    highest = Math.max(highest, worthBefore(counted, day));
    reached.push(...findAmount(after, highest).map((milestone) => ({ ...milestone, day })));
    highest = Math.max(highest, after);
  }
  await saveMark(scope, readBalances(counted, today), highest);
  const latest = maxBy(reached, ({ day }) => day);
  return latest ? [{ news: toNews(counted, latest.day, latest), date: fromDayNumber(latest.day) }] : [];
}
