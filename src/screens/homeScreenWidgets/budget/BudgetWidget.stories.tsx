/*
 * Stories of the wide budget layout: with ordinary figures, without data, and with long content in
 * little space. `onHomeScreen` hands each story its size.
 */
import type { Meta } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { onHomeScreen, WIDE } from '../widgetStories.fixtures';
import { GROCERIES, LARGE_LINE } from './budgetLines.fixtures';
import { DEFAULT_BUDGET_WIDGET_DATA } from './budgetLines';
import { BudgetWidget } from './BudgetWidget';

export default { component: BudgetWidget, decorators: [inView('bg-background-tertiary p-default')] } satisfies Meta;

export const WithData = onHomeScreen(WIDE, (size) => <BudgetWidget {...size} {...GROCERIES} />);
export const Placeholder = onHomeScreen(WIDE, (size) => <BudgetWidget {...size} {...DEFAULT_BUDGET_WIDGET_DATA} />);
/**
 * At a height of 110 the compact sizes apply, and seven-digit amounts make the font shrink to fit.
 */
export const Smallest = onHomeScreen({ width: 250, height: 110 }, (size) => <BudgetWidget {...size} {...LARGE_LINE} />);
