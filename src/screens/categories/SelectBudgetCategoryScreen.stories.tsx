/*
 * Shows the category picker in the catalogue, with its query answered from sample groups. The
 * stories vary only the choices that the screen hands on when it builds its sections.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockAnswer } from '@common/mocks/answerDocument';
import { SAMPLE_GROUPS } from './shared/categories.fixtures';
import { SELECT_BUDGET_CATEGORY_QUERY, SelectBudgetCategoryScreen } from './SelectBudgetCategoryScreen';

const mocks = [mockAnswer(SELECT_BUDGET_CATEGORY_QUERY, { categoryGroups: SAMPLE_GROUPS })];

const meta = {
  component: SelectBudgetCategoryScreen,
  args: { onSelectCategory: fn() },
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta<typeof SelectBudgetCategoryScreen>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const WholeGroups: Story = { args: { collapseCategoryGroupIfGroupBudget: true, showFlexOption: true } };
/**
 * Passing `remaining` at all turns on the label of every row, so rows without an amount read "No
 * budget" and are muted.
 */
export const WithAmounts: Story = { args: { remaining: { groceries: 120, paychecks: 900 } } };
