/*
 * Builds the wording that goes with a shared report chart: a card title from the tab and grouping,
 * a subtitle from the date range, and a default title that prefers the saved report's name.
 */
import { upperFirst } from 'es-toolkit';
import { ReportsGroupByEntity, type TransactionFilterInput } from '@common/generated/graphql';
import { formatDateRange } from '@common/lib/dateRanges';
import type { ReportTab } from '../saved/viewState';

const ENTITY_TO_LABEL: Record<ReportsGroupByEntity, string> = {
  [ReportsGroupByEntity.BUSINESS_ENTITY]: 'business',
  [ReportsGroupByEntity.CATEGORY]: 'category',
  [ReportsGroupByEntity.CATEGORY_GROUP]: 'group',
  [ReportsGroupByEntity.MERCHANT]: 'merchant',
  [ReportsGroupByEntity.BUDGET_VARIABILITY]: 'fixed / flexible',
};

/** "Cash Flow", "Spending by category" */
function makeChartTitle(groupBy: ReportsGroupByEntity | undefined, tab: ReportTab): string | undefined {
  // Checked before the grouping, so a groupBy that is passed along with this tab has no effect on
  // the title.
  if (tab === 'cashFlow') return 'Cash Flow';
  // Without a grouping this gives undefined, which the caller passes on as cardTitle.
  return groupBy && `${upperFirst(tab)} by ${ENTITY_TO_LABEL[groupBy]}`;
}

type Shared = {
  tab: ReportTab;
  groupBy?: ReportsGroupByEntity;
  filters: Pick<TransactionFilterInput, 'startDate' | 'endDate'>;
  savedReportName?: string;
};

/** The texts of a shared chart's card, and the first name of its picture. */
export function getReportsChartShareMetadata({ tab, groupBy, filters, savedReportName }: Shared) {
  const cardTitle = makeChartTitle(groupBy, tab);
  // The name is trimmed and tested with ||, so one made up of blanks falls back to the card title
  // too.
  return {
    cardTitle,
    cardSubtitle: formatDateRange(filters.startDate, filters.endDate),
    defaultTitle: savedReportName?.trim() || cardTitle,
  };
}
