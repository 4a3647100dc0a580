/*
 * Shows the empty state with its parts added or left out one at a time. The meta gives each story
 * the same padded frame and a mock press handler, and the stories differ only in their args.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { Empty } from './Empty';

/**
 * The handler is passed to the stories without a button too, since it is the button's title that
 * brings the button in.
 */
const meta = {
  component: Empty,
  decorators: [inView('h-100 p-default')],
  args: { onPressButton: fn() },
  argTypes: {
    buttonType: {
      control: 'select',
      options: ['default', 'primary', 'success', 'danger', 'info', 'transparent', 'muted', 'empty'],
    },
    iconVariant: { control: 'select', options: ['default', 'success'] },
  },
} satisfies Meta<typeof Empty>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {
  args: { icon: 'inbox', title: 'No items yet', subtitle: 'Items you add will show up here.', buttonTitle: 'Add item' },
};

export const SuccessVariant: Story = {
  args: { icon: 'check', iconVariant: 'success', title: "You're all caught up", subtitle: 'Nothing left to review.' },
};

export const WithoutButton: Story = {
  args: { icon: 'search', title: 'No results found', subtitle: 'Try adjusting your filters or search terms.' },
};

/**
 * Without an icon or subtitle nothing is drawn in their place, so the title stands alone.
 */
export const TitleOnly: Story = { args: { title: 'Nothing here' } };
