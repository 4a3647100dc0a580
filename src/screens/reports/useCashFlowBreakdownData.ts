/*
 * Loads the cash flow of a range and splits it into income and expenses, each by category, group
 * and merchant. One query brings all the breakdowns and the overall summary; useReport supplies
 * the answer, and the entries are derived from it in a memo.
 */
import { useMemo } from 'react';
import { gql } from '@/lib/graphQl/gql';
import { CategoryGroupType, type TransactionFilterInput } from '@common/generated/graphql';
import { byCategoryAsEntries, byCategoryGroupAsEntries, byMerchantAsEntries } from './breakdown';
import { useReport } from './tabs/useReport';

/**
 * The aliases are needed because reports and aggregates are each asked for twice with different
 * arguments. They are also the names under which the hook reads the data.
 */
export const GET_CASH_FLOW_BY_ENTITY_QUERY = gql(`
  query Mobile_GetCashFlowByEntity($filters: TransactionFilterInput!) {
    byCategory: reports(filters: $filters, groupBy: [category]) {
      groupBy {
        category {
          id
          name
          icon
          group {
            id
            type
          }
        }
      }
      summary {
        sum
      }
    }
    byCategoryGroup: reports(filters: $filters, groupBy: [category_group]) {
      groupBy {
        categoryGroup {
          id
          name
          type
        }
      }
      summary {
        sum
      }
    }
    byMerchant: aggregates(filters: $filters, groupBy: ["merchant"]) {
      groupBy {
        merchant {
          id
          name
          logoUrl
        }
      }
      summary {
        sumExpense
        sumIncome
        sumTransfer
      }
    }
    summary: aggregates(filters: $filters) {
      summary {
        savingsRate
        sumExpense
        sumIncome
      }
    }
  }
`);

const { INCOME, EXPENSE } = CategoryGroupType;

/** The totals of a range, and what its income and expenses are made of. Spending counts positive. */
export function useCashFlowBreakdownData(filters: TransactionFilterInput, { skip }: { skip?: boolean } = {}) {
  const { answer, ...state } = useReport(GET_CASH_FLOW_BY_ENTITY_QUERY, { filters }, { skip });
  // Undefined before the first answer and after a failure with nothing kept to show.
  const data = answer?.data;

  // Without data the lists default to empty, so callers get the same shape at all times. A reload
  // with equal results keeps the same data object, and with it these entries.
  const entries = useMemo(() => {
    const { byCategory = [], byCategoryGroup = [], byMerchant = [] } = data ?? {};
    return {
      incomes: {
        category: byCategoryAsEntries(byCategory, INCOME),
        group: byCategoryGroupAsEntries(byCategoryGroup, INCOME),
        merchant: byMerchantAsEntries(byMerchant, INCOME),
      },
      expenses: {
        category: byCategoryAsEntries(byCategory, EXPENSE),
        group: byCategoryGroupAsEntries(byCategoryGroup, EXPENSE),
        merchant: byMerchantAsEntries(byMerchant, EXPENSE),
      },
    };
  }, [data]);

  // This aggregate has no grouping, so its first entry is the total of the range.
  const summary = data?.summary[0]?.summary;
  // While summary may be undefined, the two sums fall back to 0. Expenses arrive negative: -120
  // becomes 120 here, but stays -120 within summary.
  return {
    ...state,
    ...entries,
    /** As the server has it, once there is one. */
    summary,
    /** Those that the figures are of. While others load, they are the ones before. */
    filters: answer?.variables.filters,
    sumIncome: summary?.sumIncome ?? 0,
    // Subtracted from 0, since -0 would read as "-$0".
    sumExpense: 0 - (summary?.sumExpense ?? 0),
  };
}
