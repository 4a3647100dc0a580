import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { DefaultButton } from '../buttons/DefaultButton';
import { SegwayLink } from '../lists/SegwayLink';
import { ContextMenu } from './ContextMenu';

const meta = {
  component: ContextMenu,
  decorators: [inView('p-default')],
  args: {
    title: 'Joint checking',
    actions: [
      { title: 'Edit', icon: 'edit-2', onPress: fn() },
      { title: 'Show in net worth', state: 'on', onPress: fn() },
      { title: 'Refresh', icon: 'refresh-cw', disabled: true },
      { title: 'Delete', icon: 'trash-2', style: 'destructive', onPress: fn() },
    ],
    children: <DefaultButton>Options</DefaultButton>,
  },
} satisfies Meta<typeof ContextMenu>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = { args: { style: { alignSelf: 'flex-end' } } };

export const OnLongPress: Story = {
  args: {
    shouldOpenOnLongPress: true,
    children: <SegwayLink title="Hold or right-click me" showDivider={false} onPress={fn()} />,
  },
};
