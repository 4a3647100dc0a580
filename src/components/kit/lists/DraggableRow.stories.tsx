/*
 * Shows the row at rest, with its icon at the other end, and as it looks while lifted.
 * `isDragging` is a plain argument here, so no gesture is involved.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { Text } from '../text/Text';
import { DraggableRow } from './DraggableRow';

const meta = {
  component: DraggableRow,
  decorators: [inView('bg-background-page py-default')],
  args: { children: <Text>Emergency fund</Text> },
} satisfies Meta<typeof DraggableRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const HandleOnTheRight: Story = { args: { dragIconSide: 'right' } };

export const Dragging: Story = { args: { isDragging: true } };
