import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { Category } from './Category';

const meta = {
  component: Category,
  args: { name: 'Groceries', icon: '🛒', amount: 320, amountLabel: 'remaining', onPress: fn() },
  decorators: [inColumn('')],
} satisfies Meta<typeof Category>;
export default meta;

export const List: StoryObj<typeof meta> = {
  render: (args) => (
    <>
      <Category {...args} />
      <Category {...args} name="Dining Out" icon="🍽️" amount={-150} />
      <Category {...args} name="Uncategorized" icon={undefined} amount={0} />
      <Category {...args} name="Entertainment" icon="🎬" amount={null} amountLabel="No budget" isMuted />
    </>
  ),
};
