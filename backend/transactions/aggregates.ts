import { sql, type RawBuilder } from 'kysely';
import { listCategories } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { BudgetVariability, CategoryGroupType, QueryAggregatesArgs, Timeframe } from '../generated/resolvers.ts';
import { selectMatching } from './filters.ts';
import { summarize, type Tally } from './summaries.ts';
import { dayRangeOf, listPeriods } from './timeframes.ts';

/** Enough for a year by day and merchant. */
const MAX_FILLED_GROUPS = 50_000;

const PERIODS = {
  day: sql`date`,
  week: sql`date(date, '-6 days', 'weekday 1')`,
  month: sql`date(date, 'start of month')`,
  quarter: sql`date(date, 'start of month', printf('-%d months', (substr(date, 6, 2) - 1) % 3))`,
  year: sql`date(date, 'start of year')`,
} satisfies Record<Timeframe, RawBuilder<unknown>>;

const COLUMNS = {
  ...PERIODS,
  account: sql`accountId`,
  businessEntity: sql`businessEntityId`,
  owner: sql`ownerUserId`,
  merchant: sql`merchantId`,
  needsReviewByUser: sql`iif(needsReview, reviewerId, null)`,
};

/** Rows are always tallied by category, so these need no column of their own. */
type CategoryDimension = 'category' | 'categoryGroup' | 'budgetVariability';
export type Dimension = keyof typeof COLUMNS | CategoryDimension;

/** The first day of a period or the id of a record, for each dimension that was asked for. */
export type GroupKey = Partial<Record<Exclude<Dimension, 'budgetVariability'>, string | null>> & {
  budgetVariability?: BudgetVariability | null;
};

interface Group {
  key: GroupKey;
  tallies: Tally[];
}

export type Groups = Map<string, Group>;

const hasColumn = (name: string): name is keyof typeof COLUMNS => Object.hasOwn(COLUMNS, name);
const isPeriod = (name: string): name is Timeframe => Object.hasOwn(PERIODS, name);

function toDimension(name: string | null): Dimension {
  if (name && (hasColumn(name) || name === 'category' || name === 'categoryGroup')) return name;
  throw new Refusal(`Transactions can't be grouped by "${name}".`);
}

/** Where nobody asks for categories, one of each type stands for all of it: three are tallied much faster than sixty. */
function toKind(categories: Awaited<ReturnType<typeof listCategories>>, dimensions: Dimension[]) {
  if (!dimensions.every(hasColumn)) return sql<string>`categoryId`;
  const cases = [...Map.groupBy(categories, ({ type }) => type).values()].map((alike) => {
    const ids = alike.map(({ id }) => id);
    return sql`when ${isAmong('categoryId', ids)} then ${ids[0]}`;
  });
  return sql<string>`case ${sql.join(cases, sql` `)} end`;
}

/** The matches by these dimensions; of the types of category that are named, if any are. */
export async function readGroups(
  scope: Scope,
  filters: QueryAggregatesArgs['filters'],
  dimensions: Dimension[],
  types?: CategoryGroupType[],
) {
  const categories = await listCategories(scope);
  const columns = dimensions.filter(hasColumn);
  const rows = await selectMatching(scope, filters)
    .select(columns.map((name) => COLUMNS[name].$castTo<string | null>().as(name)))
    .select(({ fn }) => [
      toKind(categories, dimensions).as('kind'),
      fn.countAll<number>().as('count'),
      fn.sum<number>('cents').as('sum'),
      fn.min('cents').as('min'),
      fn.max('cents').as('max'),
      fn.min('date').as('first'),
      fn.max('date').as('last'),
    ])
    // Rows lie by date, so days that come first need next to no sorting.
    .groupBy([...columns, 'kind'])
    .execute();

  const categoriesById = new Map(categories.map((category) => [category.id, category]));
  const groups: Groups = new Map();
  for (const row of rows) {
    const { id, groupId, type, variability } = found(categoriesById.get(row.kind), 'category');
    if (types && !types.includes(type)) continue;
    const values: GroupKey = { ...row, category: id, categoryGroup: groupId, budgetVariability: variability };
    groupFor(groups, Object.fromEntries(dimensions.map((name) => [name, values[name]]))).tallies.push({ ...row, type });
  }
  return groups;
}

export function groupFor(groups: Groups, key: GroupKey) {
  const name = JSON.stringify(key);
  const group = groups.get(name) ?? { key, tallies: [] };
  groups.set(name, group);
  return group;
}

/** The periods that a filter spans; an open end reaches as far as the groups do. */
export function listPeriodsOf(scope: Scope, groups: Groups, unit: Timeframe, filters: QueryAggregatesArgs['filters']) {
  const range = dayRangeOf(filters ?? {}, scope.today());
  const known = [...groups.values()].flatMap(({ key }) => key[unit] ?? []).sort();
  const [startDate, endDate] = [range.startDate ?? known[0], range.endDate ?? known.at(-1)];
  return startDate && endDate ? listPeriods(unit, startDate, endDate) : [];
}

/** Gives every series a group for each of the periods. */
function fillPeriods(groups: Groups, dimensions: Dimension[], unit: Timeframe, periods: string[]) {
  const keys = [...groups.values()].map(({ key }) => key);
  const series = new Map(keys.map((key) => [JSON.stringify({ ...key, [unit]: null }), key]));
  if (periods.length * series.size > MAX_FILLED_GROUPS) throw new Refusal('Please choose a shorter range of dates.');
  for (const period of periods) {
    for (const key of dimensions.length === 1 ? [{}] : series.values()) groupFor(groups, { ...key, [unit]: period });
  }
}

/** The sums of each group, earliest period first. */
export function summarizeGroups(groups: Groups, unit?: Timeframe) {
  const periodOf = ({ key }: Group) => (unit && key[unit]) ?? '';
  return [...groups.values()]
    .sort((a, b) => periodOf(a).localeCompare(periodOf(b)))
    .map(({ key, tallies }) => ({ groupBy: key, summary: summarize(tallies) }));
}

/** Sums up the matches for each group. Without `groupBy` there is always exactly one. */
export async function aggregate(scope: Scope, { filters, groupBy, fillEmptyValues }: QueryAggregatesArgs) {
  const dimensions = [...new Set(groupBy)].map(toDimension);
  const groups = await readGroups(scope, filters, dimensions);
  const [unit, ...otherUnits] = dimensions.filter(isPeriod);
  if (dimensions.length === 0) groupFor(groups, {});
  if (fillEmptyValues && unit && otherUnits.length === 0) {
    fillPeriods(groups, dimensions, unit, listPeriodsOf(scope, groups, unit, filters));
  }
  return summarizeGroups(groups, unit);
}
