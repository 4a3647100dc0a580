/*
 * Stories of the small budget layout: with ordinary figures, without data, and with long content
 * in little space. `onHomeScreen` hands each story its size.
 */
import type { Meta } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { onHomeScreen, SQUARE } from '../widgetStories.fixtures';
import { GROCERIES, LARGE_LINE } from './budgetLines.fixtures';
import { DEFAULT_BUDGET_WIDGET_DATA } from './budgetLines';
import { BudgetWidgetSmall } from './BudgetWidgetSmall';

export default {
  component: BudgetWidgetSmall,
  decorators: [inView('bg-background-tertiary p-default')],
} satisfies Meta;

export const WithData = onHomeScreen(SQUARE, (size) => <BudgetWidgetSmall {...size} {...GROCERIES} />);
export const Placeholder = onHomeScreen(SQUARE, (size) => (
  <BudgetWidgetSmall {...size} {...DEFAULT_BUDGET_WIDGET_DATA} />
));
/**
 * A height of 110 leaves one line for the name and no room for the spent amount, so the remaining
 * amount stands alone.
 */
export const Smallest = onHomeScreen({ width: 130, height: 110 }, (size) => (
  <BudgetWidgetSmall {...size} {...LARGE_LINE} />
));
