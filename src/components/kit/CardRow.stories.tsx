/*
 * Shows a detail row on a rounded card background, first alone with a text value and then as a
 * pair. The decorator supplies the card, since the row draws no background itself.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { CardRow } from './CardRow';
import { MoneyText } from './MoneyText';

const meta = {
  component: CardRow,
  decorators: [
    (Story) => (
      <View className="m-default rounded-lg bg-background-primary">
        <Story />
      </View>
    ),
  ],
  args: { title: 'Institution', children: 'Harbor Credit Union' },
} satisfies Meta<typeof CardRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Rows: Story = {
  // The first row follows the controls; the second is fixed, ends the card with isLast and passes
  // an element instead of text as its value.
  render: (args) => (
    <>
      <CardRow {...args} icon="home" />
      <CardRow isLast icon="dollar-sign" title="Last deposit">
        <MoneyText amount={1234.5} />
      </CardRow>
    </>
  ),
};
