import { uniq } from 'es-toolkit';
import { listCategories } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { BudgetVariability, CategoryGroupType, QueryAggregatesArgs, Timeframe } from '../generated/resolvers.ts';
import { summarize, type Tally } from './summaries.ts';
import { listTallies, type CutTally, type TallyColumn } from './tallies.ts';
import { dayRangeOf, listPeriods } from './timeframes.ts';

/** How many groups a report may have, empty periods included: enough for a year by day and merchant. */
const MAX_FILLED_GROUPS = 50_000;

const PERIODS = ['day', 'week', 'month', 'quarter', 'year'] satisfies Timeframe[];

/** What transactions are tallied by for each dimension. The tallies of months are added up to quarters and years. */
const COLUMNS = {
  day: 'day',
  week: 'week',
  month: 'month',
  quarter: 'month',
  year: 'month',
  account: 'account',
  businessEntity: 'businessEntity',
  owner: 'owner',
  merchant: 'merchant',
  needsReviewByUser: 'needsReviewByUser',
} satisfies Record<string, TallyColumn>;

/** Dimensions that follow from the category, which every tally has. */
type CategoryDimension = 'category' | 'categoryGroup' | 'budgetVariability';
export type Dimension = keyof typeof COLUMNS | CategoryDimension;

/** The first day of a period or the id of a record, for each dimension that was asked for. */
export type GroupKey = Partial<Record<Exclude<Dimension, 'budgetVariability'>, string | null>> & {
  budgetVariability?: BudgetVariability | null;
};

const RECORDS = [
  ...['account', 'businessEntity', 'category', 'categoryGroup', 'merchant', 'needsReviewByUser', 'owner'],
  'budgetVariability',
] as (keyof GroupKey)[];

/** Names a group by its records, so that groups which differ in their periods alone have the same name. */
export const recordsOf = (key: GroupKey) => RECORDS.map((name) => key[name]).join();

interface Group {
  key: GroupKey;
  tallies: Tally[];
}

export type Groups = Map<string, Group>;
type Category = Awaited<ReturnType<typeof listCategories>>[number];

const hasColumn = (name: string): name is keyof typeof COLUMNS => Object.hasOwn(COLUMNS, name);
const isPeriod = (name: Dimension): name is Timeframe => PERIODS.some((period) => period === name);

function toDimension(name: string | null): Dimension {
  if (name && (hasColumn(name) || name === 'category' || name === 'categoryGroup')) return name;
  throw new Refusal(`Transactions can't be grouped by "${name}".`);
}

const QUARTERS = ['01', '04', '07', '10'];

/** What a tally counts for in a dimension. */
function readDimension(name: Dimension, tally: CutTally, category: Category) {
  switch (name) {
    case 'category':
      return category.id;
    case 'categoryGroup':
      return category.groupId;
    case 'budgetVariability':
      return category.variability;
    case 'quarter':
      return `${tally.month?.slice(0, 5)}${QUARTERS[Math.ceil(Number(tally.month?.slice(5, 7)) / 3) - 1]}-01`;
    case 'year':
      return `${tally.month?.slice(0, 4)}-01-01`;
    default:
      return tally[name];
  }
}

/** Groups the matching transactions by these dimensions. With `types`, only those in such categories count. */
export async function readGroups(
  scope: Scope,
  filters: QueryAggregatesArgs['filters'],
  dimensions: Dimension[],
  types?: CategoryGroupType[],
) {
  const columns = dimensions.filter(hasColumn);
  const tallies = await listTallies(scope, {
    filters,
    columns: uniq(columns.map((name) => COLUMNS[name])),
    // Beside records, such as merchants, categories add few tallies.
    byCategory: columns.length < dimensions.length || columns.some((name) => !isPeriod(name)),
  });

  const categories = new Map((await listCategories(scope)).map((category) => [category.id, category]));
  const rows = tallies
    .filter(({ type }) => !types || types.includes(type))
    .map((tally) => {
      const category = found(categories.get(tally.kind), 'category');
      const key: GroupKey = Object.fromEntries(dimensions.map((name) => [name, readDimension(name, tally, category)]));
      return { key, tally };
    })
    .sort((a, b) => {
      const column = columns.find((name) => a.key[name] !== b.key[name]);
      const [one, other] = column ? [a.key[column] ?? '', b.key[column] ?? ''] : [a.tally.kind, b.tally.kind];
      return one < other ? -1 : Number(one > other);
    });
  const groups: Groups = new Map();
  for (const { key, tally } of rows) groupFor(groups, key).tallies.push(tally);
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
    .sort((a, b) => (periodOf(a) < periodOf(b) ? -1 : Number(periodOf(a) > periodOf(b))))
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
