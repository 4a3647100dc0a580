/*
 * Shows the head of a budget section in its main states, each story overriding only what differs
 * from an expense group with 320 of 500 spent. The header does no subtraction of its own, so a
 * story that changes the amounts has to keep them consistent.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, selectOf, TOGGLE } from '@/catalogue/specimens';
import { CategoryGroupType } from '@common/generated/graphql';
import { BudgetGroupHeader } from './BudgetGroupHeader';

/**
 * The progress bar is switched on explicitly because the header hides it by default.
 */
const meta = {
  component: BudgetGroupHeader,
  decorators: [inColumn('bg-background-primary')],
  args: {
    id: 'food',
    name: 'Food & Drink',
    sectionType: CategoryGroupType.EXPENSE,
    budgetedAmounts: { actual: 320, budgeted: 500, available: 180 },
    amount: 180,
    isGroupCollapsed: false,
    hideProgressBar: false,
    onCollapseToggle: fn(),
  },
  argTypes: { sectionType: selectOf([...Object.values(CategoryGroupType), 'savings']), isGroupCollapsed: TOGGLE },
} satisfies Meta<typeof BudgetGroupHeader>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * 500 − 650 gives −150, set twice: amount feeds the figure on the right, available feeds the
 * over-plan note.
 */
export const OverBudget: Story = {
  args: { budgetedAmounts: { actual: 650, budgeted: 500, available: -150 }, amount: -150 },
};
export const Empty: Story = { args: { budgetedAmounts: { actual: 0, budgeted: 500, available: 500 }, amount: 500 } };
export const Collapsed: Story = { args: { isGroupCollapsed: true } };
export const Income: Story = {
  args: {
    name: 'Income',
    sectionType: CategoryGroupType.INCOME,
    budgetedAmounts: { actual: 4500, budgeted: 5000, available: 500 },
    amount: 500,
  },
};
/**
 * The one story with a press handler for the planned amount, which turns that figure into a
 * button.
 */
export const BudgetedAsAWhole: Story = {
  args: { showPill: true, isRolloverEnabledForGroup: true, onPressBudgetAmount: fn(), onPressRemainingAmount: fn() },
};
