/*
 * Shows the transactions widget in its main states: filled, empty, without an answer, and at a
 * small size. The fixtures pass through the same data shape that a fetch produces.
 */
import type { Meta } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { onHomeScreen, WIDE } from '../widgetStories.fixtures';
import { DEFAULT_TRANSACTIONS_WIDGET_DATA, type TransactionsWidgetData } from './transactionsData';
import { TransactionsWidget } from './TransactionsWidget';

/**
 * The rows mix income with spending, and short names with long ones, to exercise the colour, the
 * plus sign and the truncation.
 */
const ROWS: [icon: string, name: string, amount: number][] = [
  ['☕', 'Little Wren Coffee', -16],
  ['🛒', 'Greenleaf Market', -51.78],
  ['💵', 'Northwind Payroll', 3120.5],
  ['🚗', 'Cascade Fuel and Charging Stations', -48],
  ['🏡', 'Harbor Title and Escrow Company', -1_234_567],
];
/**
 * The category id must not be empty, or even the story without rows would draw the skeleton
 * instead of its empty text.
 */
const show = (rows: typeof ROWS): TransactionsWidgetData => ({
  transactions: rows.map(([categoryIcon, merchantName, amount], index) => ({
    id: String(index),
    amount,
    categoryIcon,
    merchantName,
  })),
  uncategorizedCategoryId: 'uncategorized',
});

export default {
  component: TransactionsWidget,
  decorators: [inView('bg-background-tertiary p-default')],
} satisfies Meta;

export const WithData = onHomeScreen(WIDE, (size) => (
  <TransactionsWidget {...size} {...show(ROWS)} filter="mostRecent" />
));
export const NothingToReview = onHomeScreen(WIDE, (size) => (
  <TransactionsWidget {...size} {...show([])} filter="needsReview" />
));
/**
 * The default data has no category id, which is what brings up the placeholder.
 */
export const Placeholder = onHomeScreen(WIDE, (size) => (
  <TransactionsWidget {...size} {...DEFAULT_TRANSACTIONS_WIDGET_DATA} filter="mostRecent" />
));
/**
 * Reversed, the longest amount and the long names come first, where the little space shows them.
 */
export const Smallest = onHomeScreen({ width: 180, height: 110 }, (size) => (
  <TransactionsWidget {...size} {...show(ROWS.toReversed())} filter="uncategorized" />
));
