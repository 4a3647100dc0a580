import { isInBudget, readBudget } from '../budget/budget.ts';
import type { Amounts } from '../budget/amounts.ts';
import type { Scope } from '../frame/context.ts';
import type { References } from '../frame/feature.ts';
import { formatCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import { notifyOfNew, type KeyedNews } from '../notifications/notify.ts';
import { selectMatching } from '../transactions/filters.ts';

const monthName = new Intl.DateTimeFormat('en-US', { month: 'long', timeZone: 'UTC' });

interface Overspent {
  news: KeyedNews;
  categoryIds: string[];
  availableCents: number;
}

const WHOLE_GROUP = '?type=group';

const pathTo = (id: string) => `budget-exceeded/${id}`;

/** What there was to spend, where all of it and more is gone. What has no budget can't go over it. */
function findOverspent([amounts]: Amounts[] = []) {
  const availableCents = (amounts?.planned ?? 0) + (amounts?.rollover ?? 0);
  return amounts && availableCents > 0 && amounts.actual > availableCents
    ? { availableCents, spentCents: amounts.actual }
    : undefined;
}

/** The categories, and groups with one budget, that are over it this month. */
async function listOverspent(scope: Scope): Promise<Overspent[]> {
  const today = scope.today();
  const month = startOfMonth(today);
  const { groups, categories, byCategory, byGroup } = await readBudget(scope, today, today);
  const counting = categories.filter((category) => category.type === 'expense' && isInBudget(category));
  const whole = groups.filter(
    ({ type, groupLevelBudgetingEnabled }) => type === 'expense' && groupLevelBudgetingEnabled,
  );
  const budgets = [
    ...counting.map(({ id, name }) => ({ id, name, query: '', amounts: byCategory.get(id), categoryIds: [id] })),
    ...whole.map(({ id, name }) => ({
      ...{ id, name, query: WHOLE_GROUP, amounts: byGroup.get(id) },
      categoryIds: counting.filter(({ groupId }) => groupId === id).map((category) => category.id),
    })),
  ];
  return budgets.flatMap(({ id, name, query, amounts, categoryIds }) => {
    const overspent = findOverspent(amounts);
    if (!overspent) return [];
    const { availableCents, spentCents } = overspent;
    const news: KeyedNews = {
      type: 'BudgetOverspending',
      title: `${name} is over budget`,
      body: `${formatCents(spentCents)} of ${formatCents(availableCents)} spent in ${monthName.format(new Date(month))}.`,
      url: pathTo(id) + query,
      key: `overspent ${month} ${id}`,
    };
    return [{ news, categoryIds, availableCents }];
  });
}

export async function tellOfOverspending(scope: Scope) {
  await notifyOfNew(
    scope,
    (await listOverspent(scope)).map(({ news }) => news),
  );
}

/** The day of this month on which the money was gone. */
async function findDayOver(scope: Scope, { categoryIds, availableCents }: Overspent) {
  const today = scope.today();
  const days = await selectMatching(scope, { startDate: startOfMonth(today), endDate: today, categories: categoryIds })
    .select(({ fn }) => ['date', fn.sum<number>('cents').as('cents')])
    .groupBy('date')
    .orderBy('date')
    .execute();
  let leftCents = availableCents;
  return days.find(({ cents }) => (leftCents += cents) < 0)?.date ?? today;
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
      .where('action', 'in', [pathTo(id), pathTo(id) + WHOLE_GROUP])
      .execute();
  },
};
