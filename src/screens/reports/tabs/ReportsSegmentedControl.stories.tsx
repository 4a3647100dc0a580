/*
 * Shows the tab switch with each of its three tabs active. The mocked `onTabChange` only records a
 * press, so the active tab changes through the args.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, selectOf } from '@/catalogue/specimens';
import { ReportsSegmentedControl } from './ReportsSegmentedControl';

const meta = {
  component: ReportsSegmentedControl,
  decorators: [inColumn()],
  args: { activeTab: 'cashFlow', onTabChange: fn() },
  argTypes: { activeTab: selectOf(['cashFlow', 'spending', 'income']) },
} satisfies Meta<typeof ReportsSegmentedControl>;
export default meta;

type Story = StoryObj<typeof meta>;

export const CashFlowActive: Story = {};
export const SpendingActive: Story = { args: { activeTab: 'spending' } };
export const IncomeActive: Story = { args: { activeTab: 'income' } };
