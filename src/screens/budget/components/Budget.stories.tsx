/*
 * Shows a budget row in its main states: within and over its plan, with a rollover, as a group,
 * without a plan, and as income. Each story changes a few args of the default one, and makeItem
 * fills in the rest of the item.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, selectOf } from '@/catalogue/specimens';
import { BudgetVariability, CategoryGroupType } from '@common/generated/graphql';
import type { DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { Budget } from './Budget';

/**
 * The three numbers are actual, budgeted and available, in this order. They aren't worked out from
 * each other, so a story has to give figures that agree.
 */
const makeItem = (
  name: string,
  icon: string | undefined,
  [actual, budgeted, available]: [number, number, number],
  changes?: Partial<DisplayBudgetItem>,
): DisplayBudgetItem => ({
  id: name,
  name,
  icon,
  itemType: 'category',
  groupId: 'group',
  groupType: CategoryGroupType.EXPENSE,
  amounts: { actual, budgeted, available },
  ...changes,
});

const meta = {
  component: Budget,
  decorators: [inColumn('bg-background-primary')],
  args: {
    item: makeItem('Groceries', '🛒', [320, 500, 180]),
    activeColumn: 'remaining',
    isFlexBudgeting: false,
    onPressAmountInput: fn(),
  },
  argTypes: { activeColumn: selectOf(['remaining', 'actual']) },
} satisfies Meta<typeof Budget>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const OverBudget: Story = { args: { item: makeItem('Dining Out', '🍽️', [650, 500, -150]) } };
export const NoSpending: Story = { args: { item: makeItem('Entertainment', '🎬', [0, 300, 300]) } };
export const ActualColumn: Story = { args: { activeColumn: 'actual' } };
/**
 * The flag turns the remaining amount into a pill, and onPressAmount is what that pill calls.
 */
export const CanMoveMoney: Story = { args: { canMoveMoney: true, onPressAmount: fn() } };

/**
 * The changes replace amounts as a whole, so the three numbers are repeated beside the rollover:
 * 300 + 100 - 200 leaves 200.
 */
export const WithRollover: Story = {
  args: {
    item: makeItem('Shopping', '🛍️', [200, 300, 200], {
      amounts: { actual: 200, budgeted: 300, available: 200, rollover: 100, rolloverType: 'monthly' },
    }),
  },
};

/**
 * Without an icon or an iconElement, nothing stands before the title.
 */
export const CategoryGroup: Story = {
  args: { item: makeItem('Food & Drink', undefined, [800, 1000, 200], { itemType: 'category_group' }) },
};

/**
 * As one of the flexible categories, it counts as unbudgeted only because nothing was spent
 * either.
 */
export const Unbudgeted: Story = {
  args: {
    item: makeItem('Miscellaneous', '📦', [0, 0, 0], { budgetVariability: BudgetVariability.FLEXIBLE }),
    isFlexBudgeting: true,
  },
};

export const Income: Story = {
  args: { item: makeItem('Salary', '💰', [4500, 5000, 500], { groupType: CategoryGroupType.INCOME }) },
};
