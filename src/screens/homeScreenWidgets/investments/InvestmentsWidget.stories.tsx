/*
 * Shows the investments widget in its wide, narrow, loading and smallest forms, with the same
 * changes in each.
 */
import type { Meta } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { onHomeScreen, SQUARE, WIDE } from '../widgetStories.fixtures';
import { WIDGET_DEFAULT_BENCHMARK_TICKER } from './investmentsData';
import { InvestmentsWidget } from './InvestmentsWidget';

/**
 * A gain, a loss and a zero bring out all three arrows, and the extra decimals show the rounding:
 * -3.187 becomes "-3.19%".
 */
const CHANGES = {
  portfolioTodayChange: 0.42,
  portfolio30DayChange: -3.187,
  benchmarkTodayChange: 0,
  benchmark30DayChange: 12.345,
  benchmark: WIDGET_DEFAULT_BENCHMARK_TICKER,
};

export default {
  component: InvestmentsWidget,
  decorators: [inView('bg-background-tertiary p-default')],
} satisfies Meta;

export const WithData = onHomeScreen(WIDE, (size) => <InvestmentsWidget {...size} {...CHANGES} />);
export const Narrow = onHomeScreen(SQUARE, (size) => <InvestmentsWidget {...size} {...CHANGES} />);
export const Placeholder = onHomeScreen(WIDE, (size) => <InvestmentsWidget {...size} {...CHANGES} isLoading />);
/**
 * Below a height of 120 the fonts are small, and "-100.00%" is a long text to fit.
 */
export const Smallest = onHomeScreen({ width: 130, height: 110 }, (size) => (
  <InvestmentsWidget {...size} {...CHANGES} portfolioTodayChange={-100} />
));
