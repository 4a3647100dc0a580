import { camelCase, orderBy, pick } from 'es-toolkit';
import {
  CategoryGroupType,
  ReportsGroupByEntity,
  type Mobile_GetReportsQuery as ReportsData,
  type ReportSummaryFieldsFragment,
} from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { sumCurrencyAmounts } from '@common/lib/money';
import { withPercent } from '@common/lib/percent';

export type ReportSummary = Omit<ReportSummaryFieldsFragment, '__typename' | ' $fragmentName'>;
export type ReportRow = ReportsData['reports'][number];

/** What a row of a report stands for. A key without a value is a group of its own, such as the household. */
export type ReportEntities = Partial<Omit<ReportRow['groupBy'], '__typename' | 'date'>>;

export interface ReportsGroupDetail {
  /** The first day of its period, in reports over time. */
  date?: string | null;
  entities?: ReportEntities;
  /** Spending counts positive in a spending report. */
  total: number;
  /** The share of the report's total, as a fraction. */
  percent?: number;
  summary: ReportSummary;
  categoryGroupType?: CategoryGroupType;
  original: ReportRow;
}

/** The groups beyond those that are shown one by one. */
export interface ReportsOtherGroups {
  total: number;
  otherGroups: ReportsGroupDetail[];
  percent?: number;
}

export const DEFAULT_MAX_VISIBLE_ENTITIES = 12;

const EMPTY_SUMMARY: ReportSummary = {
  avg: 0,
  count: 0,
  largest: 0,
  savings: 0,
  savingsRate: 0,
  sum: 0,
  sumExpense: 0,
  sumIncome: 0,
};

/** The figures of the whole report, all 0 while there is none. */
export const ensureSummaryFromData = (data: Maybe<Pick<ReportsData, 'aggregates'>>): ReportSummary =>
  data?.aggregates[0]?.summary ?? EMPTY_SUMMARY;

const getCategoryGroupTypeFromEntities = (entities: Maybe<ReportEntities>) =>
  entities?.category ? entities.category.group.type : entities?.categoryGroup?.type;

const toKey = (entity: ReportsGroupByEntity) => camelCase(entity) as keyof ReportEntities;

/** As many entries as `maxVisible` allows, the last of which stands for all that are left over. */
export function partitionGroups(
  groups: ReportsGroupDetail[],
  reportTotal: number,
  maxVisible?: number,
): [ReportsGroupDetail[], ReportsOtherGroups] {
  const visibleCount = maxVisible && groups.length > maxVisible ? maxVisible - 1 : groups.length;
  const otherGroups = groups.slice(visibleCount);
  const other = { total: sumCurrencyAmounts(otherGroups.map(({ total }) => total)), otherGroups };
  return [groups.slice(0, visibleCount), withPercent({ item: other, key: 'total', total: reportTotal })];
}

type Options = {
  reportsData: Maybe<ReportsData>;
  filters?: Maybe<{ startDate?: Maybe<string> }>;
  groupBy?: readonly ReportsGroupByEntity[];
  /** True for spending, false for income, absent for both. */
  isSpendingReport?: boolean;
  includeAllGroups?: boolean;
  maxVisibleEntities?: number;
};

/** The rows of a report as signed groups, the largest first, and what exceeds `maxVisibleEntities`. */
export function adaptReportsData({
  reportsData,
  filters,
  groupBy = [],
  isSpendingReport,
  includeAllGroups,
  maxVisibleEntities,
}: Options): [ReportsGroupDetail[], ReportsOtherGroups] {
  if (!reportsData) return [[], { total: 0, otherGroups: [] }];

  const keys = groupBy.map(toKey);
  const reportTotal = Math.abs(ensureSummaryFromData(reportsData).sum);
  const wantedType = isSpendingReport ? CategoryGroupType.EXPENSE : CategoryGroupType.INCOME;
  const firstDay = filters?.startDate ?? '';

  function toGroup(row: ReportRow): ReportsGroupDetail {
    const { date } = row.groupBy;
    const entities = keys.length > 0 ? (pick(row.groupBy, keys) as ReportEntities) : undefined;
    const group = {
      // Compared as text: there can be thousands of rows.
      date: date && date < firstDay ? firstDay : date,
      entities,
      // Subtracted from 0, since -0 would read as "-$0.00".
      total: isSpendingReport ? 0 - row.summary.sumExpense : row.summary.sum,
      summary: row.summary,
      categoryGroupType: getCategoryGroupTypeFromEntities(entities),
      original: row,
    };
    return withPercent({ item: group, key: 'total', total: reportTotal });
  }

  const groups = reportsData.reports
    .map(toGroup)
    .filter(({ entities }) => keys.length === 0 || Object.keys(entities ?? {}).length > 0)
    .filter(
      ({ categoryGroupType }) =>
        isSpendingReport === undefined || !categoryGroupType || categoryGroupType === wantedType,
    );
  const sorted = orderBy(groups, ['total'], ['desc']);
  return includeAllGroups
    ? [sorted, { total: 0, otherGroups: [] }]
    : partitionGroups(sorted, reportTotal, maxVisibleEntities);
}
