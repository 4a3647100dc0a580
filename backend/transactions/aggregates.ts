import { sql, type RawBuilder } from 'kysely';
import { listCategories } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { QueryAggregatesArgs, Timeframe } from '../generated/resolvers.ts';
import { selectMatching } from './filters.ts';
import { summarize, type Tally } from './summaries.ts';
import { dayRangeOf, listPeriods, type DayRange } from './timeframes.ts';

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
  merchant: sql`merchantId`,
  needsReviewByUser: sql`iif(needsReview, reviewerId, null)`,
};

/** Rows are always tallied by category, so these two need no column of their own. */
type Dimension = keyof typeof COLUMNS | 'category' | 'categoryGroup';

/** The first day of a period or the id of a record, for each dimension that was asked for. */
export type GroupKey = Partial<Record<Dimension, string | null>>;

interface Group {
  key: GroupKey;
  tallies: Tally[];
}

const hasColumn = (name: string): name is keyof typeof COLUMNS => Object.hasOwn(COLUMNS, name);
const isPeriod = (name: string): name is Timeframe => Object.hasOwn(PERIODS, name);

function toDimension(name: string | null): Dimension {
  if (name && (hasColumn(name) || name === 'category' || name === 'categoryGroup')) return name;
  throw new Refusal(`Transactions can't be grouped by "${name}".`);
}

async function readGroups(scope: Scope, filters: QueryAggregatesArgs['filters'], dimensions: Dimension[]) {
  const columns = dimensions.filter(hasColumn);
  const rows = await selectMatching(scope, filters)
    .select(columns.map((name) => COLUMNS[name].$castTo<string | null>().as(name)))
    .select(({ fn }) => [
      'categoryId',
      fn.countAll<number>().as('count'),
      fn.sum<number>('cents').as('sum'),
      fn.min('cents').as('min'),
      fn.max('cents').as('max'),
      fn.min('date').as('first'),
      fn.max('date').as('last'),
    ])
    .groupBy(['categoryId', ...columns])
    .execute();

  const categories = new Map((await listCategories(scope)).map((category) => [category.id, category]));
  const groups = new Map<string, Group>();
  for (const row of rows) {
    const { id, groupId, type } = found(categories.get(row.categoryId), 'category');
    const values: GroupKey = { ...row, category: id, categoryGroup: groupId };
    groupFor(groups, Object.fromEntries(dimensions.map((name) => [name, values[name]]))).tallies.push({ ...row, type });
  }
  return groups;
}

function groupFor(groups: Map<string, Group>, key: GroupKey) {
  const name = JSON.stringify(key);
  const group = groups.get(name) ?? { key, tallies: [] };
  groups.set(name, group);
  return group;
}

/** Gives every series a group for each period of the range; an open end reaches as far as the transactions do. */
function fillPeriods(groups: Map<string, Group>, dimensions: Dimension[], unit: Timeframe, range: DayRange) {
  const keys = [...groups.values()].map(({ key }) => key);
  const known = keys.flatMap((key) => key[unit] ?? []).sort();
  const [startDate, endDate] = [range.startDate ?? known[0], range.endDate ?? known.at(-1)];
  if (!startDate || !endDate) return;

  const series = new Map(keys.map((key) => [JSON.stringify({ ...key, [unit]: null }), key]));
  const periods = listPeriods(unit, startDate, endDate);
  if (periods.length * series.size > MAX_FILLED_GROUPS) throw new Refusal('Please choose a shorter range of dates.');
  for (const period of periods) {
    for (const key of dimensions.length === 1 ? [{}] : series.values()) groupFor(groups, { ...key, [unit]: period });
  }
}

/** Sums up the matches for each group, earliest period first. Without `groupBy` there is always exactly one. */
export async function aggregate(scope: Scope, { filters, groupBy, fillEmptyValues }: QueryAggregatesArgs) {
  const dimensions = [...new Set(groupBy)].map(toDimension);
  const groups = await readGroups(scope, filters, dimensions);
  const [unit, ...otherUnits] = dimensions.filter(isPeriod);
  if (dimensions.length === 0) groupFor(groups, {});
  if (fillEmptyValues && unit && otherUnits.length === 0) {
    fillPeriods(groups, dimensions, unit, dayRangeOf(filters ?? {}, scope.today()));
  }
  const periodOf = ({ key }: Group) => (unit && key[unit]) ?? '';
  return [...groups.values()]
    .sort((a, b) => periodOf(a).localeCompare(periodOf(b)))
    .map(({ key, tallies }) => ({ groupBy: key, summary: summarize(tallies) }));
}
