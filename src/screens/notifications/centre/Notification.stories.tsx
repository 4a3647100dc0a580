/*
 * Shows a notification in its various states, each story changing a few fields of a fixture item.
 * The handlers are spies, so presses are recorded and lead nowhere.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import sampleLogos from '@/lib/placeholder/fixtures/sampleLogos.json';
import { createItem } from '../notifications.fixtures';
import { Notification } from './Notification';

const meta = {
  component: Notification,
  args: { data: createItem(), onPress: fn(), onPressSecondary: fn(), onDismiss: fn() },
  decorators: [inView('bg-background-primary')],
} satisfies Meta<typeof Notification>;
export default meta;

type Story = StoryObj<typeof meta>;

/**
 * Takes the same arguments as createItem, so a story names only the fields that matter to it.
 */
const withItem = (...fields: Parameters<typeof createItem>): Story => ({ args: { data: createItem(...fields) } });

export const Default: Story = {};

export const Unread = withItem({
  title: '🎉 Great news',
  body: 'Your savings goal **Emergency Fund** hit 50% this month.',
});

/**
 * Read two hours ago, 2 × 3,600,000 ms before the story loads, which gives it the secondary
 * colour.
 */
export const Read = withItem({
  title: '💸 New transaction',
  body: 'A transaction of $82.40 at Whole Foods was added.',
  readAt: new Date(Date.now() - 2 * 3_600_000).toISOString(),
});

/**
 * The label brings the two buttons. Being pinned, the item keeps the bell in its heading.
 */
export const WithActions = withItem({
  title: '🔔 Reconnect account',
  body: 'Your Chase account needs to be reconnected.',
  actionLabel: 'Reconnect',
  isPinned: true,
});

export const IconOnly = withItem({ title: '🎁 Reward earned', body: 'You have earned a free month.' });

export const WithInstitutionLogo = withItem({
  title: 'Chase Checking',
  body: 'Balance dropped below your alert threshold.',
  logo: sampleLogos.CHASE,
});
