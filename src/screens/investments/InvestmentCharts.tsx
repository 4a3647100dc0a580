/*
 * Shows two swipeable pages, the portfolio's performance and then its allocation, from data that
 * the parent has fetched. It reads just the chosen date range from the store, and reports a view
 * of the allocation when the pager comes to rest on it.
 */
import { View } from 'react-native';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { PaginatedScrollViewConnected } from '@/components/kit/motion/PaginatedScrollViewConnected';
import { deepMemo } from '@/lib/hooks/deepMemo';
import { useSelector } from '@/state/hooks';
import { getInvestmentFilters } from '@/state/investments/selectors';
import type { Mobile_GetInvestmentsPortfolioQuery } from '@common/generated/graphql';
import { AllocationChart } from './allocation/AllocationChart';
import { trackAllocationChartViewed } from './analytics';
import type { ChartPoint } from './performance/chartData';
import { PerformanceChart } from './performance/PerformanceChart';

/**
 * Pages count from 0, so this has to follow the order of the pager's children.
 */
const ALLOCATION_PAGE = 1;

interface Props {
  portfolio: Mobile_GetInvestmentsPortfolioQuery['portfolio'] | undefined;
  benchmarkPerformanceData?: readonly ChartPoint[];
  disabled?: boolean;
  isLoading?: boolean;
}

/** The portfolio's performance and its allocation, as two pages. */
export const InvestmentCharts = deepMemo(function InvestmentCharts(props: Props) {
  const { portfolio, benchmarkPerformanceData, disabled, isLoading } = props;
  // The shortcut is an index into `historicalCharts`, which holds a chart per range. Another range
  // thus picks another element of the same answer, and the order of the two must agree.
  const { dateRangeShortcut } = useSelector(getInvestmentFilters);
  // Both fields are undefined until the portfolio is there, and the chart also where the range has
  // none.
  const performance = {
    totalValue: portfolio?.performance.totalValue,
    historicalChart: portfolio?.batchedPerformance.historicalCharts[dateRangeShortcut]?.chart,
  };

  return (
    <Dimmed disabled={disabled}>
      <View className="bg-background-primary">
        <PaginatedScrollViewConnected
          handleSnapToItem={(page) => page === ALLOCATION_PAGE && trackAllocationChartViewed()}
        >
          <PerformanceChart
            performance={performance}
            pricedSince={portfolio?.pricedSince}
            benchmarkPerformanceData={benchmarkPerformanceData}
            isLoading={isLoading}
          />
          <AllocationChart portfolio={portfolio} />
        </PaginatedScrollViewConnected>
      </View>
    </Dimmed>
  );
});
