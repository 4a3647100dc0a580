/*
 * Shows the title row plain, with an icon and a note, and while it is busy. The shared arguments
 * include `onDelete`, so each story is wrapped for swiping; the mock resolves at once and removes
 * nothing.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView, TOGGLE } from '@/catalogue/specimens';
import { Dot } from '../feedback/Dot';
import { DraggableTitleRow } from './DraggableTitleRow';

const meta = {
  component: DraggableTitleRow,
  decorators: [inView('bg-background-page py-default')],
  args: { title: 'Vacation', onPress: fn(), onDelete: fn(() => Promise.resolve()) },
  argTypes: { hideDots: TOGGLE, isDragging: TOGGLE, isLoading: TOGGLE },
} satisfies Meta<typeof DraggableTitleRow>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const WithIconAndNote: Story = { args: { icon: <Dot color="#3f86d4" />, right: 'Custom' } };
export const Saving: Story = { args: { isLoading: true } };
