/*
 * Shows the thread row in the catalogue, once by itself and once in a gallery of its states. Both
 * start from the same thread and args, and the gallery overrides only what differs.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { mockMessageThread } from '@common/mocks/factories';
import { MessageThreadListItem } from './MessageThreadListItem';

const THREAD = mockMessageThread({
  id: 'thread-1',
  subject: 'Should I refinance my mortgage?',
  createdAt: '2026-01-05T12:00:00Z',
  lastMessageSentAt: '2026-01-05T12:30:00Z',
  hasOutstandingAssistantRequests: false,
});

/**
 * `satisfies` checks the args against the component's props and keeps their exact type, from which
 * `Story` learns that no story has to repeat them.
 */
const meta = {
  component: MessageThreadListItem,
  decorators: [inView('bg-background-page py-default')],
  args: { messageThread: THREAD, isSelected: false, isFirst: true, isLast: true, onPress: fn() },
} satisfies Meta<typeof MessageThreadListItem>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * The null subject brings up the placeholder. The three rows in the inner view form one group: as
 * the args make a row both first and last, each turns off what doesn't apply to it.
 */
export const Gallery: Story = {
  render: (args) => (
    <View className="gap-lg">
      <MessageThreadListItem {...args} isSelected messageThread={{ ...THREAD, subject: 'Selected thread' }} />
      <MessageThreadListItem {...args} messageThread={{ ...THREAD, subject: null }} />
      <View>
        <MessageThreadListItem {...args} isLast={false} messageThread={{ ...THREAD, subject: 'First thread' }} />
        <MessageThreadListItem
          {...args}
          isFirst={false}
          isLast={false}
          isSelected
          messageThread={{ ...THREAD, subject: 'Middle thread' }}
        />
        <MessageThreadListItem {...args} isFirst={false} messageThread={{ ...THREAD, subject: 'Last thread' }} />
      </View>
    </View>
  ),
};
