import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import type {
  CategoryGroupType,
  QueryBusinessEntitySummariesArgs,
  QueryReportsArgs,
  ReportsGroupByEntity,
} from '../generated/resolvers.ts';
import {
  groupFor,
  listPeriodsOf,
  readGroups,
  summarizeGroups,
  type Dimension,
  type GroupKey,
} from '../transactions/aggregates.ts';

/** Enough for a busy year by day and merchant. No screen can draw more, and the answer would be many megabytes. */
const MAX_ROWS = 20_000;

/** Transfers stay out: a card's payment would stand among the expenses, beside what was bought with the card. */
const REPORTED: CategoryGroupType[] = ['income', 'expense'];

const DIMENSIONS = {
  budget_variability: 'budgetVariability',
  business_entity: 'businessEntity',
  category: 'category',
  category_group: 'categoryGroup',
  merchant: 'merchant',
} satisfies Record<ReportsGroupByEntity, Dimension>;

/** What a row stands for: the ids of its records, and the first day of its period. */
export type ReportKey = GroupKey & { date: string | null };

/** Income and expenses by any of the dimensions, by period, or both. With neither there is exactly one row. */
export async function readReport(
  scope: Scope,
  { filters, groupBy, groupByTimeframe: unit, fillEmptyValues }: QueryReportsArgs,
) {
  const dimensions = [...new Set(groupBy)].flatMap((name) => (name ? DIMENSIONS[name] : []));
  const groups = await readGroups(scope, filters, unit ? [unit, ...dimensions] : dimensions, REPORTED);
  if (!unit) {
    if (dimensions.length === 0) groupFor(groups, {});
  } else if (fillEmptyValues) {
    // One row is enough to show that a period is empty. With a grouping it needs an entity, and any will do.
    const keys = [...groups.values()].map(({ key }) => key);
    const filler = dimensions.length > 0 ? keys[0] : {};
    const filled = new Set(keys.map((key) => key[unit]));
    for (const period of filler ? listPeriodsOf(scope, groups, unit, filters) : []) {
      if (!filled.has(period)) groupFor(groups, { ...filler, [unit]: period });
    }
  }
  if (groups.size > MAX_ROWS) throw new Refusal('Please choose a shorter range of dates.');
  return summarizeGroups(groups, unit ?? undefined).map(({ groupBy: key, summary }) => ({
    groupBy: { ...key, date: (unit && key[unit]) ?? null },
    summary,
  }));
}

/** One summary for each business that has a part in the matches, after that of the household if it has one too. */
export async function summarizeBusinesses(scope: Scope, { filters }: QueryBusinessEntitySummariesArgs) {
  const rows = summarizeGroups(await readGroups(scope, filters, ['businessEntity'], REPORTED));
  return rows
    .map(({ groupBy, summary }) => ({ businessEntity: groupBy.businessEntity ?? null, summary }))
    .sort((a, b) => (a.businessEntity ?? '').localeCompare(b.businessEntity ?? ''));
}
