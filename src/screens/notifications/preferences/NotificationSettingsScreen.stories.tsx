/*
 * Shows the notification settings in the catalogue with mocked preferences. The mock answers the
 * same query document that the feature defines, so no server is needed.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_NOTIFICATION_PREFERENCES } from '../documents';
import { NotificationSettingsScreenRoute } from '../routes';

const on = { inAppEnabled: true, emailEnabled: true, pushEnabled: true };
const off = { inAppEnabled: false, emailEnabled: false, pushEnabled: false };
/**
 * Covers three cases: all channels on, email alone off, and all off. Spreading `on` before
 * `emailEnabled` matters, since the later value wins.
 */
const notificationPreferences = [
  { id: '1', group: 'Accounts', type: 'account_sync', title: 'Account sync issues', ...on },
  { id: '2', group: 'Transactions', type: 'large', title: 'Large transactions', ...on, emailEnabled: false },
  { id: '3', group: 'Budget', type: 'budget_overspend', title: 'Budget overspending', ...off },
];

/**
 * Renders the route rather than the bare screen, inside a modal context.
 */
const meta = {
  component: NotificationSettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext, withMocks([mockAnswer(GET_NOTIFICATION_PREFERENCES, { notificationPreferences })])],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
