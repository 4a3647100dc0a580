/*
 * Catalogue entries for the card: a default, another icon and a long title. Each story merges its
 * own args over the shared ones in meta, so all three keep the mock press handler.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { PlaceholderCard } from './PlaceholderCard';

const meta = {
  component: PlaceholderCard,
  decorators: [inView('p-gutter')],
  args: { title: 'Add item', icon: 'plus', onPress: fn() },
} satisfies Meta<typeof PlaceholderCard>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const CustomIcon: Story = { args: { title: 'Upload file', icon: 'upload' } };
/**
 * Long enough to show how the title shrinks and wraps beside the icon.
 */
export const LongTitle: Story = { args: { title: 'Tap here to add another account to this institution' } };
