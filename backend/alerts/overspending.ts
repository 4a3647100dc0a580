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

/** Lists the budgets that the app shows as overspent this month. One without a plan can't be. */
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

/** Marks as known what is overspent when a budget gets its first plan, so that no alert comes: whoever makes the plan sees it there. */
export async function noteOverspending(scope: Scope) {
  const happenedAt = scope.now().toISOString();
  for (const { news } of await listOverspent(scope)) await notify(scope, { ...news, happenedAt, isSilent: true });
}

export async function tellOfOverspending(scope: Scope) {
  const news = (await listOverspent(scope)).map((overspent) => overspent.news);
  const keys = news.map(({ key }) => key);
  // What isn't overspent any more, as its plan was raised, leads to an alert if it is again.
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

/** Lists what is overspent, each with its day, for a household that has had no alerts yet. */
export async function recallOverspending(scope: Scope) {
  const overspent = await listOverspent(scope);
  return Promise.all(overspent.map(async (each) => ({ news: each.news, date: await findDayOver(scope, each) })));
}

/** Deletes the alerts of a budget with its category or group, since they would lead nowhere. */
export const budgetReferences: References = {
  count: () => Promise.resolve(0),
  async move({ db }, id) {
    await db
      .deleteFrom('notification')
      // The addresses of earlier alerts named no month.
      .where((eb) => eb.or([eb('action', '=', pathTo(id)), eb('action', 'like', `${pathTo(id)}?%`)]))
      .execute();
  },
};
