/*
 * Sends the requests for spending by day ahead of the card, one for each of the two periods that
 * the first range compares. Both use the same query and differ only in their date filters.
 */
import { gql } from '@/lib/graphQl/gql';
import { sendAhead } from '@/lib/graphQl/sendAhead';
import type { AskAhead } from '../widgetHelpers';
import { CashFlowTimeRange, getComparedPeriods } from './timeRanges';

export const SPENDING_BY_DAY_QUERY = gql(`
  query Mobile_GetSpendingDashboardCard($filters: TransactionFilterInput) {
    byDay: aggregates(filters: $filters, groupBy: ["day"]) {
      groupBy {
        day
      }
      summary {
        sumExpense
      }
    }
  }
`);

export const FIRST_RANGE = CashFlowTimeRange.ThisMonthVersusLastMonth;

/**
 * Returns two results, current period first, in the order of the keys that getComparedPeriods
 * returns.
 */
export const askForSpending: AskAhead = (isOfUse) =>
  Object.values(getComparedPeriods(FIRST_RANGE)).map((filters) =>
    sendAhead(SPENDING_BY_DAY_QUERY, { filters }, { isOfUse }),
  );
