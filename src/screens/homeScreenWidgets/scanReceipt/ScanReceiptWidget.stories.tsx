/*
 * Shows the receipt widget in the component catalogue at two sizes.
 */
import type { Meta } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { onHomeScreen, SQUARE } from '../widgetStories.fixtures';
import { ScanReceiptWidget } from './ScanReceiptWidget';

export default {
  component: ScanReceiptWidget,
  decorators: [inView('bg-background-tertiary p-default')],
} satisfies Meta;

export const Buttons = onHomeScreen(SQUARE, (size) => <ScanReceiptWidget {...size} />);
/**
 * Below both of the widget's limits, 148 high and 150 wide, so it has no header and smaller
 * buttons.
 */
export const Smallest = onHomeScreen({ width: 130, height: 110 }, (size) => <ScanReceiptWidget {...size} />);
