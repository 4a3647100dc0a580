/*
 * Shows the dashed line in its default colour, in a box 16 high whose bottom edge it follows.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { DashedLine } from './DashedLine';

const meta = {
  component: DashedLine,
  decorators: [inView('p-default')],
  args: { style: { height: 16 } },
} satisfies Meta<typeof DashedLine>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
