/*
 * Shows the bell in the catalogue without and with its dot. The button takes that state from a
 * query, not from a prop, so each story mocks the query's answer.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { Common_HasActivityDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { NotificationsButton } from './NotificationsNavButton';

const withNews = (hasNewActivity: boolean) =>
  withMocks([mockAnswer(Common_HasActivityDocument, { me: { hasNewActivity } })]);

/**
 * The white icon goes with the black backdrop set in the decorator.
 */
const meta = {
  component: NotificationsButton,
  args: { color: 'content.white', onPress: fn() },
  decorators: [inView('self-start bg-content-black p-default')],
} satisfies Meta<typeof NotificationsButton>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = { decorators: [withNews(false)] };
export const HasUnread: Story = { decorators: [withNews(true)] };
