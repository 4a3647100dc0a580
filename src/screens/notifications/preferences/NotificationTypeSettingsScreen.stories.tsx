/*
 * Shows the settings page of one notification type in the catalogue, with its query answered from
 * a fixed preference. The id in the args is read from that same object, so the route asks for the
 * one that the mock returns.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_NOTIFICATION_PREFERENCE } from '../documents';
import { NotificationTypeSettingsScreenRoute } from '../routes';

/**
 * A null additionalPreferencesMeta makes hasAmounts false, so the form for amounts stays out of
 * this story.
 */
const notificationPreference = {
  id: 'notification-pref-1',
  title: 'Recurring expenses',
  description: 'Get notified about upcoming bills and subscriptions before they charge.',
  additionalPreferencesMeta: null,
  inAppEnabled: true,
  emailEnabled: true,
  pushEnabled: false,
};

const meta = {
  component: NotificationTypeSettingsScreenRoute,
  args: { id: notificationPreference.id },
  parameters: { layout: 'fullscreen', unansweredRequests: true },
  decorators: [withModalContext, withMocks([mockAnswer(GET_NOTIFICATION_PREFERENCE, { notificationPreference })])],
} satisfies Meta<typeof NotificationTypeSettingsScreenRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
