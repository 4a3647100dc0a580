/*
 * Storybook entries for the chat picker: a full list, an empty one and one with an open thread,
 * all with spied callbacks.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withModalContext } from '@/catalogue/withModalContext';
import { SelectThreadScreenRoute } from '../routes';
import { makeThreads } from './history.fixtures';

const meta = {
  component: SelectThreadScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
  args: { messageThreads: makeThreads(), onSelectThread: fn(), onNewThread: fn() },
} satisfies Meta<typeof SelectThreadScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Empty: Story = { args: { messageThreads: [] } };
/**
 * This id belongs to the fixture used 3 days ago, so the marked row stands under Past week.
 */
export const WithSelectedThread: Story = { args: { threadId: 'thread-past-week' } };
