/*
 * Shows the opening screen of the set-up, without mocks since it runs no query itself.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { CustomizeNotificationsScreenRoute } from '../routes';

const meta = {
  component: CustomizeNotificationsScreenRoute,
  parameters: { layout: 'fullscreen' },
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
