/*
 * Shows the footer with an amount below zero, with nothing left, and as a percentage. The form
 * around it is there for the submit button.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Form } from '@/components/forms/hook/Form';
import { SplitAmountType } from '@common/generated/graphql';
import { SplitTransactionFormFooter } from './SplitTransactionFormFooter';

const meta = {
  component: SplitTransactionFormFooter,
  decorators: [
    (Story) => (
      <Form initialValues={{}} className="bg-background-page p-default">
        <Story />
      </Form>
    ),
  ],
  args: { amountLeftToSplit: -25.5, amountType: SplitAmountType.ABSOLUTE, splitQuantity: 2 },
} satisfies Meta<typeof SplitTransactionFormFooter>;
export default meta;
type Story = StoryObj<typeof meta>;

/**
 * The shared -25.5 is below zero, so the amount takes the danger colour.
 */
export const AmountRemaining: Story = {};

/**
 * Exactly 0 brings out the check mark.
 */
export const FullySplit: Story = { args: { amountLeftToSplit: 0 } };

export const Percentage: Story = { args: { amountType: SplitAmountType.PERCENTAGE, amountLeftToSplit: 0.4 } };
