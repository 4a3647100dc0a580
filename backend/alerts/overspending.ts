import { isOverspent } from '../../common/rules/budgets.ts';
import { readBudget } from '../budget/budget.ts';
import { listLines, type BudgetLine } from '../budget/lines.ts';
import { readBudgetFilter } from '../budget/spending.ts';
import type { Scope } from '../frame/context.ts';
import type { References } from '../frame/feature.ts';
import { formatCents, fromCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { notify, notifyOfNew, type KeyedNews } from '../notifications/notify.ts';
import { selectMatching } from '../transactions/filters.ts';

const monthName = new Intl.DateTimeFormat('en-US', { month: 'long', timeZone: 'UTC' });

interface Overspent {
  news: KeyedNews;
  categoryIds: string[];
  availableCents: number;
}

const pathTo = (id: string) => `budget-exceeded/${id}`;

/** The flexible budget has no page but the budget itself. */
const PATHS: Record<BudgetLine['kind'], (id: string, month: string) => string> = {
  category: (id, month) => `${pathTo(id)}?month=${month}`,
  group: (id, month) => `${pathTo(id)}?type=group&month=${month}`,
  flexible: () => 'plan',
};

/** The budgets that the app shows as overspent this month. What plans nothing can't go over it. */
async function listOverspent(scope: Scope): Promise<Overspent[]> {
  const today = scope.today();
  const month = startOfMonth(today);
  return listLines(await readBudget(scope, today, today)).flatMap(({ kind, id, name, type, amounts, categories }) => {
    const { planned, rollover, remaining, actual: spentCents } = amounts;
    const [plannedCents, carriedCents] = [planned ?? 0, rollover ?? 0];
    const availableCents = plannedCents + carriedCents;
    const hasMoney = plannedCents > 0 || carriedCents > 0;
    if (type !== 'expense' || !hasMoney || spentCents <= Math.max(0, availableCents)) return [];
    if (!isOverspent(fromCents(remaining ?? 0))) return [];
    const spent =
      availableCents > 0
        ? `${formatCents(spentCents)} of ${formatCents(availableCents)} spent`
        : // Earlier months have used up this one's plan.
          `${formatCents(spentCents - availableCents)} more spent than there was`;
    const news: KeyedNews = {
      type: 'BudgetOverspending',
      title: kind === 'flexible' ? 'Your flexible budget is overspent' : `${name} is over budget`,
      body: `${spent} in ${monthName.format(new Date(month))}.`,
      url: PATHS[kind](id, month),
      key: `overspent ${month} ${id}`,
    };
    return [{ news, categoryIds: categories.map((category) => category.id), availableCents }];
  });
}

/** Notes what a first plan finds overspent. Whoever makes a budget sees that there, and isn't told of it besides. */
export async function noteOverspending(scope: Scope) {
  const happenedAt = scope.now().toISOString();
  for (const { news } of await listOverspent(scope)) await notify(scope, { ...news, happenedAt, isSilent: true });
}

export async function tellOfOverspending(scope: Scope) {
  const news = (await listOverspent(scope)).map((overspent) => overspent.news);
  const keys = news.map(({ key }) => key);
  // What was only noted is told if it is overspent again, once its plan was raised.
  await scope.db
    .deleteFrom('notification')
    .where('key', 'like', `overspent ${startOfMonth(scope.today())} %`)
    .where(({ not }) => not(isAmong('key', keys)))
    .whereRef('dismissedAt', '=', 'createdAt')
    .execute();
  await notifyOfNew(scope, news);
}

/** The day of this month on which the money was gone. */
async function findDayOver(scope: Scope, { categoryIds, availableCents }: Overspent) {
  const today = scope.today();
  const thisMonth = { startDate: startOfMonth(today), endDate: today };
  const days = await selectMatching(scope, {
    ...thisMonth,
    categories: categoryIds,
    ...(await readBudgetFilter(scope)),
  })
    .select(({ fn }) => ['date', fn.sum<number>('cents').as('cents')])
    .groupBy('date')
    .orderBy('date')
    .execute();
  let leftCents = availableCents;
  return days.find(({ cents }) => isOverspent(fromCents((leftCents += cents))))?.date ?? today;
}

/** For a household that hasn't been told yet, each with its day. */
export async function recallOverspending(scope: Scope) {
  const overspent = await listOverspent(scope);
  return Promise.all(overspent.map(async (each) => ({ news: each.news, date: await findDayOver(scope, each) })));
}

/** What was told of a budget goes with it, since it would lead nowhere. */
export const budgetReferences: References = {
  count: () => Promise.resolve(0),
  async move({ db }, id) {
    await db
      .deleteFrom('notification')
      // Earlier ones named no month.
      .where((eb) => eb.or([eb('action', '=', pathTo(id)), eb('action', 'like', `${pathTo(id)}?%`)]))
      .execute();
  },
};
