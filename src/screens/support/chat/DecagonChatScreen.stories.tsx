import type { Meta, StoryObj } from '@storybook/react-native';
import { seedStore } from '@/catalogue/seedStore';
import { withModalContext } from '@/catalogue/withModalContext';
import { changeBackendEndpoint } from '@/state/appSettings/slice';
import { DecagonChatScreenRoute } from '../routes';

const meta = {
  component: DecagonChatScreenRoute,
  // The chat's page and the member's identity come from the server.
  parameters: { layout: 'fullscreen', visualDiff: false, unansweredRequests: true },
  decorators: [withModalContext],
  // The catalogue's own address has no such page.
  beforeEach: seedStore(
    ({ appSettings: { environment, customBackendEndpoint } }) => ({ environment, customBackendEndpoint }),
    changeBackendEndpoint,
    { environment: 'custom', customBackendEndpoint: 'https://household.example' },
  ),
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
