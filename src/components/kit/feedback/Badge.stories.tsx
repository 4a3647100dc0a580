import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { inView } from '@/catalogue/specimens';
import { Badge } from './Badge';

const COLORS = [
  'green',
  'yellow',
  'orange',
  'grayLight',
  'grayFocus',
  'grayTertiary',
  'grayTertiaryStrong',
  'blue',
  'red',
  'purple',
] as const;

const meta = {
  component: Badge,
  decorators: [inView('items-start bg-background-primary p-default')],
  args: { children: 'Connected' },
  argTypes: {
    color: { control: 'select', options: COLORS },
    variant: { control: 'select', options: ['subtle', 'solid'] },
  },
} satisfies Meta<typeof Badge>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Gallery: Story = {
  render: () => (
    <View className="gap-xs">
      {COLORS.map((color) => (
        <View key={color} className="flex-row gap-xs">
          <Badge color={color}>{color}</Badge>
          <Badge color={color} variant="solid">
            {color}
          </Badge>
        </View>
      ))}
    </View>
  ),
};
