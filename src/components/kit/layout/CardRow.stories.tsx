/*
 * Shows a row alone, then two rows as a card would hold them: one with text and one with a
 * component as its value.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { MoneyText } from '../text/MoneyText';
import { CardRow } from './CardRow';

/**
 * The first decorator is the innermost, so the rounded box lies on the page colour.
 */
const meta = {
  component: CardRow,
  decorators: [inView('rounded-lg bg-background-primary'), inView('bg-background-page p-default')],
  args: { title: 'Institution', children: 'Harbor Credit Union' },
} satisfies Meta<typeof CardRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = { args: { isLast: true } };

export const Rows: Story = {
  render: (args) => (
    <>
      <CardRow {...args} icon="home" />
      <CardRow isLast icon="dollar-sign" title="Last deposit">
        <MoneyText amount={1234.5} />
      </CardRow>
    </>
  ),
};
