/*
 * Shows the round camera button with one icon at a time, and then five of them side by side.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView, Row } from '@/catalogue/specimens';
import { HeaderButton } from './HeaderContainer';

const meta = {
  component: HeaderButton,
  decorators: [inView('items-start p-default')],
  args: { name: 'x', onPress: fn() },
} satisfies Meta<typeof HeaderButton>;
export default meta;
type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Flash: Story = { args: { name: 'zap' } };
export const Gallery: Story = { args: { name: 'image' } };
/**
 * Takes only onPress from the args, as the names come from the list, whose literal types have to
 * fit the button's name.
 */
export const AllIcons: Story = {
  render: ({ onPress }) => (
    <Row>
      {(['x', 'image', 'zap', 'zap-off', 'refresh-cw'] as const).map((name) => (
        <HeaderButton key={name} name={name} onPress={onPress} />
      ))}
    </Row>
  ),
};
