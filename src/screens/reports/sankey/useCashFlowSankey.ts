/*
 * Fetches the data of the cash flow Sankey in one of two modes and shapes it for drawing. Both
 * report hooks run on each render, with the one not in use skipped, and the answer goes through
 * the builder of its mode. A change of grouping only reruns the memos, since neither query depends
 * on it. In business mode the same answer also yields the profit and loss.
 */
import { isNil } from 'es-toolkit';
import { useMemo } from 'react';
import type { SankeyInput } from '@/components/charts/sankey/computeSankeyLayout';
import { useTheme } from '@/theme/useTheme';
import { ReportsGroupByEntity, TransactionVisibility, type TransactionFilterInput } from '@common/generated/graphql';
import { adaptBusinessEntitySankeyData } from '@common/lib/sankey/businessEntitySankey';
import { buildCashFlowSankey } from '@common/lib/sankey/cashFlowSankey';
import { REPORTS_QUERY } from '../documents';
import { transformProfitLossData } from '../profitLoss/profitLossData';
import type { CashFlowGroupMode } from '../saved/viewState';
import { ensureSummaryFromData } from '../tabs/adaptReportsData';
import { useReport } from '../tabs/useReport';
import { useBusinessReport } from '../useBusinessReport';
import { buildBusinessEntityBreakdowns } from './businessEntityBreakdowns';
import { createBusinessEntityLayout } from './businessEntityLayout';

const { CATEGORY, CATEGORY_GROUP } = ReportsGroupByEntity;
/**
 * One shared object, so the flow keeps its identity while there is nothing to draw.
 */
const NO_FLOW: SankeyInput = { nodes: [], links: [] };

/**
 * `false` and 0 count as set, so a boolean filter that is `false` still marks the report as
 * filtered.
 */
const isUnset = (value: unknown) => isNil(value) || value === '' || (Array.isArray(value) && value.length === 0);

/** Whether a filter leaves out any transactions of its days, besides hidden ones. */
const leavesOut = ({ startDate: _start, endDate: _end, transactionVisibility, ...others }: TransactionFilterInput) =>
  transactionVisibility === TransactionVisibility.HIDDEN_TRANSACTIONS_ONLY || !Object.values(others).every(isUnset);

type Arguments = { filters: TransactionFilterInput; groupMode: CashFlowGroupMode; isBusinessMode: boolean };

/** The flow of a range's money: plain, or through each business, which also brings the profit and loss. */
export function useCashFlowSankey({ filters, groupMode, isBusinessMode }: Arguments) {
  const { color } = useTheme();
  const { green9: green, red9: red, blue9: blue } = color;
  // One report serves all groupings: groups are added up from their categories.
  const variables = { filters, groupBy: [CATEGORY_GROUP, CATEGORY], includeCategory: true, includeCategoryGroup: true };
  // Hooks can't be called conditionally, so the mode goes in as `skip`.
  const plain = useReport(REPORTS_QUERY, variables, { skip: isBusinessMode });
  const business = useBusinessReport(filters, { skip: !isBusinessMode });
  const plainData = plain.answer?.data;
  const businessData = business.answer?.data;

  // Reduced to a boolean before the memo, so a new `filters` object with the same outcome doesn't
  // rebuild the flow.
  const isFiltered = leavesOut(filters);
  const plainFlow = useMemo((): SankeyInput => {
    if (!plainData || isBusinessMode) return NO_FLOW;
    return buildCashFlowSankey({
      rows: plainData.reports.map(({ groupBy, summary }) => ({ ...groupBy, amount: summary.sum })),
      summary: ensureSummaryFromData(plainData),
      groupMode,
      isFiltered,
    });
  }, [plainData, isBusinessMode, groupMode, isFiltered]);

  const businessFlow = useMemo((): SankeyInput => {
    // An answer without any summaries gives the empty flow too.
    if (!businessData?.businessEntitySummaries.length || !isBusinessMode) return NO_FLOW;
    const { reports, businessEntitySummaries } = businessData;
    const breakdowns = buildBusinessEntityBreakdowns(reports, groupMode);
    // The layout below ranks the very nodes made here and gets the same `groupMode`, as its
    // positions are looked up by the keys of these nodes.
    const flow = adaptBusinessEntitySankeyData(breakdowns, businessEntitySummaries, { green, red, blue }, groupMode);
    return { ...flow, businessEntityLayout: createBusinessEntityLayout(flow.nodes, groupMode) };
  }, [businessData, isBusinessMode, groupMode, green, red, blue]);

  // Undefined in plain mode, and until the business answer is there.
  const profitLoss = useMemo(
    () => (businessData && isBusinessMode ? transformProfitLossData(businessData, groupMode) : undefined),
    [businessData, isBusinessMode, groupMode],
  );

  // The rest of the active query's result is passed on as it is; the raw answer is left out.
  const { answer: _answer, ...state } = isBusinessMode ? business : plain;
  return {
    ...state,
    flow: isBusinessMode ? businessFlow : plainFlow,
    profitLoss,
    /** Only of the plain flow: the profit and loss sums up the other. */
    summary: isBusinessMode ? undefined : plainData?.aggregates[0]?.summary,
  };
}
