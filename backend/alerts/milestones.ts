import { isDeepStrictEqual as isEqual } from 'node:util';
import { sum } from 'es-toolkit';
import { listAccounts, toCounted } from '../accounts/accounts.ts';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { loadWorth } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { formatCents, fromCents } from '../frame/money.ts';
import { notify, type News } from '../notifications/notify.ts';

const STEP_CENTS = 5_000_000;
const DAYS_OF_YEAR = 365;
const DAYS_OF_MONTH = DAYS_OF_YEAR / 12;

/** The accounts of the net worth, each with the day on which the household added it. */
async function readCounted(scope: Scope) {
  const accounts = toCounted(scope, await listAccounts(scope));
  return Promise.all(
    accounts.map(async (account) => {
      const { firstDay, on } = await loadWorth(scope, account);
      const addedOn = Math.max(firstDay, toDayNumber(scope.dayOf(account.createdAt)));
      return { id: account.id, firstDay, on, addedOn, isOpen: account.closedOn === null };
    }),
  );
}

type Counted = Awaited<ReturnType<typeof readCounted>>;

/** What the household had on the day when it added each account. */
const broughtBy = (counted: Counted, day: number) =>
  sum(counted.map(({ on, addedOn }) => (addedOn > day ? 0 : on(addedOn))));

/** How its money has grown since, and in the last year. */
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

interface Step {
  before: number;
  after: number;
  /** The most that there was until then. */
  highest: number;
}

/** What a change of the net worth has reached. That each is told once is up to its key. */
function findMilestones(counted: Counted, day: number, { before, after, highest }: Step): News[] {
  const threshold = Math.floor(after / STEP_CENTS) * STEP_CENTS;
  const brought = broughtBy(counted, day);
  const reached = [
    threshold > Math.max(0, highest) && {
      title: `Your net worth passed ${formatCents(threshold).replace('.00', '')}`,
      key: `net worth ${threshold}`,
      eventData: { type: 'dollar', threshold: fromCents(threshold) },
    },
    before < 0 &&
      after > 0 && {
        title: 'Your net worth is positive',
        key: 'net worth positive',
        eventData: { type: 'zero_crossing' },
      },
    brought > 0 &&
      before < 2 * brought &&
      after >= 2 * brought && {
        title: 'Your net worth has doubled',
        key: 'net worth doubled',
        eventData: { type: 'percentage', growth_pct: Math.round((100 * (after - brought)) / brought) },
      },
  ];
  return reached
    .filter((milestone) => milestone !== false)
    .map(({ eventData, ...milestone }) => ({
      ...milestone,
      type: 'NetWorthMilestone',
      body: 'See how far you have come, and share it.',
      url: (id) => `milestones/${id}`,
      eventData: { ...eventData, ...readGrowth(counted, day) },
    }));
}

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
 * Compares the net worth with what it was when this was last called. An account that has come since isn't growth, nor is a debt
 * that has gone with its account: another loan may have taken its place.
 */
export async function tellOfMilestones(scope: Scope) {
  const counted = await readCounted(scope);
  if (counted.length === 0) return;
  const day = toDayNumber(scope.today());
  const balances = readBalances(counted, day);
  const mark = await scope.db.selectFrom('netWorthMark').selectAll().executeTakeFirst();
  const known = mark?.balances ?? {};

  const after = sum(Object.values(balances));
  const before = sum(counted.map(({ id, isOpen }) => (isOpen ? known[id] : undefined) ?? balances[id] ?? 0));
  const isSameSet = isEqual(Object.keys(known).sort(), Object.keys(balances).sort());
  const highest = Math.max(before, mark && isSameSet ? mark.highestCents : highestUntil(counted, day - 1));
  await saveMark(scope, balances, Math.max(highest, after));
  for (const news of findMilestones(counted, day, { before, after, highest })) await notify(scope, news);
}

/** Finds the latest milestone of a household's history, with its day, and begins to watch from today. */
export async function recallMilestone(scope: Scope) {
  const counted = await readCounted(scope);
  if (counted.length === 0) return [];
  const today = toDayNumber(scope.today());
  let highest = -Infinity;
  let latest: { news: News; date: string }[] = [];
  for (const day of daysBetween(Math.min(...counted.map(({ addedOn }) => addedOn)), today)) {
    const present = counted.filter(({ addedOn }) => addedOn <= day);
    const before = sum(present.map(({ on, addedOn }) => on(Math.max(addedOn, day - 1))));
    const after = sum(present.map(({ on }) => on(day)));
    highest = Math.max(highest, before);
    const [news] = findMilestones(counted, day, { before, after, highest });
    if (news) latest = [{ news, date: fromDayNumber(day) }];
    highest = Math.max(highest, after);
  }
  await saveMark(scope, readBalances(counted, today), highest);
  return latest;
}
