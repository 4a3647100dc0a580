/*
 * Shows the bar with its progress line at several points of a flow. `Default` takes everything
 * from the shared args; the others set progress and title together, since neither is worked out
 * from the other.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { NavBarWithProgress } from './NavBarWithProgress';

const meta = {
  component: NavBarWithProgress,
  args: { progress: 0.5, title: 'Step 3 of 6' },
  argTypes: { progress: { control: { type: 'range', min: 0, max: 1, step: 0.05 } } },
  decorators: [inView('bg-background-primary')],
} satisfies Meta<typeof NavBarWithProgress>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Start: Story = { args: { progress: 0, title: 'Step 1 of 6' } };
export const Complete: Story = { args: { progress: 1, title: 'Step 6 of 6' } };
export const AlmostDone: Story = { args: { progress: 0.85, title: 'Step 5 of 6' } };
