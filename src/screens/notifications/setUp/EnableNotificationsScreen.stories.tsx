/*
 * Shows the screen for choosing notifications once for each permission state, with the same two
 * types each time. The state comes from the seeded store and decides the main button and the link
 * in the bar. It counts only where settings.isPushOn holds; otherwise the screen takes the
 * permission as enabled in all three stories.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { seedStore } from '@/catalogue/seedStore';
import { withMocks } from '@/catalogue/withMocks';
import { getNotificationsEnabled } from '@/state/device/selectors';
import { NotificationPermissionsState, setNotificationsEnabled } from '@/state/device/slice';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_NOTIFICATION_PREFERENCES } from '../documents';
import { EnableNotificationsScreenRoute } from '../routes';

const on = { inAppEnabled: true, emailEnabled: true, pushEnabled: true };
const off = { inAppEnabled: false, emailEnabled: false, pushEnabled: false };
const plain = { description: null, additionalPreferencesMeta: null };
/**
 * One type has every channel on and the other has none, so both positions of the single switch are
 * seen.
 */
const notificationPreferences = [
  { id: '1', title: 'Account activity', ...plain, ...on },
  { id: '2', title: 'Weekly summary', ...plain, ...off },
];

const meta = {
  component: EnableNotificationsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks([mockAnswer(GET_NOTIFICATION_PREFERENCES, { notificationPreferences })])],
} satisfies Meta;
export default meta;

/**
 * The store is seeded before the story renders, so its first render already has the state.
 */
const withPermission = (state: NotificationPermissionsState): StoryObj => ({
  beforeEach: seedStore(getNotificationsEnabled, setNotificationsEnabled, state),
});

export const Default = withPermission(NotificationPermissionsState.Unknown);
export const PermissionsDisabled = withPermission(NotificationPermissionsState.Disabled);
export const PermissionsEnabled = withPermission(NotificationPermissionsState.Enabled);
