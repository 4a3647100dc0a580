import { ReportsGroupByEntity, type BudgetVariability, type Timeframe } from '@common/generated/graphql';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL } from '@common/lib/businessEntitySet';
import { clampDate, parseISODate, toISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import type { QuickViewFilters } from '../filters/useReportsQuickFilter';
import type { ReportEntities } from './adaptReportsData';

/** What belongs to no business, in a report by business. */
export const HOUSEHOLD_DATUM_ID = '__household__';

export interface ReportEntity {
  id: string;
  label: string;
  /** Only a business brings its own. */
  color?: string;
}

/** What the query has to select for each grouping. */
export const GROUP_BY_INCLUDE_FLAGS = {
  [ReportsGroupByEntity.CATEGORY]: { includeCategory: true },
  [ReportsGroupByEntity.CATEGORY_GROUP]: { includeCategoryGroup: true },
  [ReportsGroupByEntity.MERCHANT]: { includeMerchant: true },
  [ReportsGroupByEntity.BUDGET_VARIABILITY]: { includeBudgetVariability: true },
  [ReportsGroupByEntity.BUSINESS_ENTITY]: { includeBusinessEntity: true },
};

/** What a row of a report by one dimension stands for, if anything. */
export function resolveReportsEntity(entities: Maybe<ReportEntities>): ReportEntity | undefined {
  if (!entities) return undefined;
  const { category, merchant, categoryGroup, businessEntity, budgetVariability } = entities;
  const record = category ?? merchant ?? categoryGroup ?? businessEntity ?? budgetVariability;
  if (record) return { id: record.id, label: record.name, color: businessEntity?.color ?? undefined };
  return businessEntity === null ? { id: HOUSEHOLD_DATUM_ID, label: BUSINESS_ENTITY_HOUSEHOLD_LABEL } : undefined;
}

/** Narrows a report to one of its entities. */
export function entityFiltersForGroupBy(groupBy: ReportsGroupByEntity, id: string): QuickViewFilters {
  switch (groupBy) {
    case ReportsGroupByEntity.MERCHANT:
      return { merchants: [id] };
    case ReportsGroupByEntity.CATEGORY_GROUP:
      return { categoryGroups: [id] };
    case ReportsGroupByEntity.CATEGORY:
      return { categories: [id] };
    case ReportsGroupByEntity.BUDGET_VARIABILITY:
      return { budgetVariability: id as BudgetVariability };
    case ReportsGroupByEntity.BUSINESS_ENTITY: {
      const includeUnassigned = id === HOUSEHOLD_DATUM_ID;
      return { businessEntitySet: { businessEntityIds: includeUnassigned ? [] : [id], includeUnassigned } };
    }
  }
}

/** The reverse: the entity that a selection narrows to. */
export function getSelectedEntityId({
  merchants,
  categoryGroups,
  categories,
  budgetVariability,
  businessEntitySet,
}: QuickViewFilters): string | undefined {
  const [id] = merchants ?? categoryGroups ?? categories ?? businessEntitySet?.businessEntityIds ?? [];
  return id ?? budgetVariability ?? (businessEntitySet?.includeUnassigned ? HOUSEHOLD_DATUM_ID : undefined);
}

/** The days of a bar within the report's range. */
export function barBucketDateRange(
  date: string,
  timeframe: Timeframe,
  { startDate, endDate }: { startDate?: Maybe<string>; endDate?: Maybe<string> },
) {
  const lastDay = toISODate(parseISODate(date).endOf(timeframe));
  return {
    startDate: toISODate(clampDate(date, startDate, 'earliest')),
    endDate: toISODate(clampDate(lastDay, endDate, 'latest')),
  };
}
