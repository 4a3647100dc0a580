import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, selectOf } from '@/catalogue/specimens';
import { TextButton } from './TextButton';

const meta = {
  component: TextButton,
  decorators: [inColumn('items-start')],
  args: { children: 'Learn more', onPress: fn() },
  argTypes: { size: selectOf(['xsmall', 'small', 'base', 'large']), fontStyle: selectOf(['book', 'medium', 'bold']) },
} satisfies Meta<typeof TextButton>;

export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const LongLabel: Story = { args: { children: 'View more transactions for this account' } };

export const Bold: Story = { args: { fontStyle: 'bold', children: 'Important link' } };
