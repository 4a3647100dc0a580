/*
 * Storybook entries for the message input, each drawn inside a Chat that is handed the screen
 * values the story is about.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { noop } from 'es-toolkit';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import type { AssistantScreenValue } from '../AssistantScreenContext';
import { Chat } from '../blocks/answers.fixtures';
import { MessageInputContainer } from './MessageInputContainer';

const meta = {
  component: MessageInputContainer,
  decorators: [inView('h-60 justify-end bg-background-page')],
  args: { showScrollArrow: false, handleScrollArrowPress: fn() },
} satisfies Meta<typeof MessageInputContainer>;
export default meta;

type Story = StoryObj<typeof meta>;

/**
 * Takes just the values that matter to a story. The args still go to the input itself, so the two
 * can be varied apart.
 */
const within = (screen: Partial<AssistantScreenValue>): Story => ({
  render: (args) => (
    <Chat screen={screen}>
      <MessageInputContainer {...args} />
    </Chat>
  ),
});

export const Default = within({});
/**
 * Storybook merges these args over those of meta, so the press handler is still there.
 */
export const WithScrollArrow: Story = { ...within({}), args: { showScrollArrow: true } };
export const WithErrorBanner = within({ retryLastErroredMessage: noop });
export const WithCancelButton = within({ showCancelButton: true });
