/*
 * Shows a portfolio's total value above a bar chart of its allocation. The entries lose their
 * nulls, are sorted by share and are then mapped to bars in the colours of the theme.
 */
import { View } from 'react-native';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useTheme } from '@/theme/useTheme';
import type { AllocationChartFieldsMobileFragment } from '@common/generated/graphql';
import { Subtitle, Title } from '../performance/headerTexts';
import { getCleanedAllocationData, sortAllocationData } from './allocation';
import { mapAllocationValuesToBarChartData } from './allocationBars';
import { HorizontalBarChart } from './HorizontalBarChart';

interface Props {
  portfolio: AllocationChartFieldsMobileFragment | undefined;
  isLoading?: boolean;
}

/** How the portfolio's value splits across the types of securities. */
export function AllocationChart({ portfolio, isLoading }: Props) {
  const theme = useTheme();
  // Without a portfolio this is an empty list, so the chart has no bars to draw, and the total
  // above it reads '--'.
  const entries = sortAllocationData(getCleanedAllocationData({ portfolio }));
  // The chart fills its parent, so the h-64 box is the height that its bars divide among
  // themselves.
  return (
    <View className="pr-2xs">
      <View className="px-default pt-default pb-xs">
        <Title>your portfolio</Title>
        <Subtitle>{portfolio ? formatCurrency(portfolio.performance.totalValue) : '--'}</Subtitle>
      </View>
      <View className="h-64">
        <HorizontalBarChart data={mapAllocationValuesToBarChartData(entries, theme)} isLoading={isLoading} />
      </View>
    </View>
  );
}
